using NV.Activities.SyllableCount;

namespace NV.Baker.English;

static class SyllableCountScene
{
    /// <summary>The child takes one scoop of ice cream for each syllable that it hears, and learns to hear words in syllables.</summary>
    [Recipe("K-1", Trains.Sounds)]
    static Activity SyllableCount() => Stage.Activity<SyllableCount>(s =>
    {
        string[] colors = ["FF9FB8", "7FD9BC", "FFE3A0", "A58CFF", "B98560"], looks = [.. colors.Select(color => "scoop#=" + color)];
        var picture = new Sketch();
        var scoops = Boards.Lights<ScoopBoard>(looks, looks, 126,
            Layouts.Spots([.. Enumerable.Range(0, 5).Select(i => (647 + i * 104f, 587f))]),
            written: "scoop-word");
        (scoops._cone, scoops._cherry, scoops._fallen) = (Stage.OnScreen(320, 367), picture["cherry"], picture["fallen"]);
        scoops._fallenLooks = [.. colors.Select(color => (Picture)("scoop-fallen#=" + color))];
        foreach (var scoop in scoops._lamps) scoop.Object.Scaled(ScoopBoard.InDish);
        var syllables = s._gameplayFSM.Declare<string[]>("syllables", []);
        return Stage.Count(s, scoops, "Tap one scoop for each part.",
            "Clap the word. Tap one scoop for each clap:", es: "Aplaude la palabra. Toca una bola por cada palmada:",
            s.Text(q => q.SkillName), s.Text(q => q.TargetWord), s._gameplayFSM.Int("numberOfSyllables"), picture,
            Call(scoops, b => b.Expect(syllables)));
    }, Questionnaire.Of(Words().Select(word => new SyllableCount.SyllableCountData
    {
        SkillName = "Syllables", TargetWord = word.Text, CorrectAnswer = $"{word.Syllables.Length}",
        Syllable1 = word.Syllables[0], Syllable2 = word.Syllables.ElementAtOrDefault(1) ?? "",
        Syllable3 = word.Syllables.ElementAtOrDefault(2) ?? "", Syllable4 = word.Syllables.ElementAtOrDefault(3) ?? "",
    }), each: 8)).SayingSlowly(Words().Select(word => word.Text));

    static IEnumerable<PictureWord> Words() =>
        PictureWord.Mix(PictureWord.English
            .Where(word => word.HasOneForm && word.MayBeParted && word.Syllables.Length <= 3 && word.Grade != "3"), 6,
            word => word.Syllables.Length).Take(36);
}
