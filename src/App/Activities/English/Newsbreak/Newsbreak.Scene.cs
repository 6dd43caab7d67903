namespace NV.Baker.English;

static class NewsbreakScene
{
    /// <summary>The child hears and reads a news article, and learns to say what it is mostly about.</summary>
    [Recipe("3-5", Trains.Texts)]
    static Activity Newsbreak() =>
        NewsPage.News(new Activities.Newsbreak.Newsbreak(), "en", "What is this article mostly about?", AnswerSheets.NewsNotice);
}
