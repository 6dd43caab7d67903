using NV.Activities.dividiendosonidosintroduccion;

namespace NV.Baker.Spanish;

static class DividiendoSonidosIntroduccionScene
{
    /// <summary>The child drops a word sound by sound into glasses, as ice cubes, and learns that words are made of sounds.</summary>
    [Recipe("1", Trains.Sounds)]
    static Activity DividiendoSonidosIntroduccion() => Stage.Activity<dividiendosonidosintroduccion>(s =>
    {
        const int Most = 4;
        const string Cube = "ice-cube";
        var picture = new Sketch();
        SceneObject[] glasses = [.. Enumerable.Range(0, Most).Select(_ => Glass())];
        var ice = new IceCubes { _glasses = glasses, _inGlass = 74 / 134f, _edge = 470 / Stage.PixelsPerUnit }
            .Together("hielo", (905, 604), new(150, 156), "#F1FBFF", [138, 138, 138, 138],
                [.. Enumerable.Range(0, Most).Select(_ => TakingApart.PartOn(Cube))]);
        foreach (var glass in glasses) ice.Object.Add(glass.At(640, 604));
        return TakingApart.TakeApart(s, picture, ice, "Sounds", end: (905, 500),
            picture.Mascot.Asks("Toca el hielo. …", shows: Shows.Picture),
            "Tap the ice, and hear each sound of", "Toca el hielo y escucha cada sonido de");
    }, Questions());

    /// <summary>Makes the glass, with an ice cube in it once it is full.</summary>
    static SceneObject Glass()
    {
        const float Height = 220;
        SceneObject empty = Art.Of("lemonade", Height), full = Art.Of("lemonade-full", Height), letter = Texts.Fitting(46, 54);
        letter.Get<Label>()!.Bold = true;
        return Stage.Group("Glass", empty.Beside(0, -Height / 2), full.Beside(0, -Height / 2), letter.Beside(0, 104 - Height).Turned(7));
    }

    static Questionnaire Questions() => Questionnaire.Of(PictureWord.Spanish
        .Where(word => word is { Grade: "K", IsSpelledAsHeard: true, Sounds.Length: 3 or 4 }).InChanceOrder("hielo")
        .OrderBy(word => word.Addition).ThenBy(word => word.Sounds.Length).Take(12).Select(word =>
            new dividiendosonidosintroduccion.dividiendosonidosintroduccionQuestionData
            {
                TargetWord = word.Text, NumberOfSounds = $"{word.Sounds.Length}", Sound1 = word.Sounds[0].Letters,
                Sound2 = word.Sounds[1].Letters, Sound3 = word.Sounds[2].Letters,
                Sound4 = word.Sounds.ElementAtOrDefault(3).Letters ?? "",
            }), each: 4);
}
