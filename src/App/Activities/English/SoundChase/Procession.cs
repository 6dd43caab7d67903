namespace NV.Activities;

/// <summary>
/// Answers that stand about and come into a line, one after the other: each walks to its end, and whoever stood there makes room.
/// </summary>
public class Procession : Way
{
    internal ChoiceBoard _board = null!;

    /// <summary>How far it is from one in the line to the next, and where they have their feet.</summary>
    internal float _step, _feet;

    /// <summary>The animals from left to right, and where they stood at first.</summary>
    List<ChoiceCard> _standing = [];
    Vector3[] _spots = [];
    int _inLine;

    public override void Begin()
    {
        base.Begin();
        (_standing, _inLine) = ([], 0);
    }

    public override void Go(ChoiceCard answer)
    {
        if (_standing.Count == 0)
        {
            _standing = [.. _board._cards.Where(card => card.Object.IsActive).OrderBy(card => card.Object.Position.X)];
            _spots = [.. _standing.Select(card => card.Object.Position)];
        }
        var (from, size) = (_standing.IndexOf(answer), answer.Object.Scale.Y);
        var inTheWay = _standing[_inLine];
        if (inTheWay != answer) Move(inTheWay.Object, _spots[from]);
        (_standing[from], _standing[_inLine]) = (inTheWay, answer);
        var x = (_inLine++ - (_standing.Count - 1) / 2f) * _step * size;
        Move(Above(answer), new(x, _feet + Crowding.SizeOf(answer).Y * size / 2, 0));
    }
}
