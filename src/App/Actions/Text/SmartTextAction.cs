namespace NV.Actions.Text;

/// <summary>Does something with a text that the scene names by its component.</summary>
public abstract class SmartTextAction : OneShotAction
{
    public Var<SmartText?>? SmartText;

    protected abstract void Act(SmartText text);

    protected override void Act()
    {
        if (Given(SmartText) is { } text) Act(text);
    }
}

/// <summary>Does something with the text on an object, if there is one.</summary>
public abstract class TextObjectAction : OneShotAction
{
    public Var<SceneObject?>? TextObject;

    /// <summary>What the log says without a text; null for nothing.</summary>
    protected virtual string? NoText => null;

    protected abstract void Act(SmartText text);

    protected override void Act()
    {
        if (TextObject?.Value?.Get<SmartText>() is { } text) Act(text);
        else if (NoText is { } message) Log.Warning(message);
    }
}
