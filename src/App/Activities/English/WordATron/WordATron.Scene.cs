namespace NV.Baker.English;

static class WordATronScene
{
    const int MostRounds = 6;

    /// <summary>
    /// A machine says what a word means. The child loads it with the sentence that the word fits, and then with two things
    /// that match.
    /// </summary>
    [Recipe("2-5", Trains.Vocabulary)]
    static Activity WordATron()
    {
        var play = new StateMachine("Gameplay");
        var script = new WordATron
        {
            _jsonTextAsset = "questions", _fsmToLoadVariablesInto = play, _numberOfRoundsVariableName = "Rounds",
            _targetWordVariableName = "Words", _definitionVariableName = "Definitions", _correctSentenceVariableName = "Right sentences",
            _incorrectSentenceVariableName = "Wrong sentences", _matchingCorrect1VariableName = "Right 1",
            _matchingCorrect2VariableName = "Right 2",
            _matchingDistractor1VariableName = "Wrong 1", _matchingDistractor2VariableName = "Wrong 2", _targetTypeVariableName = "Types",
            _definitionIllustrationVariableName = "Illustrations", _targetIllustrationAltTextVariableName = "Told",
            _correct1AltTextVariableName = "Told of right 1",
            _correct2AltTextVariableName = "Told of right 2", _distractor1AltTextVariableName = "Told of wrong 1",
            _distractor2AltTextVariableName = "Told of wrong 2", _usesDefinitionGraphicVariableName = "Have pictures",
            _usesMatchingGraphicVariableName = "Match pictures",
        };
        foreach (var list in (string[])["Types", "Told", "Told of right 1", "Told of right 2", "Told of wrong 1", "Told of wrong 2"])
            play.Declare(list, Texts());
        play.Declare("Have pictures", new bool[MostRounds]);
        Var<bool[]> matchPictures = play.Declare("Match pictures", new bool[MostRounds]);
        var (round, picks) = (play.Int("Question"), new List<MachineAction>());
        Var<string> word = Of("Words"), meaning = Of("Definitions"), right1 = Of("Right 1"), right2 = Of("Right 2"),
            rightSentence = Of("Right sentences"), wrongSentence = Of("Wrong sentences"), kind = Of("Types"),
            illustrated = Of("Illustrations"), seen = Of("Told");

        Sketch meets = new("meaning"), sentences = new("sentence"), pairs = new("match");
        Animator[] wheels =
            [Art.Scenery("wind-park#blades1", 36, 196, Motions.Spin), Art.Scenery("wind-park#blades2", 1236, 170, Motions.Spin)];
        var (mascot, machine, screen) = (meets.Mascot.With(wheels), meets.Thing("machine", right: Motions.Becomes("word-tron-on")),
            meets.Thing("screen"));
        var loaded = pairs.Thing("machine", right: Motions.Becomes("word-tron-on"));
        var rounds = new Rounds
        {
            Play = play, First = 0, Total = play.Int("Rounds"), AnswersPerQuestion = 2,
            SetUp = dataset => Call(script, s => s.LoadDatasetData(dataset)),
            Number = number => Call(script, s => s.NumberOf(number), number),
            CountAnswers = answers => Call(script, s => s.AnswersInAll, answers),
        };
        var fits = sentences.Answers("answer", Motions.Becomes("sentence-battery-full")).Spoken()
            .Ask(rounds, mascot.Asks("Which one fits?", BubbleAt.Above, 240, above: 80), "Which sentence does it fit?",
                es: "¿En qué oración va?", word, word,
                right: rightSentence, wrongSentence)
            .In(machine.Of(word), machine.JoinsIn());
        var matches = pairs.Answers("answer", Motions.Becomes("picture-battery-full"), shows: Shows.Picture)
            .GoTo([pairs.PlaceOn("machine", 508, 451), pairs.PlaceOn("machine", 692, 451)])
            .Ask(rounds, mascot.Asks("Put in two that match.", BubbleAt.Above, 240, above: 80), "Put in two that match",
                es: "Pon dos que vayan con", word, word,
                [right1, right2], [Of("Wrong 1"), Of("Wrong 2")])
            .In(loaded.Of(word), loaded.JoinsIn());
        var (board, havePictures) = (matches.Answers!.Get<ChoiceBoard>()!, play.Bool("Matches pictures"));
        foreach (var thing in (string[])["right 1", "right 2", "wrong 1", "wrong 2"])
        {
            Var<string> shown = play.Text($"Present {char.ToUpperInvariant(thing[0])}{thing[1..]}"), told = Of("Told of " + thing);
            matches.AfterShow(Call(board, b => b.Describe(shown, told)));
        }
        matches.BeforeShow(new Pick(matchPictures, round, havePictures), Call(board, b => b.ShowPictures(havePictures)));
        fits.Before =
        [
            [.. picks, new Hide([.. fits.Things]), new Show(machine.Object, screen.Object), machine.Of(word).Show!,
                screen.Of(meaning).Show!],
            [Call(machine, m => m.Say())], [Call(screen, s => s.Say()), new Delay(0.6f)],
        ];
        var (illustration, kindOfWord) = (VocrabIslandScene.Help(1010, 306, 164), Kind());
        fits.Before[0] = [.. fits.Before[0], Call(illustration, i => i.Hide()), Call(illustration, i => i.Describe(seen)),
            new Show(kindOfWord.Object), Call(kindOfWord, k => k.Show(kind))];
        fits.Before[2] = [Call(illustration, i => i.Show("picture", illustrated)), .. fits.Before[2]];
        fits.BeforeShow(new Hide(kindOfWord.Object), Call(illustration, i => i.Hide()));
        var batteries = fits.Answers!.Get<ChoiceBoard>()!;
        fits.BeforeShow(new Hide(screen.Object));
        foreach (var sentence in (Var<string>[])[rightSentence, wrongSentence])
        {
            var said = play.Text("Said for " + sentence.Name);
            fits.BeforeShow(Call(script, s => s.GetScreenReaderCorrectIncorrectSentence(sentence), said),
                Call(batteries, b => b.Describe(sentence, said)));
        }
        fits.AfterTell(Call(batteries, b => b.Fill(word)));
        var questions = Questions();
        var activity = Stage.Activity(meets.Place, script, play, questions,
            [.. wheels.Select(wheel => wheel.Object), screen.Object, illustration.Object, kindOfWord.Object,
                .. Stage.Play(rounds, mascot, fits, matches)]).WithWordsAsSkills();
        activity.SkillsIn = dataset => questions.TextsIn(dataset, field => field == "TargetWord");
        return activity;

        Var<string> Of(string list)
        {
            var one = play.Text("Present " + list);
            picks.Add(new Pick(play.Declare(list, Texts()), round, one));
            return one;
        }

        static string[] Texts() => [.. Enumerable.Repeat("", MostRounds)];
    }

    /// <summary>Tells beside the word whether it is a noun or something else.</summary>
    static WordPicture Kind()
    {
        var word = Texts.Fitting(32, 130, 44, Colors.SoftInk);
        var kind = new WordPicture { _word = word.Get<Label>()!, _isSilent = true };
        var paper = Paper.Panel(160, 56, 20);
        paper.Add(word);
        paper.At(882, 126).Add(kind);
        paper.IsActive = false;
        return kind;
    }

    static Questionnaire Questions() => Questionnaire.OfDatasets(Table.Beside("words").Datasets().Select(words => words.Select(row =>
    {
        var word = VocabularyWord.InEnglish(row["Word"]);
        return new WordATron.wordatronQuestionData
        {
            TargetType = word.Part, TargetWord = word.Text,
            DefinitionIllustrationFilename = Words.Picture(word.Text, SpokenLanguage.English) == null ? "" : word.Text,
            Definition = word.Meaning, CorrectSentence = SentenceOf(word.Text),
            IncorrectSentence = SentenceWithout(row["Misfit"], word.Text), Correct1 = row["Right1"], Correct2 = row["Right2"],
            Distracter1 = row["Wrong1"], Distracter2 = row["Wrong2"],
            Correct1AudioFilename = Words.Picture(row["Right1"], SpokenLanguage.English) == null ? row["Right1"] : "n/a",
        };
    }).ToArray()), first: 0).With(Table.Beside("words").Select(row => SentenceOf(row["Word"]).Replace("…", row["Word"])));

    static string SentenceWithout(string misfit, string word)
    {
        VocabularyWord.InEnglish(misfit).Beside(word);
        return SentenceOf(misfit);
    }

    /// <summary>The sentence for a word. The table has one where that of the vocabulary is too long for a battery.</summary>
    static string SentenceOf(string word) => Table.Beside("words").FirstOrDefault(row => row["Word"] == word) is { } row
        && row["Sentence"] != ""
        ? row["Sentence"] : VocabularyWord.InEnglish(word).Gapped;
}
