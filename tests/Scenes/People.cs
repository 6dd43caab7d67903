namespace NV.Baker.Tests;

static class People
{
    /// <summary>Everybody who can ask or stand by, with their faces.</summary>
    [Recipe]
    static ProgramScene Everybody()
    {
        string[] all = ["child-1", "child-2", "child-3", "child-4", "child-5", "child-6", "teacher", "reporter"];
        var faces = all.SelectMany((who, i) => new[] { "portrait-" + who, who, who + "-happy", who + "-open" }.Select((face, row) =>
            Art.Of(face, row == 0 ? 110 : 170).At(90 + i * 157, row == 0 ? 70 : row * 186 + 40)));
        return new("Everybody") { Art.Background("museum"), Stage.Group("People", faces) };
    }

    /// <summary>A person asks, and two characters are glad.</summary>
    [Recipe]
    static ProgramScene Friends()
    {
        var asking = Cast.Person("teacher").With("fox", 220, 1010).With("turtle", 190, 300);
        var play = new StateMachine("Play");
        play.States =
        [
            new("Wait") { new Delay(1), Then("Cheer") },
            new("Cheer") { Call(asking, a => a.Feel(NV.Activities.MascotMood.Happy)) },
        ];
        return new("Friends")
        {
            Art.Background("forest"), asking.Object, Paper.Says("Who is here?"), Art.Picture("scenes/thing-cat", 150).At(640, 500),
            Art.Picture("en-book-01/page-1", 240).At(640, 300), play,
        };
    }

    /// <summary>What students who have made no avatar look like.</summary>
    [Recipe]
    static ProgramScene Students()
    {
        string[] names = ["emma", "mateo", "sofia", "liam", "olivia", "mia", "noah", "ava", "lucas", "zoe", "ben", "ana", "leo", "eva"];
        var figures = names.Select((name, i) => (Name: name, Figure: Cast.Student(320).At(100 + i % 7 * 180, 180 + i / 7 * 350))).ToList();
        var play = new StateMachine("Play");
        play.States =
            [new("Show") { figures.Select(entry => Call(entry.Figure.Get<NV.Rewards.StudentFigure>()!, f => f.Show(entry.Name))) }];
        return new("Students") { Art.Background("classroom"), figures.Select(entry => entry.Figure), play };
    }
}
