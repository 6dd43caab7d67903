using NV.Activities.EstrategiasTexto;
using NV.Baker.English;

namespace NV.Baker.Spanish;

static class EstrategiasTextoScene
{
    /// <summary>The child reads at its own pace, or is read to. A sloth comes along, page by page: it has time, too.</summary>
    [Recipe("1-3", Trains.Books)]
    static Activity EstrategiasTexto()
    {
        var play = new StateMachine("Gameplay");
        var sloth = Art.Of("sloth-happy", 190).At(360, 126);
        var (book, parts) = RestingBooks.Lying(play, new(472, 396), 270, new(812, 370), new(270, 262), 34, new(900, 556),
            back: new(330, 566), reader: new(812, 556), next: new(950, 566), 60);
        (book._walker, book._way) = (sloth, 560 / Stage.PixelsPerUnit);
        var script = new EstrategiasTexto { _json = "questions", _gameplayFSM = play };
        play.States = RestingBooks.Read(play, book, parts, Call(script, s => s.SetupDataset(play.Int("Dataset"))));
        var books = Strategies.Books.Select(BookText.Of).ToList();
        var questions = RestingBooks.Pages(books, hasWords: false, aloud: "1");
        var activity = new Activity("EstrategiasTexto", string.Join(',', questions.Datasets))
        {
            Art.Background("rainforest-top"), script, play, Art.Of("long-branch", 130).At(640, 52), sloth,
            Art.Of("book-spread", 398).At(640, 414), parts.All,
        };
        activity.Questions = questions;
        activity.Add(books.Select((text, i) => RestingBooks.Pictures(text, i + 1, 270)));
        return activity;
    }
}
