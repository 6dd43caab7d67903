namespace NV.Baker.English;

static class MonsterBlendScene
{
    const string Skill = "Blending";
    const int Questions = 5, MostSounds = 4;

    /// <summary>The rocks before a monster say the sounds of a word, and the child taps its picture: it learns to join sounds.</summary>
    [Recipe("K-1", Trains.Sounds)]
    static Activity MonsterBlend()
    {
        var play = new StateMachine("Gameplay");
        var script = new MonsterBlend { Json = "questions", _gameplayFsm = play };
        var question = play.Int("Question");
        var group = play.Thing("Rocks");
        Var<string[]> sounds = play.Declare<string[]>("Sounds", []), words = play.Declare<string[]>("Words", []);
        var word = play.Text("Word");
        var groups = Enumerable.Range(1, Questions).Select(number => Rocks(play, number)).ToArray();
        var all = play.Declare<SceneObject?[]>("Groups", [.. groups]);
        var picture = new Sketch();
        var monster = picture.Puppet("monster");
        var body = monster.Part("!baton").GetBelow<Sprite>()!;
        var baton = monster.Part("baton", 250, 130);
        var parts = new SingingRocks
        {
            _calm = "singing-rock", _singing = "singing-rock-singing",
            _baton = baton.Does(("beat", [new AngleKeys(baton, (0, 0), (0.1f, -28), (0.3f, 8), (0.4f, 0))])),
        };
        var pictures = picture.Answers("answer", Motions.Becomes("picture-stone-light"), shows: Shows.Picture).Standing();
        var mascot = picture.Mascot.With(monster.Object.Does(("right", [new PictureKeys(body, (0, "moss-monster-happy#!baton"))])));
        var rounds = new Rounds
        {
            Play = play, First = 0, Total = play.Int("Questions"), SetUp = dataset => Call(script, s => s.Setup(dataset)),
            CountQuestions = count => Call(script, s => s.QuestionsInAll, count), Prepare = [Call(script, s => s.MakeRoom(all), all)],
            Number = number => Call(script, s => s.NumberOf(number), number),
        };
        var game = Stage.Blend(rounds, mascot, mascot.Asks("Which word do the rocks say?", BubbleAt.Above, 208, above: 82), parts, pictures,
            "Listen to the rocks. Which word do they say?", "Escucha las rocas. ¿Qué palabra dicen?", Skill, group,
            place: () =>
            [
                Call(script, s => s.SetRockAndTextPosition()), Call(script, s => s.Show(all, question), group),
                Call(script, s => s.GetPhonemes(question), sounds), Call(parts, p => p.Write(group!, sounds)),
            ],
            deal:
            [
                Call(script, s => s.GetQuestionData(question), words), new Pick(words, 0, word),
                Call(pictures, p => p.DealAll(Skill, word, words)),
            ],
            tell: [], picture: picture);
        return Stage.Activity(picture.Place, script, play, Data(), [.. groups, .. game], skills: Skill);
    }

    /// <summary>The rocks of one question, each with its text.</summary>
    static SceneObject Rocks(StateMachine play, int question)
    {
        var group = Stage.Group($"Question {question}").At(705, 534);
        foreach (var slot in (string[])["Ones", "Twos", "Threes", "Fours"])
        {
            var (rock, text) = (Art.Of("singing-rock", 140), Texts.Passage("", 44, alignment: TextAlignment.Center).Object);
            rock.IsActive = false;
            group.Add(rock);
            var phoneme = Stage.Group("Phoneme", text.Beside(0, 24));
            phoneme.Add(new BoxCollider(1.1f, 0.95f));
            phoneme.Add(new Clickable());
            phoneme.IsActive = false; // until something is written there
            group.Add(phoneme);
            Add("Rock" + slot, rock);
            Add("Phoneme" + slot, phoneme);
        }
        return group;

        void Add(string name, SceneObject thing)
        {
            var list = play.Declare<SceneObject[]>(name, []);
            list.Value = [.. list.Value, thing];
        }
    }

    static Questionnaire Data() => Questionnaire.OfRecords(PictureWord.English
        .Where(word => word is { Grade: "K", IsSpelledAsHeard: true, Sounds.Length: >= 2 and <= MostSounds }).InChanceOrder("monster")
        .Chunk(Questions).Where(set => set.Length == Questions).Take(5).Select(set => new MonsterBlendData
        {
            Questions = [.. set.Select((word, i) => (word, i, others: word.Unlike(2)))
                .Select(dealt => new QuestionData
                {
                    QuestionNumber = $"{dealt.i + 1}", PhonemeTexts = [.. dealt.word.Sounds.Select(sound => sound.Letters)],
                    TargetText = dealt.word.Text, Distractor1Text = dealt.others[0], Distractor2Text = dealt.others[1],
                })],
        }));
}
