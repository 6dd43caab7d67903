using System.Runtime.CompilerServices;

namespace NV.Baker;

// Words that are parted by a bar.
public static partial class Stage
{
    /// <summary>A word with each letter on a thing of the art, and a bar of the art that is dragged between two of them.</summary>
    /// <param name="step">From one letter to the next; long words shrink until they fit the width.</param>
    public static SplitThings SplitThings(string thing, float height, float step, string bar, float barHeight, float width = 900,
        [CallerFilePath] string recipe = "")
    {
        const int MostLetters = 14;
        const float Size = 60, Gap = 52;
        var word = FittingText(Size, width, color: Color.Clear);
        word.Add(new SmartText());
        var look = Art(bar, barHeight, recipe);
        look.Add(new BoxCollider());
        look.Add(new Clickable());
        look.LocalPosition += new Vector3(0, 0, -0.2f);
        var splitter = new WordSplitter { SplitterSprite = look.Get<Clickable>()!, _cell = step / Size, _gap = Gap / Size };
        word.Add(splitter);
        SceneObject[] things = [.. Enumerable.Range(0, MostLetters)
            .Select(_ => Thing(thing, height, MiddleX, MiddleY, recipe: recipe).Object)];
        var shown = new SplitThings { _splitter = splitter, _things = things, _fontSize = Size / PixelsPerFontSize };
        Group("SplitWord", [.. things, word, look.Reads("Bar")]).Add(shown);
        return shown;
    }

    /// <summary>The child drags the bar, and taps the check once it stands between the two parts.</summary>
    /// <param name="show">Gives the word to the board.</param>
    /// <param name="automate">Tells the auto-player where to drag the bar.</param>
    public static Exercise Split(StateMachine play, SplitThings board, Verdict verdict, Var<string> skill, Var<string> first,
        Var<string> second, MachineAction[] show, MachineAction[] ask, MachineAction automate)
    {
        var bar = board._splitter.SplitterSprite;
        var hand = HelpingHand();
        var way = new SceneObject("Way").Beside(150, 146);
        board.Object.Add(way);
        board.Object.Add(hand.Object);
        Var<string> given = play.Text("GivenParts"), right = play.Text("RightParts");
        var offered = play.Declare<string[]>("OfferedParts", []);
        var isWhole = play.Bool("IsWholeWord");
        return new(skill)
        {
            Name = "Split", IsSubmitted = true, IsAskable = isWhole,
            Show = [.. show, Call(verdict, v => v.Forget()), Call(board, b => b.IsMadeOf(first, second), isWhole)],
            Ask = [new Turn(bar, true), .. ask, Call(hand, h => h.ShowOnce(bar.Object, way)), automate],
            Answer = [new WaitForInput { ClickableObject = bar, InteractionType = InteractionStates.DragEnd }],
            Judge =
            [
                new Turn(bar, false), Call(board, b => b.IsSplitInto(first, second), play.Bool("IsRight")),
                Call(board, b => b.Parts, given), Call(board, b => b.Offered, offered), Call(board, b => b.Join(first, second), right),
                .. Record(given, offered, right),
            ],
            Wrong = [Call(verdict, v => v.ShowWrong())], Return = [Call(board, b => b.Unite())],
            Tell =
            [
                Call(board, b => b.SplitInto(first, second)), Call(board, b => b.Part()), Call(verdict, v => v.ShowRight()),
                Call(board, b => b.Say()),
            ],
        };
    }
}
