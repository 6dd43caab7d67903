using NV.Input;

namespace NV.Actions.Input;

/// <summary>Visited again and again, it goes through choices and gives each a zone of its own where it is right.</summary>
public class MultiChoiceGetNextCorrectDropZoneForChoice : MachineAction
{
    public Var<SceneObject?>? component;
    public Var<SceneObject?[]> choices = Array.Empty<SceneObject?>();

    /// <summary>The events that are sent with a result, and after the last one.</summary>
    public string? loopEvent, finishedEvent;
    [Output] public Var? result;

    DragMultipleChoice? _board;

    /// <summary>What is right in each slot already, or was given out.</summary>
    bool[] _isTaken = [];
    int _next;

    protected override void Reset() => Begin();

    protected override void Enter()
    {
        if (component == null) Log.Error("Drag Multiple Choice component game object is null");
        else Next();
        Finish();
    }

    void Next()
    {
        if (_board.Live == null && component!.Value?.Get<DragMultipleChoice>() is { } board)
            (_board, _isTaken) = (board, [.. board.GetCorrectlyPlaced().Select(choice => choice != null)]);
        if (_next >= choices.Value.Length)
        {
            Begin();
            Send(finishedEvent);
        }
        else if (choices.Value[_next] is not { } choice)
        {
            Log.Error("Choice is invalid");
            Begin();
            Send(finishedEvent);
        }
        else
        {
            _next++;
            if (Find(choice)) Send(loopEvent);
        }
    }

    /// <summary>Looks for a free zone; without one there is no result. False if the board is not as it should be.</summary>
    bool Find(SceneObject choice)
    {
        result?.Boxed = null;
        foreach (var place in _board.Live?.GetCorrespondingDropZones(choice) ?? [])
        {
            var slot = place.Get<DropZone>() is { } zone ? _board!.GetIndexOfDropZone(zone) : -1;
            if (slot < 0)
            {
                Log.Error(place.Get<DropZone>() == null ? "Drop zone parent doesn't have a drop zone!"
                    : "Drop zone doesn't exist in multiple choice component");
                return false;
            }
            if (slot >= _isTaken.Length || _isTaken[slot]) continue; // the board may use fewer slots than it has
            _isTaken[slot] = true;
            result?.Boxed = place;
            break;
        }
        return true;
    }

    void Begin()
    {
        (_board, _isTaken, _next) = (null, [], 0);
        result?.Boxed = null;
    }
}
