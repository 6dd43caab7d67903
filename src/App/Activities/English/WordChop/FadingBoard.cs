namespace NV.Activities.WordChop;

/// <summary>Answers that can still be seen when the next step comes: the right one as it is, the others faintly.</summary>
public class FadingBoard : ChoiceBoard
{
    const float Faint = 0.3f, FadeTime = 0.4f;

    /// <param name="right">Where nobody has asked for it, all are gone.</param>
    public void FadeOthers(string right)
    {
        if (Right != right) Clear();
        foreach (var card in _cards.Where(card => card.Number != 0)) Tween.Fade(card.Get<Group>()!, Faint, FadeTime);
    }

    public void Return()
    {
        foreach (var card in _cards) card.Get<Group>()!.Alpha = 1;
    }
}
