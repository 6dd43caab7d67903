using NV.Activities.aleer;

namespace NV.Baker.Spanish;

static class ALeerScene
{
    static readonly (string[] Words, string First, string Second)[] _sets =
    [
        (["sapo", "mesa"], "El sapo pisa la mesa.", "En la mesa hay un sapo."),
        (["pato", "pelota"], "El pato patea la pelota.", "La pelota cae sobre el pato."),
        (["burro", "carreta"], "El burro tira de la carreta.", "En la carreta va el burro."),
        (["botón", "jardín"], "Carmen ve un botón en el jardín.", "En el jardín hay un botón rojo."),
    ];

    /// <summary>The child hears two words, finds them in two sentences, which it gives to a chameleon, and learns to know them again.</summary>
    [Recipe("1", Trains.Words)]
    static Activity ALeer() => Stage.Activity<ALeer>(s =>
    {
        var play = s._gameplayFSM;
        var (asked, words) = (play.Text("Words"), s.Texts(q => q.TargetWords));
        var page = new Sketch().Reading((650, 74, 584, 104), Stage.Finds("leaf-word#place", "leaf-word-caught", 112, [(700, 500), (950, 500)]),
            Stage.Labels(), new(54, 88));
        return Stage.Search(s, page, [Find("First", s.Text(q => q.TargetSentence1)), Find("Second", s.Text(q => q.TargetSentence2))]);

        Exercise Find(string name, Var<string> sentence)
        {
            var find = Stage.Find(play, page, "Lectura", "Tap these words in the sentence.", es: "Toca estas palabras en la oración.",
                Call(page.Text, t => t.OfferWords(sentence, Array.Empty<string>())), asked);
            find.Name = name;
            find.Show = [.. find.Show, Call(page.Text, t => t.AskFor(words))];
            return find;
        }
    }, Questionnaire.OfDatasets(_sets.Select(set => new[]
    {
        new aleerQuestionData { TargetWords = set.Words, TargetSentence1 = set.First, TargetSentence2 = set.Second, TypeMouthLocationX = -3.3f,
            TypeMouthLocationY = 2 },
    })).With(_sets.Select(set => string.Join(" y ", set.Words))), skills: "Lectura");
}
