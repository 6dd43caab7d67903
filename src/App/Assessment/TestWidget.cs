using NV.FSMActions.Gameplay;
using NV.Network.Cloud.Tests.TestSection;

namespace NV.Activities;

/// <summary>A question that is answered by putting its options in order, or by choosing them in the passage itself.</summary>
public class TestWidget : TestPlayer
{
    internal MultiAnswerBase _widget = null!;

    List<bool> _last = [];

    List<TestQuestionTestOption> Options => Question.TestQuestionTestOptions;

    protected override ScoredQuestionType Kind => _widget is OrderableList ? ScoredQuestionType.OrderMatters : base.Kind;

    protected override (List<string> Right, List<string> Wrong) Answers => (_widget.RightTexts, _widget.WrongTexts);

    protected override IEnumerator<Wait> Offer()
    {
        string[] texts = [.. Options.Select(option => option.Text)];
        if (_widget is OrderableList list)
        {
            list.Setup(texts, [.. Options.Select(option => option.TestOptionId)]);
            list.OrderChanged += (_, e) =>
            {
                if (e.EventData?.Pressed is { } line) Runner.OptionClicked(line);
            };
        }
        else if (_widget is MultiSelectText passage)
            passage.Setup(Question.TestPassage!.Text, texts, [.. Options.Select(option => option.Target)], false, true);
        _last = _widget.GetStudentAnswers();
        yield break;
    }

    /// <summary>Widgets tell nobody when an answer was chosen or taken back.</summary>
    protected override void Update()
    {
        if (_last.Count == 0 || NavButtons.CenterButton.Find() is not { } check) return;
        var isAnswered = _widget.NumberSelected > 0;
        if (_widget is not OrderableList) CountClicks();
        if (isAnswered == check.IsOn) return;
        check.Enabled = isAnswered;
        if (isAnswered) check.Offer();
        else check.Withdraw();
    }

    protected override List<string> Save(string started, string ended)
    {
        _last = [];
        var chosen = _widget.ChosenTexts;
        if (_widget is OrderableList list) Runner.SaveOrder([.. list.GetStudentObjectNameResponseOrder()], started, ended);
        else Runner.SaveQuestionData([.. Options.Where(option => chosen.Contains(option.Text)).Select(option => option.TestOptionId)],
            started, ended);
        return chosen;
    }

    void CountClicks()
    {
        var now = _widget.GetStudentAnswers();
        foreach (var (i, option) in Options.Index())
            if (now[i] != _last[i]) Runner.OptionClicked(option.TestOptionId);
        _last = now;
    }
}
