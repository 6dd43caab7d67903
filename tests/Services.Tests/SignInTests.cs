using System.Buffers.Text;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json.Nodes;
using System.Text.RegularExpressions;
using ZXing.Common;

namespace NV.Services.Tests;

public class SignInTests
{
    [Theory]
    [InlineData("emma@SCHOOL1", "moon", "invalid_username_or_password")]
    [InlineData("emma@SCHOOL2", "sun", "invalid_username_or_password")]
    [InlineData("nobody@SCHOOL1", "sun", "invalid_username_or_password")]
    [InlineData("liam@SCHOOL1", "rock", "user_locked")]
    [InlineData("Emma@school1", "sun", null)]
    public async Task A_password_opens_one_name_at_one_school(string name, string password, string? refusal)
    {
        await using var test = await TestCloud.Start();
        var (status, answer) = await test.Grant(new() { ["grant_type"] = "password", ["username"] = name, ["password"] = password });
        Assert.Equal(refusal == null ? 200 : 400, status);
        Assert.Equal(refusal, (string?)answer["error_description"]);
        Assert.Equal(refusal == null ? null : "invalid_grant", (string?)answer["error"]);
    }

    /// <summary>Names and passwords as schools have them, and as other keyboards write them.</summary>
    [Fact]
    public async Task Whoever_is_on_the_list_signs_in_with_a_card_and_with_any_keyboard()
    {
        (string Name, string Password, string Typed)[] people =
        [
            ("ömer ", "schlüßel", "O\u0308mer"), ("李小龙", "blue  sky ", " 李小龙 "), ("o’neill", "it's:100%&a+b<\"", "O'Neill"),
            ("ann@school.org", new('p', 60), "ann@school.org"), ("x", "x", "x"),
        ];
        await using var test = await TestCloud.Start();
        test.Write("data/school.json", new JsonObject
        {
            ["siteCode"] = "Maple St 4", ["organizationIds"] = new JsonArray(), ["verboseLogging"] = "", ["products"] = new JsonObject(),
            ["flags"] = new JsonArray(), ["people"] = new JsonArray([.. people.Select((person, i) => new JsonObject
            {
                ["id"] = $"{i}", ["name"] = person.Name, ["password"] = person.Password, ["firstName"] = i < 2 ? "" : " <Ann>",
            }), new JsonObject { ["id"] = "t", ["name"] = "kim", ["password"] = "sun", ["role"] = "Teacher" }]),
        }.ToJsonString());
        await test.Restart();
        await test.Client.PostAsync("signin", new FormUrlEncodedContent(
            new Dictionary<string, string> { ["site"] = "maple st 4 ", ["name"] = "kim", ["password"] = "sun" }));
        var cards = Regex.Matches(await test.Client.GetStringAsync("cards"), "<b>(.*?)</b><svg.*?d=\"(.*?)\"");
        Assert.Equal(["ömer", "李小龙", "&lt;Ann&gt; (o’neill)", "&lt;Ann&gt; (ann@school.org)", "&lt;Ann&gt; (x)"],
            cards.Select(card => System.Net.WebUtility.HtmlDecode(card.Groups[1].Value).Replace("<", "&lt;").Replace(">", "&gt;")));
        foreach (var ((name, password, typed), card) in people.Zip(cards))
        {
            Assert.Equal(200, await SignIn($"{typed}@MAPLE ST 4", password));
            Assert.Equal(400, await SignIn($"{typed}@Maple St 4", password + "."));
            var words = Read(card.Groups[2].Value).Split(' ');
            Assert.Equal(200, await SignIn($"{words[3]}@{words[1]}", words[5]));
        }

        async Task<int> SignIn(string name, string password) =>
            (await test.Grant(new() { ["grant_type"] = "password", ["username"] = name, ["password"] = password })).Status;

        static string Read(string path)
        {
            var squares = Regex.Matches(path, @"M(\d+) (\d+)h").Select(at => (X: int.Parse(at.Groups[1].Value), Y: int.Parse(at.Groups[2].Value)))
                .ToList();
            var (left, size) = (squares.Min(at => at.X), squares.Max(at => at.X) - squares.Min(at => at.X) + 1);
            var code = new BitMatrix(size);
            foreach (var (x, y) in squares) code[x - left, y - left] = true;
            return new ZXing.QrCode.Internal.Decoder().decode(code, null).Text;
        }
    }

    [Fact]
    public async Task Five_wrong_passwords_lock_a_name_for_two_minutes()
    {
        await using var test = await TestCloud.Start();
        string? last = null;
        for (int i = 0; i < 5; i++) last = await Try("wrong");
        Assert.Equal("user_locked_toomanyattempts", last);
        Assert.Equal("user_locked_toomanyattempts", await Try("sun"));
        test.Time.Now += TimeSpan.FromSeconds(120);
        Assert.Null(await Try("sun"));
        Assert.Equal("invalid_username_or_password", await Try("wrong"));

        test.Time.Now = test.Time.Now.AddYears(4);
        for (int i = 0; i < 5; i++) await Try("wrong");
        test.Time.Now = test.Time.Now.AddYears(-4); // the clock has run ahead
        Assert.Equal("invalid_username_or_password", await Try("wrong"));
        Assert.Null(await Try("sun"));

        async Task<string?> Try(string password) => (string?)(await test.Grant(
            new() { ["grant_type"] = "password", ["username"] = "emma@SCHOOL1", ["password"] = password })).Answer["error_description"];
    }

    [Fact]
    public async Task Only_own_unexpired_access_tokens_are_taken()
    {
        await using var test = await TestCloud.Start();
        await using var other = await TestCloud.Start();
        var id = await test.SignIn("emma", "sun");
        var (_, answer) = await test.Grant(new() { ["grant_type"] = "refresh_token", ["refresh_token"] = await RefreshToken() });
        var good = (string)answer["access_token"]!;
        var parts = good.Split('.');
        var unsigned = Base64Url.EncodeToString("""{"alg":"none","typ":"at+jwt"}"""u8);
        string longer =
            Base64Url.EncodeToString(Encoding.UTF8.GetBytes(TestCloud.Payload(good).ToJsonString().Replace("\"exp\":", "\"exp\":9")));
        await other.SignIn("emma", "sun");

        Assert.Equal(200, await With(good));
        Assert.Equal(401, await With($"{unsigned}.{parts[1]}."));
        Assert.Equal(401, await With($"{parts[0]}.{longer}.{parts[2]}"));
        Assert.Equal(401, await With((string)answer["id_token"]!));
        Assert.Equal(401, await With(other.Client.DefaultRequestHeaders.Authorization!.Parameter!));
        Assert.Equal(401, await With("nonsense"));
        await test.Restart();
        Assert.Equal(200, await With(good));
        test.Time.Now += TimeSpan.FromSeconds((int)answer["expires_in"]!);
        Assert.Equal(401, await With(good));

        async Task<string> RefreshToken() => (string)(await test.Grant(
            new() { ["grant_type"] = "password", ["username"] = "emma@SCHOOL1", ["password"] = "sun" })).Answer["refresh_token"]!;

        async Task<int> With(string token)
        {
            test.Client.DefaultRequestHeaders.Authorization = new("bearer", token);
            return (await test.Send("GET", $"v2.2/students/{id}")).Status;
        }
    }

    [Fact]
    public async Task One_time_tokens_work_once_and_not_for_long()
    {
        await using var test = await TestCloud.Start();
        await test.SignIn("emma", "sun");
        string first = await Transfer(), second = await Transfer();
        Assert.Equal(200, await Redeem(first));
        Assert.Equal(400, await Redeem(first));
        test.Time.Now += TimeSpan.FromMinutes(5);
        Assert.Equal(400, await Redeem(second));

        async Task<string> Transfer() => (string)JsonNode.Parse((await test.Send("POST", "transfer/initiate")).Text)!["Code"]!;
        async Task<int> Redeem(string token) =>
            (await test.Grant(new() { ["grant_type"] = "ott", ["ott"] = token, ["redirect_uri"] = "nuvelapp://" })).Status;
    }

    [Theory]
    [InlineData(true, "urn:ietf:params:oauth:grant-type:token-exchange", "subject_token")]
    [InlineData(false, "ssotoken", "encryptedtoken")]
    public async Task A_school_page_vouches_for_its_students(bool platform, string grant, string field)
    {
        await using var test = await TestCloud.Start();
        var address = new Uri(test.Cloud.SingleSignOnLink("mia", "Spanish", platform));
        var link = Microsoft.AspNetCore.WebUtilities.QueryHelpers.ParseQuery(address.Query);
        string token = link["responsedetails"]!, signature = link["signature"]!;

        var (status, answer) = await test.Grant(new() { ["grant_type"] = grant, [field] = token, ["signature"] = signature });
        Assert.Equal(200, status);
        var claims = TestCloud.Payload((string)answer["access_token"]!);
        Assert.Equal("Spanish", (string?)claims["http://nv/requestedProduct"]);
        Assert.Equal("Ms. Rivera", (string?)claims["http://nv/impersonation"]![0]!["name"]);
        Assert.Equal(platform, ((string)claims["iss"]!).Contains("identity"));
        Assert.Equal(400,
            (await test.Grant(new() { ["grant_type"] = grant, [field] = token[..^3] + "abc", ["signature"] = signature })).Status);
        if (!platform) Assert.Equal(400, (await test.Grant(new() { ["grant_type"] = grant, [field] = token })).Status);
    }

    [Fact]
    public async Task A_browser_sign_in_ends_in_a_code_for_the_client_that_asked()
    {
        await using var test = await TestCloud.Start();
        const string Verifier = "abc123";
        var challenge = Base64Url.EncodeToString(SHA256.HashData(Encoding.ASCII.GetBytes(Verifier)));
        string authorize =
            $"/connect/authorize?client_id=AbdONLznxgpTBRF&redirect_uri=nuvelapp%3A%2F%2F&code_challenge={challenge}&response_type=code&code_challenge_method=S256&scope=a+b";

        Assert.Equal($"/signin?next={Uri.EscapeDataString(authorize)}", await Location(authorize));
        Assert.Null(await SignIn("olivia", "moon", authorize));
        Assert.Equal(authorize, await SignIn("olivia", "star", authorize));
        Assert.Equal(200, await Redeem(await Code(), Verifier));
        var used = await Code();
        Assert.Equal(400, await Redeem(used, "abc124"));
        Assert.Equal(400, await Redeem(used, Verifier));
        var late = await Code();
        test.Time.Now += TimeSpan.FromMinutes(5);
        Assert.Equal(400, await Redeem(late, Verifier));

        Assert.Contains("nuvelapp://?loginstep=ProductSelected&amp;product=NVW", (await test.Send("GET", "productSelection")).Text);
        Assert.Equal(400, (await test.Send("GET", authorize.Replace("nuvelapp%3A%2F%2F", "https%3A%2F%2Felsewhere.example"))).Status);
        foreach (var next in (string[])["//elsewhere.example", "/arrivals?kind=Log", "/cards"])
            Assert.Equal("/productSelection", await SignIn("olivia", "star", next));
        Assert.Equal("/signin",
            await Location("/connect/endsession?id_token_hint=x&post_logout_redirect_uri=https%3A%2F%2Felsewhere.example"));
        Assert.StartsWith("/signin?next=", await Location("/productSelection"));
        Assert.Equal("/productSelection", await SignIn("rivera", "school", "/productSelection"));
        Assert.Equal("/arrivals", await Location("/productSelection"));
        foreach (var page in (string[])["/arrivals", "/cards"])
        {
            var answer = await test.Client.GetAsync(page);
            Assert.Contains("\"/signout\"", await answer.Content.ReadAsStringAsync());
            Assert.True(answer.Headers.CacheControl!.NoStore); // nor does the browser show it to the next one, if also a cookie changes
        }
        Assert.StartsWith("session=;", Assert.Single((await test.Client.GetAsync("signout")).Headers.GetValues("Set-Cookie")));

        async Task<string?> Location(string path) => (await test.Client.GetAsync(path)).Headers.Location?.OriginalString;
        async Task<string> Code() => (await Location(authorize))!.Split("nuvelapp://?code=")[1];
        async Task<int> Redeem(string code, string verifier) => (await test.Grant(
            new() { ["grant_type"] = "authorization_code", ["code"] = code, ["code_verifier"] = verifier,
                ["redirect_uri"] = "nuvelapp://" })).Status;
        async Task<string?> SignIn(string name, string password, string next) =>
            (await test.Client.PostAsync("signin", new FormUrlEncodedContent(
            new Dictionary<string, string> { ["site"] = "SCHOOL1", ["name"] = name, ["password"] = password,
                ["next"] = next }))).Headers.Location?.OriginalString;
    }

    [Fact]
    public async Task A_finished_assessment_unlocks_its_product()
    {
        await using var test = await TestCloud.Start();
        var products = $"v1.0/permissions/user/{await test.SignIn("lucas", "tree")}/products";
        Assert.Contains("Disabled", (await test.Send("GET", products)).Text);
        var code = (string)JsonNode.Parse((await test.Send("POST", "transfer/initiate")).Text)!["Code"]!;
        Assert.Equal(302, (await test.Send("GET", $"web/sextant?ott={code}")).Status);
        Assert.Contains("Hi, Lucas!", (await test.Send("GET", "web/sextant")).Text);
        Assert.Equal(200, (await test.Send("POST", "web/sextant")).Status);
        Assert.DoesNotContain("Disabled", (await test.Send("GET", products)).Text);
        Assert.Equal(302, (await test.Send("GET", "arrivals")).Status);
    }
}
