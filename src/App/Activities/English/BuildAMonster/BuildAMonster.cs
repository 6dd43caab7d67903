using NV.Input;

namespace NV.Activities.BuildAMonster;

/// <summary>
/// For each letter that the child finds, a monster or robot gets a part of the child's own choice: legs, body, arms, head.
/// </summary>
public class BuildAMonster : Component
{
    public const int Parts = 4;

    const int Letters = 5;

    /// <summary>How many seconds a part takes up to the crane and down to its place, and a step of the dance.</summary>
    const float LiftTime = 0.4f, FallTime = 0.6f, DanceStep = 0.25f;

    /// <summary>Whether a monster is built; off for a robot, whose parts come down from a crane.</summary>
    public bool MonsterMode = true;

    /// <summary>The letters to choose from, and the parts.</summary>
    internal ChoiceBoard _words = null!, _sprites = null!;

    /// <summary>The parts to choose from, by round.</summary>
    internal Picture[] _legs = [], _bodies = [], _arms = [], _heads = [];

    /// <summary>The heads of a figure that is complete.</summary>
    internal Picture[] _happyHeads = [];

    /// <summary>The names of the parts, by round.</summary>
    internal string[] _names = [];

    /// <summary>The parts of the figure by round, and what holds them all.</summary>
    internal SceneObject[] _completeMonster = [];
    internal SceneObject _origin = null!;

    /// <summary>Where the next part belongs.</summary>
    internal DropZone _place = null!;

    /// <summary>The place from where a crane lets parts down.</summary>
    internal SceneObject? _crane;

    /// <summary>The right letter, then the wrong ones.</summary>
    protected string[] _choices = [];

    int _round = 1;

    /// <summary>How often a letter is asked for.</summary>
    public virtual int Turns => Parts;

    /// <summary>The number of the letter that comes next.</summary>
    public virtual int NumberOf(int turn) => turn;

    public virtual string SkillName => "Letters";

    /// <summary>What there is to know about the letter, once it is found.</summary>
    public virtual string Remark => "";

    /// <summary>What can be chosen now, for those who can't see it.</summary>
    public string[] PartNames => [.. PartsOf(_round).Select((_, i) => $"{_names[_round - 1]} {i + 1}")];

    /// <summary>The clip that says the letter to be found.</summary>
    public string TargetAudioName => SoundOf(_words.RightCard.Object);

    /// <summary>Sets a dataset up. Each has a letter of its own: capitals, then the same as small letters.</summary>
    public virtual void SetupData(int dataset)
    {
        if (_words._cards.Length < Letters) Log.Warning("BaM is lacking a 'Words' variable");
        if (_sprites._cards.Length < _legs.Length) Log.Warning("BaM is lacking a 'Sprites' variable");
        if (dataset < 1 || dataset > LearnedLetters.Datasets)
        {
            Log.Warning($"Build a monster dataset '{dataset}' is out of acceptable range!");
            dataset = 1;
        }
        _choices = LearnedLetters.Choose(dataset, Letters);
    }

    /// <summary>Offers the letters, each at any place.</summary>
    public virtual IEnumerator<Wait> SetChoices() => _words.DealInOrder(SkillName, _choices, 0);

    /// <summary>The name by which the scene calls the sound of a letter.</summary>
    public virtual string SoundOf(SceneObject letter) => GetChoiceAudioName(letter);

    /// <summary>The clip that says a letter that was chosen.</summary>
    public virtual string GetChoiceAudioName(SceneObject clickable)
    {
        var letter = clickable.Get<ChoiceCard>()!.Word;
        return letter == letter.ToUpperInvariant() ? "capital" + letter.ToLowerInvariant() : letter;
    }

    /// <summary>Which part comes after that many letters, 1 to 4.</summary>
    public int RoundOf(int turn) => (turn - 1) % Parts + 1;

    /// <summary>Offers the parts of a round, and answers where one of them belongs. With the first round a new figure begins.</summary>
    public DropZone SetupDragPartMode(int Round)
    {
        const float shown = 0.64f, widest = 0.5f; // of their size in the figure
        _round = Round;
        if (Round == 1)
            foreach (var part in _completeMonster) part.Get<Sprite>()!.IsOn = false;
        var slot = _completeMonster[Round - 1];
        foreach (var (picture, card) in PartsOf(Round).Zip(_sprites._cards))
        {
            var look = card._thing!;
            (look.Picture, look.Size) = (picture, slot.Get<Sprite>()!.Size * (Round == 3 ? widest : shown));
            look.Object.LocalPosition = new(0, (look.Size.Y - card.Get<BoxCollider>()!.Size.Y) / 2, 0); // it stands on the same ground
        }
        _place.Object.Position = slot.Position;
        return _place;
    }

    /// <summary>Brings the chosen part to its place. A figure that has its head dances.</summary>
    public IEnumerator<Wait> AddPart(SceneObject? chosen)
    {
        if (chosen.Live?.Get<ChoiceCard>() is not { } card) yield break;
        var (look, slot) = (card._thing!, _completeMonster[_round - 1].Get<Sprite>()!);
        var part = card.Object;
        var larger = slot.Size.Y / look.Size.Y;
        var to = (slot.Object.Position - (look.Object.Position - part.Position) * larger) with { Z = -1 };
        _place.Object.IsActive = false;
        if (!MonsterMode && _crane.Live is { } crane)
        {
            Tween.Move(part, crane.Position with { Z = -1 }, LiftTime).Ease(Ease.InOutSine);
            yield return Wait.Seconds(LiftTime);
        }
        Tween.Move(part, to, FallTime).Ease(Ease.InOutSine);
        Tween.Scale(part, larger, FallTime);
        yield return Wait.Seconds(FallTime);
        (slot.Picture, slot.IsOn) = (look.Picture, true);
        part.IsActive = false;
        if (_round < Parts) _origin.Jump(0.08f);
        else
        {
            slot.Picture = _happyHeads[Array.IndexOf(_heads, look.Picture!)];
            foreach (var angle in (float[])[8, -8, 8, -8, 8, 0])
            {
                Tween.RotateLocal(_origin, new(0, 0, angle), DanceStep).Ease(Ease.InOutSine);
                yield return Wait.Seconds(DanceStep);
            }
        }
    }

    protected override void Created()
    {
        foreach (var part in _completeMonster) part.Get<Sprite>()!.IsOn = false;
    }

    Picture[] PartsOf(int round) => round switch { 1 => _legs, 2 => _bodies, 3 => _arms, 4 => _heads, _ => [] };
}
