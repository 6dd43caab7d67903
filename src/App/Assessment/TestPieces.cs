using System.Globalization;
using NV.Input;

namespace NV.Activities;

/// <summary>A question whose right options are dragged into a row of places, in their order.</summary>
public class TestPieces : TestPlayer
{
    internal DragMultipleChoice _board = null!;
    internal TestAnswer[] _pieces = [];
    internal DropZone[] _places = [];

    /// <summary>How far it is from one piece, or place, to the next.</summary>
    internal float _step;

    Vector3[] _homes = [], _placeHomes = [];

    protected override ScoredQuestionType Kind => ScoredQuestionType.OrderMatters;

    protected override (List<string> Right, List<string> Wrong, List<string> All) Answers =>
        ([.. Content.Choices.Where(choice => choice.IsRight).Select(choice => choice.Said)],
            [.. Content.Choices.Where(choice => !choice.IsRight).Select(choice => choice.Said)],
            [.. _pieces.Where(piece => piece.Object.IsActive).OrderBy(piece => piece.Object.Position.X).Select(piece => piece.Said)]);

    protected override void Created()
    {
        _homes = [.. _pieces.Select(piece => piece.Object.LocalPosition)];
        _placeHomes = [.. _places.Select(place => place.Object.LocalPosition)];
    }

    protected override IEnumerator<Wait> Offer()
    {
        var choices = Content.Choices.OrderBy(choice => !choice.IsRight).ToList(); // the board wants the right ones first
        var count = choices.Count(choice => choice.IsRight);
        (_pieces, _places) = (_pieces.Grown(choices.Count), _places.Grown(count));
        foreach (var part in _pieces.Select(piece => piece.Object).Concat(_places.Select(place => place.Object))) part.IsActive = false;
        var (rests, size) = _homes.Arranged(choices.Count, _step, Crowding.SizeOf(_pieces[0]));
        var (spots, placeSize) = _placeHomes.Arranged(count, _step, Crowding.SizeOf(_places[0]));
        size = Math.Min(size, placeSize);
        var shown = new List<Routine>();
        foreach (var (i, (choice, piece)) in choices.Zip(_pieces).Index())
        {
            shown.Add(Start(piece.Show(choice)));
            CorrectAnswer.Mark(piece.Object, choice.IsRight, i.ToString("00", CultureInfo.InvariantCulture));
            Stand(piece.Object, rests[i]);
        }
        foreach (var (place, spot) in _places.Zip(spots)) Stand(place.Object, spot);
        List<Dragable> pieces = [.. _pieces.Take(choices.Count).Select(piece => piece.Get<Dragable>()!)];
        List<DropZone> places = [.. _places.Take(count)];
        // what can only be heard says itself when it is tapped; all else goes to the next place, or back
        _board._insertMode = _board._removeMode = choices.Exists(choice => choice.IsOnlyHeard) ? MultiChoiceInputInteractionMode.Drag
            : MultiChoiceInputInteractionMode.ClickAndDrag;
        _board._locationSprites = [.. places.Select(place => place.Object.Child("Above")!)];
        _board.ResetDraggablesAndLocations(pieces, places);
        if (Get<EspanolSegmenting>() is { } script) (script._dragables, script._dropZones) = (pieces, places);
        while (shown.Exists(piece => !piece.IsDone)) yield return Wait.Frame;
        WordPicture.MakeEqual(_pieces.Take(choices.Count).Select(piece => piece._word), size);

        void Stand(SceneObject thing, Vector3 place) =>
            (thing.IsActive, thing.LocalPosition, thing.LocalScale) = (true, place, new(size, size, 1));
    }

    protected override List<string> Save(string started, string ended)
    {
        var placed = _board.GetResults(false, true);
        Runner.SaveOrder(placed.ConvertAll(piece => piece.Live?.Name ?? ""), started, ended);
        return placed.ConvertAll(piece => piece.Live?.Get<TestAnswer>()?.Said ?? "–");
    }
}
