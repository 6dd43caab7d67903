using NV.Activities.HaciendoInferencias;

namespace NV.Baker.Spanish;

static class HaciendoInferenciasScene
{
    const int Each = 4, Datasets = 4;

    /// <summary>They say nothing about what is asked.</summary>
    static readonly string[] _beginnings = ["Es martes.", "Son las tres.", "Hoy es lunes."];

    /// <summary>The student finds the clues on the sail of a ship in the mist, each of which lights a buoy, and infers what nobody
    /// says.</summary>
    [Recipe("2-5", Trains.Texts)]
    static Activity HaciendoInferencias() => Stage.Activity<HaciendoInferencias>("misty-bay", questions: Questions(), play: s =>
    {
        var finds = Stage.Finds("buoy-word", "buoy-word-light", 250, [(814, 226), (986, 350), (814, 484)]);
        var page = Stage.ReadingOn("passage-ship-clear", 450, 440, 372, Stage.LiveGuide().At(236, 82), (660, 70, 700, 96), finds,
            [(930, 200), (930, 304), (930, 408), (930, 512)]);
        return English.InferenceInvestigationsScene.Infer(s, s._introFSM = new("Introduction"), page);
    });

    static Questionnaire Questions()
    {
        var rows = Table.Of("es-clues").Where(row => row["grade"] is not ("K" or "1")).InChanceOrder().Take(Each * Datasets);
        return Questionnaire.Of(rows.Select((row, i) =>
        {
            string[] clues = [.. new[] { 1, 2, 3 }.Select(number => Sentence(row[$"clue_{number}"]))];
            var question = i % Each == 0 ? Examples() : new();
            (question.SkillName, question.Clues, question.InferencePrompt) = ("Inferencias", clues, row["question"]);
            question.Passage = string.Join(' ', clues.Prepend(_beginnings[i % _beginnings.Length]));
            (question.CorrectAnswer, question.Distractor1, question.Distractor2, question.Distractor3) =
                (row["right"], row["wrong_1"], row["wrong_2"], row["wrong_3"]);
            return question;
        }), Each);
    }

    static string Sentence(string clue) => char.ToUpperInvariant(clue[0]) + clue[1..] + (clue[^1] is '.' or '!' or '?' ? "" : ".");

    static HaciendoInferenciasQuestionData Examples() => new()
    {
        IntroExample1Clue1 = "Pista: Las botas de Lena están mojadas.",
        IntroExample1Knowledge1 = "Yo sé: Las botas se mojan en los charcos.", IntroExample1Clue2 = "Pista: Sacude su paraguas.",
        IntroExample1Knowledge2 = "Yo sé: El paraguas se abre cuando llueve.",
        IntroExample1Clue3 = "Pista: Su pelo gotea.", IntroExample1Knowledge3 = "Yo sé: La lluvia moja el pelo.",
        IntroExample1InferenceQuestion = "¿Qué tiempo hace?", IntroExample1InferenceAnswer = "Entonces, está lloviendo.",
        IntroExample2Passage = "Max bostezó. Se frotó los ojos y apoyó la cabeza en la mesa.",
        IntroExample2Clue1 = "Pista: Max bostezó.", IntroExample2Knowledge1 = "Yo sé: Bostezo antes de dormir.",
        IntroExample2Clue2 = "Pista: Se frotó los ojos.", IntroExample2Knowledge2 = "Yo sé: De noche me pican los ojos.",
        IntroExample2Clue3 = "Pista: Apoyó la cabeza.", IntroExample2Knowledge3 = "Yo sé: Me acuesto cuando tengo sueño.",
        IntroExample2InferenceQuestion = "¿Cómo está Max?", IntroExample2InferenceAnswer = "Entonces, Max tiene sueño.",
    };
}
