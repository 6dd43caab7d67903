using NV.Managers;

namespace NV.Baker.Rewards;

static class EndOfSessionScene
{
    [Recipe]
    static Activity EndOfSession() => Farewell("EndOfSession", "Great work today!", "See you next time.", Stage.Say);

    [Recipe]
    static Activity EndOfSessionEsp() => Farewell("EndOfSessionEsp", "¡Buen trabajo!", "¡Hasta la próxima!", Stage.Di);

    /// <summary>Where a session ends when its time is used up; "next" leads to the sign-in screen, for the next student.</summary>
    static Activity Farewell(string name, string praise, string farewell, Func<string, AudioClip> say) => new(name, dealt: "")
    {
        Stage.Background("meadow"),
        Stage.Card(760, 470, 48,
            Stage.Mascot("happy", 220).Beside(0, -90),
            Stage.Title(praise, 56).Beside(0, 75),
            Stage.Text(farewell).Beside(0, 150)).At(640, 350),
        new ScreenVoice { _english = say($"{praise} {farewell}"), _spanish = say($"{praise} {farewell}") },
        new StateMachine("Farewell") { States = [new("End") { new ActivityComplete() }] },
    };
}
