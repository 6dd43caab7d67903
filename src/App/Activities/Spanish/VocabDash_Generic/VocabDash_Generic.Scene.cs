using NV.Baker.English;

namespace NV.Baker.Spanish;

static class VocabDashGenericScene
{
    const int Each = 10;

    /// <summary>The child runs through the desert, and at each gate chooses the word for a meaning that it also sees.</summary>
    [Recipe("2-4", Trains.Games)]
    static Activity VocabDash_Generic()
    {
        var datasets = Table.Of("es-vocabulary")
            .Where(row => row["grade"] is "2" or "3" && Words.Picture(row["word"], SpokenLanguage.Spanish) != null)
            .GroupBy(row => row["grade"]).SelectMany(grade => grade.InChanceOrder("dash").Chunk(Each))
            .Where(set => set.Length == Each).ToList();
        var rows = datasets.SelectMany(set => set).ToList();
        var (question, board, picture) = (DashScene.Question(400), HangingBoards.HangingWords(4, 252),
            Stage.Picture(rows[0]["word"], 92).Named("Meaning"));
        var run = new global::VocabDash_Generic
        {
            _question = question, _choices = DashScene.Choices(board), _TargetIconRenderer = picture.Get<Sprite>()!,
            _targetWords = Clips("word"), _distractor1s = Clips("wrong_1"), _distractor2s = Clips("wrong_2"),
            _distractor3s = Clips("wrong_3"),
            _targetIcons = rows.ConvertAll(row => (Picture)row["word"]),
        };
        var questions = Questionnaire.OfDatasets(datasets.Select(set => Array.ConvertAll(set, row =>
            new global::VocabDash_Generic.VocabularioDeLecturaPracticaG2VocabDashQuestionData
            {
                SkillName = DashScene.Skill, TargetWord = row["word"], Definition = row["sentence"], ShortDefinition = row["meaning"],
                Distracter1 = row["wrong_1"], Distracter2 = row["wrong_2"], Distracter3 = row["wrong_3"],
            })));
        return DashScene.Of(run, new("Gameplay"), questions, board, "Which word means this?", "¿Qué palabra significa esto?",
            DashLand.Desert, question.Object.At(894, 90), picture.At(634, 90));

        List<AudioClip> Clips(string column) => rows.ConvertAll(row => (AudioClip)row[column]);
    }
}
