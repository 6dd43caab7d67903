namespace NV.Activities.PrefijosYSufijosIntroduccion;

/// <summary>An ant that runs through the tunnels to the chamber that was chosen, and turns round before a wrong one.</summary>
public class TunnelAnt : Component
{
    /// <summary>How fast the ant is, in units a second, and how far from a chamber's middle it doesn't hide the word.</summary>
    const float Speed = 7, Aside = 1.15f, Higher = 0.25f;

    /// <summary>Where the tunnels part, for the upper and the lower chambers.</summary>
    internal Vector3 _upper, _lower;
    internal ChoiceBoard _chambers = null!;

    Vector3 _entrance;

    public void GoHome() => Object.Position = _entrance;

    public IEnumerator<Wait> RunToRight() =>
        Run(WayTo(Array.Find(_chambers._cards, card => card.Object.IsActive && card.Number == 0)!.Object));

    public IEnumerator<Wait> TurnRoundAt(SceneObject? chamber)
    {
        if (chamber.Live is not { } wrong) yield break;
        Vector3[] way = WayTo(wrong);
        yield return Start(Run(way[..^1]));
        yield return Start(Run([.. way[..^2].Reverse(), _entrance]));
    }

    protected override void Created() => _entrance = Object.Position;

    Vector3[] WayTo(SceneObject chamber)
    {
        var parting = Math.Abs(chamber.Position.Y - _upper.Y) < Math.Abs(chamber.Position.Y - _lower.Y) ? _upper : _lower;
        var door = chamber.Position + new Vector3(Math.Sign(parting.X - chamber.Position.X) * Aside, Higher, 0);
        return [parting, Vector3.Lerp(parting, door, 0.5f), door with { Z = _entrance.Z }];
    }

    IEnumerator<Wait> Run(IEnumerable<Vector3> way)
    {
        foreach (var place in way)
        {
            var step = place - Object.Position;
            if (Math.Abs(step.X) > 0.1f) Get<Sprite>()!.FlipX = step.X < 0;
            yield return Tween.Move(Object, place, step.Length() / Speed).Ease(Ease.Linear);
        }
    }
}
