using NV.Activities;

namespace NV.Baker;

// Sentences that lack a word, in somebody's bubble.
public static partial class Stage
{
    /// <summary>A sentence of the question in the mascot's bubble, with a gap where it has '…'.</summary>
    /// <param name="gap">How wide that is.</param>
    public static GappedSentence Tells(this Mascot mascot, float gap = 150, BubbleAt side = BubbleAt.Right, float most = 708,
        float above = 166)
    {
        var asked = mascot.Asks("", side, most, above);
        var (bubble, place) = (asked._bubble, GapOnLine(gap, 46, 0));
        asked.Object.Add(place);
        asked.Object.Add(new GappedSentence { _bubble = bubble, _word = bubble._words, _gap = place, _room = RoomFor(place, 33) });
        asked.Destroy();
        return place.Parent!.Get<GappedSentence>()!;
    }

    /// <summary>In the end, the right word can be read in the gap of a sentence.</summary>
    public static Exercise Fills(this Exercise exercise, GappedSentence sentence, Var<string> word)
    {
        exercise.Tell = [.. exercise.Tell, Call(sentence, s => s.Fill(word, "#FFE9AE"))];
        return exercise;
    }

    /// <summary>Letters that are as wide as a gap.</summary>
    static string RoomFor(SceneObject gap, float size) =>
        new('n', (int)MathF.Ceiling(gap.Get<BoxCollider>()!.Size.X / Text("n", size).Get<Label>()!.PreferredSize.X));
}
