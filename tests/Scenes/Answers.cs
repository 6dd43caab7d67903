/*
 * Builds scenes that show the question types with several answers, two side by side. Each recipe
 * makes its boards, then hands them to Show together with the calls that fill them. Show puts the
 * boards on two cards and makes the calls the actions of a state machine's single state, so the
 * boards get their content when that state runs and not while the scene is built.
 */
namespace NV.Baker.Tests;

/// <summary>All questions with several answers: <c>./run picture Options 1 options.png</c>.</summary>
static class AnswerScenes
{
    const string Passage = """
        Marta saw that storks glide in wide, lazy circles. She saw that swallows tilt one wing just before they turn.
        On Saturday, a tall striker raced toward the goal. For a second, his left shoulder dipped.
        """;

    /// <summary>Options, one or several of which are right.</summary>
    [Recipe]
    static ProgramScene Options()
    {
        ToggleList one = Boards.Options(412, several: false), several = Boards.Options(412, several: true);
        string[] lines = ["Luca played a march.", "There was no bread.", "Bruno crowed at six, as he had done for nine years.",
            "The bus did not come."];
        string[] names = ["line0"];
        // The flags go with the lines by position: the first line is right on the left board, the
        // second and fourth on the right one.
        return Show("Options", one, several,
            Call(one, o => o.SetupInParallel(lines, new[] { true, false, false, false }, names, false)),
            Call(several, o => o.SetupInParallel(lines, new[] { false, true, false, true }, names, false)));
    }

    /// <summary>Lines to be put in order, and a table.</summary>
    [Recipe]
    static ProgramScene Order()
    {
        var list = Boards.OrderedLines(412);
        var table = Boards.AnswerTable();
        string[] lines = ["Empty the jar.", "Tape a ruler to a jar.", "Wait for the rain.", "Read the number."];
        string[] columns = ["octopus", "you"], rows = ["arms", "bones", "ink"];
        // Six flags serve two columns and three rows. Read row by row, they say that both have
        // arms, only "you" has bones and only the octopus has ink.
        return Show("Order", list, table, Call(list, l => l.Setup(lines, null)),
            Call(table, t => t.Setup(columns, rows, new[] { true, true, false, true, true, false })));
    }

    /// <summary>Sentences of a text.</summary>
    [Recipe]
    static ProgramScene Sentences()
    {
        MultiSelectText any = Boards.AnswersInText<MultiSelectText>(412);
        var one = Boards.AnswersInText<TextParts>(412);
        // These are copied word for word from Passage, so a change there has to be made here too.
        string[] lines = ["storks glide", "one wing", "a tall striker", "his left shoulder"];
        return Show("Sentences", any, one, Call(any, t => t.Setup(Passage, lines, new[] { true, false, false, true }, false, true)),
            Call(one, t => t.Setup(Passage, "")));
    }

    static ProgramScene Show(string name, MultiAnswerBase left, MultiAnswerBase right, params MachineAction[] setUp) => new(name)
    {
        Art.Background("quiet"), Paper.Card(Stage.HalfCard, 580).At(Stage.LeftX, 322),
        Paper.Card(Stage.HalfCard, 580).At(Stage.RightX, 322), left.InWorld().At(Stage.LeftX, 80),
        right.InWorld().At(Stage.RightX, 80), new StateMachine("Play") { States = [new("Show") { setUp }] },
    };
}
