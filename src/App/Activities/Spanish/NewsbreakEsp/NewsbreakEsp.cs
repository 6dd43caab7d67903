using NV.Activities.Newsbreak;

public class NewsbreakEsp : NewsArticle;
