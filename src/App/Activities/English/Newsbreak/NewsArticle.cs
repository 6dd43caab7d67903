using System.Globalization;
using NV.Input;

namespace NV.Activities.Newsbreak;

/// <summary>A news article that is read aloud, and then stands beside a question about it. Both languages have one of their own.</summary>
public abstract class NewsArticle : Component
{
    internal TextAsset _json = null!;
    internal StateMachine _gamePlayFSM = null!;
    internal SmartText _articleTitle = null!, _articleByline = null!, _articleDate = null!, _photoCaption = null!, _copyrightRead = null!;

    /// <summary>The same text where it is read, and beside the question.</summary>
    internal SmartText _readTheArticleText = null!, _answerTheQuestionText = null!;

    internal Image _articleImage = null!;

    /// <summary>The photos by dataset.</summary>
    internal Picture[] _photos = [];

    internal UIScrollViewHelper _readTheArticle = null!, _answerTheQuestion = null!;
    internal ToggleList _toggleList = null!;

    /// <summary>The line that says who owns the articles; {0} is the year.</summary>
    internal string _notice = "";

    /// <summary>What stays free above a paragraph that is scrolled to: there the page fades.</summary>
    const float Margin = 20;

    static readonly string[] _betweenParagraphs = ["\n\n", "\n \n"];

    QuestionData _article = new();
    int _dataset;

    /// <summary>How many questions there are: one about the article, if there is anything to choose.</summary>
    public int Questions => WrongAnswers.Length == 0 ? 0 : 1;

    public string ArticleTitle => _article.ArticleTitle;
    public string ArticleText => _article.ArticleText;

    /// <summary>
    /// How much stands above the text besides byline and date, so that a paragraph that is scrolled to becomes the first in sight.
    /// </summary>
    public float AboveText => -_readTheArticleText.Object.LocalPosition.Y - _readTheArticleText.Object.Rectangle!.Rect.Top
        - _articleByline.Object.Rectangle!.Size.Y - _articleDate.Object.Rectangle!.Size.Y - Margin;

    string[] WrongAnswers => [.. new[] { _article.Distractor1, _article.Distractor2, _article.Distractor3 }
        .Where(answer => !string.IsNullOrWhiteSpace(answer))];

    /// <summary>The view in which the article is seen now.</summary>
    UIScrollViewHelper View => _readTheArticle.Object.IsActiveInScene ? _readTheArticle : _answerTheQuestion;

    public void SetupDataset(int dataset)
    {
        _dataset = dataset;
        var articles = JSONHelper.GetDatasetQuestionData<QuestionData>(_json.Text, dataset, _json.Name);
        if (articles.Count == 0) Log.Error($"'{_json.Name}' has no article in dataset {dataset}.");
        _article = articles.FirstOrDefault() ?? new();
    }

    public IEnumerator<Wait> WaitForSetup()
    {
        _articleTitle.SetText(_article.ArticleTitle, raiseEvent: true);
        _articleByline.SetText(_article.ArticleByline, raiseEvent: true);
        _articleDate.SetText(_article.ArticlePublicationDate, raiseEvent: true);
        // each paragraph is a link, by which it is found again
        var text = string.Join("\n\n", ParagraphsOf(ArticleText).Select((paragraph, i) => $"<link=\"{i}\">{paragraph}</link>"));
        _readTheArticleText.SetText(text, raiseEvent: true);
        _answerTheQuestionText.SetText(text, raiseEvent: true);
        _copyrightRead.SetText(string.Format(CultureInfo.InvariantCulture, _notice, Clock.Wall.GetLocalNow().Year), raiseEvent: true);
        yield return Wait.Frame;
        _readTheArticle.Setup(0);
    }

    /// <summary>Shows the photo, and below it what it shows, if that is said.</summary>
    public void SetImageAndCaptionPosition()
    {
        _articleImage.Picture = _photos.ElementAtOrDefault(_dataset - 1);
        _photoCaption.Object.IsActive = _article.PhotoCaption != "";
        if (_article.PhotoCaption != "") _photoCaption.Text = _article.PhotoCaption;
    }

    /// <summary>Lets the machine read an article paragraph by paragraph.</summary>
    public void BreakUpArticleText(string text)
    {
        string[] paragraphs = [.. ParagraphsOf(text).Select(SmartText.StripTags)];
        _gamePlayFSM.Set("articleParagraphTexts", paragraphs);
        _gamePlayFSM.Set("numParagraphs", paragraphs.Length);
    }

    public IEnumerator<Wait> SetupQuestion()
    {
        yield return Wait.Frame;
        _gamePlayFSM.Set("skillName", _article.SkillName);
        string[] options = [_article.CorrectAnswer, .. WrongAnswers];
        foreach (var wait in _toggleList.Setup(options, [.. options.Select((_, i) => i == 0)], null, shouldShuffle: true))
            yield return wait;
        _answerTheQuestion.Setup(0);
    }

    public void TextToTheTop()
    {
        Log.Info($"{_answerTheQuestion.VerticalScrollLocation}");
        View.TextToTheTop();
    }

    /// <summary>Scrolls to a paragraph.</summary>
    /// <param name="byline">Stands above the text, as does the date.</param>
    /// <param name="pad">What else stands there, less what is to remain in sight.</param>
    public void BetterAutoScroll(int index, SceneObject byline, SceneObject date, SceneObject articleText, float pad, float duration)
    {
        var layout = articleText.Get<SmartText>()!.ForcedTextInfo;
        if (layout.Links.ElementAtOrDefault(index) is not { Count: > 0 } paragraph) return;
        var top = articleText.Rectangle!.Rect.Top - layout.Characters[paragraph.First].Box.Top;
        View.VerticalScrollToPosition(byline.Rectangle!.Size.Y + date.Rectangle!.Size.Y + pad + top, duration);
    }

    /// <summary>Reads the headline aloud; its words light up.</summary>
    public IEnumerator<Wait> ReadTitle(string title) => Read(_articleTitle, title);

    /// <summary>Reads a paragraph of the article aloud; its words light up.</summary>
    public IEnumerator<Wait> ReadParagraph(string paragraph) => Read(_readTheArticleText, paragraph);

    public static bool ScrollbarPresent(ScrollBar? scrollbar) => scrollbar is { IsWorking: true };

    /// <summary>The option that is chosen, or −1: 0 is the right one.</summary>
    public int GetResponseNumber() => _toggleList.GetStudentAnswers().IndexOf(true);

    static IEnumerator<Wait> Read(SmartText shown, string text)
    {
        var start = Math.Max(0, SmartText.StripTags(shown.Text).IndexOf(text, StringComparison.Ordinal));
        var highlighter = shown.Object.Add(new CuePointHighlighter { StartIndex = start });
        try
        {
            foreach (var wait in SpokenText.Say(text)) yield return wait;
        }
        finally { highlighter.Live?.Destroy(); }
    }

    static string[] ParagraphsOf(string text) => text.Split(_betweenParagraphs, StringSplitOptions.RemoveEmptyEntries);

    public class QuestionData
    {
        public string ArticleTitle = "", PhotoCaption = "", ArticleByline = "", ArticlePublicationDate = "";
        [Needed] public string ArticleText = "", CorrectAnswer = "";
        public string SkillName = "", Distractor1 = "", Distractor2 = "", Distractor3 = "";
    }
}
