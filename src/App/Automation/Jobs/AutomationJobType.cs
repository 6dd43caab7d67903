namespace NVEAutomation;

public enum AutomationUpdateState { Failed, Complete, Update, Error, SessionCompleted }

/// <summary>The types of jobs. Unknown stands for any type where one is asked for.</summary>
public enum AutomationJobType { Unknown, SimpleAutomation, StudentSequenceAutomation }
