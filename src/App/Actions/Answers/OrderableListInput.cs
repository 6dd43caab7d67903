using NV.Input;

namespace NV.Actions.Input;

/// <summary>Waits until the student has moved a line of a list.</summary>
public class OrderableListInput : ListeningAction
{
    /// <summary>The object that has the list.</summary>
    public Var<SceneObject?>? AnswerParent;
    public string? EventToCall;

    /// <summary>Takes the name of the line.</summary>
    [Output] public Var<string>? StoreClickedOrderableElement;

    OrderableList? _list;

    protected override bool Listen()
    {
        _list = AnswerParent?.Value?.Get<OrderableList>();
        if (_list == null)
        {
            Log.Warning($"{Machine!.Describe()} waits for an order, but has no list.");
            return false;
        }
        _list.OrderChanged += OnOrderChanged;
        return true;
    }

    protected override void StopListening() => _list.Live?.OrderChanged -= OnOrderChanged;

    void OnOrderChanged(object? sender, PointerEventArgs e)
    {
        StopListening();
        StoreClickedOrderableElement?.Value = e.EventData?.Pressed.Live?.Name ?? "";
        Report(EventToCall);
    }
}
