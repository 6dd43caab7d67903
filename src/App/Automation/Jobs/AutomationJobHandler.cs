using System.Text.Json;
using NVEAutomation;

namespace NV.Automation.Handlers;

/// <summary>What both types of jobs share: reading their instructions, and telling how they go.</summary>
public abstract class AutomationJobHandler : Component
{
    /// <summary>The first thing that went wrong. It is told when the job is reported as done.</summary>
    string _trouble = "";

    /// <summary>Whether a failure was reported, and nothing more will be played.</summary>
    public bool HasFailed { get; private set; }

    /// <summary>Whether another session follows even if this one is cut short.</summary>
    public virtual bool HasMoreSessions => false;

    protected static GlobalEventManager Hub => GlobalEventManager.Instance!;

    protected override void Created() => Hub.OnAutomationStateChanged += OnStateChanged;

    protected override void Destroyed()
    {
        if (GlobalEventManager.Instance is { } hub) hub.OnAutomationStateChanged -= OnStateChanged;
    }

    protected virtual void Failed() { }

    /// <summary>Reads a job; null if that fails, and the log says why. The text itself may hold a password, and is never logged.</summary>
    protected static T? Read<T>(string instructions) where T : class, new()
    {
        try { return JsonRecord.Read<T>(instructions); }
        catch (JsonException exception)
        {
            Log.Error($"The instructions of an automation job can't be read (line {exception.LineNumber}).");
            return null;
        }
    }

    /// <summary>Reports the end of a job.</summary>
    /// <param name="missed">What of it was not played, if anything.</param>
    protected void Complete(string missed) => Hub.InvokeAutomationStateChanged(AutomationUpdateState.Complete,
        _trouble != "" ? $"Ended after a failure{missed}: {_trouble}" : missed != "" ? $"Ended{missed}." : "");

    /// <summary>Reports that a job can't begin.</summary>
    protected static void Refuse(string reason)
    {
        Log.Error(reason);
        Hub.InvokeAutomationStateChanged(AutomationUpdateState.Failed, reason);
        AutomationServerManager.Instance!.ResetStateForNewAutomationJob();
    }

    void OnStateChanged(object? sender, AutomationStateArgs args)
    {
        if (args.State is not (AutomationUpdateState.Failed or AutomationUpdateState.Error)) return;
        if (_trouble == "") _trouble = args.Message is { Length: > 0 } message ? message : "no reason given";
        if (args.State == AutomationUpdateState.Error) return;
        HasFailed = true;
        Failed();
    }
}
