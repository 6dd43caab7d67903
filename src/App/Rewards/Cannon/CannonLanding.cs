namespace NV.Rewards.Cannon;

/// <summary>Shows how far a flight went, with a flag. A new record gets the golden one, beside the old one.</summary>
public class CannonLanding : Component
{
    const float FlagTime = 0.4f, CountTime = 1.2f;

    internal CannonFlight _flight = null!;
    internal NibbitCannon _record = null!;

    /// <summary>The one who has flown, in the hay.</summary>
    internal SceneObject _landed = null!;

    /// <summary>The old record's, and those of the new one and of any other flight.</summary>
    internal SceneObject _oldFlag = null!, _goldFlag = null!, _flag = null!;
    internal Label _oldText = null!, _goldText = null!, _text = null!;

    internal SceneObject _fireworks = null!;
    internal AudioClip? _flagSound, _recordSound;

    /// <summary>Shows how far the flight went, and keeps the distance as the record if it is one.</summary>
    public void Show()
    {
        var (distance, best) = (_flight.Distance, _record.GetBestDistance());
        var isRecord = (int)distance > (int)best;
        _record.SetBestDistance(distance);
        _flight.Leave();
        Object.IsActive = true;
        _landed.LocalScale = new(0.7f, 0.5f, 1);
        Tween.Scale(_landed, Vector3.One, FlagTime).Ease(Ease.OutBack);
        _fireworks.IsActive = false;
        (_oldFlag.IsActive, _goldFlag.IsActive, _flag.IsActive) = (isRecord, isRecord, !isRecord);
        _oldText.Text = FlightBar.Write(best);
        Start(isRecord ? Count(_goldFlag, _goldText, best, distance) : Count(_flag, _text, 0, distance));
    }

    public void Hide() => Object.IsActive = false;

    IEnumerator<Wait> Count(SceneObject flag, Label text, float from, float distance)
    {
        text.Text = FlightBar.Write(from);
        flag.LocalScale = new(1, 0.05f, 1);
        AudioManager.PlayEffect(_flagSound);
        yield return Tween.Scale(flag, Vector3.One, FlagTime).Ease(Ease.OutBack);
        for (var time = 0f; time < CountTime; time += Clock.Delta)
        {
            text.Text = FlightBar.Write(float.Lerp(from, distance, time / CountTime));
            yield return Wait.Frame;
        }
        text.Text = FlightBar.Write(distance);
        if (flag == _goldFlag)
        {
            _fireworks.IsActive = true;
            AudioManager.PlayEffect(_recordSound);
        }
        if (ScreenReader.IsActive && Focus.IsShown) ScreenReader.Select(flag);
    }
}
