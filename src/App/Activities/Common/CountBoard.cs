using System.Globalization;
using NV.Input;

namespace NV.Activities;

/// <summary>Lights, of which the child switches one on for each part of a word that it hears.</summary>
public class CountBoard : Component, IAutomatable
{
    protected const float Look = 1;
    const float LightStep = 0.45f;

    internal Clickable[] _lamps = [];

    /// <summary>What is seen of each light while it is on.</summary>
    internal SceneObject[] _lights = [];

    /// <summary>
    /// The parts of the word, one on each light. They appear when they have been counted, and so does the paper below them.
    /// </summary>
    internal Label[] _words = [];

    /// <summary>Shows for a moment that one more light should be on.</summary>
    internal SceneObject _missing = null!;

    /// <summary>The one who claps with each part that is heard. The state of the animation is called "right".</summary>
    internal Animator? _claps;

    /// <summary>Whether all lights go out together at the end, like candles.</summary>
    internal bool _isBlownOut;
    internal AudioClip _tapSound = null!;

    /// <summary>The mark. If too many lights are on, it appears at the corner of the last one.</summary>
    internal Verdict _verdict = null!;

    /// <summary>The machine whose variable "Lit" has the number of lights that are on.</summary>
    internal StateMachine _play = null!;

    /// <summary>How many parts the word has.</summary>
    protected int _right;

    /// <summary>Where the lights of the scene are; more of them are smaller.</summary>
    Vector3[] _homes = [];
    string[] _parts = [];
    int _count, _most;

    /// <summary>The lights that the present question uses.</summary>
    IEnumerable<Clickable> Present => _lamps.Take(_count);

    protected int Lit => _lights.Count(light => light.IsActive);

    /// <summary>Begins a question, with all lights off.</summary>
    public void SetUp(int right)
    {
        _right = right;
        if (right < 1) PassOver.Because("the number of its parts is missing, or no number");
        MakeRoom(Math.Max(_homes.Length, Math.Max(right, _most) + 1)); // that all are on is the answer to no long word
        Light(0);
        _verdict.Forget();
        _missing.IsActive = false;
        _claps.Live?.Play("waits");
        foreach (var word in _words) word.Object.Parent!.IsActive = false;
    }

    /// <summary>Begins a question whose number stands in a text.</summary>
    public void SetUp(string right) => SetUp(Number(right));

    /// <summary>
    /// Takes the numbers of all words, so that each word gets as many lights as the longest: otherwise the number of lights would give the
    /// answer away.
    /// </summary>
    public void Compare(string[] all) => _most = all.Max(Number);

    /// <summary>Takes the parts of the word, which can then be read on the lights at the end.</summary>
    public void Expect(string[] parts) => _parts = [.. parts.Where(part => part != "")];

    /// <summary>Tells what the parts are, in a text with blanks between them.</summary>
    public void Expect(string parts) => Expect(parts.Split(' '));

    public bool IsAskable => _right >= 1;

    public bool IsAnswer => Lit > 0;

    /// <summary>Lets the child use the lights, or not.</summary>
    public void Open(bool isOpen)
    {
        foreach (var lamp in Present) lamp.Enabled = isOpen;
    }

    public void PutOut() => Light(0);

    /// <summary>Shows the child whether that was too many or too few.</summary>
    public virtual IEnumerator<Wait> ShowWrong()
    {
        if (Lit > _right)
        {
            var last = Array.FindLastIndex(_lights, light => light.IsActive);
            PlaceVerdict(last);
            var shown = Start(_verdict.ShowWrong());
            yield return Wait.Seconds(Look / 2);
            _lights[last].IsActive = false;
            yield return shown;
            yield break;
        }
        var next = Array.FindIndex(_lights, light => !light.IsActive);
        yield return Start(ShowMissing(_lamps[next].Object.LocalPosition, _lamps[next].Object.LocalScale));
    }

    protected IEnumerator<Wait> ShowMissing(Vector3 place, Vector3 scale)
    {
        (_missing.LocalPosition, _missing.LocalScale, _missing.IsActive) = (place, scale, true);
        _verdict.Warn();
        yield return Wait.Seconds(Look);
        _missing.IsActive = false;
    }

    /// <summary>Whether as many are on as the word has parts.</summary>
    /// <param name="word">Named in the records, which would otherwise have only a number.</param>
    public bool Judge(string word)
    {
        var isRight = Lit == _right;
        if (TrackingManager.Instance is not { } tracking) return isRight;
        tracking.QuestionChoice = [Text(Lit)];
        tracking.SayOffered(Enumerable.Range(1, _count).Select(Text), [Text(_right)]);
        return isRight;

        string Text(int number) => string.Create(CultureInfo.InvariantCulture, $"{word} > {number}");
    }

    /// <summary>
    /// Lights one light after the other while the word is heard in its parts. What the question has earned goes from there to the bar.
    /// </summary>
    public IEnumerator<Wait> ShowRight(AskedQuestion word)
    {
        _verdict.Praise();
        ProgressManager.Instance.Live?.BringCoinFrom(_lamps[_right - 1].Object);
        BeginToTell();
        var said = word.Start(word.SayInParts());
        for (var i = 0; i < _right; i++)
        {
            Tell(i, _parts.Length == _right ? _parts[i] : "");
            _claps.Live?.Play("right");
            if (i == _right - 1) word.ShowWhole();
            yield return Wait.Seconds(LightStep);
        }
        yield return said;
        EndTelling();
        yield return Wait.Seconds(Look - LightStep);
    }

    public void Automate(bool useCorrect) => Light(Wanted(useCorrect));

    public IEnumerable<HandMove> Moves(bool useCorrect)
    {
        for (var (i, wanted) = (0, Wanted(useCorrect)); i < _count; i++)
            if (_lights[i].IsActive != i < wanted) yield return new(_lamps[i].Object);
    }

    protected override void Created()
    {
        _homes = [.. _lamps.Select(lamp => lamp.Object.LocalPosition)];
        Listen(0);
    }

    protected virtual void BeginToTell() => Light(0);

    protected virtual void EndTelling()
    {
        if (_isBlownOut) Light(0);
    }

    /// <summary>Switches the next light on, with its part of the word.</summary>
    protected virtual void Tell(int number, string part)
    {
        _lights[number].IsActive = true;
        Write(number, part);
    }

    protected void Write(int lamp, string part)
    {
        _words[lamp].Text = part;
        _words[lamp].Object.Parent!.IsActive = part != "";
        _lamps[lamp].Object.Jump(0.1f);
    }

    void ReadLights()
    {
        foreach (var (lamp, light) in _lamps.Zip(_lights)) lamp.Get<ScreenReaderElement>()?.IsChosen = light.IsActive;
    }

    int Wanted(bool isRight) => isRight ? _right : _right % _count + 1;

    void PlaceVerdict(int lamp)
    {
        const float mostRight = 3.65f; // a narrow window shows no more
        var place = _lamps[lamp].Get<Collider>()!.Bounds;
        _verdict.Object.Position = new(Math.Min(place.Max.X, mostRight), place.Max.Y, _verdict.Object.Position.Z);
    }

    /// <summary>Shows this many lights, each in its place.</summary>
    protected virtual void MakeRoom(int count)
    {
        var known = _lamps.Length;
        _lamps = _lamps.Grown(count);
        _lights = [.. _lights, .. _lamps.Skip(known).Select(lamp => lamp.Object.FindBelow(_lights[0].Name)!)];
        _words = [.. _words, .. _lamps.Skip(known).Select(lamp => lamp.Object.GetBelow<Label>(withInactive: true)!)];
        Listen(known);
        _count = count;
        var lamp = Crowding.SizeOf(_lamps[0]);
        var (places, size) = _homes.Arranged(count, 0, lamp);
        for (var i = 0; i < _lamps.Length; i++) _lamps[i].Object.IsActive = i < count;
        for (var i = 0; i < count; i++)
            (_lamps[i].Object.LocalPosition, _lamps[i].Object.LocalScale) =
                (places[i] - new Vector3(0, (1 - size) * lamp.Y / 2, 0), new(size, size, 1));
    }

    static int Number(string text) => int.TryParse(text.Trim('"'), CultureInfo.InvariantCulture, out var number) ? number : 0;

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
        Changed();
        Play(_tapSound);
        _play.Set("Lit", Lit);
        ReadLights();
        if (!IsAnswer) _play.Send("Changed"); // there is nothing left to hand in
    }

    protected void Light(int count)
    {
        for (var i = 0; i < _lights.Length; i++) _lights[i].IsActive = i < count;
        Changed();
        _play.Set("Lit", count);
        ReadLights();
    }

    /// <summary>Called when other lights are on than before.</summary>
    protected virtual void Changed() { }

    static void Play(AudioClip sound) => AudioManager.Instance.Live?.PlayAudioOnChannel(sound, AudioChannel.MultiSound);
}
