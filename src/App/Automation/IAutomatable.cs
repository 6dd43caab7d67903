namespace NV.Common;

/// <summary>Answers by itself when the auto-player asks it to.</summary>
public interface IAutomatable
{
    void Automate(bool useCorrect);
}

/// <summary>Answers by and by: it is asked again until it is done, while the auto-player goes on with everything else.</summary>
public interface IAutomatableInSteps : IAutomatable
{
    bool DoneAutomating { get; }
}
