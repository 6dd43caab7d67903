using NV.Input;

namespace NV.Activities.ContractionCreation;

/// <summary>
/// An accordion with a fold for each letter of the contraction, which sounds as soon as one lies on it. Two friends hold its ends. Once the
/// word is right they come together, and it stands in front.
/// </summary>
public class Accordion : Component
{
    const string Hit = "Hit";
    const float FoldWidth = 92 / 120f, ShutWidth = 50 / 120f, EndWidth = 150 / 120f, LetterStep = 0.6f, BetweenWords = 0.3f,
        Widest = 5.5f;

    /// <summary>How wide the accordion is at least, open and shut: the friends leave room for whoever asks.</summary>
    const float LeastOpen = 3.2f, LeastShut = 310 / 120f;

    internal SceneObject _left = null!, _right = null!, _leftFriend = null!, _rightFriend = null!, _apostrophe = null!;

    /// <summary>Where the letters wait, in the world, and what stays to be seen there.</summary>
    internal Vector3 _letters;
    internal SceneObject[] _gaps = [];

    /// <summary>Shows the finished word, and says it.</summary>
    internal Verdict _verdict = null!;
    internal Label _word = null!;
    internal WordPicture _said = null!;
    internal AudioClip _low = null!, _beside = null!;

    SceneObject?[] _folds = [];
    AccordionLetter[] _all = [];
    float _open;

    /// <summary>Opens the accordion as far as its letters need, which wait above it.</summary>
    /// <param name="padding">Between the folds of a long word.</param>
    public void Lay(SceneObject?[] first, SceneObject?[] second, SceneObject?[] folds, float padding)
    {
        _folds = folds;
        _all = [.. first.Concat(second).Append(_apostrophe.Children.FirstOrDefault()).Concat(folds.SelectMany(fold => fold!.Children))
            .Select(thing => thing?.Get<AccordionLetter>()).OfType<AccordionLetter>()];
        foreach (var letter in _all) letter.Begin();
        var between = _apostrophe.IsActive ? LetterStep + 0.2f : BetweenWords;
        var row = (first.Length + second.Length) * LetterStep + between;
        var (x, gap) = ((LetterStep - row) / 2, 0);
        foreach (var letter in first) Put(letter!, LetterStep);
        Put(_apostrophe, between, (between - LetterStep) / 2);
        foreach (var letter in second) Put(letter!, LetterStep);
        foreach (var unused in _gaps.Skip(gap)) unused.IsActive = false;
        foreach (var fold in folds) fold!.Get<AccordionFold>()!.HasPlace = true;
        foreach (var letter in _all) letter.IsPlaced = IsGiven(letter);
        var least = Math.Max(FoldWidth + padding, LeastOpen / folds.Length);
        Open(_open = Math.Clamp(row / folds.Length, least, Math.Max(least, Widest / folds.Length)));

        void Put(SceneObject thing, float step, float aside = 0)
        {
            thing.Position = new(_letters.X + x + aside, _letters.Y, thing.Position.Z);
            x += step;
            if (!thing.IsActive || gap == _gaps.Length) return;
            _gaps[gap].Position = thing.Position with { Z = 0 };
            _gaps[gap++].IsActive = true;
        }
    }

    /// <summary>Sounds two tones that don't go together.</summary>
    public void SoundSour()
    {
        foreach (var tone in (AudioClip[])[_low, _beside]) AudioManager.Instance.Live?.PlayAudioOnChannel(tone, AudioChannel.MultiSound);
    }

    /// <summary>Plays the word as a tune, and shuts the accordion.</summary>
    public IEnumerator<Wait> ShowRight(string word)
    {
        const float PlaceTime = 0.3f, ToneStep = 0.16f, ShutTime = 0.5f, Aside = 2.6f, ShowTime = 0.2f, LookTime = 1.2f;
        var letters = Get<DragMultipleChoice>()!;
        letters.ShowCorrectAnswer();
        foreach (var letter in letters.GetResults(false, false)) letters.LockChoice(letter);
        yield return Wait.Seconds(PlaceTime);
        foreach (var fold in _folds)
        {
            fold!.Get<StateMachine>()!.Send(Hit);
            yield return Wait.Seconds(ToneStep);
        }
        foreach (var letter in _all)
            if (letter.IsPlaced) Tween.Scale(letter.Object, 0, ShutTime / 2);
            else letter.FlyOff(letter.Object.Position.X < _letters.X ? -Aside : Aside);
        foreach (var gap in _gaps) gap.IsActive = false;
        foreach (var fold in _folds) fold!.Get<AccordionFold>()!.HasPlace = false;
        var shut = Math.Max(ShutWidth, LeastShut / _folds.Length);
        for (var start = Clock.Now; Clock.Now < start + ShutTime;)
        {
            yield return Wait.Frame;
            var part = Ease.InOutQuad.At((float)Math.Min(1, (Clock.Now - start) / ShutTime));
            Open(_open + (shut - _open) * part);
        }
        _word.Text = word;
        _verdict.ShowRight();
        var card = _verdict._right;
        card.LocalScale = new(0.3f, 0.3f, 1);
        Tween.Scale(card, 1, ShowTime).Ease(Ease.OutBack);
        var saying = _said.Start(_said.Say());
        yield return Wait.Seconds(LookTime);
        yield return saying;
    }

    protected override void SwitchedOn() => Get<DragMultipleChoice>()!.OnChange += OnChange;
    protected override void SwitchedOff() => Get<DragMultipleChoice>()!.OnChange -= OnChange;

    void Open(float width)
    {
        foreach (var (i, fold) in _folds.Index())
        {
            fold!.LocalPosition = new((i - (_folds.Length - 1) / 2f) * width, 0, fold.LocalPosition.Z);
            fold.Get<AccordionFold>()!.Open(width);
        }
        var end = (_folds.Length * width + EndWidth) / 2;
        foreach (var thing in (SceneObject[])[_left, _leftFriend]) thing.Position = thing.Position with { X = Object.Position.X - end };
        foreach (var thing in (SceneObject[])[_right, _rightFriend]) thing.Position = thing.Position with { X = Object.Position.X + end };
    }

    void OnChange(object? sender, GameObjectArgs e)
    {
        if (e.GameObject != null) e.Triggered!.Get<StateMachine>()!.Send(Hit);
        var placed = Get<DragMultipleChoice>()!.GetResults(false, false);
        foreach (var letter in _all) letter.IsPlaced = placed.Contains(letter.Object) || IsGiven(letter);
    }

    /// <summary>Whether an apostrophe is there from the start: such a one belongs to its fold.</summary>
    static bool IsGiven(AccordionLetter letter) => letter.Object.Parent?.Get<AccordionFold>() != null;
}
