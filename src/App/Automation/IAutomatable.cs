namespace NV.Common;

/// <summary>Answers by itself when the auto-player asks it to.</summary>
public interface IAutomatable
{
    void Automate(bool useCorrect);
}
