using System.Globalization;
using NV.Input;

namespace NV.Activities;

/// <summary>Lights, of which the child switches one on for each part of a word that it hears.</summary>
public class CountBoard : Component, IAutomatable
{
    const float LightStep = 0.45f;

    internal Clickable[] _lamps = [];

    /// <summary>What is seen of each while it is on.</summary>
    internal SceneObject[] _lights = [];
    internal AudioClip _rightSound = null!, _wrongSound = null!, _tapSound = null!;

    /// <summary>The words can also be heard in their parts.</summary>
    internal bool _saysParts = true;

    int _right;

    /// <summary>Its variable "Lit" has the number of lights that are on.</summary>
    internal StateMachine _play = null!;

    int Lit => _lights.Count(light => light.IsActive);

    /// <summary>Begins a question, with all lights off.</summary>
    public void SetUp(int right)
    {
        _right = right;
        if (right < 1 || right > _lamps.Length) Log.Error($"A word with {right} parts can't be counted with {_lamps.Length} lights.");
        Light(0);
    }

    /// <summary>The same for a number in a text.</summary>
    public void SetUp(string right) => SetUp(int.TryParse(right.Trim('"'), CultureInfo.InvariantCulture, out var number) ? number : 0);

    /// <summary>Whether there are lights enough.</summary>
    public bool IsAskable => _right >= 1 && _right <= _lamps.Length;

    public bool IsAnswer => Lit > 0;

    /// <summary>Lets the child use them.</summary>
    public void Open(bool isOpen)
    {
        foreach (var lamp in _lamps) lamp.Enabled = isOpen;
    }

    public void PutOut() => Light(0);

    /// <summary>Whether as many are on as the word has parts.</summary>
    /// <param name="word">For the records, which would say a mere number otherwise.</param>
    public bool Judge(string word)
    {
        var isRight = Lit == _right;
        Play(isRight ? _rightSound : _wrongSound);
        if (TrackingManager.Instance is not { } tracking) return isRight;
        tracking.QuestionChoice = [Text(Lit)];
        tracking.QuestionTargetsOverride = [Text(_right)];
        tracking.OrderOverride = [.. Enumerable.Range(1, _lamps.Length).Select(Text)];
        tracking.QuestionDistractorsOverride = [.. Enumerable.Range(1, _lamps.Length).Where(number => number != _right).Select(Text)];
        return isRight;

        string Text(int number) => string.Create(CultureInfo.InvariantCulture, $"{word} > {number}");
    }

    /// <summary>
    /// One light after the other goes on while the word is heard in its parts. What the question has earned goes from there to the bar.
    /// </summary>
    public IEnumerator<Wait> ShowRight(WordPicture word)
    {
        ProgressManager.Instance.Live?.BringCoinFrom(_lamps[_right - 1].Object);
        Light(0);
        var said = word.Start(_saysParts ? word.SayInParts() : word.Say());
        for (var i = 0; i < _right; i++)
        {
            _lights[i].IsActive = true;
            _lamps[i].Object.Jump(0.1f);
            yield return Wait.Seconds(LightStep);
        }
        yield return said;
    }

    public void Automate(bool useCorrect) => Light(useCorrect ? _right : _right % _lamps.Length + 1);

    protected override void Created()
    {
        for (var i = 0; i < _lamps.Length; i++)
        {
            var light = _lights[i];
            _lamps[i].PointerClick += (_, _) => Toggle(light);
        }
    }

    void Toggle(SceneObject light)
    {
        light.IsActive = !light.IsActive;
        Play(_tapSound);
        _play.Set("Lit", Lit);
        if (!IsAnswer) _play.Send("Changed"); // there is nothing left to hand in
    }

    void Light(int count)
    {
        for (var i = 0; i < _lights.Length; i++) _lights[i].IsActive = i < count;
        _play.Set("Lit", count);
    }

    static void Play(AudioClip sound) => AudioManager.Instance.Live?.PlayAudioOnChannel(sound, AudioChannel.MultiSound);
}
