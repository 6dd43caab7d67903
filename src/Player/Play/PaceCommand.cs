using System.Globalization;
using NV.Common;
using NV.Engine;
using NV.FSMActions.Gameplay;
using NV.Managers;
using NV.Services;
using NVEAutomation;

namespace NV.Player;

/// <summary>
/// Measures how long a child waits. Activities are played in game time, with nothing cut short, by a child who acts one second after it
/// can. Prints a row for each activity, then the medians.
/// </summary>
static class PaceCommand
{
    const float ThinkingTime = 1;

    /// <summary>How many seconds an activity may take, and for how many nothing may happen.</summary>
    const double Longest = 1500, LongestRest = 60;

    /// <summary>How many seconds a wait has at most if the question isn't over yet.</summary>
    const double AtOnce = 0.2;

    static readonly (string Name, Func<Pace, double> Of)[] _columns =
    [
        ("can act after", pace => pace.FirstAct), ("first answer", pace => pace.FirstAnswer),
        ("after right", pace => Next(pace.AfterRight)),
        ("after wrong", pace => Median(pace.AfterWrong)), ("waits %", pace => 100 * pace.Waits / pace.Total),
        ("in silence %", pace => 100 * pace.WaitsInSilence / pace.Total), ("said at first", pace => pace.FirstVoice),
        ("said for each", pace => Median(pace.Said)), ("answers", pace => pace.Answers), ("whole", pace => pace.Total),
        ("answer to reward", pace => pace.ToReward), ("reward to next", pace => pace.RewardToNext),
    ];

    /// <summary>The times of one play, in seconds.</summary>
    sealed class Pace
    {
        public string Fault = "";
        public double FirstAct = double.NaN, FirstAnswer = double.NaN, FirstVoice = double.NaN, Total = double.NaN, Waits, WaitsInSilence,
            ToReward = double.NaN, RewardToNext = double.NaN;
        public int Answers;

        /// <summary>How many seconds the child waits after each answer until it can do something again.</summary>
        public List<double> AfterRight = [], AfterWrong = [];

        /// <summary>For how many seconds the voice spoke between two answers.</summary>
        public List<double> Said = [];
    }

    /// <param name="words">
    /// Activities, or none for all. "all" plays every dataset, not only the first; "again" plays each a second time and measures that;
    /// "listens" is a child that hears out what is said before it thinks; "log" tells what happens when.
    /// </param>
    public static int Run(string[] words)
    {
        string[] options = ["all", "again", "listens", "log"];
        var asked = options.Intersect(words).ToHashSet();
        var datasets = PlayCommand.Choose([.. words.Except(options)])
            .SelectMany(activity => (asked.Contains("all") ? activity.Datasets : activity.Datasets[..1])
                .Select(dataset => (activity, dataset)));
        var paces = new List<Pace>();
        Console.WriteLine($"activity\tdataset\t{string.Join('\t', _columns.Select(column => column.Name))}\tfault");
        SteppedApplication.ForEach(datasets, play =>
        {
            Pace pace = Play(play.activity, play.dataset, alsoWrong: false, asked),
                wrong = Play(play.activity, play.dataset, alsoWrong: true, asked);
            (pace.AfterWrong, pace.Fault) = (wrong.AfterWrong, pace.Fault + wrong.Fault);
            lock (paces)
            {
                paces.Add(pace);
                Print($"{play.activity.Activity}\t{play.dataset}", column => column(pace), pace.Fault.Split('\n')[0]);
            }
        });
        Print($"median of {paces.Count}\t", column => Median([.. paces.Select(column)]), "");
        return paces.Exists(pace => pace.Fault != "") ? 1 : 0;
    }

    static void Print(string what, Func<Func<Pace, double>, double> value, string fault) => Console.WriteLine(
        $"{what}\t{string.Join('\t', _columns.Select(column => value(column.Of).ToString("0.0", CultureInfo.InvariantCulture)))}\t{fault}");

    static double Next(List<double> waits) => Median(waits.Exists(wait => wait > AtOnce) ? waits.FindAll(wait => wait > AtOnce) : waits);

    static double Median(List<double> values)
    {
        var sorted = values.Where(double.IsFinite).Order().ToList();
        return sorted.Count == 0 ? double.NaN : (sorted[(sorted.Count - 1) / 2] + sorted[sorted.Count / 2]) / 2;
    }

    /// <param name="alsoWrong">Before each right answer, a wrong one is given.</param>
    static Pace Play(CatalogueActivity activity, int dataset, bool alsoWrong, HashSet<string> asked)
    {
        var pace = new Pace();
        using var student = new PlayedStudent(Folders.Content, seed: 1);
        try
        {
            if (asked.Contains("again"))
            {
                student.Begin(activity, dataset);
                student.Finish(AutomationManager.Mode.CorrectOnly);
                student.Leave();
            }
            var child = new Child(student, asked.Contains("listens"), asked.Contains("log"));
            student.Begin(activity, dataset);
            child.Play(pace, alsoWrong);
        }
        catch (PlayFault fault) { pace.Fault = fault.Message; }
        return pace;
    }

    /// <summary>The child who plays, and what it notices.</summary>
    sealed class Child
    {
        readonly PlayedStudent _student;
        readonly bool _listens, _isLogged;
        double _begun, _said;
        bool _couldAct;

        public Child(PlayedStudent student, bool listens, bool isLogged)
        {
            (_student, _listens, _isLogged) = (student, listens, isLogged);
            PlayedStudent.Hub.OnSceneLoaded += (_, _) => _said = 0;
            AudioManager.Instance!.AudioQueued += (_, sound) =>
            {
                if (sound.AudioChannel is not (AudioChannel.Instruction or AudioChannel.SingleSound)) return;
                _said += sound.AudioToPlay.Sum(clip => clip.Live?.Length ?? 0);
                Tell("hears " + string.Join(" + ", sound.AudioToPlay.Select(clip => clip.Live?.Name)));
            };
        }

        static AutomationManager Player => PlayedStudent.Player;

        double Now => Clock.RealNow - _begun;

        /// <summary>Whether the child can do something. A runner can be steered between the gates, too.</summary>
        static bool CanAct => Player.CanAct || Scenes.Find<VocabDash>() is { MoveSpeed: > 0 };

        public void Play(Pace pace, bool alsoWrong)
        {
            _begun = Clock.RealNow;
            var first = _student.Activities;
            double answered = -1, acted = 0;
            int answers = 0, right = 0;
            bool isWaiting = false, wasRight = false;
            Player.IsOn = true;
            while (_student.Answered == null)
            {
                Frame(isRight: !alsoWrong || (answers > right && !wasRight));
                _student.CheckProblems();
                if (Now > Longest) throw _student.Stuck("It has no end");
                if (CanAct)
                {
                    acted = Now;
                    if (double.IsNaN(pace.FirstAct)) (pace.FirstAct, pace.FirstVoice) = (Now, _said);
                    if (isWaiting && Now - answered > 0.1)
                    {
                        (wasRight ? pace.AfterRight : pace.AfterWrong).Add(Now - answered);
                        isWaiting = false;
                    }
                }
                else
                {
                    if (alsoWrong && Now - acted > LongestRest) return; // a wrong answer can't be handed in here
                    pace.Waits += SteppedRun.FrameTime;
                    if (!AudioManager.Instance!.InstructionAndSingleSource.IsPlaying) pace.WaitsInSilence += SteppedRun.FrameTime;
                }
                var (total, rightNow) = (Answers.Instance.TotalAnswers, Answers.Instance.CorrectAnswers);
                if (total <= answers) continue;
                wasRight = rightNow > right;
                (answers, right) = (total, rightNow);
                if (Now - answered < 0.1) continue; // one answer may count for several skills
                Tell(wasRight ? "is right" : "is wrong");
                pace.Answers++;
                if (double.IsNaN(pace.FirstAnswer)) pace.FirstAnswer = Now;
                else pace.Said.Add(_said);
                (_said, answered, isWaiting) = (0, Now, true);
            }
            pace.Total = Now;
            Tell("is done");
            var activity = Scenes.Active.Name;
            PlayUntil(() => Scenes.Active.Name != activity);
            pace.ToReward = Now - Math.Max(answered, 0);
            var reward = Now;
            PlayUntil(() => _student.Activities > first);
            PlayUntil(() => CanAct);
            pace.RewardToNext = Now - reward;
        }

        void PlayUntil(Func<bool> condition)
        {
            for (var end = Now + 120; !condition() && Now < end;) Frame(isRight: true);
        }

        void Tell(string what)
        {
            if (!_isLogged) return;
            var states = string.Join(", ", Machines.Running.Select(machine => $"{machine.Object.Name}:{machine.ActiveStateName}"));
            Console.Error.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{Now,6:0.00} {states,-30} {what}"));
        }

        void Frame(bool isRight)
        {
            Player.Options.InitialChoiceMode = isRight ? AutomationManager.Mode.CorrectOnly : AutomationManager.Mode.IncorrectOnly;
            (Player.Options.ThinkingTime, Player.Options.Listens) = (ThinkingTime, _listens);
            _student.Stepped.Frame();
            if (CanAct != _couldAct) Tell((_couldAct = CanAct) ? "can act" : "can't act");
        }
    }
}
