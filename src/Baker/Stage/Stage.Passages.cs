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
    const float HeadingHeight = 118;

    static readonly Color _wash = "#F1F4FC";

    /// <summary>
    /// A passage on paper, 960 wide and from the top of the play area down, with the guide's question above it. Phrases show themselves
    /// only under the pointer, unless <paramref name="marksPhrases"/> says that all are to be seen.
    /// </summary>
    public static Reading Reading(float height = 580, float size = 32, float lineHeight = 60, bool marksPhrases = false,
        Mascot? guide = null,
        float width = 960)
    {
        const float edge = 44, bar = 36; // what the scroll bar takes
        guide ??= LiveGuide();
        guide.Object.Beside(-width / 2 + 72, -height / 2 + 60);
        var question = FittingText(33, width - 180, HeadingHeight - 18);
        var line = question.Get<Label>()!;
        line.Alignment = TextAlignment.Left;
        question.Add(new PassageHeading { _words = line });
        question.Add(new WordPicture { _word = line });
        SceneObject title = Heading("", 36), text = Linked(width - 2 * edge - bar, size, lineHeight, marksPhrases);
        title.Add(new SmartText { _autoResizeCollider = false });
        title.IsActive = false;
        var page = Scrolling(width - 2 * edge + 6, height - HeadingHeight - 28, title, text);
        var card = Card(width, height, 36, Shaped("Line", new(width, 3, 0, "#E3EAF5")).Beside(0, HeadingHeight - height / 2), guide.Object,
            question.Beside(54, -height / 2 + 60), page.Beside(3, HeadingHeight / 2 + 4)).At(640, 32 + height / 2);
        return new(card, text.Get<LinkedPassage>()!, guide, question.Get<WordPicture>()!, title.Get<SmartText>()!);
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

    /// <summary>A text whose links can be tapped.</summary>
    static SceneObject Linked(float width, float size, float lineHeight, bool marksPhrases)
    {
        var words = new Label("") { Size = size / PixelsPerInterfaceUnit, Color = Ink, Alignment = TextAlignment.TopLeft,
            LineSpacing = lineHeight / size / FontFace.Reading.LineHeight };
        var text = new SceneObject("Text")
        {
            Area(width, 10), words, new SmartText { HighlightColor = ReadColor, _autoResizeCollider = false }, new SortingGroup(),
            new LinkedPassage
            {
                _looks = [new() { Ground = marksPhrases ? _wash : Color.Clear }, Look("#CBDBFD", BlueColor, 5),
                    Look("#D9F5E4", LeafColor, 4, LeafText), Look(CoralTint, CoralColor, 4)],
                _active = Look(BlueTint, "#8DB1F7", 3), _rightSign = "check", _wrongSign = "cross", _signSize = 32 / PixelsPerInterfaceUnit,
                _rightSound = "right", _wrongSound = "wrong",
            },
        };
        text.Rectangle!.Pivot = new(0.5f, 1);
        text.Layer = Layers.IgnorePointer; // its phrases lie behind it
        return text;

        static PhraseLook Look(Color ground, Color line, float height, Color ink = default) =>
            new() { Ground = ground, Line = line, LineHeight = height / PixelsPerInterfaceUnit, Ink = ink };
    }
}
