using NV.Input;

namespace NV.Activities.FixItUp;

/// <summary>Whenever a word goes from its tyre to the paragraph, the tyre rolls to the bus, and back if the word returns.</summary>
public class BusWheels : Component
{
    const float RollTime = 0.7f, DriveTime = 1.5f, DriveWay = 12;

    internal DragMultipleChoice _words = null!;
    internal SceneObject _bus = null!;
    internal SceneObject[] _tyres = [];

    /// <summary>Where its wheels belong, and how large they are there.</summary>
    internal Vector3[] _axles = [];
    internal float _size;

    Vector3[] _homes = [];

    /// <summary>The word of the tyre on each axle.</summary>
    SceneObject?[] _on = [];

    /// <summary>Notes where the tyres are, once the words lie on them.</summary>
    public void Begin()
    {
        if (_homes.Length == 0) _homes = [.. _tyres.Select(tyre => tyre.Position)];
        _on = new SceneObject?[_axles.Length];
    }

    /// <summary>Lets the bus drive off with all its wheels.</summary>
    public IEnumerator<Wait> Drive()
    {
        yield return Wait.Seconds(RollTime);
        foreach (var part in _tyres.Prepend(_bus))
            Tween.Move(part, Axis.X, part.Position.X + DriveWay, DriveTime).Ease(Ease.InQuad);
        foreach (var tyre in _tyres) Tween.Spin(tyre, DegreesFor(DriveWay, _size), DriveTime).Ease(Ease.InQuad);
    }

    protected override void SwitchedOn() => _words.OnChange += OnChange;
    protected override void SwitchedOff() => _words.OnChange -= OnChange;

    void OnChange(object? sender, GameObjectArgs e)
    {
        var placed = _words.GetResults(false, false);
        for (var i = 0; i < _on.Length; i++)
            if (_on[i] is { } gone && !placed.Contains(gone))
            {
                _on[i] = null;
                Roll(TyreOf(gone), _homes[TyreOf(gone)], 1);
            }
        foreach (var word in placed)
            if (word.Live is { } come && !_on.Contains(come) && Array.IndexOf(_on, null) is >= 0 and var free)
            {
                _on[free] = come;
                Roll(TyreOf(come), _axles[free], _size);
            }
    }

    /// <summary>The number of the tyre on which a word was at first.</summary>
    int TyreOf(SceneObject word)
    {
        var start = word.Get<Dragable>()!.StartPosition.X;
        return Array.IndexOf(_homes, _homes.MinBy(home => Math.Abs(home.X - start)));
    }

    void Roll(int number, Vector3 to, float size)
    {
        var tyre = _tyres[number];
        Tween.Move(tyre, to with { Z = tyre.Position.Z }, RollTime).Ease(Ease.InOutSine);
        Tween.Scale(tyre, size, RollTime);
        Tween.Spin(tyre, DegreesFor(to.X - tyre.Position.X, (size + tyre.LocalScale.X) / 2), RollTime).Ease(Ease.InOutSine);
    }

    float DegreesFor(float way, float size) => -way / (_tyres[0].Get<Sprite>()!.Size.Y * size / 2) * 180 / MathF.PI;
}
