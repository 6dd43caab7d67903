using System.Text.Json.Nodes;

namespace NV.Services.Tests;

public class JobDealingTests
{
    [Fact]
    public async Task Each_device_keeps_its_job_until_it_says_a_word_about_it_and_that_counts_once()
    {
        await using var test = await TestCloud.Start();
        for (int i = 1; i <= 3; i++) test.Write($"data/jobs/{i}.json", $$"""{"jobId":"job-{{i}}","product":"{{(i == 2 ? "NT" : "")}}"}""");
        Assert.Equal("job-1", await Ask("lab", "NVW"));
        Assert.Equal("job-3", await Ask("hall", "NVW"));
        await test.Restart();
        Assert.Equal("job-1", await Ask("lab", "NVW"));
        for (int i = 0; i < 2; i++)
            Assert.Equal(204, (await test.Send("POST", "v1/clients/jobs/job-1/update", """{"UpdateType":"complete","DeviceId":"lab"}""", "call")).Status);
        Assert.Single(test.Cloud.Arrived(ArrivalKind.Job));
        Assert.Equal("", await Ask("lab", "NVW"));
        Assert.Equal("job-2", await Ask("lab", "NVW", "NT"));
        await test.Send("POST", "v1/clients/jobs/job-3/update", """{"UpdateType":"complete","DeviceId":"lab"}""", "other");
        Assert.Equal("job-3", await Ask("hall", "NVW")); // another device's word says nothing of this one's job

        async Task<string> Ask(string device, params string[] products)
        {
            var question = new JsonObject { ["DeviceId"] = device, ["Products"] = new JsonArray([.. products]) };
            var (status, job) = await test.Send("POST", "v1/clients/jobs/retrieve", question.ToJsonString());
            return status == 204 ? "" : (string)JsonNode.Parse(job)!["jobId"]!;
        }
    }
}
