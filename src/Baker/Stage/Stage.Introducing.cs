namespace NV.Baker;

// What tells about a word before anybody asks for it.
public static partial class Stage
{
    /// <summary>
    /// With each question the child opens things one after the other, and hears what they tell; it goes on when it likes. Nothing is asked.
    /// </summary>
    /// <param name="asks">With a text of the question, it keeps that.</param>
    /// <param name="things">What is tapped, where that isn't the part itself: drawers out of which cards come.</param>
    /// <param name="parts">What is told, and what brings the question's texts there. Their motion for right answers opens them.</param>
    /// <param name="layers">The picture around them, from back to front.</param>
    /// <param name="about">What the child meets: it is heard first.</param>
    public static IEnumerable<SceneObject> Meet(Rounds rounds, Mascot mascot, Layer asks, string say, string es,
        WordPicture[]? things, Layer[] parts, Layer[] layers, WordPicture[]? about = null, params State[] then)
    {
        var play = rounds.Play;
        var (isAllOpen, tells, asked) = (play.Bool("IsAllOpen"), play.Bool("TellsAnything"), asks.Thing.Get<AskedQuestion>()!);
        var openings = new Openings
        {
            _parts = [.. parts.Select(part => part.Thing.Get<WordPicture>()!)], _things = [.. (things ?? []).Select(thing => thing.Object)],
        };
        if (things == null) openings._things = [.. parts.Select(part => part.Thing)];
        foreach (var thing in openings._things) thing.Focusable();
        var touched = Group("Openings", []);
        touched.Add(openings);
        if (then is [var first, ..]) then.PassedWithoutTexts("Pass over", TextsNeeded.ReadBy(first.Actions), isFault: true);
        play.States = States.OneAfterTheOther(rounds, mascot, isTest: false, rounds.Introduction, (_, _) =>
        [
            new("Deal")
            {
                new Show([.. openings._things]), Call(mascot, m => m.Feel(MascotMood.Neutral)),
                asks.Show ?? Call(asked, a => a.Show("")), new SetNavBarNextButtonDisplay(),
                layers.Concat(parts).Select(layer => layer.Show).OfType<MachineAction>(), Then("Begin"),
                TextsNeeded.CanDoWithout(parts.Where(part => part.Thing.Get<WordPicture>()!._picture == null).Select(part => part.Show)),
            },
            new("Begin")
            {
                Call(openings, o => o.Begin(), tells), new If(tells, null, "Leave out"),
                about != null ? Voice.AsksWords(play, about, say, es)
                    : asks.Show == null ? Voice.SayOnce(play, say, es, isAwaited: false) : Voice.Asks(play, say, es),
                Then("Touch"), On("Leave out", "Leave out"),
            },
            new("Touch") { new WaitForInputArray { ClickableGameObjects = new([.. openings._things]) }, Then("Open") },
            new("Open") { Call(openings, o => o.OpenNext()), Then("Look") },
            new("Look") { Call(openings, o => o.IsAllOpen, isAllOpen), new If(isAllOpen, "Done", "More"), On("Done", "Know"),
                On("More", "Touch") },
            new("Know") { Call(mascot, m => m.Feel(MascotMood.Happy)), States.GoesOn(play), Then("Go on") },
            new("Go on")
            {
                new SetProgress { Value = ProgressState.Correct }, new SetNavBarNextButtonEnabled { IsEnabled = false },
                Then(then.FirstOrDefault()?.Name ?? "Following"),
            },
            .. then.Length == 0 ? [] : (State[])
                [new("Pass over") { new PassOver { QuestionNumber = play.Int(States.OwnNumber), Steps = 0, IsExtra = true },
                    Then("Following") }],
            .. then,
        ]);
        return layers.Concat(parts).Select(layer => layer.Root).Concat((things ?? []).Select(thing => new Layer(thing.Object).Root))
            .Append(touched).Append(mascot.Object).Append(asks.Thing).Distinct();
    }
}
