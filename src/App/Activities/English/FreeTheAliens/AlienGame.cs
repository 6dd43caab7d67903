using NV.Input;

namespace NV.Activities.FreeTheAliens;

/// <summary>
/// Aliens with letters look out of craters, and those with the right one are to be freed. Right answers make the game faster, wrong
/// ones slower.
/// </summary>
public abstract class AlienGame : Component
{
    const int MaxCorrects = 33, MaxTicks = 24, Places = 12;

    /// <summary>How fast aliens are, and how many seconds pass until the next one comes, for each speed of the game.</summary>
    static readonly (int Frame, float Wait)[] _speeds =
    [
        (0, 1.5f), (0, 1.5f), (1, 1.5f), (1, 1.5f), (2, 1), (2, 1), (3, 1), (3, 1), (4, 0.5f), (4, 0.5f), (4, 0.5f), (5, 0.5f), (5, 0.5f),
    ];

    /// <summary>The machine of the game; its object also has the spawner.</summary>
    internal StateMachine _gameplayFSM = null!;
    internal StateMachine _alienManagerFSM = null!, _progressFSM = null!;
    internal AudioClip _speedIncreaseSfx = null!, _speedDecreaseSfx = null!;

    /// <summary>Shows how far the student has come.</summary>
    internal Slider? _progressBar;

    /// <summary>The skill for which answers count.</summary>
    internal string _skill = "";

    protected string _correctLetter = "";

    /// <summary>The letters that aliens draw from; half of them are the right one.</summary>
    protected internal string[] _letters = [];

    readonly List<int> _activeIndicies = [];
    AudioClip? _letterSound;
    int _numCorrects, _speed, _speedFrame, _numberOfTicks, _caught, _mistaken;
    float _waitTime = 1.5f;

    public string Skill => _skill;
    public string CorrectLetter => _correctLetter;
    public string[] Letters => [.. _letters.Distinct()];

    /// <summary>How fast the game is, from 0 to 12.</summary>
    public int Speed => _speed;

    /// <summary>Whether the letter is known: four of five that were caught had it.</summary>
    public bool IsKnown => _caught > 0 && _caught >= 4 * _mistaken;

    /// <summary>Chooses the letters of a dataset.</summary>
    public abstract void Setup(int dataset);

    /// <summary>A place where no alien is, taken from now on; −1 if there is none.</summary>
    public int GetRandomAlienNotInUse()
    {
        if (_activeIndicies.Count >= Places) return -1;
        int place;
        do place = Chance.Int(0, Places);
        while (_activeIndicies.Contains(place));
        _activeIndicies.Add(place);
        return place;
    }

    public void RemoveActiveAlien(int value) => _activeIndicies.Remove(value);

    /// <summary>Half of all aliens have the right letter, whatever the others have that are out.</summary>
    public void SetLetterOnAlien(SceneObject alien)
    {
        var shown = string.Concat((alien.Parent?.Children ?? []).Where(other => other != alien && other.IsActive)
            .Select(other => other.FindBelow("Letter")?.Get<SmartText>()?.Text));
        string[] wrong = [.. _letters.Where(letter => letter != _correctLetter && FitsBeside(shown, letter))];
        var letter = wrong.Length == 0 || Chance.Int(0, 2) == 0 ? _correctLetter : wrong.GetRandomObject();
        CorrectAnswer.Mark(alien.Children[0], letter == _correctLetter);
        alien.FindBelow("Letter")!.Get<SmartText>()!.SetText(letter, true);
    }

    /// <summary>Sets the clip that says the letter: that has to be heard until the sign shows it.</summary>
    public void SetLetterSound(AudioClip? clip)
    {
        _letterSound = clip;
        SubtitleManager.Instance.Live?.Unwritten = [clip];
    }

    /// <summary>Says the letter, to whoever has caught it, and again to whoever has caught another one.</summary>
    public void SayLetter() => AudioManager.Instance.Live?.PlayAudioOnChannel(_letterSound, AudioChannel.SingleSound);

    /// <summary>Says the letter on an alien that was taken for another one.</summary>
    public IEnumerator<Wait> SayLetterOn(SceneObject alien) =>
        SpokenText.Say($"letter-{alien.FindBelow("Letter")!.Get<SmartText>()!.Text}");

    /// <summary>Ends the game: aliens that still look out can't be caught any more.</summary>
    public void EndCatching()
    {
        foreach (var alien in Aliens) alien.GetBelow<Clickable>()?.Enabled = false;
    }

    public void StopAliens()
    {
        foreach (var alien in Aliens) alien.Get<StateMachine>()?.Send("Stop");
        (_speed, _speedFrame, _numCorrects) = (0, 0, 0);
    }

    public void OnCorrect(SceneObject alienInstanceGO)
    {
        if (_numCorrects == MaxCorrects) return;
        _caught++;
        _numCorrects++;
        if (_speed < _speeds.Length - 1)
        {
            _speed++;
            UpdateSpeedFrame();
            Play(_speedIncreaseSfx);
        }
        _alienManagerFSM.Set("float_waitTime", _waitTime);
        Publish(alienInstanceGO, wasCorrect: true);
    }

    public void OnIncorrect(SceneObject alienInstanceGO)
    {
        if (_numCorrects == MaxCorrects) return;
        _mistaken++;
        _numCorrects = Math.Max(0, _numCorrects - 1);
        _speed = Math.Max(0, _speed - (_speed > 8 ? 3 : 2));
        UpdateSpeedFrame();
        Play(_speedDecreaseSfx);
        _progressFSM.Set("int_nextTallyIndex", _numCorrects);
        _progressFSM.Set("go_lastActivatedTally", _progressFSM.Find<SceneObject?>("go_currentTally")?.Value);
        Publish(alienInstanceGO, wasCorrect: false);
    }

    public void UpdateTimer(int ticks) => _numberOfTicks = ticks;

    /// <summary>Shows how far the student has come, in right answers or in time, whichever is more.</summary>
    public void SetMaxProgress()
    {
        var progress = (int)MathF.Round(Math.Max(_numCorrects / (float)MaxCorrects, _numberOfTicks / (float)MaxTicks) * 100);
        _progressFSM.Set("int_highestProgress", progress);
        _progressBar.Live?.Value = progress / 100f;
    }

    /// <summary>Whether a wrong letter makes no word that nobody may read: right ones come in any number.</summary>
    protected bool FitsBeside(string shown, string letter) =>
        !UnfitWords.CanBeWritten(new('_', Places), shown + string.Concat(Enumerable.Repeat(_correctLetter, Places)), letter);

    IEnumerable<SceneObject> Aliens => _gameplayFSM.Get<Spawner>()?.GetSpawnedObjects() ?? [];

    void Publish(SceneObject alien, bool wasCorrect)
    {
        if (alien.Get<StateMachine>() is { } machine)
        {
            machine.Set("int_speedFrame", _speedFrame);
            machine.Set("int_numCorrects", _numCorrects);
        }
        _gameplayFSM.Set("int_numCorrects", _numCorrects);
        _progressFSM.Set("int_numCorrects", _numCorrects);
        if (_numCorrects > 0) _progressFSM.Set("int_tallyIndex", _numCorrects - 1);
        _progressFSM.Set("bool_wasLastAnswerCorrect", wasCorrect);
    }

    void UpdateSpeedFrame() => (_speedFrame, _waitTime) = _speeds[_speed];

    static void Play(AudioClip sound) => AudioManager.Instance.Live?.PlayAudioOnChannel(sound, AudioChannel.MultiSound);
}
