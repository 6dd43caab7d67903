using NV.Activities.DividiendoSilabasIntroduccion;
using NV.Activities.dividiendosonidosintroduccion;

namespace NV.Baker.Spanish;

static class DividiendoSilabasIntroduccionScene
{
    /// <summary>
    /// The child knocks a word syllable by syllable off a rock, until what the word means comes to light, and learns what syllables are.
    /// </summary>
    [Recipe("K-1", Trains.Sounds)]
    static Activity DividiendoSilabasIntroduccion() => Stage.Activity<DividiendoSilabasIntroduccion>(s =>
    {
        var picture = new Sketch();
        var rock = new TakenApart().Together("roca", (780, 594), new(196, 306), "#8E8AA8", [150, 152, 146, 144],
            TakingApart.PartOn("rock-left"), TakingApart.PartOn("rock-middle"), TakingApart.PartOn("rock-right"));
        WordPicture meaning = picture.Thing("meaning", Shows.Picture, Motions.Becomes("crystal-nest-light#!glow")),
            crab = picture.Thing("crab", right: Motions.Turns("happy").And(WalksBy));
        return TakingApart.TakeApart(s, picture, rock, "Syllables", end: (760, 198), picture.Mascot.Asks("Toca la roca."),
            "Tap the rock, and hear each syllable of", "Toca la roca y escucha cada sílaba de",
            meaning.Of(s._gameplayFSM.Text("targetWord")), meaning.JoinsIn(), crab.JoinsIn());
    }, Questions());

    /// <summary>Lets the crab walk from one side of the screen to beyond the other.</summary>
    static IEnumerable<ClipKeys> WalksBy(Moving crab)
    {
        const int Steps = 14;
        const float Seconds = 2.1f, Way = 1300 / Stage.PixelsPerUnit, Height = 0.06f;
        var place = crab.Stand.LocalPosition;
        return [new PositionKeys(crab.Stand, [.. Enumerable.Range(0, Steps + 1)
            .Select(step => (Seconds * step / Steps, place + new Vector3(-Way * step / Steps, step % 2 * Height, 0)))])];
    }

    static Questionnaire Questions() => Questionnaire.Of(PictureWord.Spanish
        .Where(word => word is { Grade: "K" or "1", Syllables.Length: 2 or 3 }).InChanceOrder("roca").Take(12)
        .OrderBy(word => word.Syllables.Length).Select(word => new DividiendoSilabasIntroduccion.DividiendoSilabasIntroduccionQuestionData
        {
            TargetWord = word.Text, NumberOfSyllables = $"{word.Syllables.Length}", Syllable1 = word.Syllables[0],
            Syllable2 = word.Syllables[1], Syllable3 = word.Syllables.ElementAtOrDefault(2) ?? "",
        }), each: 4);
}
