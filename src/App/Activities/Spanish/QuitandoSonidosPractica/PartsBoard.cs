namespace NV.Activities;

/// <summary>The parts of a word in their order. One is to be taken away, so that another word remains.</summary>
public class PartsBoard : ChoiceBoard
{
    const float LeaveTime = 0.4f;

    /// <summary>The word that remains.</summary>
    internal WordPicture _rest = null!;

    /// <summary>What comes before the first part, and moves up to what remains; without it both sides meet.</summary>
    internal SceneObject? _head;
    float? _headPlace;

    /// <param name="taken">The index of the part that has to go.</param>
    public IEnumerator<Wait> LayOut(string skill, int taken, string first, string second, string third, string fourth = "")
    {
        if (_head.Live is { } head)
        {
            _headPlace ??= head.LocalPosition.X;
            head.LocalPosition = head.LocalPosition with { X = _headPlace.Value };
        }
        string[] parts = [first, second, third, fourth];
        return Lay(skill, [.. parts.Where(part => part != "").Select((part, i) => (part, i == taken ? 0 : i < taken ? i + 1 : i))]);
    }

    /// <summary>Says the parts in their order.</summary>
    public IEnumerator<Wait> SayParts() => SayAll();

    /// <summary>The right part goes, the others close up, and one hears what they are now.</summary>
    public override IEnumerator<Wait> ShowRight()
    {
        var taken = MarkRight();
        foreach (var card in _cards) card.ForgetWrong(); // what remains is the right word
        yield return Wait.Seconds(LeaveTime);
        var gap = taken.Object.LocalPosition.X;
        var (before, after) = _head != null ? (_step, 0) : (_step / 2, _step / 2);
        if (_head.Live is { } head) Tween.MoveLocal(head, Axis.X, head.LocalPosition.X + before, LeaveTime);
        foreach (var card in _cards.Where(card => card.Object.IsActive && card != taken))
        {
            var place = card.Object.LocalPosition.X;
            Tween.MoveLocal(card.Object, Axis.X, place + (place < gap ? before : -after), LeaveTime);
        }
        yield return Wait.Seconds(LeaveTime);
        yield return _rest.Start(_rest.Say());
    }
}
