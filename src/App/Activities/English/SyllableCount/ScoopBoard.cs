namespace NV.Activities.SyllableCount;

/// <summary>Scoops of ice cream, one for each part of a word: they hop onto a cone, and back into their dishes when tapped again.</summary>
public class ScoopBoard : CountBoard
{
    /// <summary>How large the scoops are in the dishes.</summary>
    internal const float InDish = 0.48f;

    const float HopTime = 0.35f, FallTime = 0.4f, Step = 0.68f, MostHeight = 2.3f;

    /// <summary>Where the lowest scoop sits on the cone.</summary>
    internal Vector3 _cone;

    /// <summary>The cherry that comes onto the last scoop when all parts are read.</summary>
    internal SceneObject _cherry = null!;

    /// <summary>The scoop that has slid off, in the colours of the others.</summary>
    internal SceneObject _fallen = null!;
    internal Picture[] _fallenLooks = [];

    /// <summary>The numbers of the lamps that are on the cone, from the lowest one upwards.</summary>
    readonly List<int> _scoops = [];
    Vector3[] _dishes = [];
    Vector3 _dishScale;

    public override IEnumerator<Wait> ShowWrong()
    {
        if (Lit < _right)
        {
            yield return Start(ShowMissing(PlaceOf(Lit, Lit + 1), Vector3.One));
            yield break;
        }
        var top = _scoops[^1];
        var scoop = _lamps[top].Object;
        Tween.MoveLocal(scoop, Axis.X, _fallen.LocalPosition.X, FallTime);
        Tween.MoveLocal(scoop, Axis.Y, _fallen.LocalPosition.Y, FallTime).Ease(Ease.InQuad);
        yield return Wait.Seconds(FallTime);
        (_fallen.Get<Sprite>()!.Picture, _fallen.IsActive, scoop.IsActive) = (_fallenLooks[top % _fallenLooks.Length], true, false);
        _verdict.Object.LocalPosition = _fallen.LocalPosition + new Vector3(0.5f, 0.4f, 0);
        yield return Start(_verdict.ShowWrong());
        (_fallen.IsActive, scoop.IsActive) = (false, true);
    }

    protected override void MakeRoom(int count)
    {
        base.MakeRoom(count);
        _dishes = [.. _lamps.Select(lamp => lamp.Object.LocalPosition)];
        _dishScale = _lamps[0].Object.LocalScale * InDish;
        _scoops.Clear();
        _cherry.IsActive = _fallen.IsActive = false;
        for (var i = 0; i < count; i++) _lamps[i].Object.LocalScale = _dishScale;
    }

    /// <summary>Lets all scoops that are on sit on the cone, in the order in which they came.</summary>
    protected override void Changed()
    {
        _scoops.RemoveAll(lamp => !_lights[lamp].IsActive);
        _scoops.AddRange(Enumerable.Range(0, _lights.Length).Where(lamp => _lights[lamp].IsActive && !_scoops.Contains(lamp)).ToList());
        for (var i = 0; i < _dishes.Length; i++)
        {
            var at = _scoops.IndexOf(i);
            var (scoop, place) = (_lamps[i].Object, at < 0 ? _dishes[i] : PlaceOf(at, _scoops.Count));
            Tweens.Stop(scoop);
            scoop.LocalPosition = scoop.LocalPosition with { Z = place.Z };
            Tween.MoveLocal(scoop, Axis.X, place.X, HopTime);
            Tween.MoveLocal(scoop, Axis.Y, place.Y, HopTime).Ease(Ease.OutBack);
            Tween.Scale(scoop, at < 0 ? _dishScale : Vector3.One, HopTime);
        }
    }

    protected override void BeginToTell()
    {
        if (Lit != _right) Light(_right);
    }

    /// <summary>Writes a part on its scoop, from the top down.</summary>
    protected override void Tell(int number, string part)
    {
        Write(_scoops[^(number + 1)], part);
        if (number < _right - 1) return;
        _cherry.LocalPosition = PlaceOf(_right, _right) + new Vector3(0, 0.03f, -0.1f);
        _cherry.IsActive = true;
        _cherry.Jump(0.3f);
    }

    protected override void EndTelling() { }

    Vector3 PlaceOf(int number, int count) =>
        _cone + new Vector3(0, number * Math.Min(Step, MostHeight / Math.Max(1, count - 1)), -0.01f * (number + 1));
}
