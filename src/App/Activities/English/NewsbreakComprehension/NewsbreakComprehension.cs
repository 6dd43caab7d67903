using System.Globalization;
using NV.Network.Cloud.Session;

namespace NV.Activities.NewsbreakComprehension;

/// <summary>A news article, and questions of five kinds about it, one at a time.</summary>
public partial class NewsbreakComprehension : AnswerSheet
{
    internal UIScrollViewHelper _leftScrollManager = null!, _rightScrollManager = null!;
    internal SmartText _title = null!, _subText = null!, _passageText = null!, _footer = null!;

    /// <summary>The articles' pictures, by dataset.</summary>
    internal Picture[] _photos = [];
    internal Image _photo = null!;

    /// <summary>The line that says who owns the articles; {0} is the year.</summary>
    internal string _notice = "";

    const float CoinChance = 0.1f;

    List<NewsbreakComprehensionData> _data = [];
    string _mainIdea = "";

    /// <summary>Whether answers count for the skill that a question supports.</summary>
    bool _useSupportingSkill;

    protected override bool IsReady => _activeQuestionManagers is [OrderableList] || base.IsReady;

    public void Setup(int dataset)
    {
        if (SessionData.Instance.ActivitySpecificData.TryGetValue("Supported", out var isSupported)) _useSupportingSkill =
            isSupported.Says("True");
        ProgressManager.Instance.Live?.PurpleCoinChance = CoinChance;
        var all = JSONHelper.GetDatasetQuestionData<NewsbreakComprehensionData>(_json.Text, dataset, _json.Name);
        _data = [.. all.With(question => question.QuestionText, _json.Name).With(question => question.Answer1, _json.Name)];
        foreach (var question in _data) question.Decode();
        _fsm.Set("NumberOfQuestions", _data.Count);
        if (all.FirstOrDefault() is not { } article) return;
        _mainIdea = article.MainIdea;
        _photo.Picture = _photos.ElementAtOrDefault(dataset - 1);
        _title.Text = article.ArticleTitle;
        _subText.Text = $"{article.ArticleByline}\n{article.ArticlePublicationDate}";
        _passageText.SetText(article.ArticleText, raiseEvent: true);
        _footer.Text = string.Format(CultureInfo.InvariantCulture, _notice, Clock.Wall.GetLocalNow().Year);
        Start(SetupScroll(_leftScrollManager));
    }

    public void SetupQuestion(int questionIndex)
    {
        Clear();
        if (_data.ElementAtOrDefault(questionIndex) is not { } question) return;
        var skill = _useSupportingSkill ? question.SupportedSkill : question.Skill;
        _fsm.Set("SkillNameAsset", question.Skill);
        _fsm.Set("SkillName", skill);
        _fsm.Set("PlayMainAudio", question.AsksForDetails);
        AddText(question.QuestionText + (question.AsksForDetails ? $"\n\n<b>Main Idea: {_mainIdea}</b>" : ""));
        switch (question.QuestionType)
        {
            case "multiple correct" or "multiple supporting details" or "multiple choice" or "supporting detail":
                var isOne = question.QuestionType is "multiple choice" or "supporting detail";
                var options = AddAnswers(isOne ? _toggleSelectManager : _multiSelectManager, skill);
                options.Start(options.Setup([.. question.Answers], [.. question.Corrects], null, shouldShuffle: true));
                break;
            case "sequence":
                AddAnswers(_orderableListManager, skill).Setup([.. question.Answers], null);
                break;
        }
        var offered = _activeQuestionManagers.Sum(answers => answers.NumberOfAnswers);
        _fsm.Set("TotalChoices", offered);
        _fsm.Set("Wanted", offered);
        Start(SetupScroll(_rightScrollManager));
    }

    /// <summary>A question's place in the data, from 1 on.</summary>
    public int NumberOf(int turn) => _data[turn - 1].Place;

    /// <summary>How many are to be chosen.</summary>
    public int NumberOfAnswers() => _activeQuestionManagers.Sum(answers => answers.NumberOfCorrectAnswers);

    public void LockIn() => Mark();
}
