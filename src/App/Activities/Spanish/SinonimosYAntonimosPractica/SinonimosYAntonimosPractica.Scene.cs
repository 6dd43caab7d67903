using NV.Activities.SinonimosYAntonimosPractica;

namespace NV.Baker.Spanish;

static class SinonimosYAntonimosPracticaScene
{
    const string Skill = "Sinónimos y antónimos";
    const int Each = 8;

    /// <summary>
    /// The student lets the pancake fly that means the opposite of the one on the plate, or the same, and learns to say things in other
    /// words.
    /// </summary>
    [Recipe("2-4", Trains.Vocabulary)]
    static Activity SinonimosYAntonimosPractica() => Stage.Activity<SinonimosYAntonimosPractica>(s =>
    {
        var play = s._gameplayFSM;
        var kind = play.Int("Kind"); // of each question, as its script says
        Var<string> skill = s.Text(q => q.SkillName), word = s.Text(q => q.DisplayWord), right = s.Text(q => q.TargetWord),
            wrong1 = s.Text(q => q.Distractor1), wrong2 = s.Text(q => q.Distractor2);
        var picture = new Sketch();
        var clue = picture.Thing("clue");
        var flips = picture.Answers("answer", Motions.Becomes("word-pancake-butter").And(Motions.Spin)).Spoken()
            .GoTo(picture.PlaceOn("plate", 876, 268));
        return Stage.PlayOneOf(s, picture.Mascot, kind,
            flips.Ask(s, picture.Mascot.Asks("¿Qué quiere decir lo mismo?"), "Which word means the same as",
                es: "¿Qué palabra quiere decir lo mismo que",
                skill, word, right, wrong1, wrong2).In(picture, clue.Of(word)).Explained(picture.Mascot, word, Sentences("synonym")),
            flips.Ask(s, picture.Mascot.Asks("¿Qué es lo contrario?"), "Which word is the opposite of",
                es: "¿Qué palabra es lo contrario de",
                skill, word, right, wrong1, wrong2).In(picture, clue.Of(word)).Explained(picture.Mascot, word, Sentences("antonym")),
            flips.Ask(s, picture.Mascot.Asks("¿Qué palabra va con esta?"), "Which word goes with", es: "¿Qué palabra va con",
                skill, word, right, wrong1, wrong2).In(picture, clue.Of(word)));
    }, Questions());

    /// <summary>Opposites and words that mean the same in turn. Words of another group are surely wrong beside them.</summary>
    static Questionnaire Questions()
    {
        string[] kinds = ["antonym", "synonym"], grades = ["2", "2", "3-4"];
        var pairs = Known().ToLookup(row => row["kind"]);
        return Questionnaire.OfDatasets(Enumerable.Range(0, grades.Length * kinds.Length).Select(dataset =>
        {
            var rows = pairs[kinds[dataset % kinds.Length]].ToList();
            var (turn, grade) = (dataset / kinds.Length, grades[dataset / kinds.Length]);
            return rows.Where(row => row["grade"] == grade[..1]).InChanceOrder("pancakes")
                .Skip(grades.Take(turn).Count(other => other == grade) * Each).Take(Each).Select(row =>
            {
                string[] group = row["group"].Split('/');
                var wrong = rows.Where(other => other["group"].Split('/') is var theirs && theirs[0] == group[0] && theirs[1] != group[1])
                    .InChanceOrder(row["word"]).Take(2).Select(other => other["other"]).ToList();
                return new SinonimosYAntonimosPracticaQuestionData
                {
                    SkillName = Skill, PartOfActivity = "General Dataset", SynonymOrAntonym = row["kind"], DisplayWord = row["word"],
                    TargetWord = row["other"], Distractor1 = wrong[0], Distractor2 = wrong[1],
                };
            }).ToArray();
        }), first: 0).For([.. grades.SelectMany(grade => kinds.Select(_ => grade))])
            .With(kinds.SelectMany(Sentences).Select(known => known.Sentence));
    }

    static IEnumerable<(string Word, string Sentence)> Sentences(string kind) =>
        Known().Where(row => row["kind"] == kind).Select(row => (row["word"], row["sentence"]));

    static IEnumerable<TableRow> Known() =>
        Table.Of("pairs").Where(row => row["lang"] == "es" && row["other"].Length <= 8 && row["word"].Length <= 9);
}
