namespace NV.Baker.English;

static class WordAlertScene
{
    /// <summary>Students meet two words on a glass board, and uncover what kind of word each is and what it means.</summary>
    [Recipe("9-12", Trains.Vocabulary)]
    static Activity WordAlert() => Stage.Activity<WordAlert>("study", questions: Questions(), play: s =>
    {
        var (play, guide, question) = (s._gameplayFSM, Cast.Guide(), s._gameplayFSM.Int("Question", 1));
        var (first, second) = (new Column(play, 1, 404), new Column(play, 2, 876));
        play.States = States.OneAfterTheOther(Rounds.OverAll(s) with { Next = null, AreMixed = false }, guide, isTest: false,
            [new("Cover") { new Hide([.. second.Things]), Then("Next") }], (_, _) =>
        [
            new("Deal") { new If(question, "==", 1, "First", "Second"), On("First", "Word 1"), On("Second", "Word 2") },
            .. first.Meet(play), .. second.Meet(play),
            new("Praise")
            {
                Call(guide, g => g.Feel(MascotMood.Happy)), new SetProgress { Value = ProgressState.Correct }, new Delay(0.8f),
                Then("Following"),
            },
        ]);
        return [Art.Of("glass-board", 560).At(640, 292), guide.Object, guide.Asks("Tap the cards.").Object,
            Paper.Panel(320, 86, 43, Colors.BlueTint).At(876, 200), Texts.Of("?", 54, Colors.BlueColor).At(876, 200), .. first.Things,
            .. second.Things];
    });

    /// <summary>A word with the cards that tell about it.</summary>
    sealed class Column
    {
        const float Width = 430;

        readonly ListeningBoard _cards = Boards.Phrases<ListeningBoard>(2, Width, 100, hasLines: true, between: 24);
        readonly WordPicture _word;
        readonly Var<string> _text, _meaning, _part;
        readonly Var<string[]> _told;
        readonly int _number;

        public Column(StateMachine play, int number, float x)
        {
            _number = number;
            (_text, _meaning, _part) = (play.Text($"target{number}"), play.Text($"target{number}_def"),
                play.Text($"target{number}_speech"));
            _told = play.Declare<string[]>($"Told {number}", []);
            _word = Prompts.Written(x, 200, 300, 76, 46);
            _word._word.Color = Color.White;
            _cards.Object.At(x, 394);
            foreach (var card in _cards._cards)
            {
                card._secret = card._word;
                var covered = Texts.Of("?", 54, Colors.BlueColor);
                card.Object.Child("Face")!.Add(covered);
                covered.Index = 1; // the frame of what has been heard covers it
            }
            Things =
            [
                Paper.Panel(320, 86, 43, Colors.BlueColor).At(x, 200), _word.Object, Paper.Panel(6, 60, 3, Colors.BlueColor).At(x, 262),
                _cards.Object,
            ];
        }

        public SceneObject[] Things { get; }

        public State[] Meet(StateMachine play) =>
        [
            new($"Word {_number}")
            {
                new Show([.. Things]), Call(_word, w => w.Show(_text)), new Gather(_told, _part, _meaning),
                Call(_cards, c => c.LayOutAll(_told)), Then($"Name {_number}"),
            },
            new($"Name {_number}") { Call(_word, w => w.Say()), Then($"Invite {_number}") },
            new($"Invite {_number}")
            {
                Voice.SayOnce(play, "Tap the cards to learn about this word.", es: "Toca las tarjetas para conocer esta palabra.",
                    isAwaited: false),
                Then($"Hear word {_number}"),
            },
            .. States.HearAll(play, _cards, $"word {_number}", "Praise"),
        ];
    }

    /// <summary>The words: two of different kinds in each dataset.</summary>
    static Questionnaire Questions()
    {
        const int LongestWord = 13, LongestMeaning = 50, Each = 5;
        return Questionnaire.OfDatasets(VocabularyWord.English
            .Where(word => word.Grade is "9-10" or "11-12" && word.Text.Length <= LongestWord
                && word.Meaning.Length <= LongestMeaning).GroupBy(word => (word.Addition, word.Grade))
            .SelectMany(words => words.Where(word => word.Part == "verb").Zip(words.Where(word => word.Part != "verb").InChanceOrder())
                .Take(Each))
            .Select(pair => new[] { pair.First, pair.Second }.Select(word => new WordAlert.WordAlertData
                { Word = word.Text, Definition = word.Meaning, PartOfSpeech = word.Part }).ToArray()));
    }
}
