namespace NVEAutomation;

/// <summary>An activity that a job still has to play.</summary>
public class AutomationActivity
{
    public string Name = "";
    public int Dataset;
    public AutomationManager.Mode Mode;
}
