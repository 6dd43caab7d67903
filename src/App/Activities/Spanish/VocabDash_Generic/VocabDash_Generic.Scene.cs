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
            .InGrades(row => row["grade"], Each, "dash").ToList();
        string[] spoken = ["word", "wrong_1", "wrong_2", "wrong_3"];
        var (question, board, picture) = (DashScene.Question(400), HangingBoards.HangingWords().Spoken(),
            Art.Picture("icon1", 92).Named("Meaning"));
        var run = new VocabDash_Generic
        {
            _question = question, _choices = DashScene.Choices(board), _TargetIconRenderer = picture.Get<Sprite>()!,
            _targetWords = Clips(spoken[0]), _distractor1s = Clips(spoken[1]), _distractor2s = Clips(spoken[2]),
            _distractor3s = Clips(spoken[3]), _targetIcons = [.. Enumerable.Range(1, Each).Select(number => (Picture)$"icon{number}")],
        };
        var questions = Questionnaire.OfDatasets(datasets.Select(set => Array.ConvertAll(set, row =>
            new VocabDash_Generic.VocabularioDeLecturaPracticaG2VocabDashQuestionData
            {
                SkillName = DashScene.Skill, TargetWord = row["word"], Definition = row["sentence"], ShortDefinition = row["meaning"],
                Distracter1 = row["wrong_1"], Distracter2 = row["wrong_2"], Distracter3 = row["wrong_3"],
            })));
        var activity = DashScene.Of(run, new("Gameplay"), questions, board, "Which word means this?", "¿Qué palabra significa esto?",
            DashLand.Desert, question.Object.At(894, 90), picture.At(634, 90));
        activity.Add(datasets.Select((set, i) =>
        {
            var content = new ContentBundle($"{i + 1}");
            foreach (var (number, row) in set.Index())
            {
                content.AddWord($"icon{number + 1}", row["word"], SpokenLanguage.Spanish);
                foreach (var column in spoken) content.AddVoice($"{column} {number + 1}", row[column], SpokenLanguage.Spanish);
            }
            return content;
        }));
        return activity;

        static List<AudioClip> Clips(string column) => [.. Enumerable.Range(1, Each).Select(number => (AudioClip)$"{column} {number}")];
    }
}
