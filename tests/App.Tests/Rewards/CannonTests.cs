using NV.Cloud;
using NV.Cloud.DTO;
using NV.Common;
using NV.Engine;
using NV.Input;
using NV.Managers;
using NV.Rewards.Cannon;
using Xunit;

namespace NV.App.Tests;

/// <summary>The game with the cannon, with a student of the sample school.</summary>
public sealed class CannonTests : IDisposable
{
    const string Record = nameof(StudentDataKey.NibbitCannonData);

    readonly RewardFixture _play = new();

    static NibbitCannon Game => Scenes.Find<NibbitCannon>()!;
    static CannonFlight Flight => Scenes.Find<CannonFlight>()!;
    static CannonBarrel Barrel => Scenes.Find<CannonBarrel>()!;

    public void Dispose() => _play.Dispose();

    [Fact]
    public void Balance()
    {
        Begin("");
        var text = "";
        foreach (var rank in (int[])[0, 1, 2, 3, 5])
        {
            for (var kind = 0; kind < 5; kind++) Game.SetUpgradeLevel((NibbitCannonUpgrade)kind, rank);
            foreach (var (power, taps) in ((float, bool)[])[(0.3f, false), (1, false), (1, true)])
            {
                var all = new List<(float, float)>();
                for (var seed = 1; seed <= 16; seed++)
                {
                    Flight.Prepare(seed * 7919);
                    Barrel.Load();
                    Barrel.Fire(power);
                    var time = 0f;
                    while (Flight.IsFlying && time < 200)
                    {
                        PlayAt(30, 0.1);
                        time += 0.1f;
                        if (taps && Flight.Balloons > 0 && Flight.Place.Y < 2.2f) Flight.Pop();
                    }
                    all.Add((Flight.Distance, time));
                }
                all.Sort();
                text += $"rank {rank} power {power} taps {taps}: {all[0].Item1:0} {all[4].Item1:0} {all[8].Item1:0} {all[12].Item1:0} {all[15].Item1:0} m, {all.Average(a => a.Item2):0.0} s\n";
            }
        }
        Assert.Fail(text);
    }

    void Begin(string record)
    {
        if (record != "") _play.Await(CloudCommunication.SetStudentDataJson(Record, record).IsComplete);
        RewardFixture.Hub.ChangeActivity("NibbitCannon", 1, 0, Language.None, null);
        _play.Await(() => Scenes.Find<NibbitCannon>() != null && Scenes.Loaded.Count == 1);
        _play.Await(() => Game.GameStateFsm.ActiveStateName == "Ready");
    }

    string Stored()
    {
        var request = CloudCommunication.GetStudentDataValue<string>(Record);
        _play.Await(request.IsComplete);
        return request.Result ?? "";
    }

    void PlayAt(int frames, double seconds)
    {
        for (var left = (int)Math.Round(seconds * frames); left > 0; left--) _play.Stepped.Run.Frame(1.0 / frames);
    }
}
