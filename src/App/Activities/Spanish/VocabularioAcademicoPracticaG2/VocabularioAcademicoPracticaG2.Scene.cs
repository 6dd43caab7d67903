namespace NV.Baker.Spanish;

static class VocabularioAcademicoPracticaG2Scene
{
    const string Skill = "Vocabulario académico";
    const int Each = 8;

    /// <summary>The words of lessons for the second grade, then those for the third.</summary>
    static readonly TableRow[] _words =
    [
        .. "paisaje invento costumbre ingrediente explorar coleccionar transparente nocturno".Split(' ')
            .Select(word => Table.Of("es-vocabulary")[word]),
        .. Table.Of("es-vocabulary").Where(row => row["grade"] == "3").Take(Each),
    ];

    /// <summary>The child taps the swan with the word that it hears, and learns to read the words of lessons.</summary>
    [Recipe("2-3", Trains.Vocabulary)]
    static Activity VocabularioAcademicoPracticaG2()
    {
        var activity = Stage.Activity<VocabularioAcademicoPracticaG2>(questions: Questions(), play: s =>
        {
            Var<AudioClip?[]> clips = s._gameplayFSM.Declare<AudioClip?[]>("AudioClips", []);
            s.AudioClips = [.. Enumerable.Range(0, 4 * Each).Select(i => (AudioClip)$"said-{i}")];
            var (picture, word) = (new Sketch(), s.Text(q => q.TargetWord));
            return Stage.Play(s, picture.Mascot, picture.Answers("answer", Motions.Becomes("swan-boat-light").And(Motions.DriveLeft))
                .Ask(s, picture.Mascot.Asks("Toca la palabra que oyes."), "Tap the word", es: "Toca la palabra", s.Text(q => q.SkillName),
                    word, right: word, s.Text(q => q.Distractor1), s.Text(q => q.Distractor2), s.Text(q => q.Distractor3)).In(picture));
        });
        foreach (var (i, set) in _words.Chunk(Each).Index())
        {
            var bundle = new ContentBundle($"{i + 1}");
            foreach (var (number, word) in set.SelectMany(row => new[] { row["word"], row["wrong_1"], row["wrong_2"], row["wrong_3"] })
                .Index())
                bundle.AddVoice($"said-{number}", word, SpokenLanguage.Spanish);
            activity.Add(bundle);
        }
        return activity;
    }

    static Questionnaire Questions() => Questionnaire.Of(_words.Select(row => new VocabularioAcademicoPracticaG2.QuestionData
    {
        SkillName = Skill, TargetWord = row["word"], Distractor1 = row["wrong_1"], Distractor2 = row["wrong_2"],
        Distractor3 = row["wrong_3"],
    }), Each, first: 0);
}
