using NV.Input;
using NVEAutomation;

namespace NV.Activities.UnderwaterAdventure;

/// <summary>
/// Lets bubbles with letters rise, five at most, and holds them while somebody speaks. They become faster with a row of right answers,
/// and calm again with a wrong one.
/// </summary>
public class UnderwaterAdventure : Component
{
    const int LettersOfSet = 5, MostBubbles = 5, MostWrongInARow = 3, CalmRow = 3;

    /// <summary>The times between bubbles, in seconds: one has to be out of the way before the next comes from the same place.</summary>
    const float BetweenBubbles = 0.5f, BetweenNeighbours = 1.5f, RefillTime = 4.5f, DriftTime = 2.5f, SwimTime = 0.4f,
        SinkTime = 0.7f, GrowTime = 0.8f, ShrinkTime = 0.25f;

    /// <summary>How long each bubble rises at least.</summary>
    const float LeastTime = 3.4f;

    /// <summary>How fast the diver swims at first and at most, in units a second.</summary>
    const float Speed = 70 / 120f, MostSpeed = 1.5f * Speed;

    static readonly int[] _order = [3, 0, 2, 4, 1];

    /// <summary>How many seconds it takes from the stir of each place to its bubble.</summary>
    static readonly float[] bubbleSpawnTimes = [0.55f, 0.47f, 0.57f, 0.67f, 0.65f];

    internal StateMachine fsmVariables = null!;
    internal ObjectPool _pool = null!;

    /// <summary>Where bubbles come from, and to which places in the water they rise from there.</summary>
    internal SceneObject[] spawnLocations = [];

    /// <summary>The things that stir at each place before a bubble comes.</summary>
    internal SceneObject[] spawnAnimations = [];
    internal Vector3[] _lanes = [];

    /// <summary>The diver, who swims to what the child has found, and where its pointing finger is, seen from its middle.</summary>
    internal SceneObject _diver = null!;
    internal Vector3 _finger;

    /// <summary>The chest into which a coin sinks, and the coin that a found letter turns into.</summary>
    internal SceneObject? _chest, _coin;

    readonly List<Bubble> allCurrentBubbles = [];
    readonly Queue<(int Place, float At)> _coming = new();
    string[] currentValues = [];
    bool spawning;
    int distractorsInARow, numberToSpawn, _next;
    Vector3 _home;
    float _time, _nextAt, _refillAt, _between;

    /// <summary>Until when nothing else comes or rises, as a letter is being shown.</summary>
    double _stillUntil;

    /// <summary>How many right answers came without a wrong one between them.</summary>
    public int InARow { get; private set; }
    public int TotalInARow { get; private set; }

    /// <summary>The bubbles that the child can still choose.</summary>
    IEnumerable<Bubble> Open => allCurrentBubbles.Where(bubble => !bubble.IsAnswered);

    string Target => currentValues.FirstOrDefault("");

    /// <summary>Takes the letters of "AnswerValues", the right one first, also for the bubbles that are there.</summary>
    public void UpdateSpawner()
    {
        currentValues = fsmVariables.Get<string[]>("AnswerValues") ?? [];
        if (currentValues.Length != LettersOfSet) Log.Info($"New Letter Values Is Not The Right Length: {currentValues.Length}");
        foreach (var bubble in allCurrentBubbles.Where(bubble => bubble is { IsGone: false, Card._wrong.IsActive: true }))
        {
            bubble.Card.ForgetWrong(); // it may be right now
            bubble.IsAnswered = false;
        }
        foreach (var bubble in Open) Mark(bubble.Card);
    }

    /// <summary>The letters that rise now, from the left.</summary>
    public string[] Letters => [.. Open.OrderBy(bubble => bubble.Card.Object.Position.X).Select(bubble => bubble.Letter).Distinct()];

    public void StartSpawner()
    {
        if (spawning) return;
        (spawning, numberToSpawn, _next, _nextAt, _refillAt) = (true, MostBubbles, 0, _time, _time + RefillTime);
    }

    /// <summary>Ends the game, and rewards the longest row.</summary>
    public void EndSpawner()
    {
        spawning = false;
        _coming.Clear();
        foreach (var bubble in allCurrentBubbles.ToList()) Remove(bubble);
        if (TotalInARow > 0) ProgressManager.Instance.Live?.AddOrangeCoins(5 * TotalInARow, 1);
    }

    /// <summary>The letter on a bubble, which stays where it is from now on.</summary>
    public string Take(SceneObject? chosen)
    {
        if (chosen.Live?.Get<ChoiceCard>() is not { } card) return "";
        card.IsHeld = true;
        InARow = card.Word == Target ? InARow + 1 : 0;
        TotalInARow = Math.Max(TotalInARow, InARow);
        return card.Word;
    }

    /// <summary>Lets a wrong bubble turn grey, and rise on.</summary>
    public IEnumerator<Wait> ShowWrong(SceneObject? chosen)
    {
        if (allCurrentBubbles.Find(bubble => bubble.Card.Object == chosen) is not { } wrong) yield break;
        wrong.IsAnswered = true;
        wrong.Card.ShowWrong();
        yield return wrong.Card.Start(wrong.Card.Say());
        wrong.Card.IsHeld = false;
    }

    /// <summary>The diver swims to the right bubble, and it bursts. If none is there, one comes for that.</summary>
    public IEnumerator<Wait> ShowRight()
    {
        var found = Open.OrderByDescending(bubble => bubble.Card.IsHeld).FirstOrDefault(bubble => bubble.Letter == Target);
        if (found == null)
        {
            var (index, at) = Freest();
            found = SpawnBubbleAtIndex(index, isRight: true);
            if (found == null) yield break;
            found.Card.Object.Position = at with { Z = found.Card.Object.Position.Z };
            _stillUntil = Clock.Now + GrowTime + SwimTime; // then its letter is said
            yield return Wait.Seconds(GrowTime);
        }
        var card = found.Card;
        (card.IsHeld, found.IsAnswered) = (true, true);
        var place = card.Object.Position;
        var isLeft = place.X < _diver.Position.X;
        _diver.Get<Sprite>()!.FlipX = isLeft;
        Tween.Move(_diver, (place - (isLeft ? _finger with { X = -_finger.X } : _finger)) with { Z = _diver.Position.Z }, SwimTime)
            .Ease(Ease.InOutSine);
        yield return Wait.Seconds(SwimTime);
        card.ShowRight();
        ProgressManager.Instance.Live?.BringCoinFrom(card.Object);
        yield return card.Start(card.Say());
        if (_coin.Live is { } coin)
        {
            (coin.Position, coin.IsActive) = (place with { Z = coin.Position.Z }, true);
            Tween.Move(coin, _chest!.Position with { Z = coin.Position.Z }, SinkTime).Ease(Ease.InQuad);
            yield return Wait.Seconds(SinkTime);
            coin.IsActive = false;
            _chest.Jump(0.05f);
        }
        Remove(found);
        numberToSpawn++;
        Tween.Move(_diver, _home, 2 * SwimTime).Ease(Ease.InOutSine); // out of the way
    }

    protected override void Created()
    {
        _home = _diver.Position;
        _between = spawnLocations.Select(place => place.Position.X).Distinct().Count() > 1 ? BetweenBubbles : BetweenNeighbours;
        _coin.Live?.IsActive = false;
    }

    protected override void Update()
    {
        if (AudioManager.IsListenedTo || Clock.Now < _stillUntil) return;
        _time += Clock.Delta;
        Rise(Clock.Delta);
        if (!spawning) return;
        if (_time >= _refillAt) (numberToSpawn, _refillAt) = (MostBubbles, _refillAt + RefillTime);
        if (numberToSpawn > 0 && _time >= _nextAt && Open.Count() + _coming.Count < MostBubbles)
        {
            var place = _order[_next++ % _order.Length];
            numberToSpawn--;
            _nextAt = _time + _between;
            _coming.Enqueue((place, _time + bubbleSpawnTimes[place]));
            if (spawnAnimations.Length > 0) spawnAnimations[place].Jump(0.04f);
        }
        if (_coming.TryPeek(out var next) && _time >= next.At) SpawnBubbleAtIndex(_coming.Dequeue().Place);
    }

    void Rise(float seconds)
    {
        var speed = Math.Min(MostSpeed, Speed * (1 + Math.Max(0, InARow - CalmRow) * 0.1f));
        for (var i = allCurrentBubbles.Count - 1; i >= 0; i--)
        {
            var bubble = allCurrentBubbles[i];
            if (bubble.Card.IsHeld) continue;
            bubble.Age += seconds;
            if (bubble.Age < GrowTime) continue;
            var (thing, part) = (bubble.Card.Object, Math.Min(1, (bubble.Age - GrowTime) / DriftTime));
            var place = thing.Position;
            thing.Position = place with { X = bubble.From.X + (bubble.To.X - bubble.From.X) * part * (2 - part),
                Y = place.Y + Math.Min(speed, (bubble.To.Y - bubble.From.Y) / LeastTime) * seconds };
            if (place.Y > bubble.To.Y && !bubble.IsGone) bubble.Card.Start(Vanish(bubble));
        }
    }

    internal Bubble? SpawnBubbleAtIndex(int index, bool isRight = false)
    {
        if (currentValues.Length == 0) return null;
        var place = spawnLocations[index].Position;
        var letter = Chance.Int(0, currentValues.Length);
        // the right one is never far
        var isLast = Open.Count() == MostBubbles - 1 && !Open.Any(bubble => bubble.Letter == Target);
        if (distractorsInARow >= MostWrongInARow || isLast || isRight) letter = 0;
        if (!isRight && IsUnfit(currentValues[letter], index)) letter = Array.FindIndex(currentValues, other => !IsUnfit(other, index));
        if (letter < 0) return null; // the next one comes once others are gone
        distractorsInARow = letter == 0 ? 0 : distractorsInARow + 1;
        var thing = _pool.GetObject();
        thing.Position = place with { Z = thing.Position.Z };
        var card = thing.Get<ChoiceCard>()!;
        card.Start(Appear(card, currentValues[letter]));
        Bubble bubble = new(card, currentValues[letter], thing.Position, _lanes[index]);
        allCurrentBubbles.Add(bubble);
        return bubble;
    }

    /// <summary>The place with most room around it, of all on the ways of bubbles, and whose way that is.</summary>
    (int Index, Vector3 At) Freest()
    {
        return _order.SelectMany(index => new[] { 0, 0.5f, 1 }.Select(part =>
            (Index: index, At: Vector3.Lerp(spawnLocations[index].Position, _lanes[index], part))))
            .OrderBy(place => IsUnfit(Target, place.Index)).ThenByDescending(place => Room(place.At)).First();

        float Room(Vector3 at) => allCurrentBubbles.Select(bubble => bubble.Card.Object.Position - at)
            .Select(way => new Vector2(way.X, way.Y).Length()).DefaultIfEmpty().Min();
    }

    /// <summary>Whether one would read something that nobody may see, if a letter came there.</summary>
    bool IsUnfit(string text, int place) => UnfitWords.IsReadIn([.. allCurrentBubbles.Select(bubble => (bubble.Letter, bubble.To.X))
        .Append((text, _lanes[place].X)).OrderBy(shown => shown.X).Select(shown => shown.Item1)]);

    IEnumerator<Wait> Appear(ChoiceCard card, string letter)
    {
        yield return card.Start(card.Prepare(letter, 1, ""));
        Mark(card); // another letter may be asked for by now
        Tween.Scale(card.Object, Chance.Float(0.9f, 1.1f), GrowTime);
        AutomationManager.Instance.Live?.Track(card.Get<Clickable>()!);
    }

    void Mark(ChoiceCard card)
    {
        card.Number = card.Word == Target ? 0 : 1;
        CorrectAnswer.Mark(card.Object, card.Number == 0);
    }

    IEnumerator<Wait> Vanish(Bubble bubble)
    {
        bubble.IsGone = bubble.IsAnswered = true;
        bubble.Card.IsOpen = bubble.Card._wrong.IsActive = false; // the next letter may be asked before it is gone
        AutomationManager.Instance.Live?.Remove(bubble.Card.Get<Clickable>()!);
        Tween.Scale(bubble.Card.Object, 0, ShrinkTime);
        yield return Wait.Seconds(ShrinkTime);
        Remove(bubble);
    }

    void Remove(Bubble bubble)
    {
        allCurrentBubbles.Remove(bubble);
        AutomationManager.Instance.Live?.Remove(bubble.Card.Get<Clickable>()!);
        bubble.Card.Object.IsActive = false;
    }

    /// <param name="Letter">Its card shows that some frames later.</param>
    internal sealed record Bubble(ChoiceCard Card, string Letter, Vector3 From, Vector3 To)
    {
        public float Age;
        public bool IsAnswered, IsGone;
    }
}
