namespace NV.Baker.English;

static class SyllableSplitScene
{
    const string SplitSkill = "Splitting Syllables", FindSkill = "Words in Sentences";

    static readonly SyllableSplitQuestion[][] _datasets =
        [.. Table.Beside("questions").Datasets().Select(questions => questions.Select(Read).ToArray())];

    /// <summary>What is heard of a question, by the name of its clip.</summary>
    static readonly Dictionary<string, Func<SyllableSplitQuestion, string>> _spoken = new()
    {
        ["target"] = question => question.TargetWord, ["distractor1-"] = question => question.Distractor1,
        ["distractor2-"] = question => question.Distractor2, ["sentence1-"] = question => question.TargetSentence1,
        ["sentence2-"] = question => question.TargetSentence2,
    };

    /// <summary>
    /// The child drags a bar between the two syllables of a word, then finds the word that belongs in a sentence, and learns to read long
    /// words part by part.
    /// </summary>
    [Recipe("2-3", Trains.Words)]
    static Activity SyllableSplit()
    {
        var play = new StateMachine("Gameplay");
        var misses = play.Int("Misses");
        Var<string> word = play.Text("Word"), first = play.Text("Syllable1"), second = play.Text("Syllable2"), wrong1 = play.Text("Wrong1"),
            wrong2 = play.Text("Wrong2"), splitSkill = play.Text("skillnameSplit"), findSkill = play.Text("skillnameIdentify");
        var place = play.Declare<Vector3>("SplitPoint");
        Var<AudioClip?> clip = play.Declare<AudioClip?>("targetWordAudio"), praise = play.Declare<AudioClip?>("Praise");
        var script = Script(play);

        var picture = new Sketch();
        var mascot = picture.Mascot;
        var speech = mascot.Asks("", BubbleAt.Left)._bubble;
        speech.Object.Parent!.LocalPosition += new Vector3(0, 52 / Stage.PixelsPerUnit, 0); // there is room for the word below it

        // a bridge that opens for a boat; the word as a whole is only seen where that helps, and its parts in the end
        var (bridge, verdict) = (Boards.SplitThings("bridge-plank", 150, 114, "bar-boat", 440, width: 690), Boards.FloatingVerdict());
        (bridge._opening, bridge._hinge) = (9, 45 / Stage.PixelsPerUnit);
        SmartText whole = Word(52, 270), one = Word(44, 120), other = Word(44, 120);
        whole.HighlightColor = Colors.BlueColor;
        var parts = Stage.Group("Parts", Part(one).Beside(-70, 0), Part(other).Beside(70, 0));
        SceneObject load = new("Load") { new Sprite { Size = new(0.7f, 0.7f) } };
        var shown = new Illustration { _picture = load.Get<Sprite>()! };
        load.Add(shown);
        var boat = bridge._splitter.SplitterSprite.Object;
        boat.Add(load.Beside(0, 135));
        boat.Add(verdict.Object.Beside(112, 89));
        var caption = Paper.Card(300, 88, 28, whole.Object, parts).At(640, 206);
        caption.LocalPosition += new Vector3(0, 0, -0.5f); // the mast passes behind it

        var splits = Exercises.Split(play, bridge, verdict, splitSkill, first, second,
            show:
            [
                new Hide(caption, parts), new Show(whole.Object), Call(whole, t => t.UnHighlight(HighlightType.Color)),
                Call(whole, t => t.Text, word), Call(one, t => t.Text, first), Call(other, t => t.Text, second),
                Call(shown, p => p.Show(word)), Call(speech, b => b.Show("Drag the bar between the two syllables.")),
            ],
            ask: Voice.Asks(play, "Drag the bar between the two syllables of", es: "Arrastra la barra entre las dos sílabas de", clip),
            automate: [Call(script, s => s.GetAutomationSplitPoint(misses), place), Call(bridge, b => b.LeadTo(place))]);
        splits.AfterJudge(Call(script, s => s.CorrectSyllables(), play.Bool("IsRight")));
        splits.Helps = [new Show(caption), Call(script, s => s.GiveFeedback(misses))];
        splits.Found = [Call(script, s => s.GetRandomRewardAudio(), praise), Call(mascot, m => m.Say(praise))];
        splits.Tell = [Call(script, s => s.SetCorrectSplit()), Call(bridge, b => b.Part()), Call(verdict, v => v.ShowRight()),
            new Hide(whole.Object), new Show(caption, parts), Call(mascot, m => m.Say(clip))];
        splits.Things = [bridge.Object.At(640, 386), caption];

        // a sentence between the towers, and a boat for each word
        var sentence = Prompts.Sentence(Texts.Fitting(38, 700, 96), Dragging.GapOnLine(190, 52, 0));
        sentence._word.Object.Add(script.SentenceText = new() { HighlightColor = Colors.ReadColor });
        sentence._word.Object.Add(new CuePointHighlighter());
        (script.SplitWordText, script.FullWordText, script.Syllable1Text, script.Syllable2Text) = (bridge._splitter.Get<SmartText>()!,
            whole, one, other);
        var (words, response, gapped) = (picture.Answers("answer", Motions.Rise), play.Int("Response"), play.Text("SentenceWithGap"));
        MachineAction[] showGap = [Call(script, s => s.SentenceWithGap, gapped), Call(sentence, s => s.Show(gapped))];
        var finds = Exercises.Choice(play, words, [findSkill],
            show:
            [
                .. showGap, Call(script, s => s.GetWord(1), wrong1), Call(script, s => s.GetWord(2), wrong2),
                Call(words, w => w.Deal(findSkill, word, wrong1, wrong2, "")), Call(speech, b => b.Show("Which word belongs here?")),
            ],
            ask: Voice.Asks(play, "Which word belongs in the sentence?", es: "¿Qué palabra va en la oración?", words, sentence));
        finds.Name = "Find";
        finds.AfterWrong(new Hide(sentence._gap), Call(script, s => s.SetupSentence(response)),
            Call(script, s => s.ReadSentence(response)));
        finds.Ask = [.. showGap, .. finds.Ask]; // also after a wrong word, but never over the right one
        finds.AfterTell(new Hide(sentence._gap), Call(script, s => s.SetupSentence(0)), Call(script, s => s.ReadSentence(0)));
        finds.Things = [picture["banner"], sentence.Object.At(640, 296).Reads(), words.Object];

        Rounds rounds = new()
        {
            Play = play, Total = play.Int("totalQuestions"), First = 0, AnswersPerQuestion = 2,
            SetUp = dataset => Call(script, s => s.SetupDataset(dataset)), Next = question => Call(script, s => s.SetupQuestion(question)),
            Number = number => Call(script, s => s.NumberOf(number), number),
            CountAnswers = answers => new Set(answers, play.Int("totalProgressDots")),
        };
        var activity = new Activity("SyllableSplit", datasets: $"1-{_datasets.Length}", skills: $"{SplitSkill}, {FindSkill}")
        {
            Art.Background(picture.Place), script, play, picture["towers"], Stage.Play(rounds, mascot, splits, finds),
            speech.Object.Parent!,
        };
        activity.Questions = Questionnaire.OfList(_datasets.Select((questions, i) => new SplitDataset
        {
            Dataset = i + 1, QuestionInfos = [.. questions.Select(question => new SplitQuestion(question))],
        }), under: "DatasetInfos").Silently().With(_datasets.SelectMany(questions => questions)
            .Select(question => GappedSentence.Of(question.TargetSentence1, question.TargetSentence2)));
        activity.Add(_datasets.Select(Voices));
        return activity.HelpsIn(SpokenLanguage.Spanish, (script.RewardAudios[0]!, "¡Muy bien!"), (script.RewardAudios[1]!, "¡Eso es!"),
            (script.Feedback1Audios[0]!, "Cada sílaba tiene el sonido de una vocal. Mira las vocales."),
            (script.Feedback2Audios[0]!, "Lee solo la primera parte. Está en azul."),
            (script.Feedback3Audios[0]!, "Ahora lee la segunda parte."));
    }

    static SyllableSplitQuestion Read(TableRow row)
    {
        var (parts, sentence) = (row["Syllables"].Split('-'), row["Sentence"].Split('…', StringSplitOptions.TrimEntries));
        return new()
        {
            SkillNameSplit = SplitSkill, SkillNameIdentify = FindSkill, TargetWord = string.Concat(parts), Syllable1 = parts[0],
            Syllable2 = parts[1], Distractor1 = row["Wrong1"], Distractor2 = row["Wrong2"], HighlightLetters1 = row["Vowels"],
            HighlightLetters2 = string.Join(',', Enumerable.Range(0, parts[0].Length)),
            HighlightLetters3 = string.Join(',', Enumerable.Range(parts[0].Length, parts[1].Length)), TargetSentence1 = sentence[0],
            TargetSentence2 = sentence[1],
        };
    }

    /// <summary>Makes the clips of a dataset, which have the same names in each.</summary>
    static ContentBundle Voices(SyllableSplitQuestion[] questions, int index)
    {
        var voices = new ContentBundle($"{index + 1}");
        foreach (var (i, question) in questions.Index())
            foreach (var (clip, textOf) in _spoken)
                if (textOf(question).Any(char.IsLetter)) voices.AddVoice($"{clip}{i + 1}", textOf(question), SpokenLanguage.English);
        return voices;
    }

    static SyllableSplit Script(StateMachine play)
    {
        return new()
        {
            _fsm = play, Json = "questions", RewardAudios = [Voice.Say("Great!"), Voice.Say("You got it!")],
            TargetWordAudios = Clips("target"), Distractor1Audios = Clips("distractor1-"), Distractor2Audios = Clips("distractor2-"),
            Sentence1Audios = Clips("sentence1-"), Sentence2Audios = Clips("sentence2-"),
            TargetWordCuepoints = Cues("target"), Distractor1Cuepoints = Cues("distractor1-"), Distractor2Cuepoints = Cues("distractor2-"),
            Sentence1Cuepoints = Cues("sentence1-"), Sentence2Cuepoints = Cues("sentence2-"),
            Feedback1Audios = Always("Every syllable has a vowel sound. Look at the vowels."),
            Feedback2Audios = Always("Read the first part by itself. It is blue."),
            Feedback3Audios = Always("Now read the second part."),
        };

        static List<AudioClip?> Clips(string clip) => [.. Names(clip).Select(name => name == "" ? null : (AudioClip)name)];
        static List<TextAsset?> Cues(string clip) => [.. Names(clip).Select(name => name == "" ? null : (TextAsset)(name + ".json"))];
        static List<AudioClip?> Always(string text) => [.. Enumerable.Repeat(Voice.Say(text), _datasets[0].Length)];

        // a sentence may end with its word
        static IEnumerable<string> Names(string clip) => _datasets[0].Select((_, i) =>
            _datasets.Any(questions => _spoken[clip](questions[i]).Any(char.IsLetter)) ? $"{clip}{i + 1}" : "");
    }

    /// <summary>Makes the text for a word. A long one becomes smaller.</summary>
    static SmartText Word(float size, float width)
    {
        var word = Texts.Fitting(size, width);
        word.Add(new SmartText());
        return word.Get<SmartText>()!;
    }

    static SceneObject Part(SmartText text) => Stage.Group("Part", Paper.Panel(132, 60, 16, "#FFE9AE"), text.Object);

    // The form in which the script reads them.

    sealed class SplitDataset
    {
        public int Dataset;
        public SplitQuestion[] QuestionInfos = [];
    }

    sealed class SplitQuestion(SyllableSplitQuestion question)
    {
        public SplitItem[] QuestionItems = [.. typeof(SyllableSplitQuestion).GetFields()
            .Select(field => new SplitItem { Description = field.Name, Text = (string)field.GetValue(question)! })];
    }

    sealed class SplitItem
    {
        public string Description = "", Text = "";
    }
}
