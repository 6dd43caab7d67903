using NV.Activities.HaciendoInferencias;

namespace NV.Baker.Spanish;

static class HaciendoInferenciasScene
{
    const int Each = 4, LongestAnswer = 20;

    /// <summary>
    /// The student finds the clues on the sail of a ship, each of which takes some of the mist away; then a buoy lights up with what nobody
    /// says, and the ship finds its way.
    /// </summary>
    [Recipe("2-5", Trains.Texts)]
    static Activity HaciendoInferencias() => Stage.Activity<HaciendoInferencias>(questions: Questions(), play: s =>
    {
        var picture = new Sketch();
        var buoys = picture.Answers("answer", Motions.Becomes("buoy-word-light").And(Motions.Hop), Motions.Swing);
        var page = picture.Reading((660, 70, 700, 96), Mist((960, 260), (1040, 350), (960, 440)), buoys);
        page.Paper._reader.LocalPosition += new Vector3(-50, 22, 0) / Stage.PixelsPerUnit; // clear of the buoys
        return English.InferenceInvestigationsScene.Infer(s, s._introFSM = new("Introduction"), page);
    });

    /// <summary>It hides where the ship is going; one bank for each clue.</summary>
    static FoundPhrases Mist(params (float X, float Y)[] places)
    {
        const float height = 560, below = 0.44f; // the middle of the art is so far above its mist
        var banks = Stage.Group("Mist", places.Select(place =>
        {
            var bank = Art.Of("passage-ship#mist", height).Beside(0, -height * below);
            var (empty, full) = (Stage.Group("Empty"), Stage.Group("Full"));
            var clears = bank.Does(("right", [Motions.Fades(bank, (0, 0.95f), (1.2f, 0)),
                Motions.Moves(bank, (0, 0, 0), (1.2f, 160, -20))]));
            return new SceneObject("Found") { bank, empty, full,
                new FoundPhrase { _empty = empty, _full = full, _game = clears } }.At(place.X, place.Y);
        }));
        var mist = new FoundPhrases { _rows = [banks], _isWhole = true, _isFilledUp = true };
        Stage.Group("Finds", banks).Add(mist);
        return mist;
    }

    static Questionnaire Questions()
    {
        var rows = Table.Of("es-clues").Where(row => row["grade"] is not ("K" or "1")
            && row.All("wrong_").Append(row["right"]).All(answer => answer.Length <= LongestAnswer)).InGrades(row => row["grade"], Each)
            .SelectMany(set => set);
        return Questionnaire.Of(rows.Select((row, i) =>
        {
            string[] clues = [.. new[] { 1, 2, 3 }.Select(number => Sentence(row[$"clue_{number}"]))];
            var question = i % Each == 0 ? Examples() : new();
            (question.SkillName, question.Clues, question.InferencePrompt) = ("Inferencias", clues, row["question"]);
            var place = Enumerable.Range(0, clues.Length + 1).InChanceOrder($"{row}").First();
            question.Passage = string.Join(' ', [.. clues[..place], Sentence(row["aside"]), .. clues[place..]]);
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
