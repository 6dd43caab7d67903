namespace NV.Activities.Newsbreak;

public class Newsbreak : NewsArticle;
