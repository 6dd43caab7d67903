using System.Runtime.CompilerServices;

namespace NV.Baker;

/// <summary>Where a bubble is, from whoever speaks.</summary>
public enum BubbleAt { Right, Left, Above }

// Things that make up a place, and those that show what a question is about. Places are those of the pictures of the design.
public static partial class Stage
{
    const string PaperName = "Paper of the text";

    /// <summary>A thing of the art that shows a text of the question where its picture has room for one.</summary>
    /// <param name="right">What it does when it has come to the right answer.</param>
    /// <param name="size">Of a text that may have several lines.</param>
    public static WordPicture Thing(string thing, float height, float x, float y, Shows shows = Shows.Word, Motion? right = null,
        float size = 0, [CallerFilePath] string recipe = "")
    {
        var moving = Thing(thing, height, new(x, y + height / 2), hasShadow: false, recipe);
        var place = ArtPlace.Of(thing, shows) ?? new(0, 0, moving.Size.X / moving.Scale, moving.Size.Y / moving.Scale, NeedsPaper: false);
        var (middle, room) = (place.MiddleIn(moving.Size, moving.Scale), new Vector2(place.Width, place.Height) * moving.Scale);
        var word = size > 0 ? FittingText(size, room.X, room.Y) : TextIn(room);
        var shown = new WordPicture { _word = word.Get<Label>()! };
        var sign = Group("Sign", word).Beside(middle.X, middle.Y);
        if (place.NeedsPaper)
        {
            sign.AddBehind(Panel(room.X, room.Y, Math.Min(16, room.Y / 3)).Named(PaperName)).IsActive = false; // until there is a text
        }
        if (shows != Shows.Word || ArtPlace.Of(thing) == null) shown._word.IsOn = false;
        if (shows == Shows.Picture)
        {
            sign.Add(PictureIn(shown, room.X, room.Y, room.X == room.Y ? room.Y / 2 : 0));
        }
        moving.Body.Add(sign);
        _ = new SceneObject(thing)
        {
            moving.Stand.Beside(0, height / 2), shown, new BoxCollider(moving.Size.X / PixelsPerUnit, height / PixelsPerUnit),
            Game(moving with { Sign = sign }, right ?? Hop, Shake, null),
        }.At(x, y);
        return shown;
    }

    /// <summary>Brings a text of the question to a thing of the place.</summary>
    public static Layer Of(this WordPicture thing, Var<string> text)
    {
        thing.Object.FindBelow(PaperName)?.IsActive = true;
        thing.IsTold();
        return new(thing.Object, Call(thing, t => t.Show(text)));
    }

    /// <summary>The screen reader says what a question is about, unless its word is the answer.</summary>
    static void IsTold(this WordPicture thing)
    {
        var isSeen = thing._picture != null || thing._word.IsOn;
        if (isSeen && !thing._isSecret && thing.Object.Get<ScreenReaderElement>() == null) thing.Object.Add(new ScreenReaderElement());
    }

    /// <summary>The same for several things.</summary>
    public static Layer[] Of(this WordPicture[] things, params Var<string>[] texts) => [.. things.Zip(texts, Of)];

    /// <summary>Lets a thing say or show its word in a way of its own.</summary>
    public static T As<T>(this WordPicture thing, T own) where T : WordPicture
    {
        (own._word, own._picture, own._isSecret) = (thing._word, thing._picture, thing._isSecret);
        thing.Object.Add(own);
        thing.Destroy();
        return own;
    }

    /// <summary>A text of the question on what is drawn already.</summary>
    public static WordPicture Written(float x, float y, float width, float height, float size)
    {
        var text = FittingText(size, width, height);
        text.Add(new WordPicture { _word = text.Get<Label>()! });
        return text.At(x, y).Reads().Get<WordPicture>()!;
    }

    /// <summary>The same for a thing with a second place for a text.</summary>
    /// <param name="place">What the art calls it: "head".</param>
    /// <param name="isSilent">Nobody says it.</param>
    public static Layer Also(this WordPicture thing, string place, Var<string> text, bool isSilent = false,
        [CallerFilePath] string recipe = "")
    {
        var body = thing._word.Object.Parent!.Parent!;
        var look = body.GetAllBelow<Sprite>().First();
        var size = look.Size * PixelsPerUnit;
        var scale = size.Y / Ingredients.SizeOf(look.Object.Name, Path.GetDirectoryName(recipe)!).Y;
        var room = ArtPlace.Of(thing.Object.Name, place)!;
        var middle = room.MiddleIn(size, scale);
        var word = TextIn(new Vector2(room.Width, room.Height) * scale);
        var shown = new WordPicture { _word = word.Get<Label>()!, _isSilent = isSilent };
        word.Add(shown);
        body.Add(word.Beside(middle.X, middle.Y));
        word.Index = thing._word.Object.Parent!.Index + 1; // something may cover both
        return new(thing.Object, Call(shown, s => s.Show(text)));
    }

    /// <summary>Lets a thing of the place play along once the answer is known: a lamp lights up, a flag rises.</summary>
    public static Layer JoinsIn(this WordPicture thing)
    {
        var game = thing.Object.Get<Animator>()!;
        return new(thing.Object, Call(game, g => g.Play("waits")), Call(game, g => g.Play("right")));
    }

    /// <summary>A sentence on a thing of the art, with a gap where it has '…'.</summary>
    public static GappedSentence Sentence(string thing, float height, float x, float y, float size, SceneObject gap,
        [CallerFilePath] string recipe = "")
    {
        var look = Art(thing, height, recipe);
        var scale = height / Ingredients.SizeOf(look.Name, Path.GetDirectoryName(recipe)!).Y;
        var place = ArtPlace.Of(thing)!;
        var middle = place.MiddleIn(look.Get<Sprite>()!.Size * PixelsPerUnit, scale);
        var words = FittingText(size, place.Width * scale - 36, place.Height * scale > 3 * size ? place.Height * scale : 0);
        var sentence = Gapped(words, gap);
        Group(thing, look, words.Beside(middle.X, middle.Y), gap.Beside(middle.X, middle.Y)).At(x, y).Add(sentence);
        return sentence;
    }

    /// <summary>The same in a text that stands on anything.</summary>
    public static GappedSentence Sentence(SceneObject words, SceneObject gap)
    {
        var sentence = Gapped(words, gap);
        Group("Sentence", words, gap).Add(sentence);
        return sentence;
    }

    static GappedSentence Gapped(SceneObject words, SceneObject gap)
    {
        var text = words.Get<Label>()!;
        return new() { _word = text, _gap = gap, _room = RoomFor(gap, text.MaxSize * PixelsPerFontSize) };
    }

    /// <summary>An empty place in the shape of the thing that belongs there.</summary>
    /// <param name="isTurned">The thing is seen from its other side there.</param>
    public static SceneObject PlaceFor(string thing, float height, bool isTurned = false, [CallerFilePath] string recipe = "")
    {
        var look = Picture(thing + "#place", height, recipe);
        look.Get<Sprite>()!.FlipX = isTurned;
        var above = Picture(thing + "#held", height, recipe);
        above.Get<Sprite>()!.FlipX = isTurned;
        above.IsActive = false;
        var size = look.Get<Sprite>()!.Size;
        return new("Place") { look, above, new BoxCollider(size.X, size.Y), new DropZone(), new ShownWhileAbove { _shown = above } };
    }

    /// <summary>A part of what is drawn already that can be tapped, also with keys.</summary>
    /// <param name="name">As it is read aloud.</param>
    public static SceneObject Touchable(string name, float width, float height, float radius = 28)
    {
        var focus = Shaped("Focus", FocusFrame(width, height, radius));
        focus.IsActive = false;
        return new SceneObject(name)
        {
            focus, new BoxCollider(width / PixelsPerUnit, height / PixelsPerUnit), new Clickable(), new CorrectAnswer(),
            new PressButton { Looks = [new(focus) { ShownIn = ControlState.Focused }] },
        }.Reads(name);
    }

    /// <summary>The same for a picture, which can be tapped wherever it shows something.</summary>
    public static SceneObject Touchable(string name, Picture picture)
    {
        var focus = Shaped("Focus", FocusFrame(130, 130, 30));
        focus.IsActive = false;
        return new SceneObject(name)
        {
            new Sprite(picture), focus, new PolygonCollider(), new Clickable(), new CorrectAnswer(),
            new PressButton { Looks = [new(focus) { ShownIn = ControlState.Focused }] },
        }.Reads(name);
    }

    /// <summary>Where something can be dropped on what is drawn already.</summary>
    public static SceneObject Target(float width, float height) =>
        new("Target") { new BoxCollider(width / PixelsPerUnit, height / PixelsPerUnit), new DropZone() };

    internal static Color RopeColor => "#7A5238";

    /// <summary>A rope through points, from the middle of what holds it.</summary>
    internal static SceneObject Rope(float width, Color color, params (float X, float Y)[] points)
    {
        const int Steps = 10;
        var at = points.Select(point => new Vector2(point.X, -point.Y) / PixelsPerUnit).ToArray();
        var smooth = Enumerable.Range(0, (at.Length - 1) * Steps + 1).Select(step =>
        {
            var (i, part) = (Math.Min(step / Steps, at.Length - 2), step / (float)Steps - Math.Min(step / Steps, at.Length - 2));
            Vector2 from = at[i], to = at[i + 1], leaves = (to - at[Math.Max(i - 1, 0)]) / 2,
                comes = (at[Math.Min(i + 2, at.Length - 1)] - from) / 2;
            float square = part * part, cube = square * part;
            return new Vector3((2 * cube - 3 * square + 1) * from + (cube - 2 * square + part) * leaves + (3 * square - 2 * cube) * to
                + (cube - square) * comes, 0);
        });
        return new("Rope") { new Line([.. smooth]) { Width = width / PixelsPerUnit, Color = color } };
    }

    /// <summary>The same thing at several places.</summary>
    public static SceneObject Each(string thing, float height, params (float X, float Y)[] places) =>
        Group(thing, places.Select(place => Art(thing, height).At(place.X, place.Y)));

    /// <summary>Things in a row, of which one more becomes another with each question that is done.</summary>
    public static Layer Tally(string thing, string becomes, float height, params (float X, float Y)[] places)
    {
        SceneObject waiting = Each(thing, height, places), awake = Each(becomes, height, places);
        foreach (var one in awake.Children) one.IsActive = false;
        var tally = new Tally { _waiting = [.. waiting.Children], _awake = [.. awake.Children] };
        return new(new("Tally") { waiting, awake, tally }, Tell: Call(tally, t => t.Add()));
    }

    /// <summary>Lets a fork, a hook or a string go up and down with what it carries.</summary>
    public static SceneObject RisesWith(this SceneObject thing, WordPicture load)
    {
        thing.Add(new RisesWith { _load = load.Object });
        return thing;
    }

    /// <summary>Where each thing stands: x of its middle, y of its feet.</summary>
    public static Layout Spots(params (float X, float Feet)[] spots) =>
        new(count => [.. spots.Take(count).Select(spot => new Spot(spot.X, spot.Feet))], HasShadows: false);

    /// <summary>Places whoever asks; friends stay where they are.</summary>
    public static Mascot At(this Mascot mascot, float x, float y)
    {
        var was = mascot.Object.LocalPosition;
        mascot.Object.At(x, y);
        foreach (var friend in mascot._friends) friend.Object.Parent!.LocalPosition += was - mascot.Object.LocalPosition;
        return mascot;
    }

    /// <summary>What the mascot asks, wherever it is, with '…' for the word.</summary>
    /// <param name="above">How far up a bubble ends that is above.</param>
    /// <param name="most">How wide the text becomes before it goes on in a new line.</param>
    /// <param name="shows">The word itself, or its picture alone.</param>
    public static AskedQuestion Asks(this Mascot mascot, string question, BubbleAt side = BubbleAt.Right, float most = 708,
        float above = 166, Shows shows = Shows.Word)
    {
        const float width = 160, height = 92, twoLines = 116, half = 480;
        var words = Text("", 33);
        var (place, isAbove) = (mascot.Object.LocalPosition * PixelsPerUnit, side == BubbleAt.Above);
        var growsLeft = side == BubbleAt.Left || (isAbove && place.X > 0);
        var beyond = Math.Min(112, half - 8 - Math.Abs(place.X)); // whoever speaks, as far as the play area allows
        var shape = new Shape(width, height, 34, PaperColor) { Shadow = Shadow.Button, HasTail = true, IsTailBelow = isAbove,
            TailAt = isAbove ? Math.Max(50, beyond - 28) : 0 };
        var isLow = place.Y < -60 && !isAbove; // it can't grow downwards
        var high = isAbove ? shape : shape with { Height = twoLines, TailAt = isLow ? 0 : 46 };
        var bubble = Shaped("Bubble", shape);
        var paper = bubble.Get<Sprite>()!;
        paper.FlipX = growsLeft;
        bubble.Add(words);
        var speech = new SpeechBubble
        {
            _paper = paper, _words = words.Get<Label>()!, _low = paper.Picture!, _high = Shapes.Picture(high),
            _mostWidth = most / PixelsPerUnit,
            _margin = Units(76, height - words.Get<Label>()!.Size * PixelsPerFontSize * FontFace.Reading.LineHeight),
            _growth = new(growsLeft ? -1 : 1, isAbove ? 1 : isLow ? 0 : -1),
            _mostHeight = isAbove ? (360 - place.Y - above) / PixelsPerUnit : float.PositiveInfinity,
        };
        var hidden = new SceneObject("Word") { new Label("") { IsOn = false } };
        hidden.IsActive = false;
        var asked = new AskedQuestion { _bubble = speech, _question = question, _word = hidden.Get<Label>()!,
            _isOnlyHeard = !question.Contains('…') };
        if (shows == Shows.Picture)
        {
            var isBeside = question.EndsWith('…');
            var picture = isBeside ? 96 : 56; // in the midst of the words it is as high as they are
            bubble.Add(new SceneObject("Picture") { (asked._picture = new Sprite { Size = Units(picture, picture), Order = 1 }) });
            if (isBeside) speech._aside = asked._picture;
        }
        var (right, down) = side switch
        {
            BubbleAt.Right => (180, -4), BubbleAt.Left => (-184, -4),
            _ => ((beyond - width / 2) * (growsLeft ? 1 : -1), -above - height / 2),
        };
        Group("Question", hidden, bubble.Reads()).Beside(place.X + right, -place.Y + down).Add(asked);
        bubble.Add(speech);
        return asked;
    }

    /// <summary>The word that is heard is also seen as a large picture, to which its letters come once it is known.</summary>
    /// <param name="x">Of its middle on the screen.</param>
    /// <param name="known">How much larger it is then than it is most of the time.</param>
    public static AskedQuestion WithPicture(this AskedQuestion asks, float x = MiddleX, float y = 268, float known = 1)
    {
        var picture = new SceneObject("Picture") { (asks._picture = new Sprite { Size = Units(148, 148) }) };
        asks.Object.Add(asks._card = Card(216, 188, 36, picture).Near(asks, x, y));
        return asks.WithWhole(x, y, known);
    }

    /// <summary>Once the word is known, it is seen whole there, beside its picture.</summary>
    static AskedQuestion WithWhole(this AskedQuestion asks, float x = MiddleX, float y = 268, float size = 1)
    {
        const float Width = 360, Height = 136, MostRight = 1096;
        var word = FittingText(62, 220);
        word.Get<Label>()!.Bold = true;
        asks._wholeCard = KnownCard(Width, Height, new SceneObject("Picture") { new Sprite { Size = Units(92, 92) } }.Beside(-114, 0),
            word.Beside(50, 0));
        asks.Object.Add(Group("Known", asks._wholeCard).Scaled(size).Near(asks, Math.Min(x, MostRight - Width * size / 2), y));
        return asks;
    }

    /// <summary>A card that comes once its word is known, in a green frame with a check.</summary>
    internal static SceneObject KnownCard(float width, float height, params SceneObject[] parts)
    {
        var card = Shaped("Known", new(width, height, 36, LeafTint) { Edge = 8, EdgeColor = LeafColor, Shadow = Shadow.Card });
        foreach (var part in parts) card.Add(part);
        card.Add(Picture("check", height / 2).Beside(width / 2 - 12, 12 - height / 2));
        card.IsActive = false;
        return card;
    }

    /// <summary>Places what belongs to a question on the screen.</summary>
    static SceneObject Near(this SceneObject thing, AskedQuestion asks, float x, float y)
    {
        var place = asks.Object.LocalPosition * PixelsPerUnit;
        return thing.Beside(x - MiddleX - place.X, y - MiddleY + place.Y);
    }

    /// <summary>The word is said slowly, part by part.</summary>
    public static AskedQuestion InParts(this AskedQuestion asks)
    {
        asks._isSlow = true;
        return asks;
    }
}
