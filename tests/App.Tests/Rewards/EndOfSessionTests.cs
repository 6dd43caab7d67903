using NV.Engine;
using NV.Managers;
using NV.Rewards;
using Xunit;
using Bit = NV.Managers.ProgressManager.BoosterBit;

namespace NV.App.Tests;

public class EndOfSessionTests
{
    [Theory]
    [InlineData(0, "00:00", 0, 0, 0, 0, 0, 0, 0, 1)]
    [InlineData(59 * 60 + 59, "59:59", 3, 2, 1, 0, 4, 5, 4, 6)]
    [InlineData(3630, "00:30", 0, 0, 0, 1, 0, 0, 0, 1)]
    public void The_totals_of_the_day_reach_the_screens_machines(int seconds, string time, int green, int purple, int red, int yellow,
        int blue, int shownGreen, int shownBlue, int most)
    {
        using var app = new AppFixture();
        var session = SessionDataManager.Instance!;
        (session.SessionTime, session.WordsLearned, session.BooksRead, session.ActivitiesCompleted) = (TimeSpan.FromSeconds(seconds), 7, 8,
            9);
        session.TotalBits = new() { [Bit.Green] = green, [Bit.Purple] = purple, [Bit.Red] = red, [Bit.Yellow] = yellow, [Bit.Blue] = blue };
        var machine = new StateMachine("All");
        machine.Text("TimeSpent");
        foreach (var name in (string[])["Input_Words_Int", "Input_Books_Int", "Input_Activities_Int", "BlueBitsEarned_Int",
            "GreenBitsEarned_Int",
            "RedBitsEarned_Int", "SilverBitsEarned_Int", "YellowBitsEarned_Int", "OrangeBitsEarned_Int", "BarMax_Int"]) machine.Int(name);

        new EOS_AvatarLoader { _controllerFSM = machine, _completedBoxesFSM = machine, _tallyingBarBitsFSM = machine }.GetSessionData();

        Assert.Equal(time, machine.Get<string>("TimeSpent"));
        Assert.Equal([7, 8, 9, shownBlue, shownGreen, red, 0, yellow, 0, most],
            machine.Variables.Skip(1).Select(variable => (int)variable.Boxed!));
    }
}
