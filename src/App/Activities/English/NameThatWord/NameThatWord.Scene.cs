namespace NV.Baker.English;

static class NameThatWordScene
{
    const string Skill = "Vocabulary";

    /// <summary>Words that have a Spanish clue, too; where the film about each plays, and who speaks in it.</summary>
    static readonly (string Word, string Place, string Speaker)[] _films =
    [
        ("pocket", "cloakroom", "child-1"), ("storm", "coast-road", "reporter"), ("seed", "greenhouse", "child-2"),
        ("recipe", "kitchen", "child-3"), ("puddle", "rainy-street", "child-4"), ("neighbor", "sleepy-street", "child-5"),
        ("harvest", "orchard", "teacher"), ("breeze", "meadow", "child-6"), ("fossil", "museum", "child-2"), ("echo", "cave", "child-1"),
        ("orbit", "laboratory", "teacher"), ("predator", "savanna", "reporter"), ("shelter", "explorer-tent", "child-5"),
        ("ingredient", "bakery", "child-3"), ("obstacle", "gym", "child-4"), ("nocturnal", "night", "child-6"),
    ];

    static readonly TableRow[] _words = [.. _films.Select(film => Table.Of("en-vocabulary")[film.Word])];

    /// <summary>The child finds out from clues what is under a cloth in the attic, and opens the hat box with that word.</summary>
    [Recipe("1-3", Trains.Vocabulary)]
    static Activity NameThatWord() => Stage.Activity<NameThatWord>(questions: Questions(), skills: Skill, play: s =>
    {
        var play = s._gameplayFSM;
        Var<AudioClip?> clue = play.Declare<AudioClip?>("AudioClue"), answer = play.Declare<AudioClip?>("AudioAnswer"),
            own = play.Declare<AudioClip?>("TargetL1"), taught = play.Declare<AudioClip?>("TargetL2");
        Var<string> film = play.Text("Clue2Video"), told = play.Text("Clue1"), sentence = play.Text("Sentence"),
            target = s.Text(q => q.Target);
        (s._wordAudio, s._questionAudio) = (Clips("word"), Clips("clue_3")); // that fits no other word
        (s._questionCorrectAudio, s._targetL2ClueAudio) = (Clips("sentence"), Clips("meaning"));
        s._targetL1ClueAudio = [.. _words.Select(row => (AudioClip)InSpanish(row))];
        s._clueSprite = [.. _words.Select(row => (Picture)row["word"])];
        s._distractorAudios = [.. _words.SelectMany(row => row.All("wrong_").Take(3)).Distinct().Select(word => (AudioClip)word)];

        Var<string[]> words = play.Declare<string[]>("AnswerWords", []), clips = play.Declare<string[]>("AnswerClips", []);
        var picture = new Sketch();
        var answers = picture.Answers("answer", Motions.Becomes("hat-box-open")).Spoken();
        s._answerSmartTextsFields = [.. answers.Writable().Select(card => card.GetBelow<SmartText>()!)];
        SceneObject found = Art.Picture("storm", 124), card = Paper.Card(140, 140, 18, found).At(775, 306);
        s._clueSpriteRender = found.Get<Sprite>()!;

        var turns = Motions.TurnsOver("clue-tag");
        WordPicture clueTag = picture.Thing("clue", right: turns), filmTag = picture.Thing("film", Shows.Picture, turns);
        var photo = picture.Thing("photo", Shows.Picture, turns).As(new TargetClue());
        photo._isSecret = true;
        var asks = picture.Mascot.Asks("What is it?", BubbleAt.Right, 240);
        var cloth = picture.Thing("cloth", right: Motions.Becomes("cover-cloth-off").And(Motions.FallDown));
        var names = answers
            .Ask(s, asks, "What is it?", es: "¿Qué es?", Skill, "", Call(s, s => s.TextOf(clue), told), Call(photo, p => p.Take(own,
                taught)), Call(answers, a => a.DealMarked()))
            .In([card, .. picture.Layers, cloth.JoinsIn()])
            .Helped(1, clueTag.Of(told), filmTag.Plays(film, 220, near: (850, 170, 520)), photo.Of(target));
        names.Ask = [Call(answers, a => a.TakeVoices(words, clips)), .. names.Ask];
        names.Remark = [Call(s, s => s.TextOf(answer), sentence), Call(clueTag, c => c.Tell(sentence))];
        var things = Stage.Play(s, picture.Mascot, names);
        play.States[0].Add(new PopulateMediaSet());
        return things;

        static List<AudioClip?> Clips(string column) => [.. _words.Select(row => (AudioClip)row[column])];
    }).Saying(SpokenLanguage.Spanish, _words.Select(InSpanish)).Showing([.. _films.Zip(_words, (film, row) =>
        Films.Film("film-" + film.Word, film.Place, film.Speaker).Speaks($"{row["clue_1"]} {row["clue_2"]}", size: 72))]);

    static string InSpanish(TableRow row) => Table.Of("es-vocabulary").First(other => other["en"] == row["word"])["clue_3"];

    static Questionnaire Questions() => Questionnaire.Of(_words.Select(row => new NameThatWord.namethatwordQuestionData
    {
        Target = row["word"], TargetMedia = row["word"], Distractor1 = row["wrong_1"], Distractor1Media = row["wrong_1"],
        Distractor2 = row["wrong_2"], Distractor2Media = row["wrong_2"], Distractor3 = row["wrong_3"], Distractor3Media = row["wrong_3"],
        GraphicName = row["word"], VideoName = "film-" + row["word"],
    }), each: 8).For("2", "3").With(_words.SelectMany(row => new[] { row["clue_3"], row["meaning"], row["sentence"] }));
}
