namespace NV.Activities;

/// <summary>The answers of <see cref="SyllableStory"/>. They change places and keep their names.</summary>
public class AnswerBoxes : ChoiceBoard
{
    internal SyllableStory _story = null!;

    /// <summary>Deals the ways to go about a new word. The answer is the same for all words: it is asked for once.</summary>
    public IEnumerator<Wait> DealStrategies(string skill)
    {
        Clear();
        IsDealt = _story.IsFirst;
        if (!IsDealt) yield break;
        var names = SyllableStory.Strategies.Keys.ToList();
        names.Shuffle();
        var wrong = 0;
        foreach (var (card, name) in _cards.Zip(names))
        {
            yield return card.Start(card.Prepare(SyllableStory.Strategies[name], name == SyllableStory.Right ? 0 : ++wrong, skill));
            card.Object.Name = name;
        }
        _story.ReletterAnswers();
        WordPicture.MakeEqual(_cards);
        foreach (var card in _cards)
        {
            Tween.Scale(card.Object, 1, DealTime);
            yield return Wait.Seconds(DealStep);
        }
    }
}
