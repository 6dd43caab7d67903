namespace NV.Activities.VocabularioDeLecturaIntroduccionG3to5;

/// <summary>
/// New words for older students, each with what it means and how it is used. After each word a ball of jelly falls past bumpers into one of
/// four crates.
/// </summary>
public class VocabularioDeLecturaIntroduccionG3to5 : DatasetScript<VocabularioDeLecturaIntroduccionG3to5QuestionData>
{
    const float Slow = 0.15f;

    /// <summary>What lies behind the other word that means the same.</summary>
    internal SceneObject? _synonymPlace;

    /// <summary>The ball that is copied.</summary>
    internal SceneObject jellyBallPrefab;

    /// <summary>The looks of the balls: one for each word, in order.</summary>
    internal Picture[] _jellyLooks = [];

    /// <summary>The crates that are open.</summary>
    internal List<JellyCrate> _availableSlots = [];

    readonly List<SceneObject> jellyBallInstances = [];
    SceneObject? jellyBallInstance;
    JellyCrate? _crate;
    int colorNumber;

    protected override void Carry(VocabularioDeLecturaIntroduccionG3to5QuestionData question, int questionNumber)
    {
        base.Carry(question, questionNumber);
        _synonymPlace.Live?.IsActive = question.TargetSynonym is { Length: > 0 };
        if (question.TargetWord is not { Length: > 0 } word) return;
        var asks = question.TargetQuestion is { Length: > 0 } asked ? asked : $"Di una oración con la palabra «{word}».";
        foreach (var (variable, text) in new[] { ("ExampleSentence", question.ExampleSentence), ("TargetQuestion", asks) })
            _gameplayFSM.Set(variable, text?.Replace(word, $"<b>{word}</b>", StringComparison.Ordinal) ?? "");
    }

    protected override bool MayLack(string field) => field is "SynonymConnection" or "TargetWordGraphicAltText";

    /// <summary>Lets another colour come next.</summary>
    public void ConveyorBeltProgress() => _gameplayFSM.Set("colorIndex", ++colorNumber);

    /// <summary>Gives the next ball the colour that is due.</summary>
    public void SetJellyBallColor() => jellyBallPrefab.GetBelow<Sprite>(withInactive: true)!.Picture =
        _jellyLooks[colorNumber % _jellyLooks.Length];

    /// <summary>Lets a ball of jelly drop out of a tube, and waits until it lies in a crate.</summary>
    public IEnumerator<Wait> Drop(SceneObject? tube)
    {
        var longest = _availableSlots.Count > 0 ? 5 : 2; // full crates have no room for it
        _gameplayFSM.Set("clickedGameObjectPosition", (tube.Live ?? jellyBallPrefab).Position);
        SetJellyBallColor();
        SpawnJelly();
        var ball = jellyBallInstance!;
        var end = Clock.Now + longest;
        var weight = ball.Get<Weight>()!;
        while (Clock.Now < end && CrateBelow(ball) == null)
        {
            if (weight.Speed.Length() < Slow) weight.Speed = new(Chance.Float(-2, 2), 1.5f); // it lies on something
            yield return Wait.Frame;
        }
        if (CrateBelow(ball) is { } crate) UpdateAvailabilityOfCrates(crate);
        else yield return Start(AutoMoveJellyToAvailableCrate());
        yield return Wait.Seconds(0.2f);
        PlaceLidOverSlot();
        ConveyorBeltProgress();
    }

    /// <summary>Lets a ball drop out of what the machine knows as clicked.</summary>
    public void SpawnJelly()
    {
        _gameplayFSM.Set("colorIndex", colorNumber);
        var ball = jellyBallInstance = jellyBallPrefab.Copy(jellyBallPrefab.Parent,
            _gameplayFSM.Get<Vector3>("clickedGameObjectPosition") with { Z = jellyBallPrefab.Position.Z });
        jellyBallInstances.Add(ball);
        ball.IsActive = true;
        var weight = ball.Get<Weight>()!;
        weight.Hit += (_, _) => Squash(ball);
        weight.Speed = new(Chance.Float(-0.6f, 0.6f), 0);
        _gameplayFSM.Set("jellyBall", ball);
    }

    /// <summary>Lets the ball stay where it has fallen: that crate takes no other.</summary>
    public void UpdateAvailabilityOfCrates(JellyCrate breakZone)
    {
        _availableSlots.Remove(breakZone);
        _crate = breakZone;
        DisableSpawnedJelly();
    }

    public void PlaceLidOverSlot()
    {
        _crate.Live?.Close();
        _crate = null;
    }

    public void DisableSpawnedJelly()
    {
        if (jellyBallInstance.Live is { } ball)
        {
            ball.Get<Weight>()!.IsOn = false;
            Tween.Move(ball, _crate!.Object.Position with { Z = ball.Position.Z }, 0.2f);
            Tween.Rotate(ball, Vector3.Zero, 0.2f);
        }
        _gameplayFSM.Set<SceneObject?>("jellyBall", null);
        jellyBallInstance = null;
    }

    /// <summary>Moves a ball that lies between the crates into one of them.</summary>
    public IEnumerator<Wait> AutoMoveJellyToAvailableCrate()
    {
        if (jellyBallInstance.Live is not { } ball || _availableSlots.Count == 0) yield break;
        var crate = _availableSlots.MinBy(slot => Vector3.Distance(slot.Object.Position, ball.Position))!;
        ball.Get<Weight>()!.IsOn = false;
        yield return Tween.Move(ball, crate.Object.Position with { Z = ball.Position.Z }, 0.7f);
        UpdateAvailabilityOfCrates(crate);
    }

    JellyCrate? CrateBelow(SceneObject ball) => _availableSlots.Find(slot => Vector2.Distance(Flat(slot.Object), Flat(ball)) < 0.35f);

    static void Squash(SceneObject ball)
    {
        var look = ball.Children[0];
        if (Tweens.Stop(look) > 0) look.LocalScale = Vector3.One;
        Tween.Scale(look, new Vector3(1.15f, 0.85f, 1), 0.08f).Repeat(2, thereAndBack: true);
    }

    static Vector2 Flat(SceneObject thing) => new(thing.Position.X, thing.Position.Y);
}

/// <summary>Takes one ball, and is closed then.</summary>
public class JellyCrate : Component
{
    internal SceneObject _lid;

    public void Close()
    {
        _lid.IsActive = true;
        var place = _lid.LocalPosition;
        _lid.LocalPosition = place + new Vector3(0, 0.6f, 0);
        Tween.MoveLocal(_lid, place, 0.25f).Ease(Ease.OutBounce);
    }
}

public class VocabularioDeLecturaIntroduccionG3to5QuestionData
{
    public int QuestionNumber;
    public string SkillName = "", TargetWord = "", SynonymConnection = "", TargetWordGraphicAltText = "";

    /// <summary>
    /// What is told about the word, and what is asked. All of it may be missing: without a question, a sentence with the word is asked for.
    /// </summary>
    public string? TargetSynonym, TargetExplanation, ExampleSentence, TargetQuestion;
}
