using NV.Activities.NameThatWord_Secondary;

namespace NV.Baker.English;

static class NameThatWord_SecondaryScene
{
    const string Skill = "Vocabulary";

    /// <summary>Where the film about each word plays, and who says the clue there.</summary>
    static readonly Dictionary<string, (string Place, string Speaker)> _films = new()
    {
        ["scrutinize"] = ("detective-office", "child-4"), ["deteriorate"] = ("castle", "teacher"),
        ["substitute"] = ("kitchen", "child-5"), ["intervene"] = ("playground", "child-6"),
        ["contradict"] = ("courtroom", "reporter"),
        ["controversy"] = ("newsroom", "reporter"), ["component"] = ("workshop", "child-5"),
        ["deficit"] = ("market", "teacher"), ["incentive"] = ("stadium", "child-4"),
        ["sequence"] = ("library", "child-6"),
        ["obsolete"] = ("museum", "child-5"), ["meticulous"] = ("clockmaker", "teacher"),
        ["unanimous"] = ("classroom", "child-6"), ["skeptical"] = ("magic-stage", "child-4"),
        ["identical"] = ("city", "reporter"),
    };

    /// <summary>The student develops two prints, a picture and a film, and finds the word that they tell about on the negatives.</summary>
    [Recipe("6-8", Trains.Vocabulary)]
    static Activity NameThatWord_Secondary()
    {
        var questions = Table.Beside("questions");
        foreach (var row in questions)
            VocabularyWord.InEnglish(row["Target"]).Beside(row["Distractor1"], row["Distractor2"], row["Distractor3"]);
        var clues = questions.Select(row => (row["Target"], First(row))).ToList();
        var activity = Stage.Activity<NameThatWord_Secondary>(
            questions: Questionnaire.Beside<NameThatWord_Secondary.namethatword_secondaryQuestionData>()
                .SayingOnly("Target", "Distractor1", "Distractor2", "Distractor3")
                .With(clues.SelectMany(clue => new[] { clue.Item2, Clue(clue.Item1, "sentence") })), skills: Skill, play: s =>
        {
            var play = s._gameplayFSM;
            Var<string> target = play.Text("target"), film = play.Text("videoClueName"), clue = play.Text("Clue"),
                sentence = play.Text("Sentence"), seen = play.Text("Seen");
            var distractors = play.Declare<string[]>("distractors", []);
            s._wordAudios = [.. NV.Activities.NameThatWord_Secondary.NameThatWord_Secondary.Slots.Select(slot => (AudioClip)slot)];
            var picture = new Sketch();
            var answers = picture.Answers("answer", Motions.Becomes("negative-strip-right"), Motions.Swing);
            WordPicture print = picture.Thing("print", Shows.Picture),
                second = picture.Thing("film", Shows.Picture, Motions.Becomes("photo-print-wide"));
            print._isSecret = true;
            var names = answers
                .Ask(s, picture.Mascot.Asks("Which word is it?", BubbleAt.Above, 200, above: 96), "Which word is it?",
                    es: "¿Qué palabra es?", Skill, "", Call(answers, a => a.DealAll(Skill, target, distractors)))
                .In(picture).Helped(1, print.Of(clue), second.Plays(film, 410))
                .Knowing(clue, target, clues, otherwise: "")
                .Knowing(seen, target, clues.Select(known => (known.Item1, Clue(known.Item1, "clue_2"))), otherwise: "")
                .Knowing(sentence, target, clues.Select(known => (known.Item1, Clue(known.Item1, "sentence"))), otherwise: "");
            Var<string[]> words = play.Declare<string[]>("AnswerWords", []), clips = play.Declare<string[]>("AnswerClips", []);
            names.Ask = [Call(answers, a => a.TakeVoices(words, clips)), .. names.Ask];
            names.AfterShow(Call(print, p => p.Describe(seen))); // for whoever can't see the picture
            names.Remark = [Call(print, p => p.Tell(sentence))];
            var things = Stage.Play(s, picture.Mascot, names);
            play.States[0].Add(new PopulateMediaSet());
            return things;
        });
        foreach (var (i, set) in questions.Datasets().Index())
        {
            var bundle = new ContentBundle($"{i + 1}");
            foreach (var word in (string[])["Target", "Distractor1", "Distractor2", "Distractor3"])
                foreach (var row in set) bundle.AddVoice(row[word + "Media"], row[word], SpokenLanguage.English);
            activity.Add(bundle);
        }
        return activity.Showing([.. _films.Select(film => Films.Film("film-" + film.Key, film.Value.Place, film.Value.Speaker)
            .Speaks(Clue(film.Key, "clue_3")))]);

        string First(TableRow row) => row["GraphicName"] != "" ? row["GraphicName"] : Clue(row["Target"], "clue_2");
        static string Clue(string word, string clue) => Table.Of("en-vocabulary")[word][clue];
    }
}
