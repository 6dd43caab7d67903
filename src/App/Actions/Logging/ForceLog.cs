namespace NV.FSMActions;

/// <summary>Writes a line into the remote log.</summary>
public class ForceLog : MachineAction
{
    public Var<string> Message = "";

    protected override void Enter()
    {
        if (Message.Value != "") LogHandler.ForceLog(new LogEntry { Message = Message.Value });
        Finish();
    }
}
