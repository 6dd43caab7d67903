namespace NV.Activities.EvidenceNeeded;

public enum EvidenceNeededType { None = 0, Fact = 1, Quote = 2, Statistic = 3 }
