namespace NV.Baker.English;

static class NewsbreakComprehensionScene
{
    static readonly NewsText[] _articles = [.. Enumerable.Range(1, 4).Select(number => NewsText.Of($"en-news-0{number}"))];

    /// <summary>The child answers five questions about a news article, and learns to tell its main idea from details.</summary>
    [Recipe("3-5", Trains.Texts, after: "Newsbreak")]
    static Activity NewsbreakComprehension()
    {
        var play = new StateMachine("Gameplay");
        SceneObject title = Texts.Heading(""), below = Texts.Paragraph("", 21), picture = Texts.Figure("en-news-01", 355),
            text = Texts.Paragraph(""), notice = Texts.Paragraph("", 18);
        title.Add(new SmartText { _autoResizeCollider = false });
        var script = new Activities.NewsbreakComprehension.NewsbreakComprehension
        {
            _json = "questions", _fsm = play, _title = title.Get<SmartText>()!, _subText = below.Get<SmartText>()!,
            _passageText = text.Get<SmartText>()!, _footer = notice.Get<SmartText>()!, _notice = AnswerSheets.NewsNotice,
            _photo = picture.Get<Image>()!, _photos = [.. _articles.Select(article => (Picture)article.Id)],
        };
        SceneObject article = Texts.ScrollCard(Stage.HalfCard, 580, title, below, picture, text, notice)
                .WithLoudspeaker(Stage.HalfCard, 580, text.Get<SmartText>()!, title.Get<SmartText>()!).At(Stage.LeftX, 322),
            questions = AnswerSheets.Questions(script);
        script._leftScrollManager = article.GetBelow<UIScrollViewHelper>()!;
        script._rightScrollManager = questions.GetBelow<UIScrollViewHelper>()!;
        var skill = play.Text("SkillName");
        var reporter = Cast.Person("reporter");
        reporter.Object.At(100, 540);
        play.States = AnswerSheets.Asked(new()
        {
            Play = play, SetUp = dataset => Call(script, s => s.Setup(dataset)),
            Next = question => Call(script, s => s.SetupQuestion(question)),
            Number = number => Call(script, s => s.NumberOf(number), number),
            Total = play.Int("NumberOfQuestions"), First = 0,
        }, reporter, script, "Read the news. Then answer the question.",
            "Lee la noticia. Luego responde la pregunta.",
            misses => [Call(script, s => s.LockIn())], skill);
        var asked = Questions();
        var activity = Stage.Activity("newsroom", script, play, asked, [article, questions, reporter.Object], data: "Supported=True")
            .HelpsIn(SpokenLanguage.Spanish, ("Which detail supports the main idea?", "¿Qué detalle apoya la idea principal?"),
                ("Which two details support the main idea?", "¿Qué dos detalles apoyan la idea principal?"),
                ("What happened first? Put the events in order.", "¿Qué pasó primero? Pon los sucesos en orden."));
        activity.SkillsIn = dataset => asked.TextsIn(dataset, field => field == "SupportedSkill");
        return activity;
    }

    static Questionnaire Questions() => Questionnaire.OfDatasets(_articles.Select(article =>
        article.Questions.Where(row => row["type"] != "main idea").Select((row, i) => Ask(article, row, i)).ToList()))
        .SayingOnly("QuestionText", "Answer1", "Answer2", "Answer3", "Answer4", "Answer5")
        .With(_articles.SelectMany(article => article.Paragraphs.Prepend(article.Title)
            .Append($"Main Idea: {article.Questions.First()["answer_1"]}"))).For(NewsText.Grades);

    static Activities.NewsbreakComprehension.NewsbreakComprehension.NewsbreakComprehensionData Ask(NewsText article, TableRow row,
        int number)
    {
        var isFirst = number == 0; // only there the article is read
        return new()
        {
            ArticleTitle = isFirst ? article.Title : "", ArticleText = isFirst ? article.Text : "",
            ArticleByline = isFirst ? article.Place : "",
            ArticlePublicationDate = isFirst ? article.Date : "", MainIdea = isFirst ? article.Questions.First()["answer_1"] : "",
            QuestionType = row["type"], QuestionText = row["question"], Skill = row["skill"], SupportedSkill = "News " + row["skill"],
            Answer1 = row["answer_1"], Answer2 = row["answer_2"], Answer3 = row["answer_3"], Answer4 = row["answer_4"],
            Answer5 = row["answer_5"],
        };
    }
}
