using NV.Engine;
using NV.Managers;
using NV.Player;
using NVEAutomation;
using Xunit;

namespace NV.App.Tests;

/// <summary>A child who can't see has keys, and what the screen reader says.</summary>
public sealed class ListeningTests : IDisposable
{
    const string Reads = "Reading aloud: ", Question = "Which car says ", End = "You did it!";

    readonly SteppedApplication _application = new(BakedContent.Folder, "nuvelapp://?tts=true&ratefrequency=2");
    readonly List<string> _heard = [];

    public ListeningTests() => Log.Written += line =>
    {
        if (line.Message.StartsWith(Reads, StringComparison.Ordinal)) _heard.Add(line.Message[Reads.Length..]);
    };

    public void Dispose() => _application.Dispose();

    /// <summary>The launch address has asked for the reader, which nothing but a child can switch off again.</summary>
    [Fact]
    public void Two_children_play_without_seeing_anything_although_the_first_password_is_wrong()
    {
        foreach (var child in (string[])["emma", "mateo"]) _application.Cloud.Deal(child, "NVE", "CoolCars", 1);
        GoTo("Site Code");
        Write("SCHOOL1");
        SignIn("emma", "moon");
        Assert.StartsWith("Invalid username, password", _heard[^1]);
        SignIn("emma", "sun");
        Choose("Nuvela Wordcraft English");
        Play();
        Choose("Next Activity");
        Assert.Equal("1, I didn't like it.", _heard[^1]);
        Choose("4, I liked it a lot.");
        Assert.Equal("chosen", _heard[^1]);
        Choose("Done");
        Assert.Equal("Done", _heard[^1]);
        HearReward();
        Choose("Pause");
        GoTo("Emma");
        Choose("Logout");
        SignIn("mateo", "luna");
        Choose("Nuvela Wordcraft English");
        Play();
        Choose("Next Activity");
        Choose("Skip");
        HearReward();
    }

    /// <summary>Whoever comes back to the arrow while clues are missing wonders again.</summary>
    [Fact]
    public void A_hint_is_given_at_each_visit()
    {
        var hints = 0;
        Log.Written += line => hints += line.Message.Contains("there-are-more-clues", StringComparison.Ordinal) ? 1 : 0;
        Assert.True(_application.Open("InferenceInvestigations"));
        var play = Scenes.Find<Activities.InferenceInvestigations.InferenceInvestigations>()!._gameplayFSM;
        AutomationManager.Instance!.IsOn = true;
        Assert.True(_application.Stepped.PlayUntil(() => play.Get<bool>("isOnCueSelectionScreen"), 300));
        AutomationManager.Instance.IsOn = false;
        for (var visit = 1; visit <= 2; visit++)
        {
            do Press(Key.Tab);
            while (Focus.Current != NavBarManager.Instance!.nextButton.Object);
            Wait(5);
            Assert.Equal(visit, hints);
        }
    }

    [Fact]
    public void What_is_worn_built_and_bought_is_known_by_its_name()
    {
        GoTo("Site Code");
        Write("SCHOOL1");
        SignIn("emma", "sun");
        Assert.True(_application.Open("AvatarEditor", 0));
        Wait(2);
        Choose("hair");
        Assert.Equal("chosen", _heard[^1]);
        Choose("short, EQUIP");
        Assert.Equal("chosen", _heard[^1]);
        Assert.Equal("buns, 150 bits, 150 more to earn", GoTo("buns, "));

        Assert.True(_application.Open("CoasterBuilder", 0));
        Singleton<RewardsData>.Instance.AddNewBoosterBits(60, BoosterBitsOperation.TeacherAssigned);
        Wait(2);
        Choose("Hill, 60 bits");
        Assert.Equal("Place 1", _heard[^1]);
        Press(Key.Return);
        Assert.Equal("Place 1, Hill", _heard[^1]);

        Assert.True(_application.Open("NibbitCannon", 0));
        Singleton<RewardsData>.Instance.AddNewBoosterBits(100, BoosterBitsOperation.TeacherAssigned);
        Wait(2);
        Choose("Cannon");
        Wait(40); // flies
        Choose("Improve the cannon");
        GoTo("A stronger cannon, 30 bits");
        Press(Key.Return);
        Assert.StartsWith("bought, A stronger cannon, 60 bits", _heard[^1]); // which another Enter would cost
    }

    [Fact]
    public void A_film_waits_for_the_answer_to_a_key()
    {
        Assert.True(_application.Open("SayWhat"));
        Assert.True(_application.Stepped.PlayUntil(() => Scenes.Find<FilmPlayer>() is { IsPlaying: true }, 30));
        var film = Scenes.FindAll<FilmPlayer>().Single(film => film.IsPlaying);
        PointerInput.ReportKey(Key.Tab, isDown: true);
        PointerInput.ReportKey(Key.Tab, isDown: false);
        _application.Stepped.Play(0.2);
        Assert.Equal((true, false), (ScreenReader.IsSpeaking, film.IsPlaying));
        _application.Stepped.PlayUntil(() => !ScreenReader.IsSpeaking, 30);
        _application.Stepped.Play(0.2);
        Assert.True(film.IsPlaying);
    }

    void SignIn(string name, string password)
    {
        if (GoTo("User name") == "User name")
        {
            Write(name);
            Assert.Equal(name, _heard[^1]);
        }
        GoTo("Password");
        Write(password);
        Assert.Equal("dot", _heard[^1]); // the other children needn't know it
        Choose("Let’s go");
    }

    /// <summary>What is asked for is among what is heard after it.</summary>
    void Play()
    {
        while (GoTo(Question, End) is var said && said.StartsWith(Question, StringComparison.Ordinal))
            Choose(said[Question.Length..^1]);
    }

    /// <summary>The arrow leads on once everything has been told.</summary>
    void HearReward()
    {
        var rewards = Singleton<RewardsData>.Instance;
        Assert.True(rewards.BoosterBits > 0);
        Assert.Equal($"My bits, {rewards.BoosterBits}", GoTo("My bits"));
        Assert.Equal($"Level, {rewards.Level}", GoTo("Level"));
        Assert.EndsWith("%", GoTo("To the next level"));
        Assert.Equal("Next Activity, green arrow", GoTo("Next Activity"));
    }

    void Choose(string what)
    {
        GoTo(what);
        Press(Key.Return);
        Wait(2);
    }

    /// <summary>Presses Tab until one of these is heard.</summary>
    string GoTo(params string[] beginnings)
    {
        for (var presses = 0; presses < 60; presses++)
        {
            if (presses > 0) Press(Key.Tab);
            if (_heard is [.., var last] && beginnings.Any(beginning => last.StartsWith(beginning, StringComparison.Ordinal))) return last;
        }
        Assert.Fail($"No '{string.Join("' or '", beginnings)}' is heard: {string.Join(" | ", _heard.TakeLast(50))}");
        return "";
    }

    void Press(Key key)
    {
        PointerInput.ReportKey(key, isDown: true);
        PointerInput.ReportKey(key, isDown: false);
        Wait(0.3);
    }

    void Write(string text)
    {
        PointerInput.ReportText(text);
        _application.Stepped.Frame();
    }

    /// <summary>Waits for some time, and then until nobody says anything any more.</summary>
    void Wait(double seconds)
    {
        _application.Stepped.Play(seconds);
        _application.Stepped.PlayUntil(() => !AudioManager.IsListenedTo, 30);
    }
}
