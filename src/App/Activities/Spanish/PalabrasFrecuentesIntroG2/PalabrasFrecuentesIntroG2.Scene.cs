using NV.Activities.PalabrasFrecuentesIntroG2;

namespace NV.Baker.Spanish;

static class PalabrasFrecuentesIntroG2Scene
{
    /// <summary>The words: three for each dataset; every other text is the sentence of the word before it.</summary>
    static readonly string[][] _words =
    [
        ["aquí", "Mira aquí.", "allí", "Allí vive un gato.", "muy", "Es muy suave."],
        ["también", "Yo también juego.", "siempre", "Siempre tiene sueño.", "porque", "Salta porque está feliz."],
        ["dónde", "¿Dónde está mi gato?", "cuando", "Ronronea cuando come.", "entre", "Elige entre dos pelotas."],
        ["hasta", "Juega hasta la noche.", "desde", "Maúlla desde ayer.", "sobre", "Leo un libro sobre gatos."],
        ["otra", "Quiere otra pelota.", "todos", "Todos los gatos saltan.", "nunca", "Nunca tiene frío."],
        ["ahora", "Ahora tiene hambre.", "después", "Después toma agua.", "antes", "Antes de dormir, bosteza."],
    ];

    /// <summary>
    /// The child looks for three kittens where their paws have left prints. Each brings a word, which is read in a sentence.
    /// </summary>
    [Recipe("2", Trains.Words)]
    static Activity PalabrasFrecuentesIntroG2() => Stage.Activity<PalabrasFrecuentesIntroG2>(s =>
    {
        const int kittens = 3, mostMisses = 3;
        var play = s._gameplayFSM;
        Var<string> word = play.Text("Word"), sentence = play.Text("Sentence");
        Var<string[]> words = play.Declare<string[]>("targetWords", []), sentences = play.Declare<string[]>("targetSentences", []);
        var (tapped, isThere, misses, left, isEmpty) = (play.Thing("Tapped"), play.Bool("IsThere"), play.Int("Misses"), play.Int("Left"),
            play.Bool("IsEmpty"));
        var picture = new Sketch();
        var places = picture.Things("hiding", right: Motions.Turns("kitten"));
        foreach (var place in places)
        {
            place.Object.Taps("Escondite");
            CorrectAnswer.Mark(place.Object, false);
        }
        var shelf = picture["hiding"];
        SceneObject[] paws = [.. Enumerable.Range(0, kittens).Select(_ => Stage.Group("Kitten", Art.Of("paw-steps", 90)))];
        foreach (var paw in paws) shelf.Add(paw);
        var prints = play.Declare<SceneObject?[]>("Prints", []);
        var hiding = play.Declare("HidingPlaces", (SceneObject?[])[.. places.Select(place => place.Object)]);
        var spots = play.Declare("Spots", places.Select(place => place.Object.LocalPosition + Stage.OnScreen(640, 412)).ToArray());
        var kittensFound = new KittenShelf
        {
            _prints = paws, _places = places, _found = [.. Enumerable.Range(0, kittens).Select(i => Found(590 + 170 * i))],
        };
        shelf.Add(kittensFound);
        var asks = picture.Mascot.Asks("Busca un gatito.", BubbleAt.Above, 180);
        var total = play.Int("Words");
        play.States = States.OneAfterTheOther(s.InOrder() with
        {
            First = 0, Total = total, Next = null, CountQuestions = total => new Length(words, total),
        }, picture.Mascot, isTest: false, [], (question, _) =>
        [
            new("Deal") { Call(kittensFound, k => k.IsEmpty, isEmpty), new If(isEmpty, "Hide", "Go on"), On("Hide", "Send kittens"),
                On("Go on", "Tell word") },
            new("Send kittens") { Call(s, s => s.WordsFrom(question), left), Call(kittensFound, k => k.Begin(left), prints),
                Then("Hide kittens") },
            new("Hide kittens") { Call(s, s => s.SetupMaze(spots, prints, hiding)), Then("Tell word") },
            new("Tell word")
            {
                new Set(misses, 0), new Pick(words, question, word), new Pick(sentences, question, sentence),
                Call(asks, a => a.Show(word)), Then("Ask"),
            },
            new("Ask") { Voice.Asks(play, "Where is a kitten hiding? Follow its paw prints.",
                es: "¿Dónde se esconde un gatito? Sigue sus huellas."), Then("Search") },
            new("Search") { new WaitForAnyInput { ParentObject = shelf, StoreClickedGameObject = tapped }, Then("Look") },
            new("Look")
            {
                new IsGameObjectCorrect { GameObject = tapped, IsCorrect = isThere }, new If(isThere, "Found", "Nobody"),
                On("Found", "Found"), On("Nobody", "Nobody"),
            },
            new("Nobody")
            {
                Call(kittensFound, k => k.Miss(tapped)), Call(s, s => s.Incorrect(tapped)), new Add(misses, 1), new If(misses, "<",
                    mostMisses, "Again", "Peep"),
                On("Again", "Help"), On("Peep", "Peep"),
            },
            new("Help")
            {
                Call(kittensFound, k => k.ShowPrints()), new SayInstruction
                {
                    English = Voice.Say("There is no kitten here. Look for the paw prints."),
                    Spanish = Voice.Di("Aquí no hay ninguno. Busca las huellas."), WaitForCompletion = false,
                },
                Then("Search"),
            },
            new("Peep") { Call(kittensFound, k => k.Next, tapped), Then("Found") },
            new("Found") { Call(kittensFound, k => k.Find(tapped, word)), Then("Read") },
            new("Read") { Call(asks, a => a.Tell(sentence)), new SetProgress { Value = ProgressState.Correct }, Then("Rest") },
            new("Rest") { new Delay(0.6f), Then("Following") },
        ]);
        return [.. picture.Layers.Select(layer => layer.Thing), .. kittensFound._found.Select(word => word.Object.Parent!), asks.Object];
    }, Questionnaire.OfDatasets(_words.Select(set => set.Chunk(2).Select(pair => new palabrasfrecuentesintrog2QuestionData
    {
        TargetWord = pair[0], TargetSentence = pair[1],
    }).ToArray())), skills: "");

    /// <summary>A card above the shelf for the word of a kitten.</summary>
    static WordPicture Found(float x)
    {
        var word = Prompts.Written(x, 104, 126, 56, 36);
        Stage.Group("Found", Paper.Card(146, 66, 18).At(x, 104), word.Object).IsActive = false;
        return word;
    }
}
