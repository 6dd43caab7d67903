using NV.Cloud.DTO;
using NV.Engine;
using NV.Managers;
using NV.Network.MediaSet;
using NV.Player;
using Xunit;

namespace NV.App.Tests;

public class RefusedLaunchTests
{
    /// <summary>Whatever a page sends along, whoever isn't signed in by it gets a card on which everything can be typed.</summary>
    [Theory]
    [InlineData("nuvelapp://?ott=used")]
    [InlineData("nuvelapp://?ott=used&sitecode=SCHOOL1")]
    [InlineData("nuvelapp://?role=Student&signature=c&responsedetails=a.eyJodHRwOi8vbnYvaWQiOjEsImh0dHA6Ly9udi9pZCI6Mn0.b")] // a claim twice
    [InlineData("nuvelapp://?role=Student&signature=c&sitecode=SCHOOL1&responsedetails=nonsense")]
    public void A_sign_in_that_is_refused_leads_to_the_card(string address)
    {
        using var application = new SteppedApplication(BakedContent.Folder, address);
        Assert.True(application.Stepped.PlayUntil(() =>
            Scenes.Find<LoginAdapter>() is { _canvasGroupPanel: { Alpha: 1, IsInteractable: true } }, 60));
        application.Stepped.Play(2);
        var card = Scenes.Find<LoginAdapter>()!;
        Assert.Equal("", TokenData.Instance.access_token);
        Assert.False(NavBarManager.Instance!.LoadingOverlay.IsActive);
        Assert.EndsWith(ActivityMetaManager.ProgramVersion, card._versionNumber.Text.English);
        Assert.True(card._sitecodeInput.Object.IsActiveInScene || card.SiteCode != "", "there is no place for a site code");
        card.SetSiteCode("SCHOOL1");
        card.SetCredentials("emma", "sun");
        card.Login();
        Assert.True(application.Stepped.PlayUntil(() => Scenes.Find<ProductSelectionAdapter>() != null, 20));
    }
}
