global using System.Numerics;
global using NV.Common;
global using NV.Engine;
global using static NV.Engine.Flow;
