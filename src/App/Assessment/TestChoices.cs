using NV.Input;
using NV.Network.Cloud.Tests.TestSection;

namespace NV.Activities;

/// <summary>A question whose answers are chosen. The student can choose otherwise until the check is tapped.</summary>
public class TestChoices : TestPlayer
{
    const float ComeInTime = 0.25f, ComeInStep = 0.05f, FirstSize = 0.7f;

    internal TestAnswer[] _answers = [];

    /// <summary>Any number may be chosen.</summary>
    internal bool _takesSeveral;

    /// <summary>From one answer to the next, where they stand side by side in the middle; 0 where each has its place.</summary>
    internal float _step;

    IEnumerable<TestAnswer> Offered => _answers.Where(answer => answer.Object.IsActive);
    IEnumerable<TestAnswer> Chosen => Offered.Where(answer => answer.IsChosen);

    protected override (List<string> Right, List<string> Wrong, List<string> All) Answers =>
        ([.. Offered.Where(answer => answer.IsRight).Select(answer => answer.Said)],
            [.. Offered.Where(answer => !answer.IsRight).Select(answer => answer.Said)], [.. Offered.Select(answer => answer.Said)]);

    protected override void Created()
    {
        foreach (var answer in _answers) answer.Clickable.PointerClick += OnClick;
    }

    protected override IEnumerator<Wait> Offer()
    {
        var options = Question.TestQuestionTestOptions;
        foreach (var answer in _answers) answer.Object.IsActive = false;
        if (options.Count > _answers.Length) Log.Error($"Question {Question.TestQuestionId} has more options than its player.");
        var shown = new List<Routine>();
        foreach (var (i, (option, answer)) in options.Zip(_answers).Index())
        {
            var (place, card) = (answer.Object.LocalPosition, answer.Object);
            if (_step > 0) card.LocalPosition = place with { X = (i - (options.Count - 1) / 2f) * _step };
            shown.Add(Start(answer.Show(option.TestOptionId, option.Text, PictureOf(option), option.Target)));
            card.LocalScale = new(FirstSize, FirstSize, 1);
            Tween.Scale(card, 1, ComeInTime + i * ComeInStep);
        }
        foreach (var answer in shown) yield return answer;
        Look();
    }

    protected override List<string> Save(string started, string ended)
    {
        var chosen = Chosen.ToList();
        if (!Offered.Any()) Runner.SaveQuestionData(started, ended);
        else if (_takesSeveral) Runner.SaveQuestionData(chosen.ConvertAll(answer => answer.Object.Name), started, ended);
        else Runner.SaveQuestionData(chosen[0].Object, started, ended);
        foreach (var answer in Offered) answer.Clickable.Enabled = false;
        return chosen.ConvertAll(answer => answer.Said);
    }

    void OnClick(object? sender, PointerEventArgs e)
    {
        var clicked = ((Clickable)sender!).Get<TestAnswer>()!;
        Runner.OptionClicked(clicked.Object);
        if (_takesSeveral) clicked.IsChosen = !clicked.IsChosen;
        else foreach (var answer in _answers) answer.IsChosen = answer == clicked;
        Look();
    }

    /// <summary>
    /// What is chosen can be handed in, or what is only to be read. The auto-player chooses one answer, or all right ones, before it does.
    /// </summary>
    void Look()
    {
        var isDone = !Offered.Any() || Chosen.Any() && (!_takesSeveral || Chosen.Any(answer => !answer.IsRight)
            || Offered.All(answer => answer.IsRight == answer.IsChosen));
        foreach (var answer in Offered)
            if (isDone || answer.IsChosen) answer.Clickable.Withdraw();
            else answer.Clickable.Offer();
        if (NavButtons.CenterButton.Find() is not { } check) return;
        check.Enabled = isDone || Chosen.Any();
        if (isDone) check.Offer();
        else check.Withdraw();
    }

    static string? PictureOf(TestQuestionTestOption option) => option.MediaItems.GetGraphicNames().FirstOrDefault();
}
