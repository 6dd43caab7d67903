using NV.Baker.English;

namespace NV.Baker.Spanish;

static class NewsbreakEspScene
{
    /// <summary>The child hears and reads a news article, and learns to say what it is mostly about.</summary>
    [Recipe("3-5", Trains.Texts)]
    static Activity NewsbreakEsp() => NewsPage.News(new NewsbreakEsp(), "es", "¿De qué trata sobre todo la noticia?",
        AnswerSheets.NewsNoticeEs);
}
