namespace NV.Common;

public partial class SmartText
{
    public virtual void Automate(bool useCorrect) { }
    public void AutomationOnWordSelected(object? sender, WordInstanceArgs e) { }
}
