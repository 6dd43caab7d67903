namespace NV.Common;

/// <summary>Which of its own ways an activity handles an idle time-out.</summary>
public enum TimeoutNumber { None, One, Two, Three, Four, Five, Six, Seven, Eight, Nine, Ten }
