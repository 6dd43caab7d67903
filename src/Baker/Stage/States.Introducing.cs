namespace NV.Baker;

public static partial class States
{
    /// <summary>
    /// States that tell something which isn't asked about. Nobody has to hear it to the end: the arrow of the bar leads on at once.
    /// </summary>
    /// <param name="next">The state that follows.</param>
    public static State[] Told(string name, string next, params MachineAction[] actions)
    {
        var end = $"After '{name}'";
        return
        [
            new(name)
            {
                new SetNavBarNextButtonDisplay { CenterButtonStyle = NavBarManager.NextButtonStyle.NEXT_STEP },
                new SetNavBarNextButtonEnabled(), Skips(), actions, Then(end), On("Skip", end),
            },
            new(end) { new SetNavBarNextButtonEnabled { IsEnabled = false }, Then(next) },
        ];
    }

    /// <summary>
    /// States in which another machine shows words on cards, and says one after another. The arrow of the bar leads on at once.
    /// </summary>
    /// <param name="begin">What else is seen or heard before the words.</param>
    /// <param name="present">Calls the method of the cards that shows the words.</param>
    /// <param name="next">The state that follows.</param>
    /// <param name="stay">The cards stay on the screen afterwards.</param>
    public static State[] Presents(StateMachine play, StateMachine presenter, ListeningBoard cards, string next, MachineAction[] begin,
        MachineAction present, bool stay = false)
    {
        const string name = "Words", end = "Words presented";
        presenter.States =
        [
            new("Wait") { On("Begin", "Present") },
            new("Present") { present, Then("Done"), On("Stop", "Wait") },
            new("Done") { new Send("Presented", play), Then("Wait") },
        ];
        return
        [
            new(name)
            {
                new SetNavBarNextButtonDisplay { CenterButtonStyle = NavBarManager.NextButtonStyle.NEXT_STEP },
                new SetNavBarNextButtonEnabled(), Skips(), begin, new Send("Begin", presenter),
                On("Presented", end), On("Skip", end),
            },
            new(end)
            {
                new SetNavBarNextButtonEnabled { IsEnabled = false }, new Send("Stop", presenter), new Hush(), stay ? [] : [Call(cards,
                    c => c.Clear())],
                    Then(next),
            },
        ];
    }

    /// <summary>Lets the arrow of the bar, once it is on, raise the event "Skip".</summary>
    internal static SetNavbarNextButtonEvent Skips() =>
        new() { InteractionType = InteractionStates.PointerClick, EventToCall = "Skip", Wait = false };
}
