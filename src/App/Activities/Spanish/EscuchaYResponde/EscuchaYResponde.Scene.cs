using NV.Activities.EscuchaYResponde;

namespace NV.Baker.Spanish;

static class EscuchaYRespondeScene
{
    /// <summary>The child hears a riddle or a sentence, opens the mailbox with its picture, and learns to listen to every word.</summary>
    [Recipe("K-1", Trains.Sentences)]
    static Activity EscuchaYResponde() => Stage.Activity<EscuchaYResponde>("garden", s =>
    {
        var (mascot, kind) = (Cast.Mascot(), s._gameplayFSM.Int("Kind"));
        var boxes = Boards.Signs("mailbox", 150, right: Motions.Becomes("mailbox-open"), layout: Layouts.InARow(step: 236),
            count: 4,
                shows: Shows.Picture, above: true);
        return Stage.PlayOneOf(s, mascot, kind, Ask("Escucha. ¿Qué es?", "Listen. Which picture is it?", "Escucha. ¿Qué dibujo es?"),
            Ask("¿Qué dibujo va con la oración?", "Which picture goes with the sentence?", "¿Qué dibujo va con la oración?"));

        Exercise Ask(string question, string say, string es)
        {
            var asks = mascot.Asks(question);
            asks._isOnlyHeard = false; // captions may write it: the answers are pictures
            return boxes.Ask(s, asks, say, es, s.Text(q => q.SkillName), s.Text(q => q.Prompt), right: s.Text(q => q.Image1AltText),
                s.Text(q => q.Image2AltText), s.Text(q => q.Image3AltText), s.Text(q => q.Image4AltText));
        }
    });
}
