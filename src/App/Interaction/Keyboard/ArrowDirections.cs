namespace NV.Common;

[Flags]
public enum ArrowDirections { None, Right = 1, Up = 2, Left = 4, Down = 8, All = 15 }
