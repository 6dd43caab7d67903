using Manager;
using NV.Cloud;
using NV.Engine;
using NV.Managers;
using NV.Services;

namespace NV.App.Tests;

/// <summary>A stepped run whose services are real ones, on this machine, in a folder of their own.</summary>
sealed class CloudFixture : IDisposable
{
    public const string Catalogue = """
        { "activities": [
          { "activity": "One", "product": "NVE", "datasets": [1, 2], "skills": [ { "skillId": "Rhymes", "skillType": "Percentage" } ], "activitySpecificData": {}, "testSections": null },
          { "activity": "Two", "product": "NVE", "datasets": [1], "skills": [], "activitySpecificData": { "Mode": "easy" }, "testSections": null } ] }
        """;

    readonly string _folder = Directory.CreateTempSubdirectory("nv-cloud").FullName;

    public CloudFixture()
    {
        var content = Directory.CreateDirectory(Path.Combine(_folder, "content")).FullName;
        File.WriteAllText(Path.Combine(content, "catalogue.json"), Catalogue);
        var time = new SteppedTime();
        Cloud = LocalCloud.Start(new() { DataFolder = Path.Combine(_folder, "services"), ContentFolder = content, Time = time })
            .GetAwaiter().GetResult();
        Stepped = new(new() { DataFolder = _folder, ContentFolder = content, Seed = 1, Time = time });
        CloudDeployment.UseLocal(Cloud.Address);
        Scenes.Create("Test").Add(new("Managers") { new GlobalEventManager(), new NetworkRequestManager() });
    }

    public LocalCloud Cloud { get; }
    public SteppedRun Stepped { get; }

    public T Await<T>(T step, double mostSeconds = 60) where T : Common.Yieldable
    {
        Xunit.Assert.True(Stepped.PlayUntil(step.IsComplete, mostSeconds), "no answer");
        return step;
    }

    public void Dispose()
    {
        Stepped.Dispose();
        Cloud.DisposeAsync().AsTask().GetAwaiter().GetResult();
        Directory.Delete(_folder, recursive: true);
    }
}
