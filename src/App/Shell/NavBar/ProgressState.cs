namespace NV.Common;

/// <summary>How a step of an activity went.</summary>
public enum ProgressState { Incomplete, Correct, Almost, Incorrect }
