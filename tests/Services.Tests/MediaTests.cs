using System.Net;

namespace NV.Services.Tests;

public class MediaTests
{
    [Theory]
    [InlineData("media/assetbundles/linux/rhymes_root/v9/rhymes/rhymes", 200)]
    [InlineData("assetbundles/linux/rhymes_root/1/rhymes/rhymes", 200)]
    [InlineData("media/validation.txt", 200)]
    [InlineData("media/assetbundles/linux/rhymes_root/1/rhymes", 404)]
    [InlineData("media/assetbundles/linux/rhymes_root/1/..%2f..%2f..%2fcatalogue.json", 404)]
    [InlineData("media/assetbundles/linux/..%2f../1/catalogue.json", 404)]
    [InlineData("media/assetbundles/linux/rhymes_root/1//etc/passwd", 404)]
    [InlineData("media/videos/..%2fcatalogue.json", 404)]
    public async Task Only_content_is_served(string path, int status)
    {
        await using var test = await TestCloud.Start();
        test.Write("content/assetbundles/linux/rhymes_root/rhymes/rhymes", "a bundle");
        test.Write("content/videos/x.mp4", "a video");
        using var answer = await test.Client.GetAsync(path, HttpCompletionOption.ResponseHeadersRead);
        Assert.Equal((HttpStatusCode)status, answer.StatusCode);
        if (path.Contains("/rhymes/rhymes")) Assert.Equal(8, answer.Content.Headers.ContentLength);
    }

    [Fact]
    public async Task A_program_of_another_version_gets_the_list_that_says_so()
    {
        await using var test = await TestCloud.Start();
        test.Write("content/version", "2.0-new");
        test.Write("content/assetbundles/linux/activitymeta_root/activitymeta", "all activities");
        test.Write("content/assetbundles/linux/activitymeta_root/otherversion/activitymeta", "a notice");
        Assert.Equal(("all activities", "a notice"), (await ListFor("2.0-new"), await ListFor("1.0.0")));
        var path = $"v2.0/students/{await test.SignIn("emma", "sun")}/sequenceAssignment?product=NVE&clientActivitySupport=0";
        test.Client.DefaultRequestHeaders.Add("X-Client-Version", "1.0.0");
        Assert.Equal(426, (await test.Send("GET", path)).Status);

        async Task<string> ListFor(string program) => await test.Client.GetStringAsync(
            $"assetbundles/linux/activitymeta_root/{(await test.Get($"v1.0/metaversion/production/{program}"))["version"]}/activitymeta");
    }
}
