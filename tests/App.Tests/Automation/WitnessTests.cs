using NV.Activities;
using NV.Engine;
using NV.Managers;
using NV.Player;
using NV.Services;
using NVEAutomation;
using Xunit;

namespace NV.App.Tests;

/// <summary>However wildly somebody plays, the records say what was seen: which answers were marked wrong, and which right.</summary>
public class WitnessTests
{
    /// <summary>Looks at the screen once a frame.</summary>
    sealed class Witness : Component
    {
        readonly HashSet<SceneObject> _marks = [];

        public List<(string Question, string Answer)> Seen { get; } = [];

        protected override void LateUpdate()
        {
            foreach (var card in Scenes.FindAll<ChoiceCard>())
            {
                Look(card, card._wrong, "not ");
                Look(card, card._right, "");
            }
        }

        void Look(ChoiceCard card, SceneObject mark, string verdict)
        {
            if (!mark.IsActiveInScene) _marks.Remove(mark);
            else if (_marks.Add(mark)) Seen.Add((TrackingManager.Instance!.QuestionIdentifier, verdict + card.Word));
        }
    }

    [Theory]
    [InlineData("RimasPractica", 1), InlineData("IdentifyRhymingWords", 2), InlineData("IntroToLiteralQuestions", 3)]
    [InlineData("ListenUp", 4), InlineData("EscuchaYResponde", 5)]
    public void Records_say_what_was_seen(string name, int seed)
    {
        var activity = Catalogue.Load(BakedContent.Folder).Activities.Single(activity => activity.Activity == name);
        using var student = new PlayedStudent(BakedContent.Folder, seed);
        Witness witness;
        do // until it stays
        {
            student.Begin(activity, activity.Datasets[0]);
            Scenes.Active.Add(new SceneObject("witness") { (witness = new()) });
            var monkey = new Monkey(student, seed++);
            monkey.Play(seconds: 25);
            monkey.Stop();
        }
        while (student.HasLeft);
        student.Finish(AutomationManager.Mode.Random);

        var recorded = TrackingManager.Instance!.Uploaded!.ScoreData;
        Assert.Equal(activity.Activity, TrackingManager.Instance.Uploaded.Activity);
        foreach (var question in recorded)
        {
            var seen = witness.Seen.Where(mark => mark.Question == question.QuestionIdentifier).Select(mark => mark.Answer).ToList();
            var answers = question.Attempts.ConvertAll(attempt => (attempt.Correct ? "" : "not ") + attempt.Choice.Single());
            if (!question.Attempts[^1].Correct) answers.Add(question.Targets.Single()); // was shown in the end
            Assert.Equal(seen, answers);
        }
    }
}
