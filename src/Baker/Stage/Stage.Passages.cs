using NV.Actions.Engine;
using NV.Actions.Input;
using NV.Activities;

namespace NV.Baker;

/// <summary>A paper with a passage that scrolls, below whoever asks about it.</summary>
/// <param name="Text">Whose links can be tapped.</param>
/// <param name="Asks">The line with the question.</param>
/// <param name="Title">Above the passage; empty until it is set.</param>
public sealed record Reading(SceneObject Object, LinkedPassage Text, Mascot Guide, WordPicture Asks, SmartText Title);

// Passages to be read, searched and marked.
public static partial class Stage
{
    const float HeadingHeight = 118, FadeHeight = 64;

    static readonly Color _wash = "#F1F4FC";

    /// <summary>
    /// A passage on paper, 960 wide and from the top of the play area down, with the guide's question above it. Phrases show themselves
    /// only under the pointer, unless <paramref name="marksPhrases"/> says that all are to be seen.
    /// </summary>
    public static Reading Reading(float height = 580, float size = 32, float lineHeight = 60, bool marksPhrases = false, Mascot? guide = null,
        float width = 960)
    {
        const float left = 36, right = 70;
        var (wordsWidth, wordsHeight) = (width - left - right, height - HeadingHeight - 12);
        guide ??= LiveGuide();
        guide.Object.Beside(-width / 2 + 72, -height / 2 + 60);
        var question = FittingText(33, width - 180, HeadingHeight - 18);
        var line = question.Get<Label>()!;
        line.Alignment = TextAlignment.Left;
        question.Add(new PassageHeading { _words = line });
        question.Add(new WordPicture { _word = line });
        var (text, title) = Page(wordsWidth, wordsHeight, size, lineHeight, marksPhrases);
        var page = text.Object.Parent!.Parent!.Parent!;
        var card = Card(width, height, 36, Shaped("Line", new(width, 3, 0, "#E3EAF5")).Beside(0, HeadingHeight - height / 2), guide.Object,
            question.Beside(54, -height / 2 + 60), page.Beside((left - right) / 2, HeadingHeight / 2)).At(640, 32 + height / 2);
        return new(card, text, guide, question.Get<WordPicture>()!, title);
    }

    /// <summary>All right phrases of a passage are to be found, in any order.</summary>
    /// <param name="offer">Shows the passage and says what is right: see <see cref="LinkedPassage.OfferAll"/>.</param>
    public static Exercise Find(StateMachine play, Reading reading, Var<string> skill, MachineAction[] offer, MachineAction[] ask)
    {
        var passage = reading.Text;
        var tapped = play.Thing("Phrase");
        var isComplete = play.Bool("IsAllFound");
        return new(skill)
        {
            Name = "Find", Show = offer, Answers = passage.Object, Ask = ask,
            Answer = [new WaitForAnyInput { ParentObject = passage.Object, StoreClickedGameObject = tapped }],
            Judge =
            [
                Call(passage, p => p.NumberOf(tapped), play.Int("Response")), Call(passage, p => p.CompletedBy(tapped), isComplete),
                new IsGameObjectCorrect { GameObject = tapped, IsCorrect = play.Bool("IsRight") },
            ],
            Wrong = [Call(passage, p => p.ShowWrong(tapped))], IsComplete = isComplete, Found = [Call(passage, p => p.ShowRight(tapped))],
            Tell = [Call(passage, p => p.ShowMissing())],
        };
    }

    /// <summary>A text that scrolls, with a title above it.</summary>
    static (LinkedPassage Text, SmartText Title) Page(float width, float height, float size, float lineHeight, bool marksPhrases)
    {
        const float barWidth = 22, margin = 12;
        var inner = width - 2 * margin;
        Label words = Lines("", size, FontFace.Reading), heading = Lines("", 36, FontFace.Title);
        words.LineSpacing = lineHeight / size / FontFace.Reading.LineHeight;
        heading.Outline = TitleOutline;
        var passage = new LinkedPassage
        {
            _looks = [new() { Ground = marksPhrases ? _wash : Color.Clear }, Look("#CBDBFD", BlueColor, 5), Look("#D9F5E4", LeafColor, 4, LeafText),
                Look(CoralTint, CoralColor, 4)],
            _active = Look(BlueTint, "#8DB1F7", 3), _rightSign = "check", _wrongSign = "cross", _signSize = 32 / PixelsPerInterfaceUnit,
            _rightSound = "right", _wrongSound = "wrong",
        };
        var text = new SceneObject("Text") { Area(inner, 10), words, new SmartText { HighlightColor = ReadColor, _autoResizeCollider = false },
            new FitContent(Axis.Y), new SortingGroup(), passage };
        text.Layer = Layers.IgnorePointer;
        var title = new SceneObject("Title") { Area(inner, 10), heading, new SmartText { _autoResizeCollider = false }, new FitContent(Axis.Y) };
        foreach (var part in (SceneObject[])[text, title]) part.Rectangle!.Pivot = new(0.5f, 1);

        var content = new Rectangle(0, 10) { AnchorMin = new(0, 1), AnchorMax = new(1, 1), Pivot = new(0.5f, 1) };
        var column = new SceneObject("Content") { content, new Column { Alignment = new(0.5f, 1),
            Padding = new(0, FadeHeight / 2 / PixelsPerInterfaceUnit, 0, 10 / PixelsPerInterfaceUnit) }, new FitContent(Axis.Y), title, text };
        var fade = new SceneObject("Fade")
        {
            new Rectangle(0, FadeHeight / PixelsPerInterfaceUnit) { AnchorMin = new(0, 0), AnchorMax = new(1, 0), Pivot = new(0.5f, 0) },
            new Image(Shapes.Picture(new(8, FadeHeight, 0, Paper.Bottom.WithAlpha(0), Paper.Bottom))), new Group { BlocksPointer = false },
        };
        var handle = new SceneObject("Handle") { Area(barWidth, 0), new Image(Shapes.Picture(new(barWidth, 60, barWidth / 2, Blue.Top, Blue.Bottom))) };
        var bar = new ScrollBar { Handle = handle.Rectangle, Direction = TrackDirection.Up };
        var track = new SceneObject("Bar") { Area(barWidth, height - 24, width / 2 + 19),
            new SceneObject("Track") { Inset(4, 0, 4, 0), new Image(Shapes.Picture(new(14, 60, 7, White))) { Color = Track } }, handle, bar };
        var window = new SceneObject("Window") { Rectangle.Filling(), new Image(Color.Clear), new Clip(), column, fade };
        var view = new ScrollView { Content = content, VerticalBar = bar, HidesBars = true };
        var page = InRectangle("Passage", width, height, window, track);
        page.Add(view);
        page.Add(new MoreBelow { _view = view, _fade = fade });
        return (passage, title.Get<SmartText>()!);

        static Label Lines(string text, float size, FontFace face) => new(text) { Face = face, Size = size / PixelsPerInterfaceUnit,
            Color = Ink, Alignment = TextAlignment.TopLeft };
        static PhraseLook Look(Color ground, Color line, float height, Color ink = default) =>
            new() { Ground = ground, Line = line, LineHeight = height / PixelsPerInterfaceUnit, Ink = ink };
    }
}
