global using System.Numerics;
global using NV;
global using NV.Common;
global using NV.Engine;
global using NV.Logging;
global using NV.Managers;
global using Environment = NV.Common.Environment;
global using Log = NV.Engine.Log;
global using TestSection = NV.Network.Cloud.Tests.TestSection.TestSection;
global using TestSectionInstance = NV.Network.Cloud.Tests.TestInstance.TestSectionInstance;

[assembly: NV.Engine.StoredTypes]
