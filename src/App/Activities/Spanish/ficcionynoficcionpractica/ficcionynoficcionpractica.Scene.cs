/*
 * Builds the scene of a practice in which books are sorted onto two shelves. It declares the
 * variables that the script fills, makes the books and the shelves, and hands them to
 * Furniture.PutThere, whose round of showing, asking and answering becomes part of the state
 * machine. Shelves go by index throughout: 0 is fiction and 1 is the other.
 */
using NV.Activities.ficcionynoficcionpractica;

namespace NV.Baker.Spanish;

static class ficcionynoficcionpracticaScene
{
    /// <summary>The child looks into a book, puts it on the shelf for made-up or for true things, and learns to tell them apart.</summary>
    [Recipe("1-2", Trains.Texts)]
    static Activity ficcionynoficcionpractica() => Stage.Activity<ficcionynoficcionpractica>("library", s =>
    {
        // With five kinds of books for a shelf of three labels, the script's Fill writes two
        // singly and joins the other three on the last.
        const int categories = 3;
        var play = s._gameplayFSM;
        foreach (var name in (string[])["Fiction", "NonFiction"])
        {
            // Fill sets its variables under these same names, such as
            // NumCategoriesForFictionShelf, so both spellings must change together.
            play.Int($"NumCategoriesFor{name}Shelf");
            play.Declare<SceneObject?[]>(name + "CategoryGameObjects", []);
        }
        // Carry replaces the question's wording in asked by the shelf's name: "NonFiction" becomes
        // "No ficción", the form in which NameOf gives the chosen shelf.
        Var<string> skill = s.Text(q => q.Skillname), title = s.Text(q => q.BookTitle), left = s.Text(q => q.LeftPageText),
            right = s.Text(q => q.RightPageText), given = play.Text("GivenShelf"), asked = s.Text(q => q.IsFictionOrNonFiction);
        Var<int> shelf = play.Int("Shelf"), response = play.Int("Response");

        var (open, leftPage, rightPage) = Books.OpenBook();
        var (book, cover) = Books.ClosedBook();
        var fiction = Books.Shelf("Ficción", categories, "book-spine-sun", "book-spine-leaf", "book-spine-grape");
        var facts = Books.Shelf("No ficción", categories, "book-spine", "book-spine-sun");
        (s._shelves, s._fictionCategories, s._nonFictionCategories) = (["Ficción", "No ficción"], [.. fiction.Categories],
            [.. facts.Categories]);
        // The order must match _shelves, since NameShelves lets _places[i] hop while it says
        // _shelves[i].
        SceneObject[] shelves = s._places = [fiction.Place.At(394, 495), facts.Place.At(886, 495)];
        var group = Stage.Group("Shelves", shelves);
        var board = Furniture.PlacesIn(group, book, shelves, [fiction.Added, facts.Added]);
        var mascot = Cast.Mascot();
        WordPicture[] said = [cover, leftPage, rightPage];
        var clips = said.Select((_, i) => play.Declare<AudioClip?>($"Clip {i + 1}")).ToArray();

        var puts = Furniture.PutThere(play, board, skill,
            show:
            [
                new Show(book), Call(board, b => b.PutBack()), Call(s, s => s.Shelf, shelf), Call(cover, c => c.Show(title)),
                Call(leftPage, p => p.Show(left)), Call(rightPage, p => p.Show(right)),
            ],
            ask: [.. said.Zip(clips).Select(text => Call(text.First, t => t.Clip, text.Second)),
                .. Voice.Asks(play, "Where does this book belong? Drag it to its shelf.", es: "¿En qué estante va este libro? Arrástralo.",
                    clips)],
            name: [Call(s, s => s.NameOf(response), given)], given, s._shelves, asked, shelf);
        puts.AfterWrong(Call(s, s => s.SayName(response)));
        puts.AfterTell(Call(s, s => s.SayName(shelf)));
        play.States = States.Questions(s, mascot, [puts], isTest: false,
            new State("Name the shelves") { Call(s, s => s.NameShelves()), Then("Next") });
        return [mascot.Object, Paper.Speech("¿En qué estante va este libro?").Object, open.At(753, 273), group,
            Stage.Group("Cover", book).At(260, 273)];
    });
}
