using System.Globalization;
using NV.FSMActions.Gameplay;
using NV.Input;

namespace NV.Activities;

/// <summary>A question whose right options are dragged into a row of places, in their order.</summary>
public class TestPieces : TestPlayer
{
    internal DragMultipleChoice _board = null!;
    internal List<Dragable> _pieces = [];
    internal List<DropZone> _places = [];

    /// <summary>From one piece, or place, to the next.</summary>
    internal float _step;

    protected override ScoredQuestionType Kind => ScoredQuestionType.OrderMatters;

    protected override (List<string> Right, List<string> Wrong, List<string> All) Answers =>
        ([.. Question.TestQuestionTestOptions.Where(option => option.Target).Select(option => option.Text)],
            [.. Question.TestQuestionTestOptions.Where(option => !option.Target).Select(option => option.Text)],
            [.. _pieces.Where(piece => piece.Object.IsActive).OrderBy(piece => piece.Object.Position.X)
                .Select(piece => piece.Object.GetBelow<Label>()!.Text)]);

    protected override IEnumerator<Wait> Offer()
    {
        var options = Question.TestQuestionTestOptions.OrderBy(option => !option.Target).ToList(); // the board wants the right ones first
        if (options.Count > _pieces.Count) Log.Error($"Question {Question.TestQuestionId} has more options than its player.");
        foreach (var (i, piece) in _pieces.Index())
        {
            piece.Object.IsActive = i < options.Count;
            if (!piece.Object.IsActive) continue;
            piece.Object.Name = options[i].TestOptionId;
            piece.Object.GetBelow<Label>()!.Text = options[i].Text;
            CorrectAnswer.Mark(piece.Object, options[i].Target, i.ToString("00", CultureInfo.InvariantCulture));
            Stand(piece.Object, i, options.Count);
        }
        var places = options.Count(option => option.Target);
        foreach (var (i, place) in _places.Index())
        {
            place.Object.IsActive = i < places;
            Stand(place.Object, i, places);
        }
        _board.ResetDraggablesAndLocations(_pieces[..options.Count], _places[..places]);
        yield break;
    }

    protected override List<string> Save(string started, string ended)
    {
        var placed = _board.GetResults(false, true);
        Runner.SaveOrder(placed.ConvertAll(piece => piece.Live?.Name ?? ""), started, ended);
        return placed.ConvertAll(piece => piece.Live?.GetBelow<Label>()?.Text ?? "–");
    }

    void Stand(SceneObject thing, int number, int count) =>
        thing.LocalPosition = thing.LocalPosition with { X = (number - (count - 1) / 2f) * _step };
}
