using NV.Activities;

public class NewsbreakEsp : NewsArticle;
