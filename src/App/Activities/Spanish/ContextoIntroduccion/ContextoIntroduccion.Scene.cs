using NV.Activities.ContextoIntroduccion;

namespace NV.Baker.Spanish;

static class ContextoIntroduccionScene
{
    /// <summary>
    /// The student finds one clue to a new word, then two to another, chooses what that means, and learns that the text around a word
    /// helps.
    /// </summary>
    [Recipe("3-5", Trains.Texts)]
    static Activity ContextoIntroduccion() => Stage.Activity<ContextoIntroduccion>(s =>
    {
        var play = s._gameplayFSM;
        Var<string[]> passages = play.Declare<string[]>("passageTexts", []), words = play.Declare<string[]>("targetWords", []),
            clues = play.Declare<string[]>("passage2ContextClues", []), wrong = play.Declare<string[]>("distractorOptions", []),
            right = play.Declare<string[]>("Clues", []);
        Var<string> clue = play.Text("passage1ContextClue"), question = play.Text("question"), answer = play.Text("correctAnswer"),
            passage = play.Text("Passage"), word = play.Text("Word"), distractor = play.Text("Distractor");
        var page = Flags.InJungle(new(), new(Size: 38, LineHeight: 56));

        var first = Find("First", 0, "One part tells what it means. Tap it.",
            "Una parte explica la palabra. Tócala.",
            new Gather(right, clue));
        var second = Find("Second", 1, "Now tap two parts that tell it.",
            "Ahora toca dos partes que la explican.",
            new Set(right, clues));
        var choose = Passage.Choose(play, page, "Contexto", "Tap the answer.", es: "Toca la respuesta.", question, answer,
            distractor);
        choose.BeforeShow(new Pick(wrong, 0, distractor));
        choose.Subject = question;
        return Passage.Search(s.InOrder() with { Total = play.Int("Passages", 1), Next = null }, page, [first, second, choose]);

        Exercise Find(string name, int number, string say, string es, MachineAction rightOnes)
        {
            var find = Passage.Find(play, page, "Contexto", say, es, Call(page.Text, t => t.OfferAll(passage, right)), word);
            (find.Name, find.Subject) = (name, word);
            find.BeforeShow(new Pick(passages, number, passage), new Pick(words, number, word), rightOnes);
            find.AfterShow(Call(page.Text, t => t.PointOut(word)));
            Flags.Learns(page, find, word);
            return find;
        }
    }, skills: "Contexto");
}
