namespace NV.Activities;

public enum MascotMood { Neutral, Happy, Thinking }

/// <summary>The one who asks the questions. Its mood follows the answers, and it blinks now and then.</summary>
public class Mascot : Component
{
    const float ShortestLook = 4, LongestLook = 6, BlinkTime = 0.12f, JumpHeight = 0.25f;

    internal Sprite _look = null!;

    /// <summary>By mood.</summary>
    internal Picture[] _moods = [];

    /// <summary>Closed eyes, laid over open ones.</summary>
    internal SceneObject? _lids;

    /// <summary>Who stands by and feels the same.</summary>
    internal Mascot[] _friends = [];

    MascotMood _mood;

    public void Feel(MascotMood mood)
    {
        _mood = mood;
        _look.Picture = _moods[(int)mood];
        _lids.Live?.IsActive = false;
        if (mood == MascotMood.Happy) Object.Jump(JumpHeight);
        foreach (var friend in _friends) friend.Live?.Feel(mood);
    }

    protected override void SwitchedOn()
    {
        if (_lids != null) Start(Blink(_lids));
    }

    IEnumerator<Wait> Blink(SceneObject lids)
    {
        while (true)
        {
            yield return Wait.Seconds(Chance.Float(ShortestLook, LongestLook));
            lids.IsActive = _mood == MascotMood.Neutral; // else its eyes are elsewhere, or closed
            yield return Wait.Seconds(BlinkTime);
            lids.IsActive = false;
        }
    }
}
