using NV.Activities.DividiendoSonidosPractica;


namespace NV.Baker.Spanish;

/// <summary>Words that are split: rocks with sounds on a ledge, and rats with carts below it.</summary>
static class RockSplitting
{
    /// <summary>Makes all that an activity needs in which words are split; the script's machine gets its states.</summary>
    /// <param name="question">What is to be done, as it is read and said.</param>
    /// <param name="parts">The variable with the number of parts.</param>
    public static IEnumerable<SceneObject> SplitTheWord<T>(RockPractice<T> script, string question, string english, string parts) where T
        : RockQuestion, new()
    {
        const float RockScale = 1.25f;
        var rocks = new SceneObject("Rocks") { LocalScale = new(RockScale, RockScale, 1) }.At(640, -5);
        var templates = Stage.Group("RockTemplates", Rock(false), Rock(true));
        templates.IsActive = false;
        var groups = Enumerable.Range(2, 4).Select(Rats).ToArray();
        script._rockTemplates = [.. templates.Children];
        script._rockParent = rocks;
        (script._ratSprite, script._ratSpriteStand) = ("rat-stoops", "rat-cart#!cart");
        script._hand = Dragging.HelpingHand();
        script._dmc = new() { _shuffleChoices = false, _insertMode = MultiChoiceInputInteractionMode.Drag,
            _removeMode = MultiChoiceInputInteractionMode.Drag };
        var (mascot, word) = (Cast.Mascot(), WordCard());
        Ask(script, mascot, word, rocks, groups, question, english, parts);
        var ledge = Art.Picture("ledge").At(640, 352);
        ledge.LocalPosition += new Vector3(0, 0, 0.3f);
        return
        [
            ledge, mascot.Object, Paper.Speech(question).Object, word.Object.At(1032, 107),
            templates, rocks, .. groups, script._hand.Object, new("Carts") { script._dmc },
        ];
    }

    static void Ask<T>(RockPractice<T> script, Mascot mascot, WordPicture asks, SceneObject rocks, SceneObject[] groups, string text,
        string english, string parts) where T : RockQuestion, new()
    {
        var play = script._gameplayFSM;
        Var<int> misses = play.Int("Misses"), attempt = play.Int("Attempt"), count = play.Int(parts), row = play.Int("Row");
        Var<string> skill = play.Text("SkillName"), word = play.Text("Word");
        Var<bool> isAskable = play.Bool("IsAskable"), isFull = play.Bool("IsFull"), isRight = play.Bool("AnswerWasCorrect");
        var clip = play.Declare<AudioClip?>("WordClip");
        var group = play.Thing("Rats");
        var all = play.Declare<SceneObject[]>("RatGroups", groups);
        for (var i = 0; i < groups.Length; i++) play.Declare<SceneObject[]>($"RatGroup{i + 1}", [.. groups[i].Children]);

        play.States = States.OneAfterTheOther(script, mascot, isTest: false, introduction: [], (question, number) =>
        [
            new("Deal")
            {
                new Hide([rocks, asks.Object.Child("Face/Mark"), .. groups]), new Set(misses, 0), new Set(attempt, 0),
                Call(mascot, m => m.Feel(MascotMood.Neutral)),
                Call(asks, a => a.Show(word)), Then("Check"),
            },
            new("Check") { Call(script, s => s.IsAskable(), isAskable), new If(isAskable, "Ask", "Skip"), On("Ask", "Roll"),
                On("Skip", "Pass over") },
            new("Pass over") { new PassOver { QuestionNumber = number }, Then("Following") },
            new("Roll")
            {
                Call(script, s => s.LetTakeRocks(false)), new Set(row, count), new Add(row, -2), Call(script, s => s.SetUpRats(row)),
                new Pick(all, row, group), new Show(group, rocks),
                Call(script, s => s.SetNewDropZones()), Call(script, s => s.SetRatSprites()), Call(script, s => s.SetUpParts()),
                Call(script, s => s.RollRocks()), new Delay(1), Then("Stop"),
            },
            new("Stop") { Call(script, s => s.StopRocks()), Call(asks, a => a.Clip, clip),
                new EnterQuestion { QuestionType = ScoredQuestionType.OrderMatters, QuestionNumber = number, AnswerParent = rocks },
                Then("Ask") },
            new("Ask")
            {
                Voice.Asks(play, english, text, clip), Call(script, s => s.LetTakeRocks(true)), Call(script, s => s.ShowHow()),
                Then("Listen"),
            },
            new("Listen") { new TrackIAutomatable { IAutomatableScript = script }, On("Changed", "Look") },
            new("Look") { Call(script, s => s.SetRatSprites()), Call(script, s => s.IsFull(), isFull), new If(isFull, "Full", "More"),
                On("Full", "Full"), On("More", "Listen") },
            new("Full") { new UnTrackIAutomatable { IAutomatableScript = script }, Call(script, s => s.LetTakeRocks(false)),
                new Delay(0.5f), Then("Judge") },
            new("Judge")
            {
                new Add(attempt, 1), Call(script, s => s.CheckIfCorrect()), new ScoringAttempt { SkillName = skill, IsCorrect = isRight },
                new SaveForSkill
                {
                    IdString = skill, IsCorrect = isRight, QuestionNumber = number, ResponseNumber = play.Int("Response"),
                    AttemptNumber = attempt,
                },
                Call(script, s => s.PlayOutcome(isRight)), new If(isRight, "Right", "Wrong"),
                On("Right", "Right"), On("Wrong", "Wrong"),
            },
            new("Wrong") { new Add(misses, 1), Call(mascot, m => m.Feel(MascotMood.Thinking)), Call(script, s => s.SayParts()),
                Then("Return") },
            new("Return") { Call(script, s => s.ReturnWrongRocks()), Then("Again") },
            new("Again") { Call(script, s => s.SetRatSprites()), new If(misses, "<", Exercises.MostMisses, "Ask", "Help"), On("Ask", "Ask"),
                On("Help", "Help") },
            new("Help") { Call(script, s => s.PlaceRightRocks()), Call(script, s => s.SetRatSprites()), new Delay(0.6f), Then("Tell") },
            new("Right") { Call(mascot, m => m.Feel(MascotMood.Happy)), Then("Tell") },
            new("Tell") { new SetProgressByNumber { Value = misses }, new Show(asks.Object.Child("Face/Mark")),
                Call(script, s => s.ShowRight()), Then("Word") },
            new("Word") { Call(asks, a => a.Say()), Call(script, s => s.RollRemainingRocks()), new Delay(0.5f), Then("Leave") },
            new("Leave") { Call(script, s => s.DriveAway()), new Delay(0.9f), Then("Following") },
        ]);
    }

    /// <summary>The picture of a word that is also heard.</summary>
    static WordPicture WordCard()
    {
        SceneObject picture = new("Picture") { new Sprite { Size = Stage.Units(112, 112) } }, letters = Texts.Fitting(40, 128);
        letters.Get<Label>()!.IsOn = false;
        var mark = Art.Picture("check", 64).Named("Mark").Beside(64, 60);
        mark.IsActive = false;
        var card = Paper.Card(144, 144, 32, picture, letters, mark);
        var word = new WordPicture { _picture = picture.Get<Sprite>()!, _word = letters.Get<Label>()! };
        card.Add(word);
        return word;
    }

    /// <summary>Makes a rock, which says its part of the word when it is touched.</summary>
    static SceneObject Rock(bool isTurned)
    {
        const float Height = 72;
        SceneObject stone = Art.Picture("rock-speaker#rock", Height), speaker = Art.Picture("rock-speaker#speaker", Height)
            .Named("speaker"),
            look = new("Look") { stone, speaker };
        stone.Get<Sprite>()!.FlipX = isTurned;
        speaker.LocalPosition = new(0, 0, -0.01f);
        Vector3 above = new(0, 60 / Stage.PixelsPerUnit, 0), beside = new(700 / Stage.PixelsPerUnit, 0, 0),
            below = new(760 / Stage.PixelsPerUnit, -700 / Stage.PixelsPerUnit, 0);
        AnimationClip away = new("Away") { new ScaleKeys(look, (0, 0)) },
            fall = new("Fall") { new ScaleKeys(look, (0, 0), (0.25f, 1)) { Ease = Ease.OutQuad },
                new PositionKeys(look, (0.25f, above), (0.5f, default)) { Ease = Ease.InQuad },
                new AngleKeys(look, (0.25f, 9), (0.5f, 0)) },
            roll = new("Roll") { new PositionKeys(look, (0, default), (0.6f, beside), (0.9f, below)) { Ease = Ease.InQuad },
                new AngleKeys(look, (0, 0), (0.9f, -900)) { Ease = Ease.InQuad } };
        look.Add(new Animator
        {
            Parameters = [new("play"), new("restart")],
            States = [new("away", away) { On("play", "fall") }, new("fall", fall) { On("restart", "still") },
                new("still") { On("play", "roll") }, new("roll", roll) { On("restart", "away") }],
        });
        return new SceneObject("") // the script says which one it is
        {
            look, new Clickable(), new BoxCollider(84 / Stage.PixelsPerUnit, 84 / Stage.PixelsPerUnit), new CorrectAnswer(),
            Dragging.Free(),
            new InteractiveAudio { Channel = AudioChannel.SingleSound, _interactionMode = InteractionStates.PointerDown },
        }.Reads("Rock");
    }

    /// <summary>
    /// Rats that push carts, as large as the screen allows. The script moves each up or down a little, in tenths of what it says.
    /// </summary>
    static SceneObject Rats(int count)
    {
        const float Unit = 0.1f, Feet = 584; // above the next button, which comes close in a narrow window
        var (size, step) = count switch { < 4 => (0.86f, 318), 4 => (0.7f, 236), _ => (0.58f, 186) };
        var group = new SceneObject($"Rats{count}") { LocalScale = new(Unit, Unit, 1) }.At(640, Feet - 108 * size + 6);
        for (var i = 0; i < count; i++)
        {
            SceneObject rat = Art.Picture("rat-stoops").Named("Rat"), holder = Art.Picture("rock-place", 84 / size).Named("Holder"),
                cart = Art.Picture("rat-cart#cart"), shadow = Art.Picture("ground-shadow", 30);
            holder.Add(new BoxCollider(160 / Stage.PixelsPerUnit, 200 / Stage.PixelsPerUnit));
            holder.Add(new DropZone());
            shadow.Get<Sprite>()!.Size = Stage.Units(330, 34);
            rat.Add(holder.Beside(85, 25 - 44 / size));
            rat.Add(cart);
            var above = Dragging.Above(112 / size, 112 / size).Beside(85, 18 - 44 / size);
            above.LocalPosition += new Vector3(0, 0, -0.05f);
            rat.Add(above);
            rat.Add(shadow.Beside(0, 108));
            (rat.LocalScale, rat.LocalPosition) = (new(size / Unit, size / Unit, 1),
                new((i - (count - 1) / 2f) * step / Stage.PixelsPerUnit / Unit, 0.5f, 0.2f));
            (holder.LocalPosition, cart.LocalPosition, shadow.LocalPosition) = (holder.LocalPosition with { Z = -0.1f }, new(0, 0, -0.5f),
                shadow.LocalPosition with { Z = 0.1f });
            group.Add(rat);
        }
        Vector3 there = group.LocalPosition, beside = new(1300 / Stage.PixelsPerUnit, 0, 0);
        AnimationClip come = new("Come") { new PositionKeys(group, (0, there - beside), (0.9f, there)) { Ease = Ease.OutQuad } },
            leave = new("Leave") { new PositionKeys(group, (0, there), (0.9f, there + beside)) { Ease = Ease.InQuad } };
        group.IsActive = false;
        group.Add(new Animator { Parameters = [new("leave")], States = [new("come", come) { On("leave", "leave") }, new("leave", leave)] });
        return group;
    }
}
