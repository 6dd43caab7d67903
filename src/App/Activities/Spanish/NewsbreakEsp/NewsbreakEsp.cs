using NV.Activities.Newsbreak;

namespace NV.Activities.NewsbreakEsp;

public class NewsbreakEsp : NewsArticle;
