global using System.Numerics;

[assembly: NV.Engine.StoredTypes]
