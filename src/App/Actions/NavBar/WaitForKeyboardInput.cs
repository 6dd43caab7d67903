using NV.Actions.Input;
using NV.Input;

/// <summary>Waits for a key of the drawn keyboard; its object's name says which.</summary>
public class WaitForKeyboardInput : PointerWait
{
    public Var<KeyboardManager.KeyboardType> KeyboardType = KeyboardManager.KeyboardType.Spanish;
    [Output] public Var<SceneObject?>? StoreClickedGameObject;

    /// <summary>The key's name, as the real keyboard would tell it.</summary>
    [Output] public Var<string>? StoreKey;

    protected override bool IsAutomated => false;

    protected override bool Listen()
    {
        if (NavBarManager.Instance?.KeyboardManager is not { } keyboard) return false;
        foreach (var key in KeyboardType.Value == KeyboardManager.KeyboardType.English ? keyboard.EnglishClickables
            : keyboard.SpanishClickables) Await(key);
        return true;
    }

    protected override void Store(Clickable touched)
    {
        StoreClickedGameObject?.Value = touched.Object;
        StoreKey?.Value = touched.Object.Name;
    }
}
