namespace NV.Common;

/// <summary>The sets of services that the application can talk to; stored by name.</summary>
public enum Environment { TEST, AUTOMATION, RC, PRODUCTION }
