using System.Text.Json;
using NV.Common;
using NVEAutomation;

namespace NV.Automation.Handlers;

/// <summary>What both types of jobs share: reading their instructions, and telling how they go.</summary>
public abstract class AutomationJobHandler : Component
{
    /// <summary>The first failure that was told. What has failed is never reported as done without saying so.</summary>
    public string Failure { get; private set; } = "";

    protected static GlobalEventManager Hub => GlobalEventManager.Instance!;

    protected override void Created() => Hub.OnAutomationStateChanged += OnStateChanged;

    protected override void Destroyed()
    {
        if (GlobalEventManager.Instance is { } hub) hub.OnAutomationStateChanged -= OnStateChanged;
    }

    protected virtual void Failed() { }

    /// <summary>None, and the log says why. The text itself may hold a password, and is never logged.</summary>
    protected static T? Read<T>(string instructions) where T : class, new()
    {
        try { return JsonRecord.Read<T>(instructions); }
        catch (JsonException exception)
        {
            Log.Error($"The instructions of an automation job can't be read (line {exception.LineNumber}).");
            return null;
        }
    }

    /// <summary>The last word on a job.</summary>
    protected void Complete(string missed) => Hub.InvokeAutomationStateChanged(AutomationUpdateState.Complete,
        Failure == "" ? "" : $"Ended after a failure{missed}: {Failure}");

    void OnStateChanged(object? sender, AutomationStateArgs args)
    {
        if (args.State != AutomationUpdateState.Failed) return;
        if (Failure == "") Failure = args.Message is { Length: > 0 } message ? message : "no reason given";
        Failed();
    }
}
