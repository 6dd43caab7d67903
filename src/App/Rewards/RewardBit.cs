namespace NV.Rewards;

/// <summary>A coin of the last activity, as a booster bit that flies into the counter.</summary>
public class RewardBit : Component
{
    const float FlightTime = 0.6f, TrailStep = 0.035f, SizeAtEnd = 0.75f, Turn = 50;

    /// <summary>How far the way swings out, as a part of its length.</summary>
    const float Swing = 0.16f;

    static readonly Dictionary<string, Color> _colors = new()
    {
        ["Red"] = "#FF9F95", ["Yellow"] = "#FFC53D", ["Green"] = "#3FD6D0", ["Blue"] = "#5C92FF", ["Purple"] = "#9F82FF",
        ["Silver"] = "#D3DCEA", ["Orange"] = "#FF9F45",
    };

    internal Sprite _gem = null!;

    /// <summary>The dots that follow it.</summary>
    internal SceneObject[] _trail = [];
    internal SceneObject _counter = null!;
    internal AudioClip _sound = null!;

    public void Show(string color)
    {
        _gem.Color = _colors[color];
        var size = _gem.Object.LocalScale;
        _gem.Object.LocalScale = default;
        Tween.Scale(_gem.Object, size, 0.25f).Ease(Ease.OutBack);
    }

    public IEnumerator<Wait> Fly()
    {
        var gem = _gem.Object;
        Vector3 from = gem.Position, to = _counter.Position with { Z = gem.Position.Z }, way = to - from;
        var path = new MotionPath([from, from + way * 0.45f + new Vector3(way.Y, -way.X, 0) * Swing, to], isSmooth: true);
        for (var i = 0; i < _trail.Length; i++)
        {
            var dot = _trail[i];
            dot.IsActive = true;
            dot.Position = from;
            Tween.Follow(dot, path, FlightTime).Delay((i + 1) * TrailStep).Ease(Ease.InOutSine).Then(() => dot.IsActive = false);
        }
        Tween.Spin(gem, Chance.Float(-Turn, Turn), FlightTime);
        Tween.Scale(gem, gem.LocalScale * SizeAtEnd, FlightTime);
        yield return Tween.Follow(gem, path, FlightTime).Ease(Ease.InOutSine);
        gem.IsActive = false;
        AudioManager.Instance.Live?.PlayAudioOnChannel(_sound, AudioChannel.MultiSound);
    }
}
