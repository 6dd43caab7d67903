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
    internal AudioClip _tapSound = null!;

    /// <summary>Comes to the corner of the last light that is on.</summary>
    internal Verdict _verdict = null!;

    /// <summary>The words can also be heard in their parts.</summary>
    internal bool _saysParts = true;

    /// <summary>Where the lights of the scene are; more of them are smaller.</summary>
    Vector3[] _homes = [];
    int _right, _count;

    /// <summary>Its variable "Lit" has the number of lights that are on.</summary>
    internal StateMachine _play = null!;

    /// <summary>Those that the question has.</summary>
    IEnumerable<Clickable> Present => _lamps.Take(_count);

    int Lit => _lights.Count(light => light.IsActive);

    /// <summary>Begins a question, with all lights off.</summary>
    public void SetUp(int right)
    {
        _right = right;
        if (right < 1) Log.Error($"A word with {right} parts can't be counted.");
        MakeRoom(Math.Max(_homes.Length, right + 1)); // that all are on is the answer to no long word
        Light(0);
        _verdict.Forget();
    }

    /// <summary>The same for a number in a text.</summary>
    public void SetUp(string right) => SetUp(int.TryParse(right.Trim('"'), CultureInfo.InvariantCulture, out var number) ? number : 0);

    public bool IsAskable => _right >= 1;

    public bool IsAnswer => Lit > 0;

    /// <summary>Lets the child use them.</summary>
    public void Open(bool isOpen)
    {
        foreach (var lamp in Present) lamp.Enabled = isOpen;
    }

    public void PutOut() => Light(0);

    public IEnumerator<Wait> ShowWrong()
    {
        PlaceVerdict(Lit);
        return _verdict.ShowWrong();
    }

    /// <summary>Whether as many are on as the word has parts.</summary>
    /// <param name="word">For the records, which would say a mere number otherwise.</param>
    public bool Judge(string word)
    {
        var isRight = Lit == _right;
        if (TrackingManager.Instance is not { } tracking) return isRight;
        tracking.QuestionChoice = [Text(Lit)];
        tracking.QuestionTargetsOverride = [Text(_right)];
        tracking.OrderOverride = [.. Enumerable.Range(1, _count).Select(Text)];
        tracking.QuestionDistractorsOverride = [.. Enumerable.Range(1, _count).Where(number => number != _right).Select(Text)];
        return isRight;

        string Text(int number) => string.Create(CultureInfo.InvariantCulture, $"{word} > {number}");
    }

    /// <summary>
    /// One light after the other goes on while the word is heard in its parts. What the question has earned goes from there to the bar.
    /// </summary>
    public IEnumerator<Wait> ShowRight(WordPicture word)
    {
        PlaceVerdict(_right);
        _verdict.ShowRight();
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

    public void Automate(bool useCorrect) => Light(useCorrect ? _right : _right % _count + 1);

    protected override void Created()
    {
        _homes = [.. _lamps.Select(lamp => lamp.Object.LocalPosition)];
        Listen(0);
    }

    void PlaceVerdict(int lamp)
    {
        var place = _lamps[lamp - 1].Get<Collider>()!.Bounds;
        _verdict.Object.Position = new(place.Max.X, place.Max.Y, _verdict.Object.Position.Z);
    }

    void MakeRoom(int count)
    {
        var known = _lamps.Length;
        _lamps = _lamps.Grown(count);
        _lights = [.. _lights, .. _lamps.Skip(known).Select(lamp => lamp.Object.FindBelow(_lights[0].Name)!)];
        Listen(known);
        _count = count;
        var lamp = Crowding.SizeOf(_lamps[0]);
        var (places, size) = _homes.Arranged(count, 0, lamp);
        for (var i = 0; i < _lamps.Length; i++) _lamps[i].Object.IsActive = i < count;
        for (var i = 0; i < count; i++)
            (_lamps[i].Object.LocalPosition, _lamps[i].Object.LocalScale) =
                (places[i] - new Vector3(0, (1 - size) * lamp.Y / 2, 0), new(size, size, 1));
    }

    void Listen(int first)
    {
        for (var i = first; i < _lamps.Length; i++)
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
