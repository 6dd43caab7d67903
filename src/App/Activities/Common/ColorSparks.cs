namespace NV.Activities;

/// <summary>Lets something come out of what was tapped, in the middle of sparks.</summary>
public class ColorSparks : Component
{
    const float RiseTime = 0.6f, FlyTime = 0.9f, Reach = 2.6f, Small = 0.2f;

    /// <summary>What comes out, at the place where it ends, and the texts on it.</summary>
    internal SceneObject _shown = null!;
    internal Label _title = null!, _text = null!;

    /// <summary>Shows the sign that belongs to the title.</summary>
    internal Sprite? _sign;
    internal string[] _titles = [];
    internal Picture[] _signs = [];

    internal Sprite[] _sparks = [];

    /// <summary>The colours of these texts. A text that names no colour becomes transparent.</summary>
    public static Color[] Colors(string[] texts) => Array.ConvertAll(texts, text => Color.TryParse(text, out var color) ? color : default);

    readonly List<SceneObject> _gone = [];

    public void Begin()
    {
        _shown.IsActive = false;
        foreach (var spark in _sparks) spark.Object.IsActive = false;
        if (_gone.Count == 0 || _gone[0].Parent!.Children.Any(thing => thing.IsActive)) return;
        foreach (var thing in _gone) thing.IsActive = true; // there are more texts than things
        _gone.Clear();
    }

    /// <param name="hides">The tapped thing disappears: it has turned into what comes out.</param>
    public IEnumerator<Wait> Reveal(SceneObject from, string title, string text, Color[] colors, bool hides)
    {
        (_title.Text, _text.Text) = (title, text);
        if (_sign.Live is { } sign && Array.FindIndex(_titles, title.Says) is >= 0 and var number) sign.Picture = _signs[number];
        var place = _shown.Position;
        _shown.IsActive = true;
        _shown.Position = from.Position with { Z = place.Z };
        _shown.LocalScale = hides ? new(0, 0.7f, 1) : new(Small, Small, 1);
        from.IsActive = !hides;
        if (hides) _gone.Add(from);
        Tween.Move(_shown, place, RiseTime).Ease(Ease.OutSine);
        Fly(place, colors);
        yield return Tween.Scale(_shown, Vector3.One, RiseTime).Ease(Ease.OutBack);
    }

    /// <summary>Reads the texts on what has come.</summary>
    public IEnumerator<Wait> Say()
    {
        foreach (var text in (string[])[_title.Text, _text.Text]) yield return Start(SpokenText.Say(text));
    }

    /// <summary>Shows another text in place of the first one, once that has been read.</summary>
    public IEnumerator<Wait> Tell(string text)
    {
        const float Pause = 0.8f;
        if (text == "") yield break;
        yield return Wait.Seconds(Pause);
        _text.Text = text;
        yield return Start(SpokenText.Say(text));
        yield return Wait.Seconds(Pause);
    }

    protected override void Created() => Begin();

    void Fly(Vector3 place, Color[] colors)
    {
        foreach (var (i, spark) in _sparks.Index())
        {
            var angle = i * MathF.Tau / _sparks.Length;
            spark.Object.IsActive = true;
            spark.Object.Position = place with { Z = spark.Object.Position.Z };
            spark.Color = colors.Length > 0 ? colors[i % colors.Length] : Color.White;
            var way = new Vector3(MathF.Cos(angle) * Reach * 1.4f, MathF.Sin(angle) * Reach, 0);
            Tween.Move(spark.Object, spark.Object.Position + way, FlyTime).Ease(Ease.OutSine);
            Tween.Fade(spark, 0, FlyTime).Delay(FlyTime / 2);
        }
    }
}
