using NV.FSMActions.Gameplay;
using NV.Network.Cloud.Tests.TestSection;

namespace NV.Activities;

/// <summary>A question that is answered by putting its options in order, or by choosing them in the passage itself.</summary>
public class TestWidget : TestPlayer
{
    internal MultiAnswerBase _widget = null!;

    List<bool> _last = [];

    /// <summary>Which option each line of the passage stands for.</summary>
    List<string> _lines = [];

    List<TestQuestionTestOption> Options => Question.TestQuestionTestOptions;

    /// <summary>The answers that can be tapped: not lines that the passage lacks, or that lie within others.</summary>
    protected override IReadOnlyList<TestChoice> Askable
    {
        get
        {
            if (_widget is not MultiSelectText) return base.Askable;
            string[] texts = [.. base.Askable.Select(choice => choice.Said).Distinct()];
            var found = new TaggedText(Content.PassageText).Text.FindPhrases(texts).Select(phrase => texts[phrase.Phrase]).ToHashSet();
            return [.. base.Askable.Where(choice => found.Contains(choice.Said))];
        }
    }

    protected override bool IsNeeded(bool isTarget) => isTarget || (_widget is OrderableList && Runner.OrdersAll);

    protected override ScoredQuestionType Kind => _widget is OrderableList ? ScoredQuestionType.OrderMatters : base.Kind;

    protected override (List<string> Right, List<string> Wrong, List<string> All) Answers =>
        (_widget.RightTexts, _widget.WrongTexts, _widget.OfferedTexts);

    protected override IEnumerator<Wait> Offer()
    {
        var choices = Askable;
        string[] texts = [.. choices.Select(choice => choice.Said)];
        if (_widget is OrderableList list)
        {
            list.Setup(texts, [.. choices.Select(choice => choice.Id)]);
            list.OrderChanged += (_, e) =>
            {
                if (e.EventData?.Pressed is { } line) Runner.OptionClicked(line);
            };
        }
        else if (_widget is MultiSelectText passage)
        {
            passage.Setup(Content.PassageText, texts, [.. choices.Select(choice => choice.IsRight)], false, true);
            passage.Get<LinkedPassage>()!.IsWanted = static _ => false; // a test scrolls to no answer
            _lines = [.. passage.Lines.Select((line, i) => OptionOf(line, passage.Lines.Take(i).Count(other => other == line)))];
        }
        _last = _widget.GetStudentAnswers();
        yield break;
    }

    /// <summary>Looks whether an answer was chosen or taken back: widgets tell nobody.</summary>
    protected override void Update()
    {
        if (GlobalEventManager.Instance is { Departure.HasLeft: true }) _last = []; // the check is for the next scene
        if (_last.Count == 0) return;
        if (_widget is not OrderableList) CountClicks();
        var isAnswered = _widget.NumberSelected > 0;
        if (NavButtons.CenterButton.Find() is not { } check || isAnswered == check.IsOn) return;
        check.Enabled = isAnswered;
        if (isAnswered) check.Offer();
        else check.Withdraw();
    }

    protected override List<string> Save(string started, string ended)
    {
        if (_widget is OrderableList list) Runner.SaveOrder([.. list.GetStudentObjectNameResponseOrder()], started, ended);
        else
        {
            CountClicks();
            Runner.SaveQuestionData([.. _lines.Where((_, i) => _last[i]).Distinct()], started, ended);
        }
        _last = [];
        return _widget.ChosenTexts;
    }

    /// <summary>Where one line is asked for, the one that was chosen before gives way.</summary>
    void CountClicks()
    {
        var now = _widget.GetStudentAnswers();
        var changed = Enumerable.Range(0, now.Count).Where(i => now[i] != _last[i]).ToList();
        foreach (var i in changed) Runner.OptionClicked(_lines[i]);
        if (Options.Count(option => option.Target) == 1 && changed.FindAll(i => now[i]) is [.., var chosen])
            foreach (var (i, isChosen) in now.Index())
                if (isChosen && i != chosen) _widget.SetAnswerOn(i, false, false);
        _last = _widget.GetStudentAnswers();
    }

    /// <param name="before">How many lines above say the same. Options that do, too, are taken one after the other.</param>
    string OptionOf(string line, int before)
    {
        var same = Askable.Where(choice => choice.Said == line).ToList();
        return same[Math.Min(before, same.Count - 1)].Id;
    }
}
