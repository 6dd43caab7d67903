using NV.Baker.English;

namespace NV.Baker.Spanish;

static class VocabDashGenericScene
{
    static readonly string[] _words = ["colmena", "disfraz", "tormenta", "esqueleto", "cima", "manada"];

    /// <summary>The child runs through the jungle, and at each gate chooses the word for a meaning that it also sees.</summary>
    [Recipe("2-4", Trains.Games)]
    static Activity VocabDash_Generic()
    {
        var rows = _words.Select(word => Table.Of("es-vocabulary").First(row => row["word"] == word)).ToList();
        var (question, board, picture) = (DashScene.Question(400), HangingBoards.HangingWords(4, 252),
            Stage.Picture("colmena", 92).Named("Meaning"));
        var run = new global::VocabDash_Generic
        {
            _question = question, _choices = DashScene.Choices(board), _TargetIconRenderer = picture.Get<Sprite>()!,
            _targetWords = Clips("word"), _distractor1s = Clips("wrong_1"), _distractor2s = Clips("wrong_2"),
            _distractor3s = Clips("wrong_3"),
            _targetIcons = [.. _words.Select(word => (Picture)word)],
        };
        var questions = Questionnaire.OfDatasets([rows.ConvertAll(row =>
            new global::VocabDash_Generic.VocabularioDeLecturaPracticaG2VocabDashQuestionData
            {
                SkillName = DashScene.Skill, TargetWord = row["word"], Definition = row["sentence"], ShortDefinition = row["meaning"],
                Distracter1 = row["wrong_1"], Distracter2 = row["wrong_2"], Distracter3 = row["wrong_3"],
            })]);
        return DashScene.Of(run, new("Gameplay"), questions, board, "Which word means this?", "¿Qué palabra significa esto?",
            DashLight.Day, question.Object.At(894, 90), picture.At(634, 90));

        List<AudioClip> Clips(string column) => [.. rows.Select(row => (AudioClip)row[column])];
    }
}
