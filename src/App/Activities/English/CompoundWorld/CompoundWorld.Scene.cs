using NV.Activities.CompoundWorld;

namespace NV.Baker.English;

static class CompoundWorldScene
{
    /// <summary>
    /// The child parts a flock of sheep between the two words of a compound word, finds the word in a sentence and says what it means, and learns
    /// how long words are built from short ones.
    /// </summary>
    [Recipe("2-3", Trains.Words)]
    static Activity CompoundWorld() => Stage.Activity<CompoundWorld>("pasture", s =>
    {
        var play = s._gameplayFSM;
        Var<string> word = s.Text(q => q.TargetWord), first = s.Text(q => q.TargetBaseWord1), second = s.Text(q => q.TargetBaseWord2),
            meaning = s.Text(q => q.CorrectAnswer), text = s.Text(q => q.TargetSentence), question = s.Text(q => q.QuestionForm),
            statement = s.Text(q => q.TargetWordIs), wrong1 = play.Text("Distractor1"), wrong2 = play.Text("Distractor2"),
            clicked = play.Text("ClickedWord");
        Var<string>[] skills = [s.Text(q => q.SkillName1), s.Text(q => q.SkillName2), s.Text(q => q.SkillName3)];
        var occurrence = play.Int("ClickedOccurrence");
        var isSecond = play.Bool("IsSecondAttempt");
        var words = play.Declare<string[]>("SentenceWords", []);
        var clip = play.Declare<AudioClip?>("WordClip");

        var mascot = Stage.LiveMascot();
        var (speech, picture, asked) = (Stage.Speech(), Stage.PicturePanel(304), Stage.Heard());
        var (flock, meanings, verdict) = (Stage.SplitThings("letter-sheep", 153, 119, "pasture-bar", 310), Stage.Phrases(3, 560, 72), Stage.FloatingVerdict());
        var board = Stage.Thing("picture-board", 293, 963, 306, Shows.Picture);
        SmartText sentence = Stage.Passage("", 50, 540, TextAlignment.Center, isClickable: true),
            begins = Stage.Passage("", 36, 560, TextAlignment.Center);
        SceneObject find = sentence.Object.Beside(160, 0),
            explain = Stage.Group("Explain", begins.Object.Beside(0, -128), meanings.Object.Beside(0, 30)).Beside(160, 0);
        sentence.Object.Add(new CuePointHighlighter());
        var card = Stage.JudgedCard(960, 352, picture.Object.Beside(-304, 0), find, explain);
        (s._sentenceText, s._targetWordToSplitText) = (sentence, flock._splitter.Get<SmartText>()!);

        var splits = Stage.Split(play, flock, verdict, skills[0], first, second,
            show:
            [
                new Set(isSecond, false), Call(board, b => b.Show(word)),
                Call(flock._splitter, w => w.ChangeWord(word)), Call(speech, b => b.Show("Drag the bar between the two words.")),
            ],
            ask: [Call(board, b => b.Clip, clip), .. Stage.Asks(play, "Drag the bar between the two words of",
                es: "Arrastra la barra entre las dos palabras de", clip)],
            automate: Call(s, s => s.SetAutomationDragPoints(first, isSecond)));
        splits.Wrong = [.. splits.Wrong, new Set(isSecond, true)];

        var finds = new Exercise(skills[1])
        {
            Name = "Find",
            Show =
            [
                Call(card, c => c.Forget()), Call(picture, p => p.Show(word)), Call(sentence, t => t.SetText(text, true)),
                Call(speech, b => b.Show("Tap the word in the sentence.")),
            ],
            Ask = Stage.Asks(play, "Now look at the sentence. Tap the word", es: "Ahora mira la oración. Toca la palabra", clip),
            Answer = [new WaitForWordClick { Sentence = sentence.Object, CorrectWord = word, StoreClickedWord = clicked,
                StoreClickedOccurance = occurrence }],
            Judge = [Call(s, s => s.IsTarget(clicked, occurrence), play.Bool("IsRight")), Call(s, s => s.SentenceWords, words),
                .. Stage.Record(clicked, words, word)],
            Wrong = [Call(sentence, t => t.MarkWord(clicked, occurrence, Stage.CoralTint, 0)), Call(card, c => c.ShowWrong())],
            Tell = [Call(sentence, t => t.HighlightWord(word, 0, false, Stage.LeafText, 0, false)), Call(card, c => c.ShowRight()),
                Call(mascot, m => m.Say(text))],
        };

        var explains = Stage.Choice(play, meanings, [skills[2]],
            show:
            [
                Call(card, c => c.Forget()), Call(begins, t => t.SetText(statement, true)),
                Call(speech, b => b.Show(question)), Call(asked, a => a.Show(question)),
                Call(meanings, m => m.Deal(skills[2], meaning, wrong1, wrong2, "")),
            ],
            ask: Stage.Asks(play, "Choose what the word means.", es: "Elige lo que significa la palabra.", meanings, asked));
        explains.Name = "Explain";

        card.Object.At(640, 364).Scaled(0.93f);
        flock.Object.At(640, 480);
        verdict.Object.At(640, 330);
        var rounds = (Rounds)s with { SetUp = dataset => Call(s, s => s.Setup(dataset)), Next = question => Call(s, s => s.GetQuestions(question)) };
        (splits.Parts, finds.Parts, explains.Parts) = ([board.Object, flock.Object, verdict.Object], [card.Object, find], [card.Object, explain]);
        return [speech.Object, asked.Object, .. Stage.Play(rounds, mascot, splits, finds, explains)];
    });
}
