using NV.Scripts.Video;

namespace NV.Baker;

/// <summary>Makes films of drawings and speech, and what they are seen on.</summary>
public static class Films
{
    /// <summary>The names of those who act in films, by where they stand.</summary>
    const string Left = "Left", Right = "Right", Middle = "Middle";

    /// <summary>
    /// A film in which somebody talks to somebody else, or to whoever watches: <c>Films.Film("ball", "playground", "child-2", "child-1",
    /// thing: "ball").Tells("You want to play.").Speaks("May I play with you?")</c>.
    /// </summary>
    /// <param name="speaker">"child-1" to "child-6", "teacher" or "reporter".</param>
    /// <param name="listener">Stands at the left of the speaker.</param>
    /// <param name="thing">Something of the art that the listener has.</param>
    public static Film Film(string name, string place, string speaker, string listener = "", string thing = "")
    {
        var film = new Film(name) { Art.Background(place), Actor(listener == "" ? Middle : Right, speaker, listener == "" ? 640 : 930) };
        if (listener != "") film.Add(Actor(Left, listener, 350));
        if (thing != "") film.Add(Art.Of(thing, 190).At(350, 620));
        return film;

        static SceneObject Actor(string name, string who, float x)
        {
            const float height = 500;
            var open = Art.Of(who + "-open", height).Named("Open");
            open.IsActive = false;
            var actor = Art.Of(who, height).Named(name).At(x, 722 - height / 2);
            actor.Add(open);
            return actor;
        }
    }

    /// <summary>The wall on which a photo hangs.</summary>
    internal static SceneObject Wall => Art.Background((Color)"#BBD3FA");

    /// <summary>A square picture with a white edge, for films that are wider than it.</summary>
    internal static SceneObject Photo(string picture, float size)
    {
        const float edge = 18;
        return Stage.Group("Photo", Art.Shaped("Paper", new(size + 2 * edge, size + 2 * edge, edge, Colors.White) { Shadow = Shadow.Card }),
            Art.Picture(picture, size));
    }

    /// <summary>Says for which dataset the film is: each may have one of that name.</summary>
    public static Film For(this Film film, int dataset)
    {
        film.Dataset = dataset;
        return film;
    }

    /// <summary>A voice that nobody in the film has. What has been left out before stays to be seen.</summary>
    public static Film Tells(this Film film, string text)
    {
        film.Lines.Add(new(text, Voice.Say(text), Shown: film.Lines is [.., { Clip: null, Shown: var open }] ? open : ""));
        return film;
    }

    /// <summary>The speaker says something, which can be read in a bubble.</summary>
    /// <param name="size">Of the letters, in a film as wide as the screen: small films need large ones.</param>
    public static Film Speaks(this Film film, string text, float pitch = 1.08f, float size = 62) =>
        film.Says(text, Voice.Say(text), pitch, size);

    /// <summary>The speaker says something in Spanish, which can be read in a bubble.</summary>
    public static Film Habla(this Film film, string text) => film.Says(text, Voice.Di(text), 1.08f);

    /// <summary>The speaker says something that the child has to find out.</summary>
    public static Film LeavesOut(this Film film) => film.Says("…?", null, 1);

    /// <summary>Lets a thing of the place show a film in place of its picture: a clue of <see cref="Exercise.Helped"/> plays it.</summary>
    /// <param name="film">The name of the question's film.</param>
    /// <param name="near">Where a small one plays, and how wide it is then.</param>
    public static Layer Plays(this WordPicture thing, Var<string> film, float width, (float X, float Y, float Width)? near = null)
    {
        var (player, picture) = (new VideoPlayer(), thing._picture!);
        picture.Size = Stage.Units(width, width * 9 / 16);
        picture.Object.Add(player);
        var shown = new FilmPicture { _player = player };
        if (near is var (x, y, wide)) (shown._near, shown._growth) = (Stage.OnScreen(x, y), wide / width);
        return new(thing.As(shown).Object,
            new PrepVideo { VideoPlayer = picture.Object, VideoMediaName = film, ShowFirstFrame = true });
    }

    /// <summary>A card that is there only while a film plays: <c>Call(card, c => c.Play(film))</c>.</summary>
    internal static PassingFilm Passing(float x, float y, float width)
    {
        const float edge = 12;
        var film = new SceneObject("Film") { new Sprite { Size = Stage.Units(width, width * 9 / 16), Order = 1 }, new VideoPlayer() };
        var card = Paper.Card(width + 2 * edge, width * 9 / 16 + 2 * edge, 2 * edge, film);
        card.Add(new SortingGroup { Order = 5 }); // before all answers and their marks
        var passing = new PassingFilm { _card = card, _player = film.Get<VideoPlayer>()! };
        Stage.Group("Passing film", card).At(x, y).Add(passing);
        return passing;
    }

    /// <summary>A card with a film, and buttons to see it again and to hold it.</summary>
    public static FilmScreen Screen()
    {
        const float width = 520, height = 292, edge = 16, controls = 102;
        var (screen, film, rewind, hold) = FilmWithButtons(width, height, Colors.Blue);
        // lies over the film's corners
        var frame = Art.Shaped("Frame", new(width + 2 * edge, height + 2 * edge, 2 * edge, Color.Clear) { Edge = edge,
            EdgeColor = "#FFFEFC" });
        var track = Controls.LiveBar(322, 14, Colors.Blue);
        screen._track = track.GetBelow<Slider>();
        Paper.Card(width + 2 * edge, height + 2 * edge + controls, 36, film.Beside(0, -controls / 2), frame.Beside(0, -controls / 2),
            rewind.Beside(-220, (height + edge) / 2), hold.Beside(-132, (height + edge) / 2), track.Beside(91, (height + edge) / 2))
                .Add(screen);
        return screen;
    }

    /// <summary>
    /// A film that can be seen again and held, for the scene to lay out. The first part belongs on the object that holds the others.
    /// </summary>
    public static (FilmScreen Screen, SceneObject Film, SceneObject Rewind, SceneObject Hold) FilmWithButtons(float width, float height,
        Paint? play = null)
    {
        var film = new SceneObject("Film") { new Sprite { Size = Stage.Units(width, height) }, new VideoPlayer(),
            new ScreenReaderElement() };
        SceneObject rewind = Controls.RoundButton("rewind").Reads("Watch again"), hold = Controls.RoundButton("play", play).Reads("Play");
        var screen = new FilmScreen
        {
            _player = film.Get<VideoPlayer>()!, _rewind = rewind.Get<PressButton>()!, _hold = hold.Get<PressButton>()!,
            _holdIcon = hold.GetAllBelow<Sprite>().First(sprite => sprite._picture!.Name == "icon-play"), _playIcon = "icon-play",
            _pauseIcon = "icon-pause",
        };
        return (screen, film, rewind, hold);
    }

    static Film Says(this Film film, string text, AudioClip? clip, float pitch, float size = 62)
    {
        const float most = 1080, heads = 222;
        var speaker = film.Roots.First(root => root.Name is Middle or Right);
        // a long one stands in several lines, about equally long
        var whole = Texts.Of(text, size).Get<Label>()!.PreferredSize.X * Stage.PixelsPerUnit;
        var lines = (int)MathF.Ceiling(whole / most);
        var line = lines > 1 ? Math.Min(most, whole / lines * 1.12f) : whole;
        var room = lines * size * 1.25f;
        var words = Texts.Fitting(size, lines > 1 ? line : most, room, text: text);
        float width = line + 90, height = room + 30,
            x = Math.Clamp(speaker.LocalPosition.X * Stage.PixelsPerUnit + Stage.MiddleX, 40 + width / 2, 1240 - width / 2);
        foreach (var actor in film.Roots.Where(root => root.Name is Left or Middle or Right)) // nobody's face is covered
            actor.LocalPosition -= new Vector3(0, Math.Max(0, height + 40 - heads) / Stage.PixelsPerUnit, 0);
        var tail = Art.Shaped("Tail", new(60, 60, 8, Colors.PaperColor)).At(speaker.LocalPosition.X * Stage.PixelsPerUnit + Stage.MiddleX,
            26 + height);
        tail.LocalAngles = new(0, 0, 45);
        var bubble = Art.Shaped("Paper", new(width, height, 44, Colors.PaperColor) { Shadow = Shadow.Card }).At(x, 30 + height / 2);
        bubble.Add(words);
        var shown = Stage.Group($"Line {film.Lines.Count}", tail, bubble);
        shown.IsActive = false;
        film.Add(shown);
        film.Lines.Add(new(text, clip, speaker.Name, shown.Name, pitch));
        return film;
    }
}
