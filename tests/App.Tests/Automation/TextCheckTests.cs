using System.Text.RegularExpressions;
using NV.Activities;
using NV.Engine;
using NV.Player;
using Xunit;

namespace NV.App.Tests;

public partial class TextCheckTests
{
    [Fact]
    public void Texts_that_are_hard_to_read_where_they_stand_are_named()
    {
        using var run = new SteppedRun();
        var scene = Scenes.Create("Test");
        scene.Add(new("Camera") { new Camera() });
        scene.Add(Text("fine", 0, 2));
        scene.Add(Text("cut off", -5.3f, 1));
        scene.Add(Card(1, -1));
        scene.Add(Text("much too long for its card", 1, -1));
        scene.Add(Text("below", 0, 0));
        scene.Add(Text("above", 0, 0.1f));
        scene.Add(Text("hidden", -2, -2));
        scene.Add(Card(-2, -2));
        scene.Add(Text("instead", -2, -2));
        scene.Add(Text("half hidden", 3, 1.8f));
        scene.Add(Card(4.6f, 1.8f));
        run.Frame();
        var check = new TextCheck();

        check.Look();
        check.Look();
        Assert.Empty(check.Found); // all may still be on their way
        check.Look();

        Assert.Equal(["'below' lies … pixels under 'above'", "'cut off' is … pixels too near to the edge",
            "'half hidden' lies … pixels under the picture ''", "'much too long for its card' reaches … pixels beyond what it stands on"],
            check.Found.Select(fault => Number.Replace(fault.Fault, "…")).Order(StringComparer.Ordinal));
    }

    [Fact]
    public void Answers_are_measured_where_they_rest_and_not_while_they_are_heard()
    {
        using var application = new SteppedApplication(BakedContent.Folder);
        Screen.Resize(1024, 768);
        Assert.True(application.Open("ContextClues"));
        var board = Scenes.Find<ChoiceBoard>()!;
        ChoiceCard? heard = null;
        Assert.True(application.Stepped.PlayUntil(() => (heard = Array.Find(board._cards, board.IsHeard)) != null, 30));
        application.Stepped.Play(0.3);
        Assert.Empty(LookAt());

        board._cards.First(card => card != heard && card.Object.IsActive).Object.Position += new System.Numerics.Vector3(0, -3, 0);
        application.Stepped.Frame();
        Assert.NotEmpty(LookAt());

        static IEnumerable<string> LookAt()
        {
            var check = new TextCheck();
            for (var look = 0; look < 3; look++) check.Look();
            return check.Found.Select(fault => fault.Fault);
        }
    }

    [GeneratedRegex("\\d+")]
    private static partial Regex Number { get; }

    static SceneObject Text(string text, float x, float y) => At(new("Text") { new Label(text) { Size = 4, Wrap = false } }, x, y);

    static SceneObject Card(float x, float y)
    {
        var white = new Texture(1, 1) { [0, 0] = Color.White };
        white.Apply();
        return At(new("Card") { new Sprite(new(white)) { Mode = PictureMode.Stretched, Size = new(3.4f, 1) } }, x, y);
    }

    static SceneObject At(SceneObject thing, float x, float y)
    {
        thing.LocalPosition = new(x, y, 0);
        return thing;
    }
}
