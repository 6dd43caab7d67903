using NV.Activities.SonidosSimilaresIntroduccion;

namespace NV.Baker.Spanish;

static class SonidosSimilaresIntroduccionScene
{
    /// <summary>In the snow the child draws a letter into a word, then one that sounds alike: it learns which word has which.</summary>
    [Recipe("2-3", Trains.Words)]
    static Activity SonidosSimilaresIntroduccion()
    {
        var area = Writing.DrawingSheet();
        return Stage.Activity<SonidosSimilaresIntroduccion>("snow", s =>
        {
            s.DrawingCanvas = area.Object;
            var play = s._gameplayFSM;
            var (mascot, picture, word) = (Cast.Mascot().With("snowman", 250, 1206), Prompts.PicturePanel(230),
                Texts.Passage("", 72, alignment: TextAlignment.Center));
            var (speech, drawing) = (Paper.Speech(), Writing.Drawing(120));
            Var<string> task = play.Text("Task"), written = play.Text("WrittenWord");
            play.States = States.Questions(s, mascot, [Draw(1), Draw(2)]);
            return
            [
                mascot.Object, speech.Object,
                .. Writing.DrawingDesk(area, picture.Object.Beside(0, -62), word.Object.Beside(0, 126)), drawing,
            ];

            NV.Baker.Exercise Draw(int number)
            {
                Var<string> target = play.Text($"TargetWord{number}"), letter = play.Text($"TargetLetter{number}"),
                    withBlanks = play.Text($"TargetWord{number}WithBlanks"), blanks = play.Text($"Word{number}Blanks");
                var draws = Writing.WrittenByHand(play, area, drawing, letter,
                    [
                        new Format(task, "Aquí va la «{0}». ¡Escríbela!", letter), Call(speech, b => b.Show(task)),
                        Call(word, w => w.SetText(withBlanks, true)),
                        Call(picture, p => p.Show(target)), Call(s, s => s.UpdateDrawingButtonState(false)),
                    ],
                    Voice.AsksWord(play, picture, "Write what is missing in", es: "Escribe lo que falta en"),
                    [
                        Call(s, s => s.SetDrawingInWord(word.Object, area.Object, drawing, blanks, 0.27f, 0.2f, 0.23f)),
                        Call(picture, p => p.Say()),
                    ]);
                (draws.Name, draws.Meet) = ($"Word {number}", draws.Tell); // the child's own letter comes before the printed one
                draws.Tell = [new Hide(drawing), Call(s, s => s.Written(target, withBlanks, letter), written),
                    Call(word, w => w.SetText(written, true))];
                return draws;
            }
        });
    }
}
