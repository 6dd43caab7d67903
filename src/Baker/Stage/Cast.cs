using NV.Baker.Rewards;
using NV.Rewards;
using System.Runtime.CompilerServices;

namespace NV.Baker;

/// <summary>Makes those who ask, help and watch: the mascot, other people and animals, the student.</summary>
public static class Cast
{
    /// <summary>The mascot beside its question, with moods.</summary>
    /// <param name="without">Groups that are left out: a hat covers the antennae.</param>
    public static Mascot Mascot(float size = 152, string without = "")
    {
        var part = without == "" ? "" : "#!" + without;
        return Live(Art.Mascot("neutral" + part, size).At(236, 98), "mascot", "mascot-neutral" + part, size, part);
    }

    /// <summary>Puts a hat of the art on its head, whose antennae have to be left out.</summary>
    /// <param name="above">From the middle of the mascot to that of the hat.</param>
    public static Mascot Wearing(this Mascot mascot, string hat, float height, float above)
    {
        mascot.Object.Add(Art.Of(hat, height).Beside(0, -above));
        return mascot;
    }

    /// <summary>The one who asks older children in the mascot's place.</summary>
    public static Mascot Guide()
    {
        const float size = 104;
        return Live(Art.Picture("guide-head", size).Named("Guide").At(248, 94), "guide-head", "guide-head", size);
    }

    /// <summary>
    /// Somebody who asks in the mascot's place: "teacher", "reporter", or "child-1" to "child-6", of whom the first three look younger.
    /// </summary>
    public static Mascot Person(string who)
    {
        var portrait = "portrait-" + who;
        return Live(Art.Picture(portrait, 112).Named(who).At(248, 94), [portrait, portrait + "-happy", portrait])
            .Speaks(portrait + "-open");
    }

    /// <summary>Lets anybody of the art ask in the mascot's place, where and as they stand there.</summary>
    internal static Mascot Figure(SceneObject look, string who, [CallerFilePath] string recipe = "")
    {
        Picture calm = look.Name;
        return Live(look, [calm, In("happy"), In("thinking")]);

        Picture In(string mood)
        {
            var folder = Path.GetDirectoryName(recipe)!;
            Picture other = Ingredients.ThingOf($"{who}-{mood}", folder);
            return Ingredients.HasPicture(other.Name, folder) ? other : calm;
        }
    }

    /// <summary>
    /// Lets a character of the art stand by, who never speaks but is glad of right answers: <c>Cast.Mascot().With("fox", 220, 1040)</c>.
    /// People ("child-1") end at the waist: stand them behind something, without a shadow.
    /// </summary>
    public static Mascot With(this Mascot mascot, string character, float height, float x, float feet = Layouts.Ground,
        bool hasShadow = true, [CallerFilePath] string recipe = "")
    {
        var folder = Path.GetDirectoryName(recipe)!;
        var look = Art.Of(character, height, recipe).Beside(0, -height / 2);
        var friend = Stage.Group(character, hasShadow ? [Art.GroundShadow(look), look] : [look]).At(x, feet);
        friend.LocalPosition -= mascot.Object.LocalPosition;
        var calm = Ingredients.ThingOf(character, folder);
        mascot._friends = [.. mascot._friends, Live(look, [calm, Ingredients.ThingOf(character + "-happy", folder), calm])];
        mascot.Object.Add(friend);
        return mascot;
    }

    /// <summary>The student as a figure.</summary>
    public static SceneObject Student(float height)
    {
        var figure = AvatarParts.Figure(new AvatarFigure(), height);
        figure.Object.Add(new StudentFigure { _figure = figure });
        return figure.Object;
    }

    static Mascot Live(SceneObject thing, string name, string calm, float size, string part = "")
    {
        var lids = Art.Picture(name + "-lids", size);
        lids.IsActive = false;
        thing.Add(lids);
        var mascot = Live(thing, [calm, name + "-happy" + part, name + "-thinking" + part]);
        mascot._blinking = new() { EyeLidSprites = [lids], MinTimeBetweenBlinks = 4, MaxTimeBetweenBlinks = 6, EyeClosedTime = 0.12f };
        thing.Add(mascot._blinking);
        return mascot.Speaks(name + "-mouth-1", name + "-mouth-2", name + "-mouth-3");
    }

    /// <summary>Open mouths, one wider than the other, are laid over the shut one while it speaks.</summary>
    internal static Mascot Speaks(this Mascot mascot, params string[] mouths)
    {
        mascot._mouth = new() { _sprites = [null, .. mouths.Select(mouth => (Picture)mouth)] };
        mascot.Object.Add(new SceneObject("Mouth") { new Sprite { Size = mascot._look.Size }, mascot._mouth });
        return mascot;
    }

    static Mascot Live(SceneObject thing, Picture[] moods)
    {
        var mascot = new Mascot { _look = thing.Get<Sprite>()!, _moods = moods };
        thing.Add(mascot);
        return mascot;
    }
}
