using System.Globalization;
using System.Runtime.CompilerServices;

namespace NV.Baker;

/// <summary>
/// The things of a picture from back to front, as whoever drew it has written them down in <c>picture.tsv</c> beside the recipe: in each
/// line the art, the x and y of its middle, its height, a name if the recipe does something with it, and how it stands there. Things of
/// one name are the same kind: the answers. Lines with '#' tell whoever writes the recipe where texts are.
/// How it stands there: <c>mirrored</c>, <c>turned=12</c> (degrees, clockwise), <c>width=300</c> (stretched to it), <c>faded=0.5</c>,
/// <c>clip=640,360,200,100</c> (seen only there: middle and size; with <c>round</c>, an ellipse), <c>only=</c> or <c>without=</c> groups
/// of its drawing, <c>color=#FF9DB4</c>, <c>empty</c> (its place, before it is there).
/// A rope has its points instead: <c>rope	96,62 400,73 920,40</c>, and may have a width and a color.
/// </summary>
public sealed class Sketch
{
    sealed record Row(string Art, float X, float Y, float Height, string Name, string Points = "")
    {
        public float Angle { get; init; }
        public float Width { get; init; }
        public float Strength { get; init; } = 1;
        public bool IsMirrored { get; init; }
        /// <summary>The part of the screen in which it is seen: its middle and size.</summary>
        public string Clip { get; init; } = "";
        public bool IsClippedRound { get; init; }
        public bool IsMascot => Art.Split('#')[0] == TheMascot;
    }

    const string Background = "background-", TheMascot = "mascot", Asker = "asker", Empty = "#place";

    /// <summary>Words that stand in place of a thing: white paper, and an area in which everything is drawn already.</summary>
    const string OnPaper = "paper", Drawn = "area";

    /// <summary>The tables that this run has read, and whether all of their things are in a scene.</summary>
    static readonly PerRun<Dictionary<string, bool>> _tables = new(() => []);

    readonly string _file, _recipe;
    readonly Row[] _rows;
    readonly Dictionary<string, SceneObject> _named = [];

    /// <summary>The objects of all other things, which several exercises may show.</summary>
    readonly Dictionary<Row, SceneObject> _drawn = new(ReferenceEqualityComparer.Instance);

    /// <summary>The answers on things of the picture, each list for the exercise that uses them.</summary>
    readonly HashSet<SceneObject> _answers = [];

    /// <param name="name">Of the table, if there are several.</param>
    public Sketch(string name = "picture", [CallerFilePath] string recipe = "")
    {
        (_recipe, _file) = (recipe, Path.Combine(Path.GetDirectoryName(recipe)!, name + ".tsv"));
        var rows = File.ReadLines(BakeMemory.Using(_file)).Select((line, i) => (Cells: line.Split('\t'), Number: i + 1))
            .Where(line => line.Cells[0] is not ("" or ['#', ..])).Select(line => Read(line.Cells, line.Number)).ToList();
        if (rows is [{ X: 640, Y: 360, Height: 720, Angle: 0, Clip: "" } place, ..]
            && place.Art.StartsWith(Background, StringComparison.Ordinal))
        {
            Place = place.Art[Background.Length..];
            rows.RemoveAt(0);
        }
        _rows = [.. rows];
        _tables.Value.TryAdd(_file, !rows.Exists(row => row.Name == "" && !row.IsMascot));
    }

    /// <summary>
    /// Tables with things that are in no scene. If several exercises have a table each, it is enough that one of these is used as a whole.
    /// </summary>
    internal static IEnumerable<string> Unseen =>
        _tables.Value.ContainsValue(true) ? [] : _tables.Value.Keys.Select(file => Path.GetFileName(file));

    /// <summary>The background, as <see cref="Art.Background(string)"/> takes it; "" if the table has none.</summary>
    public string Place { get; } = "";

    /// <summary>The one who asks: the mascot, or whoever is named "asker".</summary>
    public Mascot Mascot
    {
        get
        {
            if (field != null) return field;
            var row = _rows.FirstOrDefault(row => row.IsMascot) ?? _rows.FirstOrDefault(row => row.Name == Asker)
                ?? throw new RecipeException($"The picture has no mascot, and nothing named '{Asker}'.");
            field = row.IsMascot ? Cast.Mascot(Plain(row).Height, row.Art[TheMascot.Length..].TrimStart('#', '!')).At(row.X, row.Y)
                : Cast.Figure(Draw(row), row.Art, _recipe);
            if (row.Art is "teacher" or "reporter" || row.Art.StartsWith("child-", StringComparison.Ordinal)) // others have no other mouth
                field.Speaks(Ingredients.ThingOf(row.Art + "-open", Path.GetDirectoryName(_recipe)!));
            _named[row.Name] = field.Object.Turned(row.Angle);
            return field;
        }
    }

    /// <summary>The picture, from back to front.</summary>
    public Layer[] Layers
    {
        get
        {
            _tables.Value[_file] = true;
            if (_rows.Any(row => row.IsMascot)) _ = Mascot;
            return [.. _rows.Where(row => _answers.Count == 0 || row.Art is not ("check" or "cross")) // answers bring their marks along
                .DistinctBy(row => _named.ContainsKey(row.Name) ? row.Name : (object)row)
                .Select(row => (Layer)(_named.GetValueOrDefault(row.Name) ?? DrawnOnce(row)))];
        }
    }

    /// <summary>The picture as one of several exercises shows it. Answers are left out, because each exercise brings its own.</summary>
    internal IEnumerable<Layer> LayersFor(Exercise exercise) => Layers.Where(layer => !_answers.Contains(layer.Thing)
        || exercise.Things.Contains(layer.Root) || exercise.Answers.Live?.IsBelow(layer.Root) == true);

    /// <summary>Answers on all things of that name: see <see cref="Boards.Signs"/>.</summary>
    public ChoiceBoard Answers(string name, Motion? right = null, Motion? wrong = null, Shows shows = Shows.Word, Motion? waiting = null)
    {
        var rows = _rows.Where(row => row.Name == name).ToList();
        if (Find(name).Art is OnPaper or Drawn)
            return Add(name, Boards.Papers(rows[0].Art == Drawn, shows, rows.Select(row => (row.X, row.Y, row.Width, row.Height))));
        var thing = Find(name).Art.Split('#')[0]; // it has its own colours
        foreach (var row in rows)
            if (row.Art.Split('#')[0] is var art && thing.StartsWith(art, StringComparison.Ordinal)) thing = art; // one may be judged
        return Add(name, Boards.Signs(thing, rows.Find(row => row.Art.Split('#')[0] == thing)!.Height, right, wrong,
            SpotsOf(rows.Select(Plain)), rows.Count, shows, waiting: waiting, recipe: _recipe));
    }

    /// <summary>Answers of which each stands on a thing of its own, as the table says.</summary>
    public ChoiceBoard DifferentAnswers(string name, Motion? right = null, Motion? wrong = null)
    {
        var rows = _rows.Where(row => row.Name == name).Select(row => (Plain: Plain(row with { IsMirrored = false }), row.IsMirrored))
            .ToList();
        var board = Boards.Signs<ChoiceBoard>([.. rows.Select(row => row.Plain.Art)], rows.Max(row => row.Plain.Height), right, wrong,
            SpotsOf(rows.Select(row => row.Plain)), recipe: _recipe);
        foreach (var (card, row) in board._cards.Zip(rows).Where(answer => answer.Second.IsMirrored))
        {
            var sign = card._word.Object.Parent!;
            card._thing!.FlipX = true;
            sign.LocalPosition = sign.LocalPosition with { X = -sign.LocalPosition.X };
        }
        return Add(name, board);
    }

    /// <summary>A thing that shows a text of the question, or that is carried to an answer.</summary>
    /// <param name="size">Of a text that may have several lines.</param>
    public WordPicture Thing(string name, Shows shows = Shows.Word, Motion? right = null, float size = 0)
    {
        var row = Find(name);
        if (row.Art is OnPaper)
        {
            var shown = Prompts.Shown(row.Width, row.Height, size > 0 ? size : 40);
            _named[name] = shown.Object.At(row.X, row.Y).Turned(row.Angle);
            return shown;
        }
        var thing = Prompts.Thing(Plain(row).Art, row.Height, row.X, row.Y, shows, right, size, _recipe);
        _named[name] = thing.Object.Turned(row.Angle);
        return thing;
    }

    /// <summary>A thing with parts that move; the recipe adds them.</summary>
    public Puppet Puppet(string name)
    {
        var row = Plain(Find(name));
        var puppet = new Puppet(row.Art, row.Height, row.X, row.Y, _recipe);
        _named[name] = puppet.Object;
        return puppet;
    }

    /// <summary>The things of that name, each with a text of the question: <c>picture.Things("clue").Of(first, second)</c>.</summary>
    public WordPicture[] Things(string name, Motion? right = null)
    {
        WordPicture[] things = [.. _rows.Where(row => row.Name == name).Select(Plain).Select(row =>
        {
            var thing = Prompts.Thing(row.Art, row.Height, row.X, row.Y, right: right, recipe: _recipe);
            thing.Object.Turned(row.Angle);
            return thing;
        })];
        _named[name] = Stage.Group(name, things.Select(thing => thing.Object));
        return things;
    }

    /// <summary>A text that is searched, on a sheet.</summary>
    /// <param name="bubble">The middle and size of what the asker says.</param>
    public Reading Reading((float X, float Y, float Width, float Height) bubble, FoundPhrases? finds, ChoiceBoard answers,
        PageText? set = null, string sheet = "passage")
    {
        var row = Plain(Find(sheet));
        var page = Passage.ReadingOn(row.Art, row.Height, row.X, row.Y, Mascot, bubble, finds, answers, set ?? new(), this, _recipe);
        _named[row.Name] = page.Object;
        return page;
    }

    /// <summary>A thing with a sentence of the question, in which a word is missing.</summary>
    public GappedSentence Sentence(string name, float size, SceneObject gap)
    {
        var row = Plain(Find(name));
        var sentence = Prompts.Sentence(row.Art, row.Height, row.X, row.Y, size, gap, _recipe);
        _named[name] = sentence.Object.Turned(row.Angle);
        return sentence;
    }

    /// <summary>Shows things in a row. With each finished question, one more of them changes.</summary>
    public Layer Tally(string name, string becomes)
    {
        var rows = _rows.Where(row => row.Name == name).ToList();
        var tally = Art.Tally((rows.Find(row => row.Art != becomes) ?? rows[0]).Art, becomes, rows[0].Height,
            [.. rows.Select(row => (row.X, row.Y))]);
        _named[name] = tally.Thing;
        return tally;
    }

    /// <summary>The empty place of a thing.</summary>
    public SceneObject PlaceFor(string name)
    {
        var row = Find(name);
        return _named[name] = Dragging.PlaceFor(row.Art.Replace(Empty, ""), row.Height, row.IsMirrored, _recipe).At(row.X, row.Y)
            .Turned(row.Angle);
    }

    /// <summary>The empty places of all things of that name.</summary>
    public SceneObject[] PlacesFor(string name)
    {
        SceneObject[] places = [.. _rows.Where(row => row.Name == name)
            .Select(row => Dragging.PlaceFor(row.Art, row.Height, row.IsMirrored, _recipe).At(row.X, row.Y).Turned(row.Angle))];
        _named[name] = Stage.Group(name, places);
        return places;
    }

    /// <summary>The place where something comes to rest that is dropped anywhere on a thing of the picture.</summary>
    public SceneObject PlaceOn(string name, float x, float y)
    {
        _ = Find(name); // there is one
        var place = Stage.Units(x, -y);
        var area = _rows.Where(row => row.Name == name).Select(AreaOf)
            .Aggregate(Rect.FromCenter(place, default), (all, thing) => all.Union(thing));
        return new SceneObject("Target")
        {
            new BoxCollider(area.Width, area.Height) { Offset = area.Center - place }, new DropZone(),
        }.At(x, y);
    }

    /// <summary>The object for anything else of the picture; it holds all that have this name.</summary>
    public SceneObject this[string name] => _named.TryGetValue(name, out var known) ? known
        : _named[name] = _rows.Where(row => row.Name == name).ToList() is [_, _, ..] rows ? Stage.Group(name, rows.Select(Draw))
            : Draw(Find(name));

    SceneObject DrawnOnce(Row row) => _drawn.TryGetValue(row, out var known) ? known : _drawn[row] = Draw(row);

    ChoiceBoard Add(string name, ChoiceBoard answers)
    {
        _named[name] = answers.Object;
        _answers.Add(answers.Object);
        foreach (var (row, thing) in _drawn.Where(drawn => drawn.Key.Name == name)) thing.Destroy(); // for an exercise that was made before
        return answers;
    }

    static Layout SpotsOf(IEnumerable<Row> rows)
    {
        Spot[] spots = [.. rows.Select(row => new Spot(row.X, row.Y + row.Height / 2, row.Angle))];
        return new(count => spots[..count], HasShadows: false);
    }

    /// <summary>What is seen of a thing at most, in units from the screen's upper left corner.</summary>
    Rect AreaOf(Row row)
    {
        var folder = Path.GetDirectoryName(_recipe)!;
        var width = row.Width > 0 || row.Art is OnPaper or Drawn ? row.Width
            : Ingredients.SizeOf(Ingredients.ThingOf(row.Art, folder), folder) is var size ? size.X * row.Height / size.Y : 0;
        var area = Rect.FromCenter(Stage.Units(row.X, -row.Y), Stage.Units(width, row.Height));
        return row.Clip.Split(',') is [var x, var y, var wide, var high]
            ? area.Common(Rect.FromCenter(Stage.Units(Number(x), -Number(y)), Stage.Units(Number(wide), Number(high)))) : area;
    }

    Row Find(string name) => _rows.FirstOrDefault(row => row.Name == name)
        ?? throw RecipeException.Unknown($"The picture has no '{name}'.", name, _rows.Select(row => row.Name));

    /// <summary>The same row, checked: things that move can be turned, but not stretched, mirrored, faded or cut.</summary>
    Row Plain(Row row)
    {
        if (row with { Angle = 0 } != new Row(row.Art, row.X, row.Y, row.Height, row.Name))
            Console.Error.WriteLine($"{_file}(1): warning BAKE: '{row.Name}' plays along, and can't be stretched, mirrored, faded or cut.");
        return row;
    }

    SceneObject Draw(Row row)
    {
        if (row.Points != "")
        {
            Color color = row.Art.Split('=') is [_, var own] ? "#" + own : Art.RopeColor;
            return Art.Rope(row.Width > 0 ? row.Width : 8, color, [.. row.Points.Split(' ').Select(Point)]).At(0, 0);
        }
        if (row.Art is OnPaper or Drawn)
            return (row.Art == OnPaper ? Paper.Card(row.Width, row.Height, Math.Min(28, row.Height / 3)) : Stage.Group(Drawn))
                .At(row.X, row.Y);
        var art = row.IsMascot ? row.Art.Replace(TheMascot, "mascot-neutral") : row.Art;
        var look = Art.Of(art + Clip(row with { Art = art }), row.Height, _recipe).At(row.X, row.Y).Turned(row.Angle);
        var sprite = look.Get<Sprite>()!;
        if (row.Width > 0) sprite.Size = sprite.Size with { X = row.Width / Stage.PixelsPerUnit };
        (sprite.FlipX, sprite.Color) = (row.IsMirrored, Color.White.WithAlpha(row.Strength));
        // what is drawn over a whole place, also beside the screen, goes on in wide windows as that does
        if (sprite.Size.X * Stage.PixelsPerUnit > 1279 + 2 * Pictures.MostBeside) look.Add(new PlaceBeyond { _isRow = true });
        return look;
    }

    /// <summary>What a row's part of the screen covers of its drawing.</summary>
    string Clip(Row row)
    {
        if (row.Clip == "") return "";
        var folder = Path.GetDirectoryName(_recipe)!;
        var (size, clip) = (Ingredients.SizeOf(Ingredients.ThingOf(row.Art, folder), folder), row.Clip.Split(',').Select(Number).ToArray());
        var (sin, cos) = MathF.SinCos(row.Angle * MathF.PI / 180);
        var scale = new Vector2(row.Width > 0 ? size.X / row.Width : size.Y / row.Height, size.Y / row.Height);
        (float X, float Y)[] edge = row.IsClippedRound ? [.. Enumerable.Range(0, 48).Select(i => MathF.SinCos(i * MathF.PI / 24))]
            : [(-1, -1), (1, -1), (1, 1), (-1, 1)];
        return "#@" + string.Join(' ', edge.Select(point =>
        {
            var (x, y) = (clip[0] + point.X * clip[2] / 2 - row.X, clip[1] + point.Y * clip[3] / 2 - row.Y);
            var at = new Vector2((x * cos - y * sin) * (row.IsMirrored ? -1 : 1), x * sin + y * cos) * scale + size / 2;
            return string.Create(CultureInfo.InvariantCulture, $"{at.X:0.#},{at.Y:0.#}");
        }));
    }

    Row Read(string[] cells, int line)
    {
        var isRope = cells[0] == "rope";
        if (isRope ? cells.Length < 2
            : cells.Length < 4 || !cells[1..4].All(cell => float.TryParse(cell, CultureInfo.InvariantCulture, out _)))
            throw new RecipeException($"{Path.GetFileName(_file)}, line {line}: art, x, y and height need tabs between them.");
        var row = isRope ? new("rope", 0, 0, 0, "", cells[1])
            : new Row(cells[0], Number(cells[1]), Number(cells[2]), Number(cells[3]), cells.ElementAtOrDefault(4) ?? "");
        foreach (var cell in cells.Skip(isRope ? 2 : 5))
        {
            var value = cell[(cell.IndexOf('=') + 1)..];
            row = cell.Split('=')[0] switch
            {
                "turned" => row with { Angle = -Number(value) },
                "mirrored" => row with { IsMirrored = true },
                "width" => row with { Width = Number(value) },
                "faded" => row with { Strength = Number(value) },
                "clip" => row with { Clip = value },
                "round" => row with { IsClippedRound = true },
                "color" => row with { Art = $"{row.Art}#={value[1..]}" },
                "empty" => row with { Art = row.Art + Empty },
                "only" => row with { Art = $"{row.Art}#{value}" },
                "without" => row with { Art = $"{row.Art}#!{value}" },
                _ => PassOver(cell),
            };
        }
        return row.Name == "" && row.IsMascot ? row with { Name = TheMascot } : row;

        Row PassOver(string cell)
        {
            Console.Error.WriteLine($"{_file}({line}): warning BAKE: '{cell}' is passed over.");
            return row;
        }
    }

    static (float X, float Y) Point(string point) => (Number(point.Split(',')[0]), Number(point.Split(',')[1]));
    static float Number(string cell) => float.Parse(cell, CultureInfo.InvariantCulture);
}
