using System.Globalization;
using NV.Network.Cloud.Tests.TestInstance;
using NV.Network.Cloud.Tests.TestSection;

namespace NV.Activities;

/// <summary>What the student has done with the present question, for the report.</summary>
public abstract partial class TestRunner
{
    const string DateFormat = "MM/dd/yyyy HH:mm:sszzz";

    protected Dictionary<string, int> _timesOptionsClicked = [];
    (DateTimeOffset Time, long Stamp)? _clock;

    /// <summary>
    /// The time of day, by the clock as it was at the first question: if that is set during the test, the last answer isn't given before
    /// the first one, nor years later.
    /// </summary>
    internal DateTimeOffset Now
    {
        get
        {
            var (time, stamp) = _clock ??= (Clock.Wall.GetLocalNow(), Clock.Wall.GetTimestamp());
            return time + Clock.Wall.GetElapsedTime(stamp);
        }
    }

    protected List<TestQuestionTestOption> Options => _currentTestQuestion.TestQuestionTestOptions;
    protected IEnumerable<TestQuestionTestOption> Targets => Options.Where(option => option.Target);

    /// <summary>The name under which it is logged what is wrong with the times.</summary>
    protected abstract string LogName { get; }

    /// <summary>Takes an answer. Options are known by the names of their objects.</summary>
    public void OptionClicked(SceneObject selectedObject) => OptionClicked(selectedObject.Name);

    public void OptionClicked(string selectedLine) =>
        _timesOptionsClicked[selectedLine] = _timesOptionsClicked.GetValueOrDefault(selectedLine) + 1;

    /// <summary>Saves the one answer that was chosen, by its object.</summary>
    public virtual void SaveQuestionData(SceneObject selectedAnswer, string timeStart, string timeComplete) =>
        SaveQuestionData(selectedAnswer.Name, timeStart, timeComplete);

    /// <summary>Saves the one answer that was chosen, by the option's id.</summary>
    public void SaveQuestionData(string selectedAnswer, string timeStart, string timeComplete) =>
        Save(new(this, timeStart, timeComplete), [selectedAnswer], Targets.Any(option => option.TestOptionId == selectedAnswer));

    /// <summary>Records several answers, which are right if all right ones are among them.</summary>
    public void SaveQuestionData(List<string> selectedAnswers, string timeStart, string timeComplete) =>
        Save(new(this, timeStart, timeComplete), selectedAnswers,
            Targets.Any() && Targets.All(option => selectedAnswers.Contains(option.TestOptionId)));

    /// <summary>Saves a question in which nothing was to be chosen.</summary>
    public void SaveQuestionData(string timeStart, string timeComplete) => Save(new(this, timeStart, timeComplete), false, []);

    /// <summary>Whether all options count where they are put in order, not only those that are marked as right.</summary>
    internal virtual bool OrdersAll => false;

    /// <summary>Saves the order in which options were put, by the names of their objects; empty places have none.</summary>
    internal abstract void SaveOrder(List<string> order, string timeStart, string timeComplete);

    /// <summary>Records all options of the question, of which some are chosen.</summary>
    protected void Save(AnswerTimes times, List<string> chosen, bool isCorrect) => Save(times, isCorrect,
        Options.Select(option => Instance(option.TestOptionId, times, chosen.Contains(option.TestOptionId))));

    /// <summary>Adds an answer to the record. One question has one answer, whatever its player does.</summary>
    protected void Save(AnswerTimes times, bool isCorrect, IEnumerable<TestOptionInstance> options)
    {
        if (IsAnswered) return;
        _testSectionInstance.TestQuestionInstances.Add(new()
        {
            TestQuestionId = _currentTestQuestion.TestQuestionId, TimeStarted = Text(times.Start), TimeCompleted = Text(times.End),
            TestOptionInstances = [.. options],
        });
        if (isCorrect) _questionsCorrect++;

        static string Text(DateTimeOffset time) => time.ToString(DateFormat, CultureInfo.InvariantCulture);
    }

    protected TestOptionInstance Instance(string option, AnswerTimes times, bool isSelected) => new()
    {
        TestOptionId = option, ClickCount = _timesOptionsClicked.GetValueOrDefault(option), IsSelected = isSelected,
        ResponseLatency = isSelected ? times.Latency : 0,
    };

    /// <summary>Knows when a question was shown and answered.</summary>
    protected readonly struct AnswerTimes
    {
        public AnswerTimes(TestRunner runner, string start, string end)
        {
            if (DateTimeOffset.TryParse(start, CultureInfo.InvariantCulture, out Start)
                && DateTimeOffset.TryParse(end, CultureInfo.InvariantCulture, out End)) return;
            Log.Error($"[{runner.LogName}] Invalid timestamp received for question ID: {runner._currentTestQuestion.TestQuestionId}");
            Start = End = Clock.Wall.GetLocalNow();
        }

        public readonly DateTimeOffset Start, End;

        /// <summary>How many milliseconds the answer took.</summary>
        public int Latency => (int)Math.Clamp((End - Start).TotalMilliseconds, int.MinValue, int.MaxValue);
    }
}
