namespace NV.Baker.English;

static class WordMazeScene
{
    const int Each = 4;

    /// <summary>The two phases that each question has for its script.</summary>
    const int WordAlone = 1, WordInSentence = 2;

    static readonly VocabularyWord[] _words = [.. VocabularyWord.English.Where(word => word.Grade is "2" or "3")];

    /// <summary>
    /// The child opens the gate with the word that it hears, then the one whose word a sentence lacks, and learns what words mean by what
    /// stands around them.
    /// </summary>
    [Recipe("2-3", Trains.Games)]
    static Activity WordMaze()
    {
        var play = new StateMachine("Gameplay");
        Var<string> word = play.Text("Word"), gapped = play.Text("GappedSentence");
        Var<int> question = play.Int("Question");
        var picture = new Sketch();
        var (heard, sentence) = (picture.Mascot.Asks("Which word do you hear?"), picture.Mascot.Tells(150));
        var gates = picture.Answers("answer", Motions.Becomes("hedge-gate-open"))
            .Bring(picture.Thing("fox", right: Motions.Becomes("fox-happy").And(Motions.Hop)),
                to: () => Dragging.Target(200, 90).Beside(0, 124), // it hops without covering the word
                seconds: 0.8f);
        gates.Writable();
        foreach (var gate in gates._cards) gate._keepsName = true;
        var words = sentence._bubble!._words;
        words.Object.Add(new SmartText());
        var script = new WordMaze
        {
            _json = "questions", _words = [.. gates._cards.Select(gate => gate._word.Get<SmartText>()!)],
            _sentence = words.Get<SmartText>()!,
            _sentenceSpriteBG = sentence._bubble._paper, _normalBG = sentence._bubble._low, _tallBG = sentence._bubble._high,
        };
        var rounds = new Rounds
        {
            Play = play, First = 0, Total = play.Int("TotalQuestions"), SetUp = dataset => Call(script, s => s.Setup(dataset)),
            Number = number => Call(script, s => s.NumberOf(number), number),
            AnswersPerQuestion = 2, CountAnswers = answers => Call(script, s => s.AnswersInAll, answers),
            AreMixed = true, AreRepeated = true,
        };
        return Stage.Activity(picture.Place, script, play, Questions(), Stage.Play(rounds, picture.Mascot,
            gates.Ask(rounds, heard, "Open the gate with the word", es: "Abre la puerta con la palabra", "", word,
                    Call(script, s => s.SetupQuestion(question, WordAlone)), Call(script, s => s.TargetWord, word),
                    Call(gates, g => g.DealMarked()))
                .In(picture).CountsAsMarked(play),
            gates.Ask(rounds, sentence, "Which word fits?", es: "¿Qué palabra va aquí?", "", gapped,
                    Call(script, s => s.SetupQuestion(question, WordInSentence)), Call(script, s => s.SaidSentence, gapped),
                    Call(script, s => s.TargetWord, word), Call(gates, g => g.DealMarked()))
                .In(picture).Fills(sentence, word).CountsAsMarked(play)));
    }

    /// <summary>
    /// The questions. One of the wrong words is the right one of another question, so that nobody finds it by having seen it before. It is
    /// another part of speech, and so surely doesn't fit.
    /// </summary>
    static Questionnaire Questions() => Questionnaire.OfRecords(_words.InGrades(word => word.Grade, Each).Select(set =>
        new WordMaze.WordMazeData
        {
            QuestionDatas = [.. set.Select((word, i) => new WordMaze.WordMazeQuestion
            {
                QuestionNumber = i + 1, TargetWord = word.Text, SkillName = "Vocabulary", DistractorOne = word.Wrong[0],
                DistractorTwo = word.Beside(set.FirstOrDefault(other => other.Part != word.Part)?.Text ?? word.Wrong[1])[0],
                TargetSentenceText = word.Gapped.Replace("…", word.Text),
            })],
        })).With(_words.Select(word => word.Gapped));
}
