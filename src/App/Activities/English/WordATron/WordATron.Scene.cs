using NV.Activities.WordATron;

namespace NV.Baker.English;

static class WordATronScene
{
    const string Skill = "Vocabulary";

    /// <summary>The child chooses what a word means, the sentence that it fits, and the two things that go with it.</summary>
    [Recipe]
    static Activity WordATron() => Stage.Activity<WordATron>("laboratory", skills: Skill, questions: Questions(), play: s =>
    {
        var word = s.Text(q => q.TargetWord);
        var definitions = s._gameplayFSM.Declare<string[]>("Definitions", []);
        var mascot = Stage.LiveMascot().With("robot", 210, 1010, 590);
        return Stage.Play(s, mascot,
            Stage.Phrases(3, 700, 96).At(530, 380).Ask(s, mascot.Asks("What does … mean?"), "What does this word mean?",
                es: "¿Qué significa esta palabra?", Skill, word, right: s.Text(q => q.Definition), among: definitions,
                Call(s, s => s.TextsAround("Definition", 3), definitions)),
            Stage.Phrases(2, 700, 120, hasLines: true).At(530, 380).Ask(s, mascot.Asks("Where does … fit?"), "Where does this word fit?",
                es: "¿Dónde va esta palabra?", Skill, word, right: s.Text(q => q.CorrectSentence), s.Text(q => q.IncorrectSentence)),
            Stage.Choices(4).At(530, 380, 0.58f).Ask(s, mascot.Asks("What goes with … ?"), "What goes with this word?",
                es: "¿Qué va con esta palabra?", Skill, word, [s.Text(q => q.Correct1), s.Text(q => q.Correct2)],
                [s.Text(q => q.Distracter1), s.Text(q => q.Distracter2)]));
    });

    /// <summary>Words of the project's table, each with a second one that doesn't fit its sentence, and with things that do and don't go with it.</summary>
    static readonly (string Word, string Misfit, string[] With, string[] Without)[] _rounds =
    [
        ("harvest", "blanket", ["corn", "tractor"], ["guitar", "rocket"]), ("storm", "pocket", ["umbrella", "cloud"], ["cake", "drum"]),
        ("kitchen", "seed", ["spoon", "bread"], ["whale", "kite"]),
        ("slippery", "curious", ["soap", "banana"], ["book", "chair"]), ("crunchy", "lonely", ["carrot", "apple"], ["milk", "cloud"]),
        ("fragile", "proud", ["egg", "window"], ["ball", "shoe"]),
    ];

    static Questionnaire Questions() => Questionnaire.Of(_rounds.Select(round => new WordATron.wordatronQuestionData
    {
        TargetWord = round.Word, TargetType = Row(round.Word)["part"], Definition = Row(round.Word)["meaning"],
        CorrectSentence = Gap(round.Word), IncorrectSentence = Gap(round.Misfit), Correct1 = round.With[0], Correct2 = round.With[1],
        Distracter1 = round.Without[0], Distracter2 = round.Without[1],
    }), each: 3, first: 0).With(_rounds.SelectMany(round => new[] { round.Word, round.Misfit }).Select(word => Gap(word).Replace('_', '…')));

    static string Gap(string word) => Row(word)["gap_sentence"].Replace("___", "_");
    static TableRow Row(string word) => Table.Of("en-vocabulary").First(row => row["word"] == word);
}
