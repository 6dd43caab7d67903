using System.Runtime.CompilerServices;
using NV.Activities.VocabLabCheck;
using NV.Activities.VocabLabIntroduction;
using NV.Activities.VocabLabPractice;

namespace NV.Baker.English;

/// <summary>A laboratory in which the same words are met, practised and tested.</summary>
static class VocabLabScene
{
    const string Place = "word-lab", Skill = "Vocabulary";

    /// <summary>The child pours the word that means the same into the flask.</summary>
    [Recipe]
    static Activity VocabLabPractice() => Stage.Activity<VocabLabPractice>(Place, s =>
    {
        var (picture, word) = (new Sketch("practice"), s.Text(q => q.Target));
        var flask = picture.Thing("flask", right: Stage.Becomes("round-flask-foam"));
        var tubes = Stage.Signs("test-tube", 256, layout: Stage.InARow(300, step: 187) with { HasShadows = false }, count: 5);
        return Stage.Play(s, picture.Mascot, tubes
            .Ask(s, picture.Mascot.Asks("Which means the same?", BubbleAt.Above, 250, above: 90), "Which word means the same as", es: "¿Qué palabra significa lo mismo que",
                s.Text(q => q.SkillName), word, right: s.Text(q => q.TargetSynonym), s.Text(q => q.Distractor1Synonym),
                s.Text(q => q.Distractor2Synonym), s.Text(q => q.Distractor3Synonym), s.Text(q => q.Distractor4Synonym))
            .In([tubes, .. picture.Layers, flask.Of(word)]));
    }, Of(words => words.Select(word =>
    {
        var others = words.Where(other => other != word && other.Part == word.Part).Select(other => other.Synonym).ToArray();
        return new vocablabpracticeQuestionData
        {
            SkillName = Skill, Target = word.Text, TargetSynonym = word.Synonym, WordDefinitions = word.Meaning, Distractor1Synonym = others[0],
            Distractor2Synonym = others[1], Distractor3Synonym = others[2],
        };
    })));

    /// <summary>The child lays the missing word of a sentence under the microscope.</summary>
    [Recipe]
    static Activity VocabLabCheck() => Stage.Activity<VocabLabCheck>(Place, s =>
    {
        var picture = new Sketch("check");
        var view = picture.Sentence("view", 36, Stage.GapOnLine(150, 50, 0));
        return Stage.Play(s, picture.Mascot, picture.Answers("answer").GoTo(Stage.Target(180, 56).At(307, 453))
            .Ask(s, view, "Which word is missing?", es: "¿Qué palabra falta?", s.Text(q => q.SkillName), s.Text(q => q.Prompt),
                right: s.Text(q => q.Target), s.Text(q => q.Distractor1), s.Text(q => q.Distractor2)).AsTest(s, fills: view)
            .In(picture));
    }, Of(words => words.Select(word => new vocablabcheckQuestionData
    {
        TypeOfDataset = "sentences", SkillName = Skill, SkillGroup = Skill, Prompt = word.Sentence, Target = word.Text, Distractor1 = word.Wrong[0],
        Distractor2 = word.Wrong[1],
    })));

    sealed record LabWord(string Text, string Synonym, string Question, string[] Wrong, TableRow Row)
    {
        public string Part => Row["part"];
        public string Meaning => Row["meaning"];
        public string Example => Row["sentence"];

        /// <summary>With a gap.</summary>
        public string Sentence => Row["gap_sentence"].Replace("___", "…");
    }

    /// <summary>Questions about the words of each dataset.</summary>
    static Questionnaire Of<T>(Func<LabWord[], IEnumerable<T>> ask, [CallerFilePath] string recipe = "") where T : notnull
    {
        var vocabulary = Table.Of("en-vocabulary").ToDictionary(row => row["word"]);
        var dataset = "";
        return Questionnaire.OfDatasets(new Table(Path.Combine(Path.GetDirectoryName(recipe)!, "words.tsv"))
            .GroupBy(row => dataset = row["Dataset"] == "" ? dataset : row["Dataset"], row => new LabWord(row["Word"], row["Synonym"],
                row["Question"], row.All("Wrong"), vocabulary[row["Word"]]))
            .Select(words => ask([.. words]).ToArray()));
    }
}
