using Xunit;

namespace NV.Engine.Tests;

public class SecretsTests
{
    [Theory]
    [InlineData("""{"access_token":"a.b-c","name":"Emma"}""", """{"access_token":"***","name":"Emma"}""")]
    [InlineData("""{"Password" : "with \" in it","x":1}""", """{"Password" : "***","x":1}""")]
    [InlineData("https://school.example/?id_token_hint=abc&post=x", "https://school.example/?id_token_hint=***&post=x")]
    [InlineData("nuvelapp://?ott=1234&code=xyz%2B", "nuvelapp://?ott=***&code=***")]
    [InlineData("Authorization: bearer eyJh.bGci_-", "Authorization: bearer ***")]
    [InlineData("K:Set-Cookie-V:session", "K:Set-Cookie-V:***")]
    [InlineData("Http Error Code: 500, Timeout?: False", "Http Error Code: 500, Timeout?: False")]
    [InlineData("sitecode=SCHOOL1", "sitecode=SCHOOL1")]
    public void Only_secrets_are_masked(string text, string shown) => Assert.Equal(shown, Secrets.Mask(text));

    [Fact]
    public void Json_within_json_hides_its_secrets_too() => Assert.DoesNotContain("a.b-c", Secrets.Mask("""{"body":"{\"refresh_token\":\"a.b-c\"}"}"""));
}
