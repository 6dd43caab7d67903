using NV.Activities.vocabularioacademicointroduccion;

namespace NV.Baker.Spanish;

static class VocabularioAcademicoIntroduccionScene
{
    /// <summary>What students are asked about each word, to think and talk about, in both languages.</summary>
    static readonly TableRow[] _questions = [.. Table.Beside("questions-to-talk")];

    static readonly string[] _names = ["significado", "ejemplo", "pregunta"];

    /// <summary>The student opens the drawers of an archive, and learns what a word of lessons means and how it is used.</summary>
    [Recipe("3-5", Trains.Vocabulary)]
    static Activity VocabularioAcademicoIntroduccion() =>
        Stage.Activity<VocabularioAcademicoIntroduccion>(questions: Questions(), skills: "", play: s =>
    {
        var picture = new Sketch();
        WordPicture[] drawers = picture.Things("drawer", right: Motions.Becomes("card-drawer-open")),
            cards = [.. new[] { 324, 640, 956 }.Select(Card)];
        WordPicture word = Prompts.Written(640, 72, 290, 62, 50), english = Prompts.Written(640, 122, 290, 48, 30);
        english.ReadIn(ScreenReaderLanguages.English);
        var languages = Controls.Languages();
        var translated = new TranslatedCards { _cards = cards[1..], _languages = languages };
        languages.Object.Add(translated);
        var translate = Call(translated, t => t.Show(s.Text(q => q.ContextSentence), s.Text(q => q.ContextSentenceEnglish),
            s.Text(q => q.PersonalQuestion), s.Text(q => q.PersonalQuestionEnglish)));
        Layer[] behind = [.. picture.Layers.Take(5), .. cards.Select(card => (Layer)card)],
            heading = [Paper.Card(320, 126, 32).At(640, 94), word.Of(s.Text(q => q.NounwithArticle)),
                english.Of(s.Text(q => q.TargetWordTranslation))];
        return Stage.Meet(s, picture.Mascot, picture.Mascot.Asks(""), "Open the drawers.", es: "Abre los cajones.", drawers,
            [cards[0].Of(s.Text(q => q.Definition)), cards[1], cards[2]],
            [new(languages.Object.At(966, 94), translate), .. behind, .. picture.Layers.Skip(5), .. heading,
                .. drawers.Zip(_names, (drawer, name) => drawer.Of(name))], about: [word, english]);
    }).Saying(SpokenLanguage.English,
        [.. _questions.SelectMany(row => new[] { row["Example"], row["English"] }), .. AcademicWords.Rows.Select(AcademicWords.InEnglish)]);

    /// <summary>Makes a card, which rises out of its drawer.</summary>
    static WordPicture Card(int x)
    {
        const float width = 296, height = 266, feet = 440;
        var shut = new Vector3(1, 0, 1);
        SceneObject paper = Art.Of("index-card", height).Beside(0, -height / 2),
            text = Texts.Fitting(31, width - 32, 164).Beside(0, 20 - height / 2);
        paper.Get<Sprite>()!.Size = Stage.Units(width, height);
        var stand = Stage.Group("Stand", paper, text);
        stand.LocalScale = shut;
        var card = new WordPicture { _word = text.Get<Label>()! };
        _ = new SceneObject("Card")
        {
            stand, card, new Animator { States = [new("waits"), new("right", new AnimationClip("Rises")
                { new ScaleKeys(stand, (0, shut), (0.4f, Vector3.One)) { Ease = Ease.OutSine } })] },
        }.At(x, feet);
        return card;
    }

    static Questionnaire Questions() =>
        Questionnaire.Of(AcademicWords.Rows.Select((row, i) => new vocabularioacademicointroduccionQuestionData
    {
        SkillName = AcademicWords.Skill, TargetWord = row["word"], Isphrase = "false", NounwithArticle = AcademicWords.WithArticle(row),
        TargetWordTranslation = AcademicWords.InEnglish(row), Definition = row["meaning"], ContextSentence = row["sentence"],
        ContextSentenceEnglish = _questions[i]["Example"], PersonalQuestion = _questions[i]["Question"],
        PersonalQuestionEnglish = _questions[i]["English"],
    }), AcademicWords.Each).With(_names).SayingOnly("NounwithArticle", "Definition", "ContextSentence", "PersonalQuestion");
}
