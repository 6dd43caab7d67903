namespace NV.Activities.QuitandoSonidosPractica;

/// <summary>The parts of a word in their order. One is to be taken away, so that another word remains.</summary>
public class PartsBoard : ChoiceBoard
{
    const float LeaveTime = 0.4f;

    /// <summary>The card with the word that remains.</summary>
    internal WordPicture _rest = null!;

    /// <summary>What comes before the first part, and moves up to what remains; without it all find new places.</summary>
    internal SceneObject? _head;
    float? _headPlace;

    /// <param name="rest">The word that has to remain.</param>
    /// <param name="taken">The index of the part that goes, unless <paramref name="rest"/> says it is another one.</param>
    public IEnumerator<Wait> LayOut(string skill, string rest, int taken, string first, string second, string third) =>
        LayOut(skill, rest, taken, [first, second, third]);

    public IEnumerator<Wait> LayOut(string skill, string rest, int taken, string first, string second, string third, string fourth) =>
        LayOut(skill, rest, taken, [first, second, third, fourth]);

    IEnumerator<Wait> LayOut(string skill, string rest, int taken, string[] all)
    {
        if (_head.Live is { } head)
        {
            _headPlace ??= head.LocalPosition.X;
            head.LocalPosition = head.LocalPosition with { X = _headPlace.Value };
        }
        string[] parts = Array.FindAll(all, part => part != "");
        var none = parts.Length; // of a shorter word, only the letters can tell
        var right = new[] { taken, 0, parts.Length - 1 }.Concat(Enumerable.Range(1, Math.Max(0, parts.Length - 2))).FirstOrDefault(
            part => string.Concat(parts.Where((_, i) => i != part)).Plain() == rest.Plain(), parts.Length == all.Length ? taken : none);
        return Lay(skill, [.. parts.Select((part, i) => (part, i == right ? 0 : i < right ? i + 1 : i))]);
    }

    /// <summary>Says the parts in their order.</summary>
    public IEnumerator<Wait> SayParts() => SayAll();

    /// <summary>What records call a part, with which one of two equal ones it is: "gal[a]".</summary>
    private protected override string RecordOf(ChoiceCard card) => string.Concat(_cards.Where(part => part.Object.IsActive)
        .Select(part => part == card ? $"[{part.Word}]" : part.Word));

    /// <summary>Takes the right part away, lets the others close up, and says what they are now.</summary>
    public override IEnumerator<Wait> ShowRight()
    {
        var taken = MarkRight();
        foreach (var card in _cards) card.ForgetWrong(); // what remains is the right word
        yield return Wait.Seconds(LeaveTime);
        var gap = taken.Object.LocalPosition.X;
        var remaining = _cards.Where(card => card.Object.IsActive && card != taken).Select(card => card.Object).ToList();
        if (_head.Live is { } head)
            foreach (var part in remaining.Where(part => part.LocalPosition.X < gap).Append(head))
                Tween.MoveLocal(part, Axis.X, part.LocalPosition.X + _step, LeaveTime);
        else
        {
            var places = _places[(remaining.Count * (remaining.Count - 1) / 2)..];
            remaining.Sort((one, other) => one.LocalPosition.X.CompareTo(other.LocalPosition.X));
            foreach (var (part, place) in remaining.Zip(places)) Tween.MoveLocal(part, place, LeaveTime);
        }
        yield return Wait.Seconds(LeaveTime);
        yield return _rest.Start(_rest.Say());
    }
}
