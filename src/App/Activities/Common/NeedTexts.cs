namespace NV.Activities;

/// <summary>Leads past what can't be asked, or told, because a text of the question is missing.</summary>
public sealed class NeedTexts : MachineAction
{
    /// <summary>Sent where one is.</summary>
    public const string Missing = "Lacks text";

    public Var<string>[] Texts = [];

    /// <summary>What is left out then is passed over, and the log says why.</summary>
    public bool IsFault;

    /// <summary>
    /// While the scene is built: the states of an exercise, where this leads past one, and what that reads; some of it may be missing.
    /// </summary>
    [NotStored] internal State[] _exercise = [];
    [NotStored] internal Var<string>[] _read = [];

    protected override void Enter()
    {
        var missing = Array.FindAll(Texts, text => string.IsNullOrEmpty(text.Value));
        if (missing.Length > 0)
        {
            foreach (var text in IsFault ? missing : []) PassOver.Because($"'{PassOver.FieldOf(text)}' is missing");
            Send(Missing);
        }
        Finish();
    }
}
