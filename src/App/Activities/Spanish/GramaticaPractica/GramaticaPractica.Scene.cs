using NV.Activities.GramaticaPractica;

namespace NV.Baker.Spanish;

static class GramaticaPracticaScene
{
    /// <summary>Forms that don't exist, and that nobody should hear.</summary>
    static readonly string[] _invented = ["pianisto", "dentisto", "azulas", "azulos", "i"];

    /// <summary>The rules from the project's own table, one for each dataset.</summary>
    static readonly string[] _rules =
        ["article", "gender", "adjective-agreement", "pronoun", "ser-estar", "preposition", "por-para", "conjunction"];

    /// <summary>What somebody does, by the word of its picture.</summary>
    static readonly Dictionary<string, string> _does = new()
    {
        ["correr"] = "corre", ["dormir"] = "duerme", ["escribir"] = "escribe", ["nadar"] = "nada", ["pensar"] = "piensa",
        ["aplaudir"] = "aplaude", ["bailar"] = "baila", ["llorar"] = "llora", ["bostezar"] = "bosteza", ["caminar"] = "camina",
    };

    /// <summary>What pictures show, each with two things that nobody could take it for.</summary>
    static readonly string[][] _actions =
    [
        ["correr", "dormir", "escribir"], ["nadar", "pensar", "aplaudir"], ["bailar", "llorar", "escribir"], ["dormir", "correr", "nadar"],
        ["escribir", "bailar", "bostezar"], ["llorar", "aplaudir", "caminar"], ["pensar", "nadar", "escribir"],
        ["caminar", "dormir", "aplaudir"],
    ];

    /// <summary>The student lets the fish with the right word leap into the net, and learns how words of a sentence go together.</summary>
    [Recipe("2-3", Trains.Sentences)]
    static Activity GramaticaPractica() => Stage.Activity<GramaticaPractica>(s =>
    {
        var play = s._gameplayFSM;
        play.Bool("usePromptText");
        var picture = new Sketch();
        s._pictured = [.. _does.Values];
        Var<string> skill = s.Text(q => q.SkillName), prompt = s.Text(q => q.Prompt), right = s.Text(q => q.Target),
            wrong1 = s.Text(q => q.Distractor1), wrong2 = s.Text(q => q.Distractor2);
        var fish = picture.DifferentAnswers("answer", Motions.Leap(150), Motions.Leap(230)).GoTo(picture.PlaceOn("otter", 428, 300));
        var (sentence, action, shown) = (picture.Mascot.Tells(140), play.Text("Action"), picture.Mascot.Asks("¿Qué hace? …", shows:
            Shows.Picture));
        shown._isSecret = true; // its word would be the answer
        return Stage.PlayOneOf(s, picture.Mascot, play.Int("Kind"),
            fish.Ask(s, shown, "What is somebody doing here? Tap the word.", es: "¿Qué hace? Toca la palabra.", skill, action, right,
                wrong1, wrong2).In(picture).Knowing(action, right, _does.Select(entry => (entry.Value, entry.Key))),
            fish.Ask(s, sentence, "Which word fits?", es: "¿Qué palabra va aquí?", skill, prompt, right, wrong1, wrong2).In(picture)
                .Fills(sentence, right).ReadBy(picture.Mascot, play, sentence, right)
                .Explained(picture.Mascot, prompt, _rules.SelectMany(Rows).Select(row => (Gapped(row), row["rule"]))),
            fish.Ask(s, picture.Mascot.Asks("¿Cuál es la palabra correcta?"), "Which word is right?", es: "¿Cuál es la palabra correcta?",
                skill, "", right, wrong1, wrong2).In(picture));
    }, Questions());

    static Questionnaire Questions() => Questionnaire.OfDatasets<GramaticaPracticaQuestionData>(
    [
        .. _rules.Select(rule => Rows(rule).Select(row =>
        {
            string[] wrong = rule == "por-para" ? [row["wrong_1"]]
                : [.. row.All("wrong_").Except(_invented).InChanceOrder(row["sentence"])];
            return new GramaticaPracticaQuestionData
            {
                SkillName = "Gramática", Game = rule, Prompt = Gapped(row), Target = row["right"],
                Distractor1 = wrong[0], Distractor2 = wrong.ElementAtOrDefault(1) ?? "",
            };
        }).ToArray()),
        [.. _actions.Select(action => new GramaticaPracticaQuestionData
            { SkillName = "Gramática", Game = "verb", Target = _does[action[0]], Distractor1 = _does[action[1]],
                Distractor2 = _does[action[2]] })],
    ], first: 0).With(_does.Keys.Concat(_rules.SelectMany(Rows)
        .SelectMany(row => new[] { row["sentence"].Replace("___", row["right"]), row["rule"] })));

    static string Gapped(TableRow row) => row["sentence"].Replace("___", "…");

    static IEnumerable<TableRow> Rows(string rule) =>
        Table.Of("es-grammar").Where(row => row["kind"] == rule && row["grade"] is "K" or "1" or "2" or "3");
}
