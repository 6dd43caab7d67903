using NV.Activities;
using NV.Activities.ApplicationStation;
using NV.Activities.DecodableBooks;
using NV.Cloud;
using NV.Common;
using NV.Engine;
using NV.Managers;
using NV.Network.Cloud.Session;
using NV.Player;
using NV.Services;
using Xunit;

namespace NV.App.Tests;

public sealed class StationBookTests
{
    [Fact]
    public void A_book_that_does_not_come_can_be_asked_for_again_and_costs_no_answer()
    {
        const string Answer = "He was tired.";
        using var application = new SteppedApplication(BakedContent.Folder);
        using var connection = new Connection(application.Cloud.Address);
        CloudDeployment.UseLocal(connection.Address);
        Assert.True(application.Open("ApplicationStation", 4));
        application.Stepped.Play(1);
        var (book, desk) = (Scenes.Find<StationBook>()!, Scenes.Find<WritingDesk>()!);
        desk._response.Text = Answer;

        var isTold = false;
        AudioManager.Instance!.ClipPlayed += (_, e) => isTold |= e.ClipToPlay == book._missing;
        connection.IsBroken = true;
        book.Open();
        Assert.True(application.Stepped.PlayUntil(() => isTold, 60), "nobody tells that it doesn't come");
        application.Stepped.Play(1);
        Assert.Null(Overlay.Top);

        connection.IsBroken = false;
        book.Open();
        Assert.True(application.Stepped.PlayUntil(() => Scenes.Find<DecodableBook>() is { _loading.IsDone: true }, 60));
        connection.IsBroken = true;
        application.Stepped.Play(1);
        Assert.Equal((false, 0), (book._station.IsActive, SessionData.Instance.ActivitySpecificData.Count));
        book.Close();
        application.Stepped.Play(1);
        Assert.Null(Scenes.Find<DecodableBook>());
        Assert.Equal((null, true, Answer), (Overlay.Top, book._station.IsActive, desk.Response));
    }

    [Fact]
    public void What_is_written_arrives_also_from_below_the_book()
    {
        using var student = new RewardFixture();
        RewardFixture.Hub.ChangeActivity("ApplicationStation", 4, 0, Language.None, null);
        student.Await(() => RewardFixture.IsInActivity && Scenes.Find<WritingDesk>() != null);
        student.Stepped.Play(1);
        Scenes.Find<WritingDesk>()!._response.Text = "He was tired.";
        Scenes.Find<StationBook>()!.Open();
        student.Await(() => Scenes.Find<DecodableBook>() != null && Scenes.Find<WritingDesk>() == null);
        RewardFixture.Hub.Logout(true, false);
        student.Await(() => student.Cloud.Arrived(ArrivalKind.Artifact).Count == 1);
    }

    [Fact]
    public void The_pieces_of_a_text_keep_the_blanks_between_them()
    {
        using var application = new SteppedApplication(BakedContent.Folder);
        Assert.True(application.Open("ApplicationStation", 1));
        var script = Scenes.Find<ApplicationStation>()!;
        script.BookJson = new() { Text = """{ "pages": [{ "textboxes": [{ "text": ["The card ", "was blank."] }] }] }""" };
        script.Setup(1);
        Assert.Equal("The card was blank.", script._bookText.Text.Trim());
    }

    [Fact]
    public void A_long_text_is_read_aloud_to_its_last_paragraph()
    {
        using var application = new SteppedApplication(BakedContent.Folder);
        Assert.True(application.Open("ApplicationStation", 1));
        var script = Scenes.Find<ApplicationStation>()!;
        application.Stepped.Play(5); // what is asked has been said
        var said = new List<string>();
        AudioManager.Instance!.ClipPlayed += (_, e) => said.Add(e.ClipToPlay.Name);
        script.ReadText();
        application.Stepped.Play(60);
        Assert.Equal(script._bookText.Text.Trim().Split('\n'), said);
    }
}
