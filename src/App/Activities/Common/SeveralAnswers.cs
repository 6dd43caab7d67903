using NV.Input;

namespace NV.Activities;

/// <summary>A board on which more than one thing is to be tapped: the parts of a word in their order, or all that are marked.</summary>
public class SeveralAnswers : Component
{
    internal ChoiceBoard _board = null!;

    /// <summary>Says the word that the parts make, once they have been heard.</summary>
    internal WordPicture? _whole;

    readonly List<ChoiceCard> _found = [];

    /// <summary>The parts in the order in which they have to be tapped; empty if any order will do.</summary>
    string[] _order = [];
    int _wanted;
    Routine? _said;

    /// <summary>How many right answers have been found.</summary>
    public int Found => _found.Count;

    IEnumerable<ChoiceCard> Open => _board._cards.Where(card => card.Object.IsActive && !_found.Contains(card));

    /// <summary>Deals the parts of a word, in any places.</summary>
    public IEnumerator<Wait> Deal(string[] parts)
    {
        _order = [.. parts.Where(part => part != "")];
        _wanted = _order.Length;
        _found.Clear();
        yield return _board.Start(_board.DealInOrder("", _order, 0));
        MarkNext();
    }

    /// <summary>Deals right answers and wrong ones; all right ones are to be tapped.</summary>
    public IEnumerator<Wait> DealAll(string skill, string[] right, string[] wrong)
    {
        (_order, _wanted) = ([], right.Count(word => word != ""));
        _found.Clear();
        return _board.DealSeveral(skill, right, wrong);
    }

    /// <summary>Deals what a script has written on the things, and marked.</summary>
    public IEnumerator<Wait> DealMarked()
    {
        _order = [];
        _wanted = _board._cards.Count(card => card.Word != "" && CorrectAnswer.IsRight(card.Object));
        _found.Clear();
        return _board.DealMarked();
    }

    /// <summary>Marks a thing that was rightly tapped. True once nothing is left to be found.</summary>
    public bool Take(SceneObject? answer)
    {
        if (_order.Length > 0) TrackingManager.Instance.Live?.QuestionTargetsOverride = [.. _order];
        if (answer.Live?.Get<ChoiceCard>() is { } card && CorrectAnswer.IsRight(answer) && !_found.Contains(card))
            Find(card);
        return _found.Count >= _wanted;
    }

    /// <summary>Lets wrong answers be tapped again: a part that was wrong now may be the next one.</summary>
    public void Reopen()
    {
        foreach (var card in Open) card.ForgetWrong();
    }

    /// <summary>Marks what the child hasn't found, one after the other. What the question has earned goes from there to the bar.</summary>
    public IEnumerator<Wait> ShowRest()
    {
        while (Open.FirstOrDefault(card => CorrectAnswer.IsRight(card.Object)) is { } card)
        {
            Find(card);
            yield return Wait.Seconds(0.7f);
        }
        ProgressManager.Instance.Live?.BringCoinFrom(_found[^1].Object);
        yield return _said!;
        if (_order.Length == 0) yield break;
        foreach (var card in _found.ToList()) yield return card.Start(card.Say()); // once more, so that one hears the word in it
        if (_whole.Live is not { } whole) yield break;
        (whole as AskedQuestion)?.ShowWhole();
        yield return whole.Start(whole.Say());
    }

    void Find(ChoiceCard card)
    {
        _found.Add(card);
        _board._way.Live?.Go(card);
        card.ShowRight();
        card.IsOpen = false;
        _said = card.Start(card.Say());
        MarkNext();
    }

    /// <summary>Marks the next part. If two say the same, either will do; but where all stand in order, the first comes first.</summary>
    void MarkNext()
    {
        if (_order.ElementAtOrDefault(_found.Count) is not { } next) return;
        var right = Open.Where(card => card.Word.Says(next)).Take(_board._isMixed ? int.MaxValue : 1).ToList();
        foreach (var card in Open) CorrectAnswer.Mark(card.Object, right.Contains(card));
    }
}
