namespace NV.Activities.Fireball;

/// <summary>Breathes fire on the right answer. At wrong ones it keeps its mouth shut.</summary>
public class Dragon : Component
{
    const float Opening = 0.3f, Flight = 0.4f, Joy = 2;

    internal SceneObject _fire = null!;
    internal ChoiceBoard _answers = null!;

    Vector3 _mouth;

    public IEnumerator<Wait> Breathe()
    {
        var right = Array.Find(_answers._cards, card => card.Object.IsActive && card.Number == 0)!;
        var look = Get<Animator>()!;
        look.Play("right");
        yield return Wait.Seconds(Opening);
        _fire.Position = _mouth;
        _fire.IsActive = true;
        yield return Tween.Move(_fire, right.Object.Position with { Z = _mouth.Z }, Flight);
        _fire.IsActive = false;
        Start(CalmDown(look));
    }

    static IEnumerator<Wait> CalmDown(Animator look)
    {
        yield return Wait.Seconds(Joy);
        look.Play("waits");
    }

    protected override void Created()
    {
        _mouth = _fire.Position;
        _fire.IsActive = false;
    }
}
