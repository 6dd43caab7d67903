using NV.Activities;

namespace NV.Baker;

// Large cards on which a child works, and what stands on them.
public static partial class Stage
{
    /// <summary>A card that shows by itself whether what stands on it is right.</summary>
    public static Verdict JudgedCard(float width, float height, params SceneObject[] on)
    {
        var card = Card(width, height, 36, [.. Outcomes(width, height, 36, 8, 80), .. on]);
        var verdict = new Verdict { _right = card.Child("Face/Right")!, _wrong = card.Child("Face/Wrong")!, _rightSound = "right",
            _wrongSound = "wrong" };
        card.Add(verdict);
        return verdict;
    }

    /// <summary>The picture of a word of the dataset, which is also heard.</summary>
    public static WordPicture PicturePanel(float size, Color? color = null)
    {
        SceneObject picture = new("Picture") { new Sprite { Size = Units(size * 0.84f, size * 0.84f) } }, word = FittingText(60, size - 30);
        word.Get<Label>()!.IsOn = false;
        var shown = new WordPicture { _picture = picture.Get<Sprite>(), _word = word.Get<Label>()! };
        Group("PicturePanel", Panel(size, size, 24, color ?? "#DCEFFC"), picture, word).Add(shown);
        return shown;
    }

    /// <summary>A text of the dataset that is heard and not shown.</summary>
    public static WordPicture Heard()
    {
        var word = new Label("") { IsOn = false };
        var heard = new WordPicture { _word = word };
        _ = new SceneObject("Heard") { word, heard };
        return heard;
    }

    /// <summary>Asks, and reads all answers aloud: from the second time on, only what is new is said.</summary>
    /// <param name="question">A text of the dataset.</param>
    public static MachineAction[] Asks(StateMachine play, string say, string es, WordPicture question, ChoiceBoard board)
    {
        var clips = board._cards.Select((_, i) => play.Declare<AudioClip?>($"Answer clip {i + 1}")).Prepend(play
            .Declare<AudioClip?>("Question clip")).ToArray();
        return [.. board._cards.Prepend(question).Select((said, i) => Call(said, c => c.Clip, clips[i])), .. Asks(play, say, es, clips)];
    }

    /// <summary>Phrases to choose from, one below the other.</summary>
    public static ChoiceBoard Phrases(int count, float width, float height = 80)
    {
        const float Between = 14;
        var cards = Enumerable.Range(0, count).Select(i =>
        {
            var words = FittingText(34, width - 48);
            return Answering(Answer("Phrase", new(width, height, 24, CardPaint, Lip: 5), 6, 52, words), new() { _word = words.Get<Label>()! })
                .Beside(0, (i - (count - 1) / 2f) * (height + Between));
        });
        return Board(Group("Phrases", cards));
    }
}
