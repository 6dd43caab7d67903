using NV.Network.Cloud.Session;
using NVEAutomation;
using Bit = NV.Managers.ProgressManager.BoosterBit;

namespace NV.Rewards;

/// <summary>The last screen of a session: the student's avatar, and what it has done today, which the screen's machines show.</summary>
public class EOS_AvatarLoader : AvatarFigure
{
    /// <summary>The machine that has "TimeSpent".</summary>
    internal StateMachine _controllerFSM = null!;

    /// <summary>The machine that has "Input_Words_Int" and so on.</summary>
    internal StateMachine _completedBoxesFSM = null!;

    /// <summary>The machine that has "BlueBitsEarned_Int" and so on.</summary>
    internal StateMachine _tallyingBarBitsFSM = null!;

    internal Label? _titleText;

    /// <summary>The farewell, with a place for the student's name.</summary>
    internal string _farewell = "";

    NVAvatar _look = new();

    public IEnumerator<Wait> LoadInCharacter()
    {
        LoadAvatar(_look);
        yield break;
    }

    public void GetSessionData()
    {
        if (SessionDataManager.Instance.Live is not { } session) return;
        _controllerFSM.Set("TimeSpent", $"{session.SessionTime.Minutes:00}:{session.SessionTime.Seconds:00}");
        _completedBoxesFSM.Set("Input_Words_Int", session.WordsLearned);
        _completedBoxesFSM.Set("Input_Books_Int", session.BooksRead);
        _completedBoxesFSM.Set("Input_Activities_Int", session.ActivitiesCompleted);

        int green = Earned(Bit.Green) + Earned(Bit.Purple), red = Earned(Bit.Red), yellow = Earned(Bit.Yellow);
        _tallyingBarBitsFSM.Set("BlueBitsEarned_Int", Earned(Bit.Blue));
        _tallyingBarBitsFSM.Set("GreenBitsEarned_Int", green);
        _tallyingBarBitsFSM.Set("RedBitsEarned_Int", red);
        _tallyingBarBitsFSM.Set("SilverBitsEarned_Int", Earned(Bit.Silver));
        _tallyingBarBitsFSM.Set("YellowBitsEarned_Int", yellow);
        _tallyingBarBitsFSM.Set("OrangeBitsEarned_Int", Earned(Bit.Orange));
        _tallyingBarBitsFSM.Set("BarMax_Int", Math.Max(1, green + red + yellow));

        int Earned(Bit color) => session.TotalBits.GetValueOrDefault(color);
    }

    /// <summary>Signs the student out, or goes on with the next session of an automation job.</summary>
    public void ExitComplete()
    {
        if (AutomationServerManager.HasJob) GlobalEventManager.Instance!.ChangeActivity(OwnScenes.Automation, 1, 0, Language.None, null);
        else GlobalEventManager.Instance.Live?.Logout(clearAuthSession: true, returnToProductSelection: false);
    }

    /// <summary>The session's data, the name among it, is cleared as soon as the screen is there.</summary>
    protected override void Created()
    {
        _look = StudentFigure.Look;
        var name = SessionData.Instance.StudentName;
        _titleText.Live?.Text = string.Format(null, _farewell, name == "" ? "" : ", " + Label.Plain(name));
    }

    protected override void Started()
    {
        ProgressManager.Instance.Live?.HideAllProgress(); // of an activity that the session's end has cut short
        Start(LoadInCharacter());
    }
}
