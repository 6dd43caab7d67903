using NV.Actions.Audio;
using NV.Actions.Data;
using NV.Actions.Engine;
using NV.Actions.Input;
using NV.Activities;
using NV.FSMActions.Gameplay;

namespace NV.Baker;

public static partial class Stage
{
    /// <summary>After so many wrong answers the right one is shown.</summary>
    const int MostMisses = 2;

    /// <summary>
    /// The states of a machine that asks all questions of a dataset, one after the other. Each is scored by its first answer; wrong
    /// ones are followed by the question again, and in the end by the right answer.
    /// </summary>
    /// <param name="skills">What an answer counts for, the most precise one first.</param>
    /// <param name="show">Shows a question, once its variables are set.</param>
    /// <param name="ask">Asks it aloud. The child need not hear it out.</param>
    /// <param name="isTest">There is one answer to each question, and nobody tells whether it is right.</param>
    /// <param name="introduction">What comes before the first question; it leads on to the state "Next".</param>
    public static State[] Questions(Rounds rounds, Mascot mascot, ChoiceBoard board, Var<string>[] skills, MachineAction[] show,
        MachineAction[] ask,
        bool isTest = false, params State[] introduction)
    {
        var play = rounds.Play;
        Var<int> misses = play.Int("Misses"), attempt = play.Int("Attempt"), response = play.Int("Response");
        var isDealt = play.Bool("IsDealt");
        var picked = play.Thing("Picked");
        return OneAfterTheOther(rounds, mascot, isTest, introduction, (question, number) =>
        [
            new("Deal")
            {
                rounds.Next(question), new Set(misses, 0), new Set(attempt, 0), Call(mascot, m => m.Feel(MascotMood.Neutral)), show,
                    Then("Check"),
            },
            new("Check") { Call(board, b => b.IsDealt, isDealt), new If(isDealt, "Ask", "Skip"), On("Ask", "Ask"),
                On("Skip", "Following") },
            new("Ask") { new EnterQuestion { QuestionNumber = number, AnswerParent = board.Object }, Then("Listen") },
            new("Listen") { ask, new WaitForAnyInput { ParentObject = board.Object, StoreClickedGameObject = picked }, Then("Judge") },
            new("Judge")
            {
                new Add(attempt, 1), Call(board, b => b.NumberOf(picked), response),
                    new ScoringAttempt { SkillName = skills[0], GameObject = picked },
                skills.Select(skill => new AnswersSave
                {
                    IdString = skill, GameObject = picked, QuestionNumber = number, ResponseNumber = response, AttemptNumber = attempt,
                }),
                new IsGameObjectCorrect { GameObject = picked, TrueEvent = "Right", FalseEvent = "Wrong" },
                On("Right", isTest ? "Chosen" : "Right"), On("Wrong", isTest ? "Chosen" : "Wrong"),
            },
            new("Wrong")
            {
                new Add(misses, 1), Call(mascot, m => m.Feel(MascotMood.Thinking)), Call(board, b => b.ShowWrong(picked)), Then("Again"),
            },
            new("Again") { new If(misses, "<", MostMisses, "Listen", "Tell"), On("Listen", "Listen"), On("Tell", "Tell") },
            new("Right") { Call(mascot, m => m.Feel(MascotMood.Happy)), Then("Tell") },
            new("Tell") { new SetProgressByNumber { Value = misses }, Call(board, b => b.ShowRight()), new Delay(1.8f), Then("Following") },
            new("Chosen") { new SetProgress(), Call(board, b => b.ShowChosen(picked)), new Delay(0.8f), Then("Following") },
        ]);
    }

    /// <summary>Goes through all questions of a dataset.</summary>
    /// <param name="asking">
    /// What is done with one: from "Deal" on, and at last to "Following". It gets the question's number in the dataset, and the one under
    /// which its answers are recorded: where a question is answered several times, each has its own.
    /// </param>
    public static State[] OneAfterTheOther(Rounds rounds, Mascot mascot, bool isTest, State[] introduction, Func<Var<int>, Var<int>,
        State[]> asking)
    {
        var play = rounds.Play;
        Var<int> dataset = play.Int("Dataset"), question = play.Int("Question", rounds.First),
            answers = rounds.CountAnswers == null ? rounds.Total : play.Int("AnswersInAll"), part = play.Int("Part"),
            number = rounds.AnswersPerQuestion == 1 ? question : play.Int("AnswerNumber", rounds.First);
        MachineAction[] count = number == question ? [] : [new Add(number, 1)];
        return
        [
            new("Start")
            {
                new GetDataset { Dataset = dataset }, new AnswersSetup(), rounds.SetUp(dataset), rounds.CountAnswers == null ? []
                    : [rounds.CountAnswers(answers)],
                new SetupProgress { Count = answers, UseBar = isTest }, Then(introduction.FirstOrDefault()?.Name ?? "Next"),
            },
            .. introduction,
            new("Next") { new If(question, rounds.First == 0 ? "<" : "<=", rounds.Total, "Question", "End"), On("Question", "Deal"),
                On("End", "End") },
            .. asking(question, number),
            new("Following")
            {
                count, new Add(part, 1), new If(part, "<", rounds.AnswersPerQuestion, "Deal", "Question"), On("Deal", "Deal"),
                    On("Question", "Advance"),
            },
            new("Advance") { new Set(part, 0), new Add(question, 1), Then("Next") },
            new("End") { Call(mascot, m => m.Feel(isTest ? MascotMood.Neutral : MascotMood.Happy)),
                new ActivityComplete { IsTest = isTest }, SaysGoOn(isTest) },
        ];
    }

    /// <summary>Says how to go on, also when the bar is asked to repeat the question.</summary>
    static SayInstruction SaysGoOn(bool isTest) => new()
    {
        English = Say(isTest ? "That was all. Tap the green arrow." : "You did it! Tap the green arrow."),
        Spanish = Di(isTest ? "Eso es todo. Toca la flecha verde." : "¡Lo lograste! Toca la flecha verde."), WaitForCompletion = false,
    };

    /// <summary>Variables for all that the script writes, where the recipe needs none itself.</summary>
    public static void Declare(StateMachine play, DatasetScript script)
    {
        if (script.CountVariable is { } count) play.Int(count);
        foreach (var field in script.QuestionFields)
        {
            var name = script.Prefix + field.Name;
            if (field.FieldType == typeof(int)) play.Int(name);
            else if (field.FieldType == typeof(string)) play.Text(name);
            else play.Declare<string[]>(name, []);
        }
    }
}
