using NV.Activities.AventurasDeVocabulario;

namespace NV.Baker.Spanish;

static class AventurasDeVocabularioScene
{
    const string Skill = "Vocabulario";

    /// <summary>The words of each dataset: four of a kind, with the rule about it and examples.</summary>
    static readonly (string Words, string Title, string Rule, string[] Examples)[] _sets =
    [
        ("abundante urgente húmedo asombroso", "Los adjetivos", "Dicen cómo es algo.",
            ["un pasto húmedo", "un mensaje urgente", "un truco asombroso"]),
        ("depredador moraleja organismo narrador", "Los sustantivos", "Nombran personas, animales, cosas y lugares.",
            ["el narrador del cuento", "un depredador del mar", "la moraleja del cuento"]),
        ("recuperar describir evitar negociar", "Los verbos", "Dicen lo que alguien hace.",
            ["recuperar una mochila", "describir un dibujo", "evitar un golpe"]),
        ("árido evidente escaso honesto", "Los adjetivos", "Cambian con el sustantivo.",
            ["una tierra árida", "unas lluvias escasas", "unos amigos honestos"]),
    ];

    /// <summary>
    /// The student lets a goat leap to the ledge with the meaning of a word, and finds a rule about such words on the summit.
    /// </summary>
    [Recipe("3-5", Trains.Vocabulary)]
    static Activity AventurasDeVocabulario() => Stage.Activity<AventurasDeVocabulario>(s =>
    {
        var play = s._gameplayFSM;
        var (picture, word, rule, title) = (new Sketch(), s.Text(q => q.VocabWord), play.Text("Rule"), play.Text("Title"));
        var ledges = picture.Answers("answer", Motions.Becomes("cliff-ledge-bloom"))
            .Bring(picture.Thing("goat", right: Motions.Becomes("mountain-goat-leaping")),
                to: () => Dragging.Target(160, 150).Beside(0, -102),
                seconds: 0.7f);
        var leaps = ledges.Spoken().Ask(s, picture.Mascot.Asks("¿Qué quiere decir …?"), "What does this word mean?",
            es: "¿Qué quiere decir", s.Text(q => q.SkillName), word,
            right: s.Text(q => q.Target), s.Text(q => q.Distractor1), s.Text(q => q.Distractor2), s.Text(q => q.Distractor3)).In(picture)
            .Explained(picture.Mascot, word, _sets.SelectMany(WordsOf).Select(known => (known.Text, known.Sentence)));

        var text = Texts.Passage("", 33, 540, TextAlignment.Center);
        var read = new WordPicture { _word = text.TextComponent };
        text.Object.Add(read);
        var summit = new Sketch("summit");
        var arrived = Prompts.Written(700, 58, 560, 64, 52);
        arrived._word.Bold = true;
        WordPicture[] learned = [.. Enumerable.Range(0, 4).Select(i => Prompts.Written(442 + 172 * i, 588, 148, 56, 34))];
        s._cards = [.. learned.Select((word, i) => Stage.Group("Learned", Paper.Card(160, 64, 18).At(442 + 172 * i, 588), word.Object))];
        var board = Stage.Group("Summit", [Art.Of("background-cliff-top", 720).At(640, 360),
            .. summit.Layers.Select(layer => layer.Thing), text.Object.At(700, 302), arrived.Object,
            .. s._cards]);
        board.IsActive = false;
        play.States = States.Questions((Rounds)s with
        {
            Review =
            [
                new("Summit")
                {
                    new Hide([.. leaps.Things.Except([picture.Mascot.Object])]), new Show(board), Call(s, s => s.Rule, rule),
                    Call(read, r => r.Show(rule)), Call(s, s => s.GetVocabWords()), Call(s, s => s.Title, title),
                    Call(arrived, a => a.Tell(title)),
                    learned.Select((word, i) => Call(word, w => w.Show(play.Text($"VocabWord{i + 1}")))),
                    Call(s, s => s.HideSpareCards()), Then("Read"),
                },
                new("Read") { Call(read, r => r.Say()), Then("End") },
            ],
        }, picture.Mascot, [leaps]);
        return leaps.Things.Prepend(board);
    }, Questions());

    static Questionnaire Questions() => Questionnaire.OfDatasets(_sets.Select(set =>
    {
        var words = WordsOf(set);
        return words.Select((word, i) => new AventurasDeVocabularioQuestionData
        {
            SkillName = Skill, VocabWord = word.Text, Target = word.Meaning, Distractor1 = word.WrongMeanings[0],
            Distractor2 = word.WrongMeanings[1],
            Distractor3 = words[(i + 1) % words.Length].WrongMeanings[0], ResultScreenTitle = "¡Arriba!", GrammarRuleTitle = set.Title,
            GrammarRuleDescription = set.Rule, GrammarExample1 = set.Examples[0], GrammarExample2 = set.Examples[1],
            GrammarExample3 = set.Examples[2],
        }).ToArray();
    })).With(_sets.SelectMany(WordsOf).Select(word => word.Sentence));

    static VocabularyWord[] WordsOf((string Words, string Title, string Rule, string[] Examples) set) =>
        [.. set.Words.Split(' ').Select(VocabularyWord.InSpanish)];
}
