using NV.Activities.RimasPractica;

namespace NV.Baker.Tests.Samples.Wrong;

/// <summary>Each is wrong in the line that ends with "here".</summary>
static class WrongRecipes
{
    [Recipe]
    static ProgramScene NoSuchState() => new("a")
    {
        new StateMachine("Play")
        {
            States =
            [
                new("Ask") { Then("Wait") }, // here
                new("Waits"),
            ],
        },
    };

    [Recipe]
    static ProgramScene NobodyFollowsTheEvent()
    {
        var play = new StateMachine("Play");
        var count = play.Int("Count");
        play.States =
        [
            new("Ask")
            {
                new If(count, "==", 1, "Right"), // here
                On("Wrong", "Ask"),
            },
        ];
        return new("b") { play };
    }

    [Recipe]
    static ProgramScene NoSuchPicture() => new("c")
    {
        Texts.Of("fine"),
        Art.Picture("zebra-crossing"), // here
    };

    [Recipe]
    static ProgramScene NoSuchBackground() => new("c2")
    {
        Texts.Of("fine"),
        Art.Background("medow"), // here
    };

    [Recipe]
    static ProgramScene FieldIsMissing() => new("d")
    {
        new SceneObject("field")
        {
            new TextField(null!), // here
        },
    };

    [Recipe]
    static ProgramScene VariableOfNobody()
    {
        var play = new StateMachine("Play");
        var count = new StateMachine("Other").Int("Count"); // here
        play.States = [new("Ask") { new Delay(1), new WaitForChange(count) }];
        return new("e") { play };
    }

    [Recipe]
    static ProgramScene Throws()
    {
        var thing = new SceneObject("thing") { (Component)null! }; // here
        return new("f") { thing };
    }

    [Recipe]
    static ProgramScene NoFieldOfAQuestion()
    {
        var script = new RimasPractica { _gameplayFSM = new("Play") };
        script.Text(q => q.Rhyme + q.Target); // here
        return new("g") { script };
    }

    [Recipe] // here
    static Activity NobodyMadeTheClip()
    {
        var book = new ContentBundle("books/books_1");
        book.AddWords(["A cat."], SpokenLanguage.English, word => word.ToLowerInvariant());
        var activity = new Activity("h") { book };
        activity.Asked.AddRange((AudioClip)"cat", (TextAsset)"cat.json", (AudioClip)"dog");
        return activity;
    }

    [Recipe] // here
    static Activity ClipBehindTheVoiceOfItsName()
    {
        var voices = new ContentBundle("1");
        voices.AddVoice("target", "cat", SpokenLanguage.English);
        var activity = new Activity("i") { voices };
        activity.Questions = Questionnaire.OfRecords([new RimasPractica.RimasPracticaQuestionData { Target = "target" }]);
        return activity;
    }

    [Recipe]
    static ProgramScene TextThatNobodyWrites()
    {
        var play = new StateMachine("Play");
        var word = play.Text("Wrod"); // here
        play.States = [new("Ask") { new WaitForChange(word) }];
        return new("text") { play };
    }

    [Recipe] // here
    static ProgramScene TwiceInTheScene()
    {
        var card = Texts.Of("fine");
        return new("twice") { Stage.Group("Cards", card), card };
    }
}
