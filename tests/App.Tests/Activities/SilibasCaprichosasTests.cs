using NV.Activities.SilabasCaprichosas;
using NV.Engine;
using Xunit;

namespace NV.App.Tests;

public class SilibasCaprichosasTests
{
    [Fact]
    public void Each_screen_gets_what_it_shows_into_its_own_machine()
    {
        using var test = new ActionFixture();
        var (main, play) = (new StateMachine("Main"), new StateMachine("Screen"));
        var count = main.Int("numQuestions");
        foreach (var name in (string[])["data/sounds", "data/iconIds", "data/words", "ReviewColumn1", "ReviewColumn2"])
            play.Declare<string[]>(name, []);
        play.Text("ReviewColumnHeader1");
        play.Text("ReviewColumnHeader2", "as it was");
        var script = new SilibasCaprichosas
        {
            _mainFSM = main,
            _json = new()
            {
                Text = """
                    { "Datasets": { "1": [
                        { "Question": { "MatchingLettersVerticalOrder": ["que", "ca"], "MatchingWord": "casa", "MatchingLetters": "ca",
                            "ReviewColumnHeader1": "c", "ReviewColumn1Words": ["casa"], "ReviewColumnHeader2": "qu" } },
                        { "Question": { "MatchingWord": "queso", "MatchingLetters": "que" } }
                    ] } }
                    """,
            },
        };
        var screen = new SceneObject("screen") { play };
        test.Scene.Add(screen);
        script.SetupActivity(1);
        Assert.Equal(2, count.Value);
        script.SetupDragAndDrop7(screen);
        script.SetupListReview(screen);
        Assert.Equal(["que ca", "ca que", "casa queso", "casa"], ((string[])["data/sounds", "data/iconIds", "data/words", "ReviewColumn1"])
            .Select(name => string.Join(' ', play.Get<string[]>(name)!)));
        Assert.Equal(("c", "as it was"), (play.Get<string>("ReviewColumnHeader1"), play.Get<string>("ReviewColumnHeader2")));
        script.SetupSideBySideReview(screen);
        Assert.Equal("qu", play.Get<string>("ReviewColumnHeader2"));
        Assert.Empty(test.Log);
        script.SetupDragAndDrop(new("empty"));
        Assert.Single(test.Log);
    }
}
