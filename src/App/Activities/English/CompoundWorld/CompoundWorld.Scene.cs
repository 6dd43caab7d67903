using NV.Activities.CompoundWorld;

namespace NV.Baker.English;

static class CompoundWorldScene
{
    /// <summary>
    /// The child parts a flock of sheep between the two words of a compound word, finds the word in a sentence and says what it means, and
    /// learns how long words are built from short ones.
    /// </summary>
    [Recipe("2-3", Trains.Words)]
    static Activity CompoundWorld() => Stage.Activity<CompoundWorld>(s =>
    {
        var play = s._gameplayFSM;
        Var<string> word = s.Text(q => q.TargetWord), first = s.Text(q => q.TargetBaseWord1), second = s.Text(q => q.TargetBaseWord2),
            meaning = s.Text(q => q.CorrectAnswer), text = s.Text(q => q.TargetSentence), question = s.Text(q => q.QuestionForm),
            statement = s.Text(q => q.TargetWordIs), clicked = play.Text("ClickedWord"), written = play.Text("WordInSentence");
        Var<string>[] skills = [s.Text(q => q.SkillName1), s.Text(q => q.SkillName2), s.Text(q => q.SkillName3)];
        var occurrence = play.Int("ClickedOccurrence");
        Var<bool> isSecond = play.Bool("IsSecondAttempt"), isThere = play.Bool("IsInSentence");
        Var<string[]> words = play.Declare<string[]>("SentenceWords", []), right = play.Declare<string[]>("RightMeanings", []),
            wrong = s.Texts(q => q.Distractors);
        var clip = play.Declare<AudioClip?>("WordClip");

        var picture = new Sketch();
        var (mascot, board, asked) = (picture.Mascot, picture.Thing("clue", Shows.Picture), Prompts.Heard());
        var speech = mascot.Asks("", BubbleAt.Left, most: 520)._bubble;

        // a flock that is parted
        var (flock, parted) = (Boards.SplitThings("letter-sheep", 153, 119, "pasture-bar", 310, width: 888), Boards.FloatingVerdict());
        flock._apart = 30 / Stage.PixelsPerUnit;
        flock._splitter.SplitterSprite.Object.Add(parted.Object.Beside(44, -124));
        var splits = Exercises.Split(play, flock, parted, skills[0], first, second,
            show:
            [
                new Set(isSecond, false), Call(board, b => b.Show(word)),
                Call(flock._splitter, w => w.ChangeWord(word)), Call(speech, b => b.Show("Drag the bar between the two words.")),
            ],
            ask: [Call(board, b => b.Clip, clip), .. Voice.Asks(play, "Drag the bar between the two words of",
                es: "Arrastra la barra entre las dos palabras de", clip)],
            automate: [Call(s, s => s.SetAutomationDragPoints(first, isSecond))]);
        splits.AfterWrong(new Set(isSecond, true));
        splits.Things = [picture["flock"], board.Object.Reads(), flock.Object.At(640, 480)];

        // a sentence on a board, below which sheep graze
        var (sentence, found, sheep) = (Texts.Passage("", 50, isClickable: true).Within(850, 124),
            Boards.FloatingVerdict(), picture.Things("sheep"));
        sentence.Object.Add(new CuePointHighlighter());
        (s._sentenceText, s._targetWordToSplitText) = (sentence, flock._splitter.Get<SmartText>()!);
        var finds = new Exercise(skills[1])
        {
            Name = "Find", IsAskable = isThere, Things = [picture["sentence"], picture["sheep"], sentence.Object.At(640, 283),
                found.Object.At(1084, 206)],
            Show =
            [
                Call(found, f => f.Forget()), Call(sentence, t => t.SetText(text, true)), Call(sentence, t => t.HasWord(word), isThere),
                Call(speech, b => b.Show("Tap the word in the sentence.")),
            ],
            Ask = Voice.Asks(play, "Now look at the sentence. Tap the word", es: "Ahora mira la oración. Toca la palabra", clip),
            Answer = [new WaitForWordClick { Sentence = sentence.Object, CorrectWord = word, StoreClickedWord = clicked,
                StoreClickedOccurance = occurrence }],
            Judge = [Call(s, s => s.IsTarget(clicked), play.Bool("IsRight")), Call(s, s => s.SentenceWords, words),
                Call(s, s => s.WordInSentence, written), .. Exercises.Record(clicked, words, written)],
            Wrong = [Call(sentence, t => t.MarkWord(clicked, occurrence, Colors.CoralMark, 0)), Call(found, f => f.ShowWrong())],
            Tell =
            [
                Call(sentence, t => t.HighlightWord(word, 0, false, Colors.LeafText, 0, false)), Call(found, f => f.ShowRight()),
                Call(mascot, m => m.Say(text)), .. sheep.Select(one => one.JoinsIn().Tell!),
            ],
        };

        // what it means, on bales of hay
        var (begins, meanings) = (Texts.Passage("", 52).Within(560, 124), picture.Answers("answer", LetsASheepUp));
        var explains = Exercises.Choice(play, meanings, [skills[2]],
            show:
            [
                Call(begins, t => t.SetText(statement, true)), Call(speech, b => b.Show(question)), Call(asked, a => a.Show(question)),
                new Gather(right, meaning), Call(meanings, m => m.DealSeveral(skills[2], right, wrong)),
            ],
            ask: Voice.Asks(play, "Choose what the word means.", es: "Elige lo que significa la palabra.", meanings, asked));
        (explains.Name, explains.Things) = ("Explain", [picture["meaning"], begins.Object.At(640, 252).Reads(), meanings.Object]);
        explains.ReadsAloud(play, statement);

        var rounds = (Rounds)s with { SetUp = dataset => Call(s, s => s.Setup(dataset)),
            Next = question => Call(s, s => s.GetQuestions(question)) };
        return [.. Stage.Play(rounds, mascot, splits, finds, explains), speech.Object.Parent!, asked.Object];
    });

    /// <summary>Lets a sheep jump up behind the right bale.</summary>
    static IEnumerable<ClipKeys> LetsASheepUp(Moving bale)
    {
        var sheep = bale.Body.Hides(Art.Of("letter-sheep-happy#!label", 170).Beside(0, 6), isBehind: true);
        var hidden = sheep.LocalPosition;
        return
        [
            new ScaleKeys(sheep, (0, 0), (0.01f, 1)), .. Motions.Hop(bale),
            new PositionKeys(sheep, (0, hidden), (0.25f, Up(120)), (0.45f, Up(98)), (0.65f, Up(118)), (0.85f, Up(98))),
        ];

        Vector3 Up(float pixels) => hidden + new Vector3(0, pixels / Stage.PixelsPerUnit, 0);
    }
}
