using NV.Cloud;
using NV.Cloud.DTO;
using NV.Common;
using NV.Engine;
using NV.Input;
using NV.Managers;
using NV.Network.Cloud.Session;
using NV.Player;
using NV.Rewards;
using NV.Services;
using Xunit;

namespace NV.App.Tests;

/// <summary>Students take turns at one machine, leave at any moment, and the connection breaks now and again.</summary>
public sealed class BadLuckTests : IDisposable
{
    static readonly (string UserName, string Password, string Name)[] _students = [("emma", "sun", "Emma"), ("mateo", "luna", "Mateo"),
        ("olivia", "star", "Olivia")];

    readonly SteppedApplication _application = new(BakedContent.Folder);
    readonly Connection _connection;
    readonly Dictionary<string, int> _earned = [];
    readonly List<string> _story = [];
    Random _luck = null!;
    int _completed;

    public BadLuckTests()
    {
        _connection = new(_application.Cloud.Address);
        CloudDeployment.UseLocal(_connection.Address);
        Log.Written += line =>
        {
            if (line.Kind == LogKind.Exception) _story.Add(line.Message);
        };
        Rewards.BoosterBitsOperationPerformed += (_, e) => _earned[TokenData.Instance.id] = _earned.GetValueOrDefault(TokenData.Instance.id)
            + e.NewXP - e.OldXP;
    }

    static GlobalEventManager Hub => GlobalEventManager.Instance!;
    static RewardsData Rewards => Singleton<RewardsData>.Instance;
    static Clickable Next => NavBarManager.Instance!.NavbarNextButton;
    static bool IsAtTheCard => Scenes.Loaded.Count == 1 && Overlay.Top == null && Scenes.Find<LoginAdapter>() is { } card
        && card._canvasGroupPanel.IsInteractable;
    static bool IsRewarded => Scenes.Find<RewardScreen>() != null && Next.Enabled;
    SteppedRun Stepped => _application.Stepped;

    public void Dispose()
    {
        _connection.Dispose();
        _application.Dispose();
    }

    [Theory, InlineData(2), InlineData(6), InlineData(9), InlineData(36)]
    public void Everybody_gets_on_and_keeps_exactly_what_they_earned(int seed)
    {
        _luck = new(seed);
        for (var turn = 0; turn < 15; turn++)
        {
            if (SignIn(_students[_luck.Next(_students.Length)])) Play(activities: _luck.Next(1, 4));
            Leave();
        }
        foreach (var student in _students)
        {
            Assert.True(SignIn(student, isLucky: true), Story);
            Stepped.Play(1);
            Assert.True(Rewards.XP == _earned.GetValueOrDefault(TokenData.Instance.id), $"{student.Name} has {Rewards.XP}. {Story}");
            Leave();
        }
        Stepped.PlayUntil(() => Reports == _completed, 60); // the last ones may be on their way
        Assert.Equal(_completed, Reports);
        Assert.DoesNotContain(_story, line => line.Contains("Exception"));
    }

    int Reports => _application.Cloud.Arrived(ArrivalKind.Report).Count;
    string Story => string.Join(" / ", _story.TakeLast(20));

    bool SignIn((string UserName, string Password, string Name) student, bool isLucky = false)
    {
        _story.Add(student.Name);
        Await(() => IsAtTheCard);
        Stepped.Play(0.2);
        var card = Scenes.Find<LoginAdapter>()!;
        card.SetSiteCode("SCHOOL1");
        card.SetCredentials(student.UserName, student.Password);
        card.Login();
        if (!isLucky && !TryLuck()) return false;
        Await(() => Scenes.Find<ProductSelectionAdapter>() != null || IsAtTheCard || Overlay.Top != null);
        if (IsAtTheCard || Overlay.Top != null) return false;
        Assert.Equal(student.Name, SessionData.Instance.StudentName);
        return true;
    }

    void Play(int activities)
    {
        Scenes.Find<ProductSelectionAdapter>()!.TransitionToInternalProduct(Product.NVW);
        for (; activities > 0; activities--)
        {
            if (!TryLuck() || !GetsTo(() => RewardFixture.IsInActivity)) return;
            _story.Add(Scenes.Active.Name);
            ProgressManager.Instance!.SetupProgress(2, false);
            for (var step = 0; step < 2; step++) ProgressManager.Instance.EnterProgress((ProgressState)_luck.Next(1, 4), true);
            Hub.FireActivityComplete();
            _completed++;
            Next.Enabled = true;
            SyntheticPointer.Click(Next.Object);
            if (NavBarManager.Instance!.StudentRatingManager is { _studentRatingPanel.IsActive: true, _skipButton: var skip })
            {
                Stepped.Play(0.5);
                SyntheticPointer.Click(skip.Object);
            }
            if (!TryLuck() || !GetsTo(() => IsRewarded)) return;
            SyntheticPointer.Click(Next.Object);
        }
    }

    /// <summary>False when there is nothing but to leave. Once the connection is back, a failure can be tried again.</summary>
    bool GetsTo(Func<bool> isThere)
    {
        Await(() => isThere() || Overlay.Top != null);
        if (Overlay.Top is not DiagnosticsVisuals failure) return true;
        _connection.IsBroken = false;
        if (!failure._choice.IsActive) return false;
        _story.Add("tries again");
        SyntheticPointer.Click(failure._retryButton.Object);
        Await(isThere);
        return true;
    }

    /// <summary>False when the student has signed out.</summary>
    bool TryLuck()
    {
        if (_luck.Next(3) == 0) _connection.IsBroken = _luck.Next(2) == 0;
        _story.Add(_connection.IsBroken ? "offline" : "online");
        Stepped.Play(_luck.NextDouble());
        if (_luck.Next(10) > 0) return true;
        _story.Add("leaves");
        Hub.Logout(true, false);
        Stepped.Play(1);
        return false;
    }

    void Leave()
    {
        _connection.IsBroken = false;
        if (Overlay.Top is DiagnosticsVisuals failure)
            SyntheticPointer.Click((failure._choice.IsActive ? failure._leaveButton : failure._logoutButton).Object);
        else if (!IsAtTheCard) Hub.Logout(true, false);
        Await(() => IsAtTheCard);
    }

    void Await(Func<bool> condition) =>
        Assert.True(Stepped.PlayUntil(condition, 150),
            $"stuck in {string.Join(" + ", Scenes.Loaded)}, {Hub.GameplayState}, {Overlay.Top}. {Story}");
}
