using NV.Scripts.Video;

namespace NV.Baker;

// Films that are made here, and what shows them.
public static partial class Stage
{
    /// <summary>Who acts in films, by where they stand.</summary>
    const string Left = "Left", Right = "Right", Middle = "Middle";

    /// <summary>
    /// A film in which somebody talks to somebody else, or to whoever watches: <c>Stage.Film("ball", "playground", "child-2", "child-1",
    /// thing: "ball").Tells("You want to play.").Speaks("May I play with you?")</c>.
    /// </summary>
    /// <param name="speaker">"child-1" to "child-6", "teacher" or "reporter".</param>
    /// <param name="listener">Stands at the left of the speaker.</param>
    /// <param name="thing">Something of the art that the listener has.</param>
    public static Film Film(string name, string place, string speaker, string listener = "", string thing = "")
    {
        var film = new Film(name) { Background(place), Actor(listener == "" ? Middle : Right, speaker, listener == "" ? 640 : 930) };
        if (listener != "") film.Add(Actor(Left, listener, 350));
        if (thing != "") film.Add(Art(thing, 190).At(350, 620));
        return film;

        static SceneObject Actor(string name, string who, float x)
        {
            const float height = 500;
            var open = Art(who + "-open", height).Named("Open");
            open.IsActive = false;
            var actor = Art(who, height).Named(name).At(x, 722 - height / 2);
            actor.Add(open);
            return actor;
        }
    }

    /// <summary>A voice that nobody in the film has. What has been left out before stays to be seen.</summary>
    public static Film Tells(this Film film, string text)
    {
        film.Lines.Add(new(text, Say(text), Shown: film.Lines is [.., { Clip: null, Shown: var open }] ? open : ""));
        return film;
    }

    /// <summary>The speaker says something, which can be read in a bubble.</summary>
    public static Film Speaks(this Film film, string text, float pitch = 1.08f) => film.Says(text, Say(text), pitch);

    /// <summary>The same in Spanish.</summary>
    public static Film Habla(this Film film, string text) => film.Says(text, Di(text), 1.08f);

    /// <summary>The speaker says something that the child has to find out.</summary>
    public static Film LeavesOut(this Film film) => film.Says("…?", null, 1);

    /// <summary>Lets a thing of the place show a film in place of its picture: a clue of <see cref="Exercise.Helped"/> plays it.</summary>
    /// <param name="film">The name of the question's film.</param>
    public static Layer Plays(this WordPicture thing, Var<string> film, float width)
    {
        var (player, picture) = (new VideoPlayer(), thing._picture!);
        picture.Size = Units(width, width * 9 / 16);
        picture.Object.Add(player);
        return new(thing.As(new FilmPicture { _player = player }).Object,
            new PrepVideo { VideoPlayer = picture.Object, VideoMediaName = film, ShowFirstFrame = true });
    }

    /// <summary>Answers that show pictures show films instead, which play when they are said.</summary>
    public static ChoiceBoard Films(this ChoiceBoard board, float width)
    {
        board._cards = [.. board._cards.Select((card, i) =>
        {
            var (player, picture) = (new VideoPlayer(), card._picture!);
            picture.Size = Units(width, width * 9 / 16);
            picture.Object.Add(player);
            var film = new FilmCard
            {
                _player = player, _word = card._word, _picture = picture, _isSilent = true, _right = card._right, _wrong = card._wrong,
                _chosen = card._chosen, _thing = card._thing, _jump = card._jump, _game = card._game, _rightSound = card._rightSound,
                _wrongSound = card._wrongSound,
            };
            card.Object.Add(film);
            card.Object.Reads($"Film {i + 1}");
            card.Destroy();
            return film;
        })];
        return board.Spoken();
    }

    /// <summary>A card with a film, and buttons to see it again and to hold it.</summary>
    public static FilmScreen Screen()
    {
        const float width = 520, height = 292, edge = 16, controls = 102;
        var (screen, film, rewind, hold) = FilmWithButtons(width, height, Blue);
        // lies over the film's corners
        var frame = Shaped("Frame", new(width + 2 * edge, height + 2 * edge, 2 * edge, Color.Clear) { Edge = edge, EdgeColor = "#FFFEFC" });
        var track = LiveBar(322, 14, Blue);
        screen._track = track.GetBelow<Slider>();
        Card(width + 2 * edge, height + 2 * edge + controls, 36, film.Beside(0, -controls / 2), frame.Beside(0, -controls / 2),
            rewind.Beside(-220, (height + edge) / 2), hold.Beside(-132, (height + edge) / 2), track.Beside(91, (height + edge) / 2))
                .Add(screen);
        return screen;
    }

    /// <summary>A film that can be seen again and held, for the scene to lay out; whatever holds it gets the first.</summary>
    public static (FilmScreen Screen, SceneObject Film, SceneObject Rewind, SceneObject Hold) FilmWithButtons(float width, float height,
        Paint? play = null)
    {
        var film = new SceneObject("Film") { new Sprite { Size = Units(width, height) }, new VideoPlayer(), new ScreenReaderElement() };
        SceneObject rewind = RoundButton("rewind").Reads("Watch again"), hold = RoundButton("play", play).Reads("Play");
        var screen = new FilmScreen
        {
            _player = film.Get<VideoPlayer>()!, _rewind = rewind.Get<PressButton>()!, _hold = hold.Get<PressButton>()!,
            _holdIcon = hold.GetAllBelow<Sprite>().First(sprite => sprite._picture!.Name == "icon-play"), _playIcon = "icon-play",
            _pauseIcon = "icon-pause",
        };
        return (screen, film, rewind, hold);
    }

    static Film Says(this Film film, string text, AudioClip? clip, float pitch)
    {
        const float size = 62, most = 1080;
        var speaker = film.Roots.First(root => root.Name is Middle or Right);
        // a long one stands in two lines, about equally long
        var whole = Text(text, size).Get<Label>()!.PreferredSize.X * PixelsPerUnit;
        var isLong = whole > most;
        var line = isLong ? Math.Min(most, whole * 0.56f) : whole;
        var words = FittingText(size, isLong ? line : most, 150, text: text);
        float width = line + 90, height = isLong ? 186 : 108,
            x = Math.Clamp(speaker.LocalPosition.X * PixelsPerUnit + MiddleX, 40 + width / 2, 1240 - width / 2);
        var tail = Shaped("Tail", new(60, 60, 8, PaperColor)).At(speaker.LocalPosition.X * PixelsPerUnit + MiddleX, 26 + height);
        tail.LocalAngles = new(0, 0, 45);
        var bubble = Shaped("Paper", new(width, height, 44, PaperColor) { Shadow = Shadow.Card }).At(x, 30 + height / 2);
        bubble.Add(words);
        var shown = Group($"Line {film.Lines.Count}", tail, bubble);
        shown.IsActive = false;
        film.Add(shown);
        film.Lines.Add(new(text, clip, speaker.Name, shown.Name, pitch));
        return film;
    }
}
