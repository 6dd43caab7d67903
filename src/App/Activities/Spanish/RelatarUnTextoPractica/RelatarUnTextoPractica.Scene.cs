using NV.Activities.RelatarUnTextoPractica;

namespace NV.Baker.Spanish;

static class RelatarUnTextoPracticaScene
{
    const int Each = 5;

    /// <summary>The child hears a short story and loads three camels with what happens in it: first, next, last.</summary>
    [Recipe("1-3", Trains.Texts)]
    static Activity RelatarUnTextoPractica()
    {
        var stories = Table.Beside("stories").Select(row =>
            (Row: row, Text: Table.Of("es-short-texts").First(text => text["title"] == row["title"]))).ToList();
        return Stage.Activity<RelatarUnTextoPractica>(questions: Questionnaire.Of(stories.Select((story, i) =>
            new RelatarUnTextoPracticaQuestionData
        {
            DatasetType = "1", SkillName = "Relatar un texto", BookNumber = $"{i + 1}",
            Question = $"Cuenta en orden: «{story.Row["title"]}».", Target1 = story.Row["first"], Target2 = story.Row["next"],
            Target3 = story.Row["last"], Distractor1 = story.Row["wrong_1"], Distractor2 = story.Row["wrong_2"],
        }), Each).For("K-1", "2-3").With(stories.Select(story => story.Text["text"])), play: s =>
        {
            var (picture, play, question) = (new Sketch(), s._gameplayFSM, s.Text(q => q.Question));
            var (mascot, story) = (picture.Mascot, play.Text("Story"));
            var texts = play.Declare("Stories", stories.Select(story => story.Text["text"]).ToArray());
            Var<string[]> right = play.Declare<string[]>("RightParts", []), wrong = play.Declare<string[]>("WrongParts", []);
            foreach (var head in picture["head"].Children) mascot.With(head, Nod);
            var again = Controls.RoundButton("speaker", Colors.Blue, 60).Reads("Oír otra vez el cuento").At(1070, 84);
            SceneObject[] places = [.. new[] { ("Primero", 287f), ("Después", 601f), ("Al final", 915f) }.Select(part =>
            {
                var gap = Dragging.GapOnLine(200, 92, 0);
                gap.Add(Texts.Of(part.Item1, 28, Colors.SoftInk));
                return gap.At(part.Item2, 313);
            })];
            var board = picture.Answers("answer").Spoken().PutInto(places);
            var asks = mascot.Asks("…", most: 620);
            var exercise = board.Ask(s, asks, "Put the story in order.", es: "Pon el cuento en orden.",
                s.Text(q => q.SkillName), question, Call(board, b => b.DealInOrder(right, wrong))).In([.. picture.Layers, again]);
            exercise.BeforeShow(new Gather(right, s.Text(q => q.Target1), s.Text(q => q.Target2), s.Text(q => q.Target3)),
                new Gather(wrong, s.Text(q => q.Distractor1), s.Text(q => q.Distractor2)));
            exercise.Recalls(play, story).AfterHearing(mascot, asks._bubble, "¡Escucha!", story, again,
                Call(board, b => b.Clear()), Call(s, s => s.StoryOf(texts), story));
            exercise.Further = States.StillMore("Which part is missing?", es: "¿Qué parte falta?");
            exercise.Subject = story; // nobody can retell one that isn't there
            return Stage.Play(s, mascot, exercise);
        });
    }

    static IEnumerable<ClipKeys> Nod(Moving head) =>
        [Motions.Moves(head.Body, (0, 0, 0), (0.2f, 4, 14), (0.4f, 0, -4), (0.6f, 4, 14), (0.8f, 0, 0))];
}
