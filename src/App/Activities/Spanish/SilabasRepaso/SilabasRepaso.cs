using NV.Input;

namespace NV.Activities.silabasrepaso;

/// <summary>
/// A sling shoots a coconut at a stack of crates. Whoever pulls the sling to one side aims to the other; the shot always goes to the crate
/// at which its dots end.
/// </summary>
public class SilabasRepaso : DatasetScript<SilabasRepasoQuestionData>
{
    /// <summary>How far the handle goes, and the pouch with it.</summary>
    const float FarthestHandle = 2.5f, FarthestSling = 0.278f;

    /// <summary>How strong gravity is, against that of a free fall: the coconut also flies away from the child.</summary>
    const float Gravity = 0.3f;

    const float FlightTime = 0.6f, RollTime = 0.5f;

    const StringComparison Comparison = StringComparison.OrdinalIgnoreCase;

    internal Line _leftBand, _rightBand;
    internal SceneObject _leftEndPosition, _rightEndPosition, _slingPocket, RotationPoint;

    /// <summary>What the child pulls: it keeps to the side that it was pulled to.</summary>
    internal Clickable _draggable;
    internal ProjectilePath _projectilePath;
    internal SceneObject _coconut;

    /// <summary>The coconut's own body.</summary>
    internal Weight _projectileRb;
    internal float _shotForce = 2;
    internal AudioClip? _shotSound, _cratesFallingSound;
    internal Color _darkCrateColor = Color.White;

    /// <summary>Closes around the crate that the shot would hit.</summary>
    internal SceneObject _aim;

    Crate[] _crates = [];
    SilabasRepasoQuestionData _question = new();
    Vector3 _aimDirection;
    Crate? _aimedAt;
    PointerEvent? _pull;
    bool _hasHit;

    protected internal override int FirstQuestion => 0;

    /// <summary>Lets the coconut fly where the sling aims.</summary>
    public void ShootCoconut()
    {
        _projectileRb.IsOn = true;
        _projectileRb.Speed = new(_aimDirection.X * _shotForce, _aimDirection.Y * _shotForce);
        Play(_shotSound);
    }

    /// <summary>Puts the coconut back into the sling, at which nobody pulls any more.</summary>
    public void ResetProjectile()
    {
        (_projectilePath.IsOn, _aim.IsActive, _aimedAt) = (false, false, null);
        MovePocket();
        _projectileRb.IsOn = false;
        _coconut.Position = _coconut.Parent!.Position;
        _coconut.Rotation = Quaternion.Identity;
    }

    /// <summary>Lets all crates fly apart.</summary>
    public void ExplodeCrates()
    {
        _gameplayFSM.Set("CorrectCrateHit", true);
        Play(_cratesFallingSound);
        foreach (var crate in _crates) crate.HitCrate(150, _coconut.Position, 20, 10);
    }

    public void RepositionCrates()
    {
        foreach (var crate in _crates) crate.ResetPosition();
    }

    public void ResetCrates() => RepositionCrates();

    public void FadeCrates(float alpha, float duration)
    {
        foreach (var crate in _crates) crate.Fade(alpha, duration);
    }

    /// <summary>Darkens the answers, but for the right one.</summary>
    public void ToggleCrateColor(bool isDark)
    {
        foreach (var crate in _crates.Where(crate => crate.isTopCrate && !CorrectAnswer.IsRight(crate.Object)))
            crate.Tint(isDark ? _darkCrateColor : Color.White);
    }

    public void ResetDraggable() => _draggable.Object.Position = _draggable.Object.Position with { X = 0 };

    /// <summary>Notes that the coconut has reached a crate.</summary>
    public void HitCrate()
    {
        _hasHit = true;
        _gameplayFSM.Send("Shoot");
    }

    /// <summary>The word, in which the syllable that was looked for is green.</summary>
    public string Solved
    {
        get
        {
            var (word, length) = (_question.TargetWord, _question.TargetSyllable.Length);
            var at = PlaceInWord switch { 0 => 0, 1 => word.Length - length, _ => word.IndexOf(_question.TargetSyllable, Comparison) };
            return $"{word[..at]}{word[at..(at + length)].InGreen()}{word[(at + length)..]}";
        }
    }

    /// <summary>
    /// Where the word has the syllable, whatever the question calls that place: 0 at its beginning, 1 at its end, 2 between. The question
    /// decides where both are true.
    /// </summary>
    int PlaceInWord
    {
        get
        {
            var (word, syllable, isLast) = (_question.TargetWord, _question.TargetSyllable, _question.SyllableLocation == "last");
            bool begins = word.StartsWith(syllable, Comparison), ends = word.EndsWith(syllable, Comparison);
            return begins == ends ? begins || !word.Contains(syllable, Comparison) ? isLast ? 1 : 0 : 2 : ends ? 1 : 0;
        }
    }

    /// <summary>Aims at an answer, and shoots.</summary>
    internal IEnumerator<Wait> ShootAt(ChoiceCard answer)
    {
        var crate = answer.Get<Crate>()!;
        AimAt(crate);
        _hasHit = false;
        ShootCoconut();
        yield return Wait.Seconds(FlightTime);
        if (!_hasHit) crate.Touch(_coconut);
        (_projectileRb.IsOn, _aim.IsActive) = (false, false);
        Tween.MoveLocal(_coconut, Vector3.Zero, RollTime).Ease(Ease.InQuad); // it rolls back
        ResetDraggable();
        MovePocket();
    }

    /// <summary>Hands the question on: each place in a word is asked for in its own way.</summary>
    protected override void Carry(SilabasRepasoQuestionData question, int questionNumber)
    {
        base.Carry(question, questionNumber);
        _question = question;
        _gameplayFSM.Set("Location", PlaceInWord);
    }

    protected override void Started()
    {
        _crates = [.. Scenes.FindAll<Crate>(withInactive: true)];
        if (_draggable.Get<LimitPosition>() is { } limit)
            (limit.Min, limit.Max) = (limit.Min with { X = -FarthestHandle }, limit.Max with { X = FarthestHandle });
        _draggable.DragStart += (_, _) => _projectilePath.IsOn = true;
        _draggable.PointerClick += static (_, _) => { }; // who taps it and slips a little doesn't shoot
        _draggable.Drag += (_, args) =>
        {
            _pull = args.EventData;
            DragSling();
        };
        _draggable.Get<Dragable>()!.Released += (_, _) => Release();
    }

    protected override void Update()
    {
        Stretch(_leftBand, _leftEndPosition);
        Stretch(_rightBand, _rightEndPosition);
    }

    float DragableToSlingX() =>
        Math.Clamp(_draggable.Object.Position.X, -FarthestHandle, FarthestHandle) / FarthestHandle * FarthestSling;

    void DragSling()
    {
        if (Dragable.Selected != _draggable.Object) return; // it was taken out of the hand, as the next question came
        MovePocket();
        var pull = (RotationPoint.Position.X - DragableToSlingX()) * 2.8f;
        var x = _coconut.Parent!.Position.X + pull * _shotForce * FlightTime;
        var answers = _crates.Where(crate => crate.isTopCrate && crate.Get<Clickable>() is { Enabled: true, Object.IsActiveInScene: true });
        if (answers.MinBy(crate => Math.Abs(crate.Object.Position.X - x)) is { } nearest) AimAt(nearest);
    }

    void AimAt(Crate crate)
    {
        Vector3 from = _coconut.Parent!.Position, to = crate.Object.Position;
        var speed = Throw.SpeedTo(new(from.X, from.Y), new(to.X, to.Y), FlightTime, Gravity);
        _shotForce = speed.Y * 2;
        _aimDirection = new(speed.X / _shotForce, 0.5f, 1);
        _projectilePath.Object.Position = from;
        (_projectilePath.Force, _projectilePath.Gravity) = (_shotForce, Throw.Gravity * Gravity);
        _projectilePath.SetDirection(_aimDirection with { Z = 0 });
        _aimedAt = crate;
        (_aim.IsActive, _aim.Position) = (true, to with { Z = _aim.Position.Z });
    }

    /// <summary>Shoots, as the child lets go.</summary>
    void Release()
    {
        _projectilePath.IsOn = false;
        var crate = _aimedAt.Live?.Get<Clickable>();
        if (_pull is { IsLost: true } || (crate is { Enabled: false } && !_projectileRb.IsOn)) // nobody has let go, or only during a pause
        {
            _pull = null;
            ResetDraggable();
            ResetProjectile();
            return;
        }
        if (crate is not { Enabled: true }) return;
        _aimedAt = null;
        crate.Tap(SyntheticPointer.EventAt(SyntheticPointer.PlaceOf(crate.Object)));
    }

    void MovePocket() => _slingPocket.Position = _slingPocket.Position with { X = _draggable.Object.Position.X };

    static void Stretch(Line band, SceneObject end) => band.SetPoints(Vector3.Zero, band.Object.ToLocal(end.Position));

    static void Play(AudioClip? clip)
    {
        if (clip.Live is { } sound) AudioManager.Instance.Live?.PlayAudioOnChannel(sound, AudioChannel.MultiSound, 1);
    }
}

public class SilabasRepasoQuestionData
{
    public int QuestionNumber;

    /// <summary>Where the syllable is: "first", "last", or another name for a place between them.</summary>
    [OneOf("first", "last")] public string SyllableLocation = "";
    public string SkillName = "", TargetSyllable = "", TargetWord = "", Distractor1 = "", Distractor2 = "", Distractor3 = "";
}
