namespace NV.Activities;

/// <summary>A picture of a comic with two figures, one of whom the child brings in.</summary>
public class ComicFigures : Component
{
    const float Enter = 0.3f, PropHeight = 0.7f;

    /// <summary>How the children look, for those who can't see them; all others say who they are by their names.</summary>
    static readonly Dictionary<string, string> _looks = new()
    {
        ["child 1"] = "boy with red hair", ["child 2"] = "girl with braids", ["child 3"] = "boy with glasses",
        ["child 4"] = "girl with a headscarf", ["child 5"] = "boy with curls", ["child 6"] = "girl with long hair",
    };

    /// <summary>The one who is there from the start, and the one who comes.</summary>
    internal Sprite _still = null!, _own = null!;

    /// <summary>The bubbles with what the two say.</summary>
    internal SceneObject _stillBubble = null!, _ownBubble = null!;
    internal Label _line = null!;

    /// <summary>The pictures of those who may come, each on a thing that can be tapped.</summary>
    internal Sprite[] _choices = [];

    /// <summary>Where the two figures stand.</summary>
    internal float _left, _right;
    internal float _height, _choiceHeight;

    /// <summary>The pictures of those whom a script may offer, by number.</summary>
    internal Picture[] _all = [];

    /// <summary>The things that may lie in the picture, and where the present one does.</summary>
    internal Picture[] _props = [];
    internal Sprite? _prop;

    /// <summary>Lets a thing lie in the picture.</summary>
    /// <param name="name">Nothing lies there if it is none of those that the scene has.</param>
    public void Put(string name, Vector3 place)
    {
        if (_prop.Live is not { } prop) return;
        prop.Picture = name == "" ? null
            : Array.Find(_props, known => known.Name.EndsWith("/" + name, StringComparison.OrdinalIgnoreCase));
        prop.Object.IsActive = prop.Picture != null;
        prop.Object.Position = place with { Z = prop.Object.Position.Z };
        if (prop.Picture is { } picture) Show(prop, picture, PropHeight);
    }

    /// <summary>Empties the picture, to which two figures will come.</summary>
    public void Clear()
    {
        Place(_still.Object, _stillBubble, _left);
        Place(_own.Object, _ownBubble, _right);
        foreach (var thing in (SceneObject[])[_still.Object, _own.Object, _stillBubble, _ownBubble]) thing.IsActive = false;
    }

    /// <summary>Shows on the cards who may come.</summary>
    public void Offer(int[] figures)
    {
        foreach (var (choice, figure) in _choices.Zip(figures)) Offer(choice, _all[figure]);
    }

    /// <param name="isLeft">Who is there from the start stands at the left, and speaks first. At the right it waits for its line.</param>
    public void Begin(Picture? still, Picture?[] choices, bool isLeft, string line)
    {
        Show(_still, still, _height);
        Place(_still.Object, _stillBubble, isLeft ? _left : _right);
        Place(_own.Object, _ownBubble, isLeft ? _right : _left);
        (_line.Text, _ownBubble.GetBelow<Label>(withInactive: true)!.Text) = (line, "");
        _own.Object.IsActive = _ownBubble.IsActive = false;
        _stillBubble.IsActive = isLeft;
        foreach (var (choice, picture) in _choices.Zip(choices)) Offer(choice, picture);
    }

    /// <summary>Lets whoever was there from the start say its line, unless that has been heard before.</summary>
    public IEnumerator<Wait> Answer()
    {
        if (_stillBubble.IsActive) yield break;
        _stillBubble.IsActive = true;
        yield return Start(SpokenText.Say(_line.Text));
    }

    /// <summary>Lets a figure that was chosen jump into the picture.</summary>
    public IEnumerator<Wait> Bring(SceneObject? chosen) => Bring(chosen, _own, _ownBubble);

    /// <summary>A figure that was chosen jumps into the picture as the one who speaks first.</summary>
    public IEnumerator<Wait> BringFirst(SceneObject? chosen) => Bring(chosen, _still, _stillBubble);

    IEnumerator<Wait> Bring(SceneObject? chosen, Sprite figure, SceneObject bubble)
    {
        if (Array.Find(_choices, choice => choice.Object.Parent == chosen) is not { } choice) yield break;
        Show(figure, choice.Picture, _height);
        var own = figure.Object;
        (own.IsActive, bubble.IsActive) = (true, true);
        own.LocalScale = new(0, 0, 1);
        yield return Tween.Scale(own, 1, Enter).Ease(Ease.OutBack);
        own.Jump(0.15f);
    }

    void Offer(Sprite choice, Picture? picture)
    {
        Show(choice, picture, _choiceHeight);
        var name = picture?.Name[(picture.Name.IndexOf('/') + 1)..].Replace('-', ' ') ?? "";
        choice.Object.Parent!.Get<ScreenReaderElement>()?.Text = _looks.GetValueOrDefault(name, name);
    }

    static void Place(SceneObject figure, SceneObject bubble, float x)
    {
        foreach (var thing in (SceneObject[])[figure, bubble]) thing.LocalPosition = thing.LocalPosition with { X = x };
    }

    static void Show(Sprite look, Picture? picture, float height)
    {
        look.Picture = picture;
        if (picture != null) look.Size = picture.Size * (height / picture.Size.Y);
    }
}
