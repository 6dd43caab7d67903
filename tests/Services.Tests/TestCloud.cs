using System.Net.Http.Headers;
using System.Text.Json.Nodes;

namespace NV.Services.Tests;

/// <summary>A local cloud with a small catalogue and a clock of its own, and a client that may be signed in.</summary>
sealed class TestCloud : IAsyncDisposable
{
    const string Catalogue = """
        { "activities": [
          { "activity": "Rhymes", "product": "NVE", "datasets": [1, 3], "skills": [{ "skillId": "Rhyme", "skillType": "Percentage" }], "activitySpecificData": { "Mode": "easy" }, "testSections": null },
          { "activity": "PreAndPlacementTest", "product": "NVE", "datasets": [7], "skills": [], "activitySpecificData": {}, "testSections": { "7": { "testSectionInstanceId": "", "testSectionName": "First test", "testQuestions": [] } } },
          { "activity": "Rimas", "product": "Spanish", "datasets": [1], "skills": [], "activitySpecificData": {} } ] }
        """;

    readonly DirectoryInfo _folder = Directory.CreateTempSubdirectory("services");

    public ManualTime Time { get; } = new();
    public LocalCloud Cloud { get; private set; } = null!;
    public HttpClient Client { get; private set; } = null!;
    public string Folder => _folder.FullName;

    public static async Task<TestCloud> Start()
    {
        var test = new TestCloud();
        test.Write("content/catalogue.json", Catalogue);
        await test.Restart();
        return test;
    }

    public void Write(string file, string text)
    {
        var path = Path.Combine(Folder, file);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllText(path, text);
    }

    public async Task Restart()
    {
        if (Cloud != null) await Cloud.DisposeAsync();
        Cloud = await LocalCloud.Start(new() { DataFolder = $"{Folder}/data", ContentFolder = $"{Folder}/content", Time = Time });
        var authorization = Client?.DefaultRequestHeaders.Authorization;
        Client?.Dispose();
        // whoever asks first whether a body is wanted waits for the answer, however busy the machine is
        Client = new(new SocketsHttpHandler { AllowAutoRedirect = false, Expect100ContinueTimeout = Timeout.InfiniteTimeSpan })
        {
            BaseAddress = Cloud.Address,
        };
        Client.DefaultRequestHeaders.Authorization = authorization;
    }

    /// <summary>Signs the client in; answers the student's id.</summary>
    public async Task<string> SignIn(string name, string password)
    {
        var (status, answer) =
            await Grant(new() { ["grant_type"] = "password", ["username"] = $"{name}@SCHOOL1", ["password"] = password });
        Assert.Equal(200, status);
        var token = (string)answer["access_token"]!;
        Client.DefaultRequestHeaders.Authorization = new("bearer", token);
        return (string)Payload(token)["http://nv/id"]!;
    }

    public async Task<(int Status, JsonNode Answer)> Grant(Dictionary<string, string> fields)
    {
        fields.TryAdd("client_id", "AbdONLznxgpTBRF");
        using var answer = await Client.PostAsync("connect/token", new FormUrlEncodedContent(fields));
        return ((int)answer.StatusCode, JsonNode.Parse(await answer.Content.ReadAsStringAsync())!);
    }

    public async Task<(int Status, string Text)> Send(string method, string path, string? body = null, string? callIdentifier = null)
    {
        using var request = new HttpRequestMessage(new(method), path);
        if (body != null) request.Content = new StringContent(body, new MediaTypeHeaderValue("application/json"));
        if (callIdentifier != null) request.Headers.Add("callIdentifier", callIdentifier);
        using var answer = await Client.SendAsync(request);
        return ((int)answer.StatusCode, await answer.Content.ReadAsStringAsync());
    }

    /// <summary>The answer of a call that must succeed.</summary>
    public async Task<JsonNode> Get(string path)
    {
        var (status, text) = await Send("GET", path);
        Assert.Equal(200, status);
        return JsonNode.Parse(text)!;
    }

    public static JsonNode Payload(string token) => JsonNode.Parse(System.Buffers.Text.Base64Url.DecodeFromChars(token.Split('.')[1]))!;

    public async ValueTask DisposeAsync()
    {
        Client.Dispose();
        await Cloud.DisposeAsync();
        _folder.Delete(recursive: true);
    }
}

sealed class ManualTime : TimeProvider
{
    public DateTimeOffset Now { get; set; } = new(2026, 3, 4, 9, 0, 0, TimeSpan.Zero);

    public override TimeZoneInfo LocalTimeZone => TimeZoneInfo.Utc; // wherever the tests run
    public override long TimestampFrequency => TimeSpan.TicksPerSecond;
    public override DateTimeOffset GetUtcNow() => Now;
    public override long GetTimestamp() => Now.Ticks;
}
