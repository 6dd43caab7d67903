namespace NV.Common;

/// <summary>
/// What a hand does: it uses a thing, or the part of its text at a point; brings it to a place, or along places; or writes on it.
/// </summary>
public readonly record struct HandMove(SceneObject Thing, Vector3? At = null, SceneObject? Place = null, string Text = "",
    List<Vector2>? Way = null);

/// <summary>Answers by itself when the auto-player asks it to.</summary>
public interface IAutomatable
{
    void Automate(bool useCorrect);

    /// <summary>
    /// What a student would do with a pointer for that answer. Each move is read when the one before is done. Null if it only registers
    /// what is to be dragged, or presses keys itself.
    /// </summary>
    IEnumerable<HandMove>? Moves(bool useCorrect) => null;
}

/// <summary>Answers in several steps. It is asked again until it is done, while the auto-player goes on with everything else.</summary>
public interface IAutomatableInSteps : IAutomatable
{
    bool DoneAutomating { get; }
}
