using NV.Activities.ContextClues;

namespace NV.Baker.English;

static class ContextCluesScene
{
    /// <summary>What answers count for, by the way in which a passage explains its word.</summary>
    static readonly string[] _skills = [.. Enum.GetValues<ContextClues.Strategy>()
        .Select(strategy => new ContextClues().GetScoreName((int)strategy))];

    /// <summary>
    /// The student finds out what a word means from the passage around it. A gull flies to what helps; in a test it stays away.
    /// </summary>
    [Recipe("3-5", Trains.Vocabulary)]
    static Activity ContextClues() => Stage.Activity<ContextClues>(skills: string.Join(',', _skills), play: s =>
    {
        var (picture, play) = (new Sketch(), s._gameplayFSM);
        Var<string> skill = play.Text("SkillName"), word = s.Text(q => q.TargetWord), passage = s.Text(q => q.Passage),
            right = s.Text(q => q.Definition);
        Var<string[]> wrong = play.Declare<string[]>("Distractors", []), clues = s.Texts(q => q.ContextClues);

        var text = Texts.Of("", 36).Within(790, 192);
        var asks = new CluePassage { _word = text.Get<Label>()!, _gull = picture["gull"] };
        text.Get<Label>()!.LineSpacing = 1;
        text.At(640, 242).Add(asks);
        var reminds = new StateMachine("Reminds")
        {
            States =
            [
                new("Wait") { On("TimeoutAudioFinished", "Listen") }, new("Listen") { new Hush(), Then("Help") },
                new("Help") { Call(asks, a => a.Next()), Then("Wait") },
            ],
        };

        ChoiceBoard castles = picture.Answers("answer", Motions.Becomes("sand-castle-flag")).Spoken(),
            tested = new Sketch().Answers("answer").Spoken();
        var meant = picture.Mascot.Asks("What does … mean?", most: 530);
        Layer[] layers = [.. picture.Layers, meant.Of(word)];
        Exercise practice = Ask(castles).In([.. layers, new SceneObject("Reminds") { reminds }]),
            test = Ask(tested).AsTest(s).In(layers.Where(layer => layer.Thing != asks._gull && layer.Thing != castles.Object));
        test.Name = "Test";
        practice.Helps = [Call(asks, a => a.Next())];
        var kind = play.Int("Kind");
        return Stage.PlayOneOf((Rounds)s with
        {
            Introduction =
            [
                new("Which") { new If(play.Bool("IsTest"), "Test", "Practice"), On("Test", "Test"), On("Practice", "Practice") },
                new("Test") { new Set(kind, 1), Then("Next") },
                new("Practice") { new If(play.Bool("IsFirstInGrade"), "New", "Known"), On("New", "Explain"), On("Known", "Next") },
                new("Explain")
                {
                    Voice.Introduce("You don’t know a word? Look around it. Other words tell you what it means.",
                        es: "¿No conoces una palabra? Mira a su alrededor. Otras palabras te dicen lo que significa."),
                    Then("Next"),
                },
            ],
        }, picture.Mascot, kind, practice, test);

        Exercise Ask(ChoiceBoard answers)
        {
            var (say, es) = ("What does the blue word mean?", "¿Qué significa la palabra azul?");
            var exercise = answers.Ask(s, asks, say, es, skill, passage, Call(asks, a => a.LookFor(word, clues)),
                Call(answers, a => a.DealAll(skill, right, wrong)));
            exercise.Ask = [.. Voice.AsksWords(play, [meant, asks], say, es), Call(answers, a => a.SayUntilChosen())];
            return exercise;
        }
    });
}
