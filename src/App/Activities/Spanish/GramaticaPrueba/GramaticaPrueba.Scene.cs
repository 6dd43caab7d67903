namespace NV.Baker.Spanish;

static class GramaticaPruebaScene
{
    /// <summary>The child finds all words of one kind among six, and shows whether it can tell nouns, verbs and adjectives apart.</summary>
    [Recipe("2-3", Trains.Sentences)]
    static Activity GramaticaPrueba() => Stage.Activity<Activities.GramaticaPrueba.GramaticaPrueba>("harbor", s =>
    {
        var play = s._gameplayFSM;
        var boxes = Boards.WordBoxes(6, 240, 78);
        SceneObject farm = Picture("granja animal animales", "scenes/farm"), beach = Picture("playa mar", "scenes/beach");
        s._questionText = [.. boxes._boxes.Select(box => box.Text)];
        s._questionImages = [farm.Get<Image>()!, beach.Get<Image>()!];
        var (mascot, speech, said) = (Cast.Mascot(), Paper.Speech(), Prompts.Heard());
        var prompt = play.Text("Asked");
        play.Text("Prompt");
        var clip = play.Declare<AudioClip?>("PromptClip");
        var find = Exercises.HandedIn(play, boxes, s.Text(q => q.SkillName),
            [Call(s, s => s.Asked, prompt), Call(speech, b => b.Show(prompt)), Call(said, p => p.Show(prompt)), Call(boxes, b => b.Deal())],
            [
                Call(said, p => p.Clip, clip), // some ask for signs
                .. Voice.Asks(play, "Tap all the right answers.", es: "", clip),
            ]);
        play.States = States.Questions(s.InOrder(), mascot, [find], isTest: true,
            new State("Log") { Call(s, g => g.LogToKibana(s.Text(q => q.GrammarConcept))), Then("Next") });
        return
        [
            new SceneObject("Pictures") { new Rectangle(0, 0), farm, beach }.InWorld().At(640, 282),
            mascot.Object, speech.Object, said.Object, boxes.InWorld().At(640, 522),
        ];
    });

    static SceneObject Picture(string name, string picture) =>
        new(name) { new Rectangle(420, 236), new Image((Picture)picture) { KeepsAspect = true } };
}
