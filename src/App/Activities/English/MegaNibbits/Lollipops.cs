namespace NV.Activities;

/// <summary>Answers that turn around with what they show.</summary>
public class Lollipops : ChoiceBoard
{
    const float TurnTime = 0.4f;

    protected override void Appear(ChoiceCard card, float size)
    {
        card.Object.LocalScale = new(0, size, 1);
        Tween.Scale(card.Object, size, TurnTime).Ease(Ease.OutBack);
    }
}
