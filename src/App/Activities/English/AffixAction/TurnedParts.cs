namespace NV.Activities.AffixAction;

/// <summary>Parts on wheels, which turn until the chosen one is in their middle. It can be read on a card below, too.</summary>
public class TurnedParts : PartColumns
{
    const float Step = 0.15f;

    /// <summary>The tiles on the card, by column.</summary>
    internal SceneObject[] _tiles = [];

    /// <summary>Takes all parts off the card.</summary>
    public void Clear()
    {
        foreach (var tile in _tiles) tile.IsActive = false;
    }

    protected override void Settle(int column, ChoiceCard part)
    {
        var rows = _columns[column]._cards.Where(card => card.Object.IsActive).OrderByDescending(card => card.Object.LocalPosition.Y)
            .ToList();
        float[] places = [.. rows.Select(row => row.Object.LocalPosition.Y)];
        var turn = rows.IndexOf(part) - rows.Count / 2;
        foreach (var (i, row) in rows.Index())
        {
            var place = (i - turn + rows.Count) % rows.Count;
            var comesRound = Math.Abs(place - i) != Math.Abs(turn);
            Tween.MoveLocal(row.Object, Axis.Y, places[place], comesRound ? 0 : Math.Abs(turn) * Step);
        }
        var tile = _tiles[column];
        tile.IsActive = true;
        tile.GetBelow<Label>()!.Text = part.Word;
        tile.Jump(0.1f);
    }
}
