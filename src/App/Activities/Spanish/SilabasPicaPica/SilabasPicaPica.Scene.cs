using NV.Activities.SilabasPicaPica;

namespace NV.Baker.Spanish;

static class SilabasPicaPicaScene
{
    const string Skill = "Completar palabras";

    static readonly string[] _colors = ["blue", "sun", "grape", "leaf"];

    /// <summary>
    /// The child completes words with balloons, which burst into confetti: first a syllable is missing, then two letters. It learns to
    /// hear
    /// what a word is made of.
    /// </summary>
    [Recipe("1-2", Trains.Letters)]
    static Activity SilabasPicaPica()
    {
        StateMachine play = new("Part one"), second = new("Part two");
        var script = new SilabasPicaPica { _json = "questions", _partOneFsm = play, _partTwoFsm = second };
        foreach (var number in (string[])["QuestionNumber", "TotalQuestions", "TargetSyllableLength", "TargetSyllableStartIndex"])
            play.Int(number);
        foreach (var number in (string[])["QuestionNumber", "TotalQuestions", "TotalQuestionIndex", "TotalQuestionNumberBetweenBothParts"])
            second.Int(number);
        foreach (var text in (string[])["TargetWord", "TargetWithBlanks", "TargetSyllable", "Distractor1", "Distractor2"]) play.Text(text);
        foreach (var text in (string[])["TargetLetter1", "TargetLetter2", "Distractor1", "Distractor2", "Distractor3", "Distractor4",
            "TargetWithBlanks"]) second.Text(text);

        var (asks, picture) = (Paper.Speech("¿Qué falta en la palabra?").Object, Prompts.PicturePanel(176));
        picture._isOnlyHeard = true;
        var paper = Boards.JudgedCard(840, 224, picture.Object.Beside(-308, 0));
        paper.Object.At(640, 296);
        var balloons = Enumerable.Range(0, 6)
            .Select(i => Letters.On($"balloon-{_colors[i % _colors.Length]}", 200, right: Motions.PopAway, isAround: true));
        var board = Letters.Board(balloons, Enumerable.Range(0, 6).Select(_ => Letters.Gap(92, 92)), paper, (736, 296), (640, 490),
            98, 140);
        Var<string> skill = play.Text("Skill"), word = play.Text("Word"), blanks = play.Text("Blanks");
        var choices = play.Declare<string[]>("Choices", []);
        var mascot = Cast.Mascot();
        var spelling = Letters.Spelling(play, board, picture, skill,
            [
                Call(script, s => s.Skill, skill), Call(script, s => s.Word, word), Call(script, s => s.WithBlanks, blanks), Call(script,
                s => s.Choices, choices),
                Call(picture, p => p.Show(word)), Call(board, b => b.DealGaps(choices, blanks)),
            ],
            Voice.AsksWord(play, picture, "Put what is missing into the word", es: "Pon lo que falta en la palabra"));
        play.States = States.Questions(new()
        {
            Play = play, SetUp = dataset => Call(script, s => s.SetupDataset(dataset)), Next = question =>
                Call(script, s => s.SetupQuestion(question)),
            Total = play.Int("TotalQuestionsBetweenBothParts"),
        }, mascot, [spelling]);
        return Stage.Activity("plaza", script, play, Questions(),
            [new("Part two") { second }, mascot.Object, asks, board.Object]);
    }

    static Questionnaire Questions()
    {
        const int Each = 4, Datasets = 5;
        var words = PictureWord.Spanish.Where(word => word is { Grade: "K" or "1", Syllables.Length: 2 or 3, Text.Length: <= 6 }
            && word.Syllables.All(syllable => syllable.Length == 2 && "aeiou".Contains(syllable[1]) && "mpslntdfr".Contains(syllable[0])))
            .InChanceOrder("confeti").ToList();
        return Questionnaire.OfDatasets(words.Chunk(2 * Each).Where(set => set.Length == 2 * Each).Take(Datasets)
            .Select(set => set.Select((word, i) => i < Each ? WithoutSyllable(word, i) : WithoutLetters(word)).ToList()));
    }

    static SilabasPicaPica.SilabasPicaPicaQuestionData WithoutSyllable(PictureWord word, int number)
    {
        var missing = number % word.Syllables.Length;
        var syllable = word.Syllables[missing];
        var line = string.Concat(word.Syllables.Select((part, i) => i == missing ? "__" : part));
        var others = "aeiou".Where(vowel => vowel != syllable[1]).InChanceOrder(word.Text).Select(vowel => $"{syllable[0]}{vowel}")
            .Where(other => UnfitWords.FindIn(line.Replace("__", other, StringComparison.Ordinal), "es") == null).ToList();
        return new()
        {
            SkillName = Skill, TargetWord = word.Text, TargetSyllable = syllable, Distractor1 = others[0], Distractor2 = others[1],
            TargetWithBlanks = line,
        };
    }

    /// <summary>A question for a word that lacks its first consonant and its last vowel.</summary>
    static SilabasPicaPica.SilabasPicaPicaQuestionData WithoutLetters(PictureWord word)
    {
        var line = $"_{word.Text[1..^1]}_";
        var others = Letters.Others(word.Text, 4, withVowel: true, line);
        return new()
        {
            SkillName = Skill, TargetWord = word.Text, TargetWithBlanks = line, TargetLetter1 = word.Text[..1],
            TargetLetter2 = word.Text[^1..], Distractor1 = others[..1], Distractor2 = others[1..2], Distractor3 = others[2..3],
            Distractor4 = others[3..],
        };
    }
}
