global using System.Numerics;
global using NV.Common;
global using NV.Engine;
global using NV.Input;
global using static NV.Engine.Flow;
global using TestSection = NV.Network.Cloud.Tests.TestSection.TestSection;
