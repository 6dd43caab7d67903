using NV.Activities.FreeTheAliens;

namespace NV.Activities.UnderwaterAdventure;

/// <summary>Shows how many right answers there were in a row, and praises the child for five.</summary>
public class Submarine : Component
{
    const float GrowTime = 0.3f, ShownTime = 1.6f;

    internal StepGauge _stars = null!;
    internal SceneObject _praise = null!;

    int _shown;

    public IEnumerator<Wait> Show(int inARow)
    {
        if (inARow <= _shown) yield break; // nothing is ever taken away
        _stars.Show(_shown = inARow);
        if (inARow == _stars._reached.Length) yield return Start(CallGoodJobText());
    }

    public IEnumerator<Wait> CallGoodJobText()
    {
        Object.Jump(0.15f);
        Tween.Scale(_praise, 1, GrowTime).Ease(Ease.OutBack);
        yield return Wait.Seconds(ShownTime);
        Tween.Scale(_praise, 0, GrowTime);
    }

    protected override void Created() => _praise.LocalScale = new(0, 0, 1);
}
