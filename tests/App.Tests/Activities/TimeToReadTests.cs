using AssetBundles;
using NV.Activities.AnswerOnYourOwn;
using NV.Activities.TimeToRead;
using NV.Cloud;
using NV.Common;
using NV.Engine;
using NV.Managers;
using NV.Network.MediaSet;
using NV.Player;
using Xunit;

namespace NV.App.Tests;

public sealed class TimeToReadTests
{
    [Theory]
    [InlineData(1500, "<1>First</1><2>Second</2>", "1.First\n\n2.Second")]
    [InlineData(2100, "<1>First</1><2>Second</2>", "First\n\nSecond")]
    [InlineData(1, "Look<omit>cat", "Look<mark=#c5cfddff>*********</mark>")]
    [InlineData(1, "<li>• a<li>• apple", "•<indent=10%>a</indent>\n•<indent=10%>apple</indent>")] // "a" is in both
    [InlineData(1, "<p>Boo!<p>Boo!", "<line-indent=10%>Boo!</line-indent><line-indent=10%>Boo!</line-indent>")]
    [InlineData(1, "<omit>car\n<omit>carpet", "<mark=#c5cfddff>*********</mark>\n<mark=#c5cfddff>************</mark>")]
    [InlineData(1, "A <b>cat</b> says \\\"no\\\"", "A <style=\"bolder\"><link=\"cat\">cat</link></style> says \"no\"")]
    [InlineData(1, "<h1>Cats<p>They purr.", "<style=\"h1\">Cats</style><line-indent=10%>They purr.</line-indent>")]
    [InlineData(1, "<sub>Part 1</sub> H<subscript>2</subscript>O", "<style=\"subtitle\">Part 1</style> H<sub>2</sub>O")]
    public void Markup_becomes_rich_text_each_part_at_its_own_place(int dataset, string page, string text) =>
        Assert.Equal(text, PassageMarkup.ToRichText(page, dataset));

    [Fact]
    public void Pages_keep_their_numbers_when_others_are_left_out()
    {
        var pages = new TimeToRead().ConvertPagesToRichText(["<title>The Sun</title>", "n/a", "Page A", "Page B"], 5, "");
        Assert.Equal([("1", ""), ("3", "The Sun"), ("4", "The Sun")], pages.Select(page => (page.PageNumber, page.BookTitle)));
        Assert.Equal([0, 1, 1, 2, 2, 3], Enumerable.Range(1, 6).Select(new AnswerOnYourOwn().ConvertPageNumberToPageGroup));
    }

    [Fact]
    public void Every_page_can_be_heard()
    {
        using var application = new SteppedApplication(BakedContent.Folder);
        for (var dataset = 1; dataset <= 7; dataset++)
        {
            Assert.True(application.Open("TimeToRead", dataset));
            application.Stepped.Play(1);
            var pages = Scenes.FindAll<StateMachine>().Single(machine => machine.Name == "Passage");
            for (var group = 1; group <= pages.Get<int>("PageGroupEnd"); group++)
            {
                pages.Set("PageGroup", group);
                pages.Send("Turn");
                application.Stepped.Play(0.5);
                var book = Scenes.Find<TimeToRead>()!;
                Assert.All(new[] { book._leftPageText, book._rightPageText }.Where(text => text.Object.IsActive), text =>
                    Assert.True(AssetBundleManager.Instance!.AssetBundleContains<AudioClip>(PassageMarkup.ToSpeech(text.Text)), text.Text));
            }
        }
    }

    /// <summary>Whenever that happens, there is the book or somebody who tells, and the way out is free.</summary>
    [Fact]
    public void A_book_that_loses_its_connection_holds_nobody()
    {
        for (var frames = 0; frames < 40; frames = frames * 2 + 1)
        {
            using var application = new SteppedApplication(BakedContent.Folder);
            using var connection = new Connection(application.Cloud.Address);
            CloudDeployment.UseLocal(connection.Address);
            application.Stepped.PlayUntil(() => ActivityMetaManager.Instance!.HasActivities, 20);
            GlobalEventManager.Instance!.ChangeActivity("AnswerOnYourOwn", 1, 0, Language.None, null);
            Assert.True(application.Stepped.PlayUntil(() => Scenes.Find<AnswerOnYourOwn>() != null, 20));
            for (var frame = 0; frame < frames; frame++) application.Stepped.Frame();
            connection.IsBroken = true;
            Assert.True(application.Stepped.PlayUntil(() => Scenes.Find<TimeToRead>() is { _loading.IsDone: true }
                || Overlay.Top != null, 120), $"after {frames} frames");
        }
    }
}
