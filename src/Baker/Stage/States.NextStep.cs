namespace NV.Baker;

// Whatever lights up as the next step is what help names from then on. No recipe says so itself.
public static partial class States
{
    const string Done = "When you are done, tap the green check.", Turn = $"Tap the {Books.NextLook} to turn the page.",
        TurnEs = "Toca la flecha morada para pasar la página.";

    /// <summary>Lights the arrow of the bar: nothing is left to do but to go on.</summary>
    public static MachineAction[] GoesOn(StateMachine play) =>
        LightsUp(Names(play, "Tap the green arrow.", es: "Toca la flecha verde.", mayStay: false));

    /// <summary>Lights the check of the bar, which hands in the child's answer. Until then the child can still change it.</summary>
    public static MachineAction[] HandsIn(StateMachine play) => LightsUp(NamesTheCheck(play));

    /// <summary>The words of help for the check, for a <see cref="Sheet"/>, which lights it itself.</summary>
    internal static NextStep NamesTheCheck(StateMachine play) => Names(play, Done, es: "Cuando termines, toca el botón verde.");

    /// <summary>Notes that a child has handed in an answer, and needs no help with the check any more.</summary>
    internal static Set KnowsTheCheck(StateMachine play) => new(IsCheckKnown(play), true);

    internal static Var<bool> IsCheckKnown(StateMachine play) => Voice.IsKnown(play, Done);

    /// <summary>The arrow of the bar lights up, and turns the page, which can still be read and heard.</summary>
    internal static MachineAction[] TurnsPage(StateMachine play) =>
        LightsUp(Names(play, "Tap the green arrow to turn the page.", es: "Toca la flecha verde para pasar la página."));

    /// <summary>The words of help for a book's own arrow, which turns the page where another one follows.</summary>
    internal static NextStep TurnsPage(StateMachine play, Clickable arrow)
    {
        var names = Names(play, Turn, TurnEs);
        names.Button = arrow;
        return names;
    }

    /// <summary>Says how to turn the page before the first one, as nobody has to find that out.</summary>
    internal static MachineAction[] TellsToTurn(StateMachine play) => Voice.SayOnce(play, Turn, TurnEs);

    /// <summary>Says how to go on when some of what was asked for is found, and the rest isn't.</summary>
    internal static StillMore StillMore(string say = "There is more to find.", string es = "Todavía falta algo.") =>
        new() { English = Voice.Say(say), Spanish = Voice.Di(es) };

    /// <summary>Says how to go on where several answers are chosen before the check hands them in.</summary>
    /// <param name="answers">An <see cref="IAnsweredInParts"/>.</param>
    internal static StillMore StillMore(Component answers)
    {
        var more = answers is GapMenu ? StillMore("Tap the next gap.", es: "Toca el siguiente espacio.")
            : StillMore("Choose one more answer.", es: "Elige una respuesta más.");
        more.Answers = answers;
        if (answers is GapMenu) more.Patience = 20; // whoever reads on to the next gap isn't torn away from the text
        return more;
    }

    /// <summary>The activity is complete, and the child has looked at something again: the arrow of the bar still leads on.</summary>
    internal static NextStep StillGoesOn() => new()
    {
        English = Voice.Say("Tap the green arrow."), Spanish = Voice.Di("Toca la flecha verde."), IsKnown = true,
    };

    static NextStep Names(StateMachine play, string say, string es, bool mayStay = true) => new()
    {
        English = Voice.Say(say), Spanish = Voice.Di(es), IsKnown = Voice.IsKnown(play, say), MayStay = mayStay,
    };

    static MachineAction[] LightsUp(NextStep names) =>
        [new NavBarPulsateButton { StopPluseOn = NavBarPulsateButton.ClickPoint.ON_CLICK }, names];
}
