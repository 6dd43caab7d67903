namespace NV.Baker;

public static partial class States
{
    /// <summary>
    /// Something is told that nobody has to hear out, as it isn't asked about: the arrow of the bar leads on at once.
    /// </summary>
    /// <param name="next">The state that comes after it.</param>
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

    /// <summary>A machine of its own shows words on cards, and says one after another. The arrow of the bar leads on at once.</summary>
    /// <param name="begin">What else is seen or heard before that.</param>
    /// <param name="present">Calls the cards.</param>
    /// <param name="next">The state that comes after it.</param>
    /// <param name="stay">The cards are still to be seen then.</param>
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

    /// <summary>The arrow of the bar, once it is on, raises the event "Skip".</summary>
    internal static SetNavbarNextButtonEvent Skips() =>
        new() { InteractionType = InteractionStates.PointerClick, EventToCall = "Skip", Wait = false };
}
