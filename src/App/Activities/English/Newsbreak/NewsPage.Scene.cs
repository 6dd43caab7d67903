using NV.Activities.Newsbreak;


namespace NV.Baker.English;

/// <summary>A news article that is read aloud, and then a question about it.</summary>
static class NewsPage
{
    /// <param name="language">"en" or "es", of whose articles there are four.</param>
    /// <param name="question">What is asked about each of them.</param>
    internal static Activity News(NewsArticle script, string language, string question, string notice)
    {
        NewsText[] articles = [.. Enumerable.Range(1, 4).Select(number => NewsText.Of($"{language}-news-0{number}"))];
        var play = new StateMachine("Gameplay");
        SceneObject title = Texts.Heading("", 40), byline = Texts.Paragraph("", 21), date = Texts.Paragraph("", 21),
            photo = Texts.Figure(articles[0].Id, 300),
            caption = Texts.Paragraph("", 21), text = Texts.Paragraph("", 30), notes = Texts.Paragraph("", 18),
            again = Texts.Paragraph("", 28);
        title.Add(new SmartText { _autoResizeCollider = false });
        SceneObject read = Texts.ScrollCard(Stage.WidestCard, 436, title, byline, date, photo, caption, text, notes).At(640, 394),
            answer = Texts.ScrollCard(424, 436, again).At(386, 394);
        var options = Boards.Options(484, several: false);
        options._mostHeight = 450 / Controls.PixelsPerInterfaceUnit;
        var choices = options.InWorld().At(864, 176);
        (script._json, script._gamePlayFSM, script._notice, script._toggleList) = ("questions", play, notice, options);
        (script._articleTitle, script._articleByline, script._articleDate) = (TextOf(title), TextOf(byline), TextOf(date));
        (script._photoCaption, script._copyrightRead) = (TextOf(caption), TextOf(notes));
        (script._readTheArticleText, script._answerTheQuestionText) = (TextOf(text), TextOf(again));
        (script._articleTitle.HighlightColor, script._readTheArticleText.HighlightColor) = (Colors.ReadColor, Colors.ReadColor);
        (script._articleImage, script._photos) = (photo.Get<Image>()!, [.. articles.Select(article => (Picture)article.Id)]);
        (script._readTheArticle, script._answerTheQuestion) = (read.GetBelow<UIScrollViewHelper>()!,
            answer.GetBelow<UIScrollViewHelper>()!);
        answer.IsActive = choices.IsActive = false;

        var reporter = Cast.Person("reporter");
        SceneObject invites = Paper.Says(language == "en" ? "Read along with me!" : "¡Lee conmigo!"), asks = Paper.Says(question);
        asks.IsActive = false;
        Var<string> skill = play.Text("skillName"), headline = play.Text("ArticleTitle"), all = play.Text("ArticleText"),
            paragraph = play.Text("Paragraph");
        var above = play.Float("AboveText");
        var paragraphs = play.Declare<string[]>("articleParagraphTexts", []);
        Var<int> count = play.Int("numParagraphs"), number = play.Int("ParagraphNumber");
        var exercise = Exercises.HandedIn(play, options, skill, [], Voice.Asks(play, "What is this article mostly about? Tap the answer.",
            "¿De qué trata sobre todo la noticia? Toca la respuesta.")).ReadsAloud(play, options);
        exercise.Before =
        [
            [new Hide(read, invites), new Show(answer, choices, asks), Call(script, s => s.SetupQuestion()),
                Call(script, s => s.TextToTheTop())],
        ];
        play.States = States.Questions(new()
        {
            Play = play, SetUp = dataset => Call(script, s => s.SetupDataset(dataset)), Total = play.Int("Questions"),
            CountQuestions = total => Call(script, s => s.Questions, total),
        }, reporter, [exercise], isTest: false,
            new("Article")
            {
                Call(script, s => s.WaitForSetup()), Call(script, s => s.SetImageAndCaptionPosition()),
                Call(script, s => s.ArticleTitle, headline), Call(script, s => s.ArticleText, all),
                Call(script, s => s.BreakUpArticleText(all)),
                new SetNavBarNextButtonDisplay { CenterButtonStyle = NavBarManager.NextButtonStyle.NEXT_STEP },
                new SetNavBarNextButtonEnabled(), Then("Invite"),
            },
            new("Invite") { States.Skips(), Voice.Introduce("Read along with me!", "¡Lee conmigo!"), Then("Headline"),
                On("Skip", "Read it") },
            new("Headline") { States.Skips(), Call(script, s => s.ReadTitle(headline)), Then("Paragraph"), On("Skip", "Read it") },
            new("Paragraph") { new If(number, "<", count, "Read", "Ask"), On("Read", "Read"), On("Ask", "Read it") },
            new("Read")
            {
                States.Skips(), new Pick(paragraphs, number, paragraph), Call(script, s => s.AboveText, above),
                Call(script, s => s.BetterAutoScroll(number, byline, date, text, above, 0.8f)),
                Call(script, s => s.ReadParagraph(paragraph)), new Add(number, 1), Then("Paragraph"), On("Skip", "Read it"),
            },
            new("Read it") { new SetNavBarNextButtonEnabled { IsEnabled = false }, Then("Next") });
        var questions = Questionnaire.OfDatasets(articles.Select(article => new[] { QuestionAbout(article) }))
            .SayingOnly("CorrectAnswer", "Distractor1", "Distractor2", "Distractor3")
            .With(articles.SelectMany(article => article.Paragraphs.Prepend(article.Title))).For(NewsText.Grades);
        return Stage.Activity("newsroom", script, play, questions,
            [read, answer, choices, invites, asks, reporter.Object, .. exercise.Things]);

        static SmartText TextOf(SceneObject thing) => thing.Get<SmartText>()!;
    }

    static NewsArticle.QuestionData QuestionAbout(NewsText article)
    {
        var question = article.Questions.First(row => row["type"] == "main idea");
        return new()
        {
            ArticleTitle = article.Title, PhotoCaption = article.Caption, ArticleByline = article.Place,
            ArticlePublicationDate = article.Date,
            ArticleText = article.Text, SkillName = question["skill"], CorrectAnswer = question["answer_1"],
            Distractor1 = question["answer_2"], Distractor2 = question["answer_3"], Distractor3 = question["answer_4"],
        };
    }
}
