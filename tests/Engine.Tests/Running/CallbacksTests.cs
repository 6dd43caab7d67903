/*
 * Checks that Callbacks runs the handlers of a delegate one by one, skips those whose owning
 * component is destroyed, and lets a failing one stop none of the others. The handlers are lambdas
 * in one test and methods of a component in the other. Both tests run them twice, so that a change
 * made during or after the first round shows in the second.
 */
using Xunit;

namespace NV.Engine.Tests;

public class CallbacksTests
{
    sealed class Listener(string name, List<string> heard) : Component
    {
        public Action? Then;

        public void Hear(object? sender, EventArgs e)
        {
            heard.Add(name);
            Then?.Invoke();
        }
    }

    sealed class LambdaListener : Component
    {
        public int Heard;

        public Action Subscribe(int amount)
        {
            // These lambdas capture variables, so the target of their delegates is an object that
            // holds the captures, not the component. The owner has to be found through it.
            Action all = () => Heard += amount;
            foreach (var factor in new[] { 10, 100 }) all += () => Heard += amount * factor;
            return all;
        }
    }

    [Fact]
    public void A_lambda_belongs_to_its_owner_too()
    {
        using var run = new SteppedRun();
        var listener = new LambdaListener();
        Scenes.Create("Test").Add(new SceneObject("o") { listener });
        var happened = listener.Subscribe(2);
        Callbacks.Run(happened);
        // 2 + 2 * 10 + 2 * 100 = 222, so all three lambdas ran once.
        Assert.Equal(222, listener.Heard);
        listener.Destroy();
        Callbacks.Run(happened);
        Assert.Equal(222, listener.Heard);
    }

    [Fact]
    public void Each_handler_runs_on_its_own_and_none_of_a_destroyed_owner()
    {
        using var run = new SteppedRun();
        var (heard, errors) = (new List<string>(), new List<string>());
        Log.Written += line => errors.Add(line.Message);
        Listener first = new("first", heard), broken = new("broken", heard), gone = new("gone", heard), off = new("off", heard),
            last = new("last", heard);
        var scene = Scenes.Create("Test");
        foreach (var listener in new[] { first, broken, gone, off, last }) scene.Add(new SceneObject("o") { listener });
        EventHandler? happened = null;
        foreach (var listener in new[] { first, broken, gone, off, last }) happened += listener.Hear;
        first.Then = () =>
        {
            happened -= last.Hear; // counts from the next time on
            gone.Object.Destroy();
        };
        broken.Then = () => throw new InvalidOperationException("oh");
        off.Object.IsActive = false;

        Callbacks.Raise(happened, null, EventArgs.Empty);
        // last is still heard because delegates are immutable and Raise was given the list from
        // before the removal. gone is destroyed before its turn, while an inactive object still
        // hears.
        Assert.Equal(["first", "broken", "off", "last"], heard);
        Assert.EndsWith("oh", Assert.Single(errors));
        Callbacks.Raise(happened, null, EventArgs.Empty);
        Assert.Equal(["first", "broken", "off"], heard[4..]);
    }
}
