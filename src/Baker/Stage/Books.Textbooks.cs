namespace NV.Baker;

// Questions about the parts of pages: see PageColumn.
public static partial class Books
{
    /// <summary>Makes the pages for each dataset, of which one is open.</summary>
    internal static PagesWithParts PagesWithParts(IEnumerable<IEnumerable<SceneObject>> books)
    {
        var pages = new PagesWithParts
        {
            _books = [.. books.Select((book, i) => Stage.Group($"Book {i + 1}", book))],
        };
        var all = Stage.Group("Pages", pages._books);
        all.Add(pages);
        all.Add(new LongText());
        return pages;
    }

    /// <summary>Gives words that stand there for good one size.</summary>
    internal static void MakeEqual(IEnumerable<WordPicture> things)
    {
        var words = things.Select(thing => thing._word).ToList();
        var size = words.Min(word => word.Size);
        foreach (var word in words) word.MaxSize = size;
    }

    /// <summary>Asks for a part of the pages to be tapped.</summary>
    /// <param name="what">Its kind, or what can be read there.</param>
    /// <param name="show">Opens the page, if one is to be open.</param>
    internal static Exercise FindPart(StateMachine play, PagesWithParts pages, Var<string> skill, Var<string> what, MachineAction[] show,
        MachineAction[] ask)
    {
        var picked = play.Thing("Picked");
        return new(skill)
        {
            Show = [.. show, Call(pages, p => p.Ask(what, skill))], Answers = pages.Object, AreNamed = true,
            Ask = [.. ask, Call(pages, p => p.ReadToWhoeverAsks())],
            Answer = [new WaitForAnyInput { ParentObject = pages.Object, StoreClickedGameObject = picked }],
            Judge = [.. JudgePart(play, pages, picked), new IsGameObjectCorrect { GameObject = picked, IsCorrect = play.Bool("IsRight") }],
            Wrong = [Call(pages, p => p.ShowWrong())], Tell = [Call(pages, p => p.ShowRight())],
        };
    }

    /// <summary>Voices all that can be read on pages.</summary>
    internal static Activity SayingPages(this Activity activity, PagesWithParts pages) => activity.Saying(SpokenLanguage.English,
        pages._books.SelectMany(book => book.GetAllBelow<Label>(withInactive: true)).SelectMany(text => SmartText.LinesOf(text.Text))
            .Where(line => line.Any(char.IsLetter)).Distinct());

    /// <summary>Takes a part as the answer, and says what it was chosen from.</summary>
    internal static MachineAction[] JudgePart(StateMachine play, PagesWithParts pages, Var<SceneObject?> picked)
    {
        var given = play.Text("Given");
        Var<string[]> offered = play.Declare<string[]>("Offered", []), right = play.Declare<string[]>("RightParts", []);
        return
        [
            Call(pages, p => p.NumberOf(picked), play.Int("Response")), Call(pages, p => p.Chosen, given),
            Call(pages, p => p.Offered, offered), Call(pages, p => p.Right, right), .. Exercises.Record(given, offered, right),
        ];
    }
}
