using NV.Input;

namespace NV.Activities;

/// <summary>A question whose answers are chosen. The student can choose otherwise until the check is tapped.</summary>
public class TestChoices : TestPlayer
{
    const float ComeInTime = 0.25f, ComeInStep = 0.05f, FirstSize = 0.7f, HeardSize = 1.1f;

    internal TestAnswer[] _answers = [];

    /// <summary>Whether several may be chosen: as many as there are right ones.</summary>
    internal bool _takesSeveral;

    /// <summary>How far it is from one answer to the next, side by side in the middle; 0 where each has its place.</summary>
    internal float _step;

    /// <summary>The chosen answers, in the order in which they were chosen.</summary>
    readonly List<TestAnswer> _chosen = [];

    Vector3[] _homes = [];
    float _size = 1;
    Routine? _saying;

    IEnumerable<TestAnswer> Offered => _answers.Where(answer => answer.Object.IsActive);
    IEnumerable<TestAnswer> Chosen => Offered.Where(answer => answer.IsChosen);

    protected override (List<string> Right, List<string> Wrong, List<string> All) Answers =>
        ([.. Offered.Where(answer => answer.IsRight).Select(answer => answer.Said)],
            [.. Offered.Where(answer => !answer.IsRight).Select(answer => answer.Said)], [.. Offered.Select(answer => answer.Said)]);

    protected override void Created()
    {
        _homes = [.. _answers.Select(answer => answer.Object.LocalPosition)];
        foreach (var answer in _answers) answer.Clickable.PointerClick += OnClick;
    }

    protected override IEnumerator<Wait> Offer()
    {
        var choices = _onlyTells ? [] : Content.Choices;
        MakeRoom(choices.Count);
        foreach (var answer in _answers) answer.Object.IsActive = false;
        (var places, _size) = choices.Count == 0 ? ([], 1) : _homes.Arranged(choices.Count, _step, Crowding.SizeOf(_answers[0]));
        var shown = new List<Routine>();
        foreach (var (i, (choice, answer)) in choices.Zip(_answers).Index())
        {
            answer.Object.LocalPosition = places[i];
            shown.Add(Start(answer.Show(choice)));
            answer.Object.LocalScale = new(FirstSize * _size, FirstSize * _size, 1);
            Tween.Scale(answer.Object, _size, ComeInTime + i * ComeInStep);
        }
        while (shown.Exists(answer => !answer.IsDone)) yield return Wait.Frame;
        WordPicture.MakeEqual(Offered.Select(answer => answer._word), _size);
        Look();
    }

    /// <summary>Reads the answers that can't be seen, one after another, until the student chooses.</summary>
    protected override IEnumerator<Wait> SayChoices()
    {
        if (Offered.Any(answer => answer.IsOnlyHeard)) yield return _saying = Start(SayAll());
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
        _saying?.Stop();
        foreach (var answer in Offered) Tween.Scale(answer.Object, _size, ComeInTime);
        Runner.OptionClicked(clicked.Object);
        if (_takesSeveral) ChooseOneOfSeveral(clicked);
        else foreach (var answer in _answers) answer.IsChosen = answer == clicked;
        Look();
    }

    /// <summary>Chooses an answer. If there would then be too many, the one that was chosen first is dropped.</summary>
    void ChooseOneOfSeveral(TestAnswer answer)
    {
        if (answer.IsChosen) _chosen.Remove(answer);
        else _chosen.Add(answer);
        if (_chosen.Count > Offered.Count(static offered => offered.IsRight)) _chosen.RemoveAt(0);
        foreach (var offered in Offered) offered.IsChosen = _chosen.Contains(offered);
    }

    /// <summary>
    /// Lights the check if the choice can be handed in, or if there is only something to read. Before that, the auto-player chooses one
    /// answer, or all right ones.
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

    IEnumerator<Wait> SayAll()
    {
        foreach (var answer in Offered)
        {
            while (AudioManager.Instance is { Voice: not null }) yield return Wait.Frame; // the question, which was asked for again
            Tween.Scale(answer.Object, HeardSize * _size, ComeInTime);
            yield return answer.Start(answer.Say());
            Tween.Scale(answer.Object, _size, ComeInTime);
        }
    }

    /// <summary>Makes room for this many answers. The letters before them go on.</summary>
    void MakeRoom(int count)
    {
        var known = _answers.Length;
        _answers = _answers.Grown(count);
        for (var i = known; i < _answers.Length; i++)
        {
            _answers[i].Clickable.PointerClick += OnClick;
            foreach (var mark in new[] { _answers[i]._mark, _answers[i]._chosenMark })
                if (mark.Live?.GetBelow<Label>(withInactive: true) is { } letter) letter.Text = $"{(char)('A' + i)}";
        }
    }
}
