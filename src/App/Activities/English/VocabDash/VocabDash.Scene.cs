namespace NV.Baker.English;

static class VocabDashScene
{
    /// <summary>The child runs through the jungle, and at each gate chooses the word for a meaning or a gap.</summary>
    [Recipe("2-5", Trains.Games)]
    static Activity VocabDash()
    {
        var play = new StateMachine("Gameplay");
        var (question, board) = (DashScene.Question(), HangingBoards.HangingWords().Spoken());
        var run = new VocabDash { _mainFsm = play, _question = question, _choices = DashScene.Choices(board) };
        return DashScene.Of(run, play, Questions(), board, ("Choose the missing word.", "Elige la palabra que falta."),
            ("Choose the word with this meaning.", "Elige la palabra con este significado."), DashLand.Jungle, question.Object.At(842, 90));
    }

    /// <summary>Eight words of a grade, first by their meanings, then by sentences that lack them.</summary>
    static Questionnaire Questions() => Questionnaire.OfDatasets(Table.Of("en-vocabulary")
        .Where(row => row["grade"] is "3" or "4" or "5" && row.All("wrong_").Length >= 3)
        .InGrades(row => row["grade"], 8, "dash")
        .SelectMany(words => new[] { words.Select(ByMeaning).ToList(), words.Select(ByGap).ToList() }));

    static VocabDash.VocabDashQuestionData ByMeaning(TableRow row) => Question(row, "definition",
        $"Which word means “{row["meaning"]}”?");

    /// <summary>Makes a question whose gap is never parted between two lines.</summary>
    static VocabDash.VocabDashQuestionData ByGap(TableRow row) =>
        Question(row, "sentence", row["gap_sentence"].Replace("___", "………"));

    static VocabDash.VocabDashQuestionData Question(TableRow row, string kind, string question) => new()
    {
        Skill = DashScene.Skill, DatasetType = kind, Question = question, TargetWord = row["word"],
        Distractor1 = row["wrong_1"], Distractor2 = row["wrong_2"], Distractor3 = row["wrong_3"],
    };
}
