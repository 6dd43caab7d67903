using System.Runtime.CompilerServices;

namespace NV.Baker;

/// <summary>What an answer shows of its word.</summary>
public enum Shows { Word, Picture, Sound, PictureAndWord }

// Answers on any thing of the art. The thing moves when the answer has been judged.
public static partial class Boards
{
    /// <summary>The pictures of colours that a thing may also have; chance chooses one.</summary>
    static readonly string[] _colors = ["", "-blue", "-grape", "-leaf", "-sun", "-teal"];

    /// <summary>
    /// A board of answers, each on a thing that plays along: <c>Signs("lantern", 220, right: Becomes("lantern-light"))</c>. The word
    /// stands on the thing where its picture has room for one, else on a sign above it.
    /// </summary>
    /// <param name="height">Of the thing, on the screen.</param>
    /// <param name="right">What it does as the right answer; left out, it hops.</param>
    /// <param name="wrong">Left out, it shakes.</param>
    /// <param name="layout">Left out, all stand side by side on the ground.</param>
    /// <param name="above">A sign above the thing, though there is room on it.</param>
    /// <param name="waiting">How it moves until the answer is judged; left out, it stands still.</param>
    public static ChoiceBoard Signs(string thing, float height, Motion? right = null, Motion? wrong = null, Layout? layout = null,
        int count = 3, Shows shows = Shows.Word, bool above = false, Motion? waiting = null, [CallerFilePath] string recipe = "") =>
        Signs<ChoiceBoard>(thing, height, right, wrong, layout, count, shows, above, waiting, recipe);

    /// <summary>Answers on things that play along, for a board that does something else with them.</summary>
    public static T Signs<T>(string thing, float height, Motion? right = null, Motion? wrong = null, Layout? layout = null,
        int count = 3, Shows shows = Shows.Word, bool above = false, Motion? waiting = null, [CallerFilePath] string recipe = "")
        where T : ChoiceBoard, new() =>
        Signs<T>([.. Enumerable.Repeat(thing, count)], height, right, wrong, layout, shows, above, waiting, recipe);

    /// <summary>Answers that play along, each on another thing.</summary>
    public static T Signs<T>(string[] things, float height, Motion? right = null, Motion? wrong = null, Layout? layout = null,
        Shows shows = Shows.Word, bool above = false, Motion? waiting = null, [CallerFilePath] string recipe = "")
        where T : ChoiceBoard, new()
    {
        var count = things.Length;
        layout ??= Layouts.InARow();
        right ??= Motions.Hop;
        wrong ??= Motions.Shake;
        var spots = layout.Spots(count);
        var room = spots.SelectMany((spot, i) => spots.Skip(i + 1).Where(other => Math.Abs(other.Feet - spot.Feet) < height)
            .Select(other => Math.Abs(other.X - spot.X))).DefaultIfEmpty(308).Min();
        var folder = Path.GetDirectoryName(recipe)!;
        var areAlike = things.Distinct().Count() == 1;
        var answers = spots.Select((spot, i) =>
        {
            var thing = areAlike ? InColor(things[i], i) : things[i];
            var moving = Thing(thing, height, spot, layout.HasShadows, recipe);
            var place = above ? null : ArtPlace.Of(thing, shows);
            if (shows == Shows.PictureAndWord && (place == null || ArtPlace.Of(thing, "picture") == null))
                throw new RecipeException($"'{thing}' has no room for a picture and a word: say in places.tsv where '{thing}/picture' is.");
            var answer = place != null ? OnThing(moving, place, shows, right, wrong, waiting)
                : AboveThing(moving, room - 32, shows, right, wrong, waiting);
            var card = answer.Get<ChoiceCard>()!;
            var looks = areAlike ? Looks(thing, folder) : [];
            if (looks.Length > 1) (card._body, card._bodies) = (moving.Look.Get<Sprite>(), looks);
            if (layout.Own is { } own) StandOn(answer, moving, Art.Of(own.Picture, own.Height, recipe), own.Height / 2 - own.Sunk);
            // what it says would be the answer
            if (shows == Shows.Sound) answer.Reads($"{char.ToUpperInvariant(thing[0])}{thing[1..]} {i + 1}");
            return answer.Turned(spot.Angle);
        }).ToList();
        var board = Board<T>(Stage.Group("Choices", answers));
        board._saysAll = shows == Shows.Sound;
        var fromFeet = answers[0].LocalPosition - Place(spots[0]);
        board._places = [.. Enumerable.Range(1, count).SelectMany(layout.Spots).Select(spot => Place(spot) + fromFeet)];
        return board;

        static Vector3 Place(Spot spot) => Stage.OnScreen(spot.X, spot.Feet);
    }

    /// <summary>Gives the next colour to a thing that has several, so that the colour says nothing about the answer.</summary>
    internal static string InColor(string thing, int number)
    {
        string[] colors = ["7FB2FF", "FFD25E", "7FD6A6", "FF9DB4"];
        return ArtPlace.HasColors(thing) && !thing.Contains("#=", StringComparison.Ordinal)
            ? $"{thing}#={colors[number % colors.Length]}" : thing;
    }

    /// <summary>The picture for another state of a thing, in its colour if it has one.</summary>
    internal static string LikeBefore(string picture, Moving thing) =>
        thing.Name.Split("#=") is [_, var color] && ArtPlace.HasColors(picture) ? $"{picture}#={color}" : picture;

    /// <summary>A thing of the art in all its colours.</summary>
    internal static Picture[] Looks(string thing, string folder)
    {
        if (thing.Contains("#=", StringComparison.Ordinal)) return [];
        return [.. _colors.Select(color => Ingredients.ThingOf(Colored(color), folder))
            .Where(name => Ingredients.HasPicture(name, folder))];

        string Colored(string color) => thing.Split('#') is [var whole, var groups] ? $"{whole}{color}#{groups}" : thing + color;
    }

    /// <summary>Puts something below an answer's thing. It stays where it is, and a tap on it counts as one on the answer.</summary>
    static void StandOn(SceneObject answer, Moving thing, SceneObject under, float down)
    {
        under.Add(new BoxCollider());
        under.Get<Sprite>()!.Order = thing.Look.Get<Sprite>()!.Order;
        answer.AddBehind(under.Beside(0, down - thing.Stand.LocalPosition.Y * Stage.PixelsPerUnit));
    }

    /// <summary>Letters on a thing: how much of their place they take up, and how large they are at least and at most.</summary>
    internal const float WordPart = 0.8f, LeastWord = 28, MostWord = 58;

    internal static Moving Thing(string name, float height, Spot spot, bool hasShadow, string recipe)
    {
        var look = Art.Of(name, height, recipe);
        look.Add(new BoxCollider());
        var size = look.Get<Sprite>()!.Size * Stage.PixelsPerUnit;
        var body = Stage.Group("Body", look).Beside(0, -height / 2);
        var stand = Stage.Group("Thing", body);
        var shadow = hasShadow ? Art.GroundShadow(look) : null;
        if (shadow is not null) stand.AddBehind(shadow);
        var scale = height / Ingredients.SizeOf(look.Name, Path.GetDirectoryName(recipe)!).Y;
        return new(stand, body, look, null, shadow, name, new(spot.X, spot.Feet), size, scale);
    }

    static SceneObject AboveThing(Moving thing, float width, Shows shows, Motion right, Motion wrong, Motion? waiting)
    {
        const float Gap = 24, QuestionEnd = 178;
        var height = shows == Shows.Picture ? Math.Min(216, thing.Feet.Y - thing.Size.Y - Gap - QuestionEnd) : 88;
        thing.Stand.Beside(0, height / 2 + Gap + thing.Size.Y);
        var game = Game(thing, right, wrong, waiting);
        foreach (var part in thing.Stand.GetAllBelow<Sprite>()) part.Order--; // wherever it goes, it covers no word
        width = Math.Min(width, 272);
        var sign = shows switch
        {
            Shows.Picture => PictureSign(width, height, thing.Stand, game),
            Shows.Sound => SoundSign(width, height, thing.Stand, game),
            _ => Sign(width, height, 46, thing.Stand, game),
        };
        return sign.At(thing.Feet.X, thing.Feet.Y - thing.Size.Y - Gap - height / 2);
    }

    static bool HasLines(float height) => height > 2.5f * LeastWord;

    /// <summary>A word as large as its place on a thing allows; where that has room for them, longer texts take several lines.</summary>
    internal static SceneObject TextIn(Vector2 place)
    {
        var size = Math.Min(place.Y * WordPart, MostWord);
        const float air = 10; // over the letters of the first line and under those of the last one nothing is seen
        return HasLines(place.Y) ? Texts.Fitting(size, place.X * 0.9f, place.Y + air) : Texts.Fitting(size, place.X * 0.9f);
    }

    static SceneObject SoundSign(float width, float height, SceneObject thing, Animator game)
    {
        var word = Texts.Of("");
        word.Get<Label>()!.IsOn = false;
        return Sign(width, height, thing, game, new() { _word = word.Get<Label>()! }, word, Art.Icon("speaker", Colors.BlueColor, 52));
    }

    static SceneObject OnThing(Moving thing, ArtPlace place, Shows shows, Motion right, Motion wrong, Motion? waiting)
    {
        var framed = ArtPlace.Of(thing.Name, "frame") ?? place; // it may show more than the word
        var (width, height) = (framed.Width * thing.Scale, framed.Height * thing.Scale);
        var (middle, shown) = (framed.MiddleIn(thing.Size, thing.Scale), new Vector2(place.Width, place.Height) * thing.Scale);
        if (shows == Shows.Word && height * WordPart < LeastWord)
        {
            var enough = LeastWord / WordPart / place.Height * thing.Size.Y / thing.Scale;
            throw new RecipeException($"A word on '{thing.Name}' is too small to read: make it {enough:0} high, or put a sign above it.");
        }
        var size = Math.Min(height * WordPart, MostWord);
        var below = shows == Shows.Picture ? ArtPlace.Of(thing.Name, "word") : null; // its word comes to light there
        var word = below == null ? TextIn(new Vector2(place.Width, place.Height) * thing.Scale)
            : Texts.Fitting(below.Height * thing.Scale * WordPart, below.Width * thing.Scale * 0.92f, color: Colors.LeafText);
        var card = new ChoiceCard { _word = word.Get<Label>()!, _thing = thing.Look.Get<Sprite>() };
        var radius = width == height ? height / 2 : Math.Min(16, height / 3);
        var hovered = Art.Shaped("Hovered", new(width, height, radius, Color.Clear) { Ring = 5,
            RingColor = Colors.BlueColor.WithAlpha(0.28f) });
        var focus = Art.Shaped("Focus", Paper.FocusFrame(width, height, radius));
        hovered.IsActive = focus.IsActive = false;
        SceneObject[] paper = place.NeedsPaper ? [Paper.Panel(width, height, radius)] : [];
        var isSmall = height < (width == height ? 90 : 60); // a letter fills a round place
        var outcomes = Paper.Outcomes(width, height, radius, 6, isSmall ? 40 : 52, HasLines(shown.Y) ? shown.Y * 0.85f
            : size * Paper.Capitals);
        var sign = Stage.Group("Sign", [.. paper, .. outcomes, hovered, focus]).Beside(middle.X, middle.Y);
        if (below == null) sign.Add(word);
        thing.Body.Add(sign);
        Within(place, word);
        if (shows == Shows.PictureAndWord && ArtPlace.Of(thing.Name, "picture") is { } above)
            sign.Add(Within(above, PictureIn(card, above.Width * thing.Scale, above.Height * thing.Scale, 0)));
        else if (shows != Shows.Word)
        {
            card._word.IsOn = false;
            sign.Add(shows == Shows.Sound ? Art.Icon("speaker", Colors.BlueColor, Math.Min(width, height) * 0.8f)
                : Within(place, PictureIn(card, shown.X, shown.Y, width == height ? shown.Y / 2 : radius)));
            if (below != null)
            {
                var (spot, label) = (below.MiddleIn(thing.Size, thing.Scale), card._word);
                thing.Body.Add(word.Beside(spot.X, spot.Y));
                (label.Bold, card._secret) = (true, label);
                if (below.NeedsPaper)
                {
                    card._secretPaper = Paper.Panel(below.Width * thing.Scale, below.Height * thing.Scale, 16).Beside(spot.X, spot.Y);
                    thing.Body.Add(card._secretPaper);
                    card._secretPaper.Index = word.Index;
                }
            }
        }
        var face = Stage.Group("Face", thing.Stand.Beside(0, thing.Size.Y / 2));
        var answer = new SceneObject(thing.Name)
        {
            face, new BoxCollider(thing.Size.X / Stage.PixelsPerUnit, thing.Size.Y / Stage.PixelsPerUnit), new Clickable(),
            new PressButton
            {
                Looks =
                [
                    new(face) { HoveredRise = 3 / Stage.PixelsPerUnit, PressedRise = -3 / Stage.PixelsPerUnit },
                    new(hovered) { ShownIn = ControlState.Hovered }, new(focus) { ShownIn = ControlState.Focused },
                ],
            },
        };
        var game = Game(thing with { Sign = sign }, right, wrong, waiting);
        answer.Add(game);
        card._game = game;
        return Answering(answer, card, sign).At(thing.Feet.X, thing.Feet.Y - thing.Size.Y / 2);

        SceneObject Within(ArtPlace part, SceneObject on)
        {
            var beside = part.MiddleIn(thing.Size, thing.Scale) - middle;
            return on.Beside(beside.X, beside.Y);
        }
    }

    /// <summary>The picture of a word in its place, which cuts off its corners if it is round.</summary>
    internal static SceneObject PictureIn(WordPicture word, float width, float height, float radius)
    {
        const float Frame = 8; // that shows how it went
        var size = Math.Min(width, height);
        var picture = new SceneObject("Picture") { (word._picture = new Sprite { Size = Stage.Units(size, size) }) };
        if (width != height || radius < height / 2) return picture;
        word._roundPlace = (size - Frame) / Stage.PixelsPerUnit;
        return picture.CutOut(size - Frame, size - Frame, (size - Frame) / 2);
    }

    internal static Animator Game(Moving thing, Motion right, Motion wrong, Motion? waiting) => new()
    {
        States =
        [
            new("waits", waiting == null ? null : Clip("Waits", waiting(thing), loops: true)), new("right", Clip("Right", right(thing))),
            waiting == null ? new("wrong", Clip("Wrong", wrong(thing))) : new("wrong", Clip("Wrong", wrong(thing))) { Then("waits") },
        ],
    };

    internal static AnimationClip Clip(string name, IEnumerable<ClipKeys> keys, bool loops = false)
    {
        var clip = new AnimationClip(name, loops);
        foreach (var part in keys) clip.Add(part);
        return clip;
    }
}
