/*
 * Builds a scene with a steady load for other code to measure. Start creates the groups and plays
 * a second, and the caller gets the run to go on with. In each group a machine changes state, the
 * group turns, its children are moved by that, and some of them run routines. The counts in the
 * summary below follow from the two constants and the conditions in Group, so a change to either
 * changes the load.
 */
using System.Numerics;
using NV.Engine;
using static NV.Engine.Flow;

namespace NV.Player;

/// <summary>Holds as much as the fullest activity has at once: 300 objects, 900 components, 20 machines, 50 routines.</summary>
static class BusyScene
{
    const int Groups = 20, ChildrenInGroup = 14;

    /// <summary>A stepped run that has shown the scene for a second, so that everything has begun.</summary>
    public static SteppedRun Start()
    {
        var run = new SteppedRun();
        var scene = Scenes.Create("Busy");
        for (var i = 0; i < Groups; i++) scene.Add(Group(i));
        run.Play(1);
        return run;
    }

    /// <summary>
    /// One group has 15 objects and 45 components: three on itself and three on each of 14
    /// children. Twenty groups make 300 and 900.
    /// </summary>
    static SceneObject Group(int number)
    {
        var group = new SceneObject($"group {number}") { Machine(), new Turning(), new Following() };
        for (var i = 0; i < ChildrenInGroup; i++)
        {
            // Even groups get two routines and odd ones three: 10 × 2 + 10 × 3 = 50.
            Component script = i < 2 + number % 2 ? new Waiting() : new Following();
            var child = group.Add(new SceneObject($"child {i}") { new Sprite(), new BoxCollider { IsOn = i < 3 }, script });
            child.LocalPosition = new(i * 0.5f - 3.5f, number * 0.25f - 2.5f, 0);
        }
        return group;
    }

    /// <summary>A machine that counts and goes round: some thirty changes of state in a second.</summary>
    static StateMachine Machine()
    {
        var machine = new StateMachine("busy");
        var (round, rounds, half) = (machine.Int("Round"), machine.Int("Rounds", 10), machine.Float("Half"));
        // Round grows by 1 on each visit to Count. From 1 to 9 "more" leads back to Wait; at 10
        // the state goes on to Again, which sets 0. Rounds stays unchanged, so the action that
        // waits for it keeps watching.
        machine.States =
        [
            new("Wait") { new Delay(0.1f), new WaitForChange(rounds, "never"), On("tick", "Count"), new Tick("tick") },
            new("Count") { new Add(round, 1), new Set(half, round), new If(round, "<", rounds, "more"), On("more", "Wait"), Then("Again") },
            new("Again") { new Set(round, 0), Then("Wait") },
        ];
        return machine;
    }

    sealed class Tick(string @event) : MachineAction
    {
        int _frames;
        protected override void Enter() => _frames = 0;
        protected override void Update()
        {
            // Equality sends the event once for each time the state is entered; Enter sets the
            // count back for the next.
            if (++_frames == 6) Send(@event);
        }
    }

    sealed class Turning : Component
    {
        /// <summary>
        /// Ten degrees a second, taken from the clock and not added up: at 37 seconds 370 % 360
        /// gives 10.
        /// </summary>
        protected override void Update() => Object.LocalAngle = (float)Clock.Now * 10 % 360;
    }

    sealed class Following : Component
    {
        Vector3 _last;
        /// <summary>
        /// Reads the world position after the groups have turned in Update, so it has to be worked
        /// out from the parent's new angle.
        /// </summary>
        protected override void LateUpdate() => _last = Object.Position;
        public override string ToString() => $"{_last}";
    }

    sealed class Waiting : Component
    {
        int _steps;

        protected override void Started() => Start(Steps());

        IEnumerator<Wait> Steps()
        {
            while (true)
            {
                yield return Wait.Frame;
                if (++_steps % 10 == 0) yield return Wait.Seconds(0.1f);
            }
        }
    }
}
