namespace NV.Services.Tests;

/// <summary>What every call is checked for.</summary>
public class CallTests
{
    static readonly (string Method, string Path, string? Body)[] StudentCalls =
    [
        ("GET", "v2.2/students/ID", null),
        ("GET", "v1.0/permissions/user/ID/products", null),
        ("GET", "v2.0/students/ID/sequenceAssignment?product=NVE&clientActivitySupport=1", null),
        ("POST", "v2.0/students/ID/sequenceAssignment?product=NVE&omitNextActivity=True", """{"Product":"NVE","CompletedActivityData":{"Activity":"Rhymes","DataSetNum":1}}"""),
        ("PUT", "v2.0/students/ID/activitySavedData", """{"Activity":"Rhymes","Product":"NVE","ActivitySavedDataCollection":[]}"""),
        ("POST", "v2.2/students/ID/artifacts", "[]"),
        ("GET", "v2.0/session/totals?studentIds=ID&start=2026%2F3%2F4&end=2026%2F3%2F4", null),
    ];

    [Fact]
    public async Task A_student_reaches_nobody_elses_records()
    {
        await using var test = await TestCloud.Start();
        string mateo = await test.SignIn("mateo", "luna"), emma = await test.SignIn("emma", "sun");
        await Check(emma, [200, 204]);
        await Check(mateo, [403]);
        await Check(await test.SignIn("rivera", "school"), [403]);
        test.Client.DefaultRequestHeaders.Authorization = null;
        await Check(emma, [401]);

        async Task Check(string id, int[] expected)
        {
            foreach (var (method, path, body) in StudentCalls)
            {
                var status = (await test.Send(method, path.Replace("ID", id), body, $"{Guid.NewGuid()}")).Status;
                Assert.True(expected.Contains(status), $"{method} {path}: {status}");
            }
        }
    }

    [Theory]
    [InlineData("POST", "connect/token", "")]
    [InlineData("POST", "connect/token", "client_id=AbdONLznxgpTBRF&grant_type=password")]
    [InlineData("POST", "connect/token", "client_id=AbdONLznxgpTBRF&grant_type=authorization_code&code=x")]
    [InlineData("POST", "lang-client/api/v1/evaluation/batch", """{"flagKeys":null}""")]
    [InlineData("GET", "v2.0/students/ID/sequenceAssignment", null)]
    [InlineData("GET", "v2.0/students/ID/sequenceAssignment?product=Maths", null)]
    [InlineData("POST", "v2.0/students/ID/sequenceAssignment?product=NVE", "{")]
    [InlineData("POST", "v2.0/students/ID/sequenceAssignment?product=NVE", """{"Product":"NVE","CompletedActivityData":null}""")]
    [InlineData("PUT", "v2.0/students/ID/activitySavedData", "[]")]
    [InlineData("POST", "v2.0/activities/support", "null")]
    [InlineData("PUT", "v1.2/studentData/AvatarData", "{\"Hair\":")]
    [InlineData("PUT", "v0.1/session/5986bd0d-3851-5229-9cc8-758a755fcdec", """{"SessionTime":"long"}""")]
    [InlineData("PUT", "v0.1/session/today", """{"SessionTime":1,"StartTime":"2026-03-04T09:00:00"}""")]
    [InlineData("GET", "v2.0/session/totals?studentIds=ID&start=yesterday&end=2026%2F3%2F4", null)]
    [InlineData("POST", "v1.1/activities/recordings", """{"RecordingDatas":[{"Name":null}]}""")]
    [InlineData("POST", "v2.2/students/ID/artifacts", "{}")]
    [InlineData("POST", "v0.2/logs", "no json")]
    [InlineData("GET", "v1.1/testSections", null)]
    public async Task Malformed_requests_are_refused(string method, string path, string? body)
    {
        await using var test = await TestCloud.Start();
        var id = await test.SignIn("emma", "sun");
        var (status, text) = await test.Send(method, path.Replace("ID", id), body, "call");
        Assert.True(status == 400, $"{status} {text} {string.Concat(test.Cloud.Arrived(ArrivalKind.Failure))}");
    }

    [Theory]
    [InlineData("v2.2/sitecodes/%2500", 404)]
    [InlineData("v2.2/sitecodes/%25zz", 404)]
    [InlineData("pages/%2500", 404)]
    [InlineData("videos/%2500/a", 404)]
    public async Task No_address_is_a_failure_of_the_service(string path, int status)
    {
        await using var test = await TestCloud.Start();
        var answer = await test.Send("GET", path, null);
        Assert.Empty(test.Cloud.Arrived(ArrivalKind.Failure).Select(failure => failure.Json));
        Assert.Equal(status, answer.Status);
    }

    /// <summary>Whoever has shown no token is refused before a body is read, and each kind of call has its own limit.</summary>
    [Theory]
    [InlineData("PUT", "v1.2/studentData/AvatarData", false, 401)]
    [InlineData("POST", "v2.2/students/ID/artifacts", false, 401)]
    [InlineData("POST", "connect/token", false, 413)]
    [InlineData("PUT", "v1.2/studentData/AvatarData", true, 413)]
    public async Task A_huge_body_is_not_taken_in(string method, string path, bool isSignedIn, int status)
    {
        await using var test = await TestCloud.Start();
        if (isSignedIn) await test.SignIn("emma", "sun");
        using var request = new HttpRequestMessage(new(method), path) { Content = new ByteArrayContent(new byte[64 << 20]) };
        request.Headers.ExpectContinue = true;
        using var answer = await test.Client.SendAsync(request);
        Assert.Equal(status, (int)answer.StatusCode);
    }
}
