namespace NV.Common;

/// <summary>The part of a book that is read.</summary>
public enum BookSegment { Pre, Mid, End, Full, Invalid }
