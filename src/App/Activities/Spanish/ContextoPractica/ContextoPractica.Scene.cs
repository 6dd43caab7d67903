using NV.Activities.ContextoPractica;

namespace NV.Baker.Spanish;

static class ContextoPracticaScene
{
    /// <summary>
    /// The student finds what a passage tells about a word that nobody knows, chooses its meaning, and learns to help itself while it
    /// reads.
    /// </summary>
    [Recipe("3-5", Trains.Texts)]
    static Activity ContextoPractica() => Stage.Activity<ContextoPractica>(s =>
    {
        var play = s._gameplayFSM;
        var (skill, passage, word, clues) = (s.Text(q => q.SkillName), s.Text(q => q.Passage), s.Text(q => q.UnknownWord),
            s.Texts(q => q.ContextClues));
        var page = Flags.On(new(), new(MarksPhrases: true));
        var find = Passage.Find(play, page, skill, "Tap what tells you its meaning.",
            es: "Toca lo que explica la palabra.", Call(page.Text, t => t.OfferClues(passage, clues, s.Texts(q => q.NoClues))), word);
        find.AfterShow(Call(page.Text, t => t.PointOut(word)));
        Flags.Learns(page, find, word);
        var choose = Passage.Choose(play, page, skill, "What does the word mean?", es: "¿Qué significa la palabra?", word,
            s.Text(q => q.Target),
            s.Text(q => q.Distractor1), s.Text(q => q.Distractor2), s.Text(q => q.Distractor3));
        find.Helps = Voice.Hint("Which part helps you picture what the word means?",
            es: "¿Qué parte te ayuda a imaginar lo que quiere decir la palabra?");
        choose.Helps = Voice.Hint("Say each answer in place of the word. Which one makes sense?",
            es: "Di cada respuesta en lugar de la palabra. ¿Cuál tiene sentido?");
        return Passage.Search(s, page, [find, choose]);
    });
}
