
namespace NV.Baker.Spanish;

/// <summary>The parrot that learns new words, on its ship and in its jungle.</summary>
static class Flags
{
    /// <summary>The short forms in which flags show long clues.</summary>
    static readonly Dictionary<string, string> _short = new()
    {
        ["Salían burbujas y mucho vapor de la olla"] = "burbujas y mucho vapor",
        ["Siempre lleva caramelos en el bolsillo"] = "lleva caramelos en el bolsillo",
        ["Había que tener buena puntería"] = "buena puntería",
        ["la bebida desde muy alto en otra vasija"] = "la bebida desde muy alto",
    };

    /// <summary>A sail with a passage; what tells the meaning of a word is hoisted beside it.</summary>
    public static Reading On(Sketch picture, PageText? set = null) => Page(picture, set, 248,
        Passage.Finds(Hoisted(134, 352), Hoisted(134, 352, 496), Hoisted(112, 330, 446, 562)));

    /// <summary>A board with a passage; what tells the meaning of a word comes onto planks that hang beside it.</summary>
    public static Reading InJungle(Sketch picture, PageText set) =>
        Page(picture, set, 330, Passage.Finds(Planks(312), Planks(312, 440)));

    /// <param name="answers">How far down the screen the first of them stands.</param>
    static Reading Page(Sketch picture, PageText? set, float answers, FoundPhrases finds)
    {
        var parrot = picture.Mascot;
        parrot.With(Flaps(parrot));
        return picture.Reading((510, 72, 700, 108), finds, Boards.LabelsBeside(950, answers), set);
    }

    static IEnumerable<SceneObject> Hoisted(float height, params float[] places)
    {
        const float pole = 818, half = 1.1f; // of a flag's width, as a part of its height
        return places.Select(y => Passage.Find(Art.Of("signal-flag-place", height), "signal-flag", height, pole + half * height, y, Waves));
    }

    static IEnumerable<SceneObject> Planks(params float[] places) => places.Select(y =>
    {
        const float Height = 192;
        var place = Art.Of("plank", Height);
        place.Get<Sprite>()!.Color = Colors.White.WithAlpha(0.45f);
        return Passage.Find(place, "plank", Height, 952, y, Motions.Swing);
    });

    /// <summary>Lets the parrot keep saying the new word while its clues are found.</summary>
    public static void Learns(Reading page, Exercise find, Var<string> word)
    {
        find.BeforeShow(Call(page.Finds!, f => f.Shorten(_short.Keys.ToArray(), _short.Values.ToArray())));
        find.AfterShow(Call(page.Guide, g => g.Remember(word)));
        find.AfterFound(Call(page.Guide, g => g.TellAgain()));
    }

    /// <summary>Pulls the flag tight, and lets it flutter for a moment.</summary>
    static IEnumerable<ClipKeys> Waves(Moving flag) =>
    [
        Motions.Moves(flag.Body, (0, 0, 34), (0.35f, 0, -6), (0.5f, 0, 0)), Motions.Wobbles(flag.Body, 4),
        new ScaleKeys(flag.Look, (0, Vector3.One), (0.2f, new(0.94f, 1.04f, 1)), (0.4f, new(1.03f, 0.98f, 1)),
            (0.6f, new(0.98f, 1.01f, 1)), (0.8f, Vector3.One)),
    ];

    static Animator Flaps(Mascot parrot)
    {
        const float beat = 0.11f;
        Picture down = parrot._moods[(int)MascotMood.Neutral], up = parrot._moods[(int)MascotMood.Happy];
        return parrot.Object.Does(("right",
            [new PictureKeys(parrot._look, [.. Enumerable.Range(0, 9).Select(i => (i * beat, i % 2 == 0 ? up : down))])]));
    }
}
