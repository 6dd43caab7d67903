namespace NV.Activities;

/// <summary>Leads past an exercise or a remark if the question lacks a text that it needs.</summary>
public sealed class NeedTexts : MachineAction
{
    /// <summary>The event that is sent if a text is missing.</summary>
    public const string Missing = "Lacks text";

    public Var<string>[] Texts = [];

    /// <summary>Whether missing texts are a fault in the data: then the log names them.</summary>
    public bool IsFault;

    /// <summary>
    /// Used only while the scene is built: the states of the exercise, and the texts that it reads. Not all of these are needed.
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
