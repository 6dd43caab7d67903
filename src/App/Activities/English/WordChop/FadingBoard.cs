namespace NV.Activities.WordChop;

/// <summary>Answers that can still be seen when the next step comes: the right one as it is, the others faintly.</summary>
public class FadingBoard : ChoiceBoard
{
    const float Faint = 0.3f, FadeTime = 0.4f;

    public void FadeOthers() => Fade(Faint, FadeTime);

    public void Return() => Fade(1, 0);

    void Fade(float strength, float seconds)
    {
        foreach (var card in _cards.Where(card => card.Number != 0 || strength == 1)) Tween.Fade(card.Get<Group>()!, strength, seconds);
    }
}
