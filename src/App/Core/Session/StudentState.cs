namespace NV.Common
{
    /// <summary>What a student is doing in an activity.</summary>
    public enum StudentState { Loading, Intro, Instruction, Question, Forced, Reward, EndOfActivity, Paused, Other, Nil }

    /// <param name="Modifier">A detail, such as the question's number; may be empty.</param>
    public readonly record struct ModableStudentState(StudentState State, string Modifier = "")
    {
        public override string ToString() => string.IsNullOrEmpty(Modifier) ? State.ToString() : $"{State} - {Modifier}";
    }

    /// <summary>A state that has ended, and how many seconds it lasted.</summary>
    public class StateStatus
    {
        public string Name = "";
        public float Time;
    }

    /// <summary>The states of one scene, in the order in which they ended.</summary>
    public class StudentActivity
    {
        public List<StateStatus> StudentStates = [];
    }
}

namespace NV.Managers
{
    /// <param name="time">Seconds in the previous state.</param>
    public class CurrentStudentStateArgs(ModableStudentState previous, ModableStudentState current, float time) : EventArgs
    {
        public ModableStudentState Previous = previous, State = current;
        public float TimeIn = time;
    }
}
