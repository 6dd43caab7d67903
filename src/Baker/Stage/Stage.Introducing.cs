using NV.Activities;

namespace NV.Baker;

// What tells about a word before anybody asks for it.
public static partial class Stage
{
    /// <summary>
    /// With each question the child opens things one after the other, and hears what they tell; it goes on when it likes. Nothing is asked.
    /// </summary>
    /// <param name="things">What is tapped, where that isn't the part itself: drawers out of which cards come.</param>
    /// <param name="parts">What is told, and what brings the question's texts there. Their motion for right answers opens them.</param>
    /// <param name="layers">The picture around them, from back to front.</param>
    public static IEnumerable<SceneObject> Meet(Rounds rounds, Mascot mascot, AskedQuestion asks, string say, string es,
        WordPicture[]? things, Layer[] parts, Layer[] layers, params State[] then)
    {
        var play = rounds.Play;
        var isAllOpen = play.Bool("IsAllOpen");
        var openings = new Openings
        {
            _parts = [.. parts.Select(part => part.Thing.Get<WordPicture>()!)], _things = [.. (things ?? []).Select(thing => thing.Object)],
        };
        if (things == null) openings._things = [.. parts.Select(part => part.Thing)];
        foreach (var thing in openings._things) thing.Focusable();
        var touched = Group("Openings", []);
        touched.Add(openings);
        play.States = OneAfterTheOther(rounds, mascot, isTest: false, [], (_, _) =>
        [
            new("Deal")
            {
                Call(mascot, m => m.Feel(MascotMood.Neutral)), Call(asks, a => a.Show("")), new SetNavBarNextButtonDisplay(),
                layers.Concat(parts).Select(layer => layer.Show).OfType<MachineAction>(), Then("Begin"),
            },
            new("Begin") { Call(openings, o => o.Begin()), SayOnce(play, say, es, isAwaited: false), Then("Touch") },
            new("Touch") { new WaitForInputArray { ClickableGameObjects = new([.. openings._things]) }, Then("Open") },
            new("Open") { Call(openings, o => o.OpenNext()), Then("Look") },
            new("Look") { Call(openings, o => o.IsAllOpen, isAllOpen), new If(isAllOpen, "Done", "More"), On("Done", "Know"),
                On("More", "Touch") },
            new("Know")
            {
                Call(mascot, m => m.Feel(MascotMood.Happy)),
                new NavBarPulsateButton { StopPluseOn = NavBarPulsateButton.ClickPoint.ON_CLICK },
                Then("Go on"),
            },
            new("Go on")
            {
                new SetProgress { Value = ProgressState.Correct }, new SetNavBarNextButtonEnabled { IsEnabled = false },
                Then(then.FirstOrDefault()?.Name ?? "Following"),
            },
            .. then,
        ]);
        return layers.Concat(parts).Select(layer => layer.Root).Concat((things ?? []).Select(thing => new Layer(thing.Object).Root))
            .Append(touched).Append(mascot.Object).Append(asks.Object).Distinct();
    }

    /// <summary>Something is told that nobody has to hear out: the arrow of the bar leads on at once.</summary>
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

    /// <summary>Two buttons for texts that are there in both languages.</summary>
    public static TranslationSwitch Languages()
    {
        var languages = Choice(280, "Español", "English");
        languages.Add(new TranslationSwitch());
        return languages.Get<TranslationSwitch>()!;
    }

    /// <summary>Lets a thing of the place be tapped, with keys, too.</summary>
    internal static void Focusable(this SceneObject thing)
    {
        var size = thing.Get<BoxCollider>()!.Size * PixelsPerUnit;
        var focus = Shaped("Focus", FocusFrame(size.X, size.Y, 28));
        focus.IsActive = false;
        thing.Add(focus);
        thing.Add(new Clickable());
        thing.Add(new CorrectAnswer());
        thing.Add(new PressButton { Looks = [new(focus) { ShownIn = ControlState.Focused }] });
    }
}
