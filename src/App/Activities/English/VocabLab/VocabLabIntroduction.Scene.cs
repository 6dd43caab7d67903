using NV.Activities.VocabLabIntroduction;

namespace NV.Baker.English;

static partial class VocabLabScene
{
    /// <summary>
    /// The child pulls the lever of a machine, which prints what a word means and how it is used, and then thinks of something
    /// that it fits.
    /// </summary>
    [Recipe("3-5", Trains.Vocabulary)]
    static Activity VocabLabIntroduction() => Stage.Activity<VocabLabIntroduction>(Place, s =>
    {
        var (play, picture) = (s._gameplayFSM, new Sketch("introduction"));
        const string Invitation = "Pull the lever!";
        var (mascot, asks) = (picture.Mascot, picture.Mascot.Asks("", most: 440));
        asks.Object.LocalPosition += new Vector3(0, 26 / Stage.PixelsPerUnit, 0); // clear of the paper
        var lever = Stage.Group("Lever", Art.Of("meaning-machine#lever", 570).Beside(82, -35),
            Controls.Touchable("Lever", 90, 170).Beside(8, -64)).At(558, 356);
        var (machine, window, slot) = Machine(picture, lever);

        var (question, isPrinted) = (s.Text(q => q.Question), play.Bool("IsPrinted"));
        play.States = States.OneAfterTheOther(s, mascot, isTest: false, [], (_, _) =>
        [
            new("Deal")
            {
                Call(mascot, m => m.Feel(MascotMood.Neutral)), new SetNavBarNextButtonDisplay(),
                Call(machine, m => m.Load(s.Text(q => q.TargetWord), s.Text(q => q.Synonym), s.Text(q => q.Definition),
                    s.Text(q => q.Sentence))),
                Then("Invite"),
            },
            new("Invite")
            {
                Call(asks._bubble, b => b.Show(Invitation)), Voice.SayOnce(play, Invitation, es: "¡Tira de la palanca!", isAwaited: false),
                new WaitForAnyInput { ParentObject = lever }, Then("Print"),
            },
            new("Print") { Call(asks._bubble, b => b.Show("")), Call(machine, m => m.Print()), Then("Look") },
            new("Look")
            {
                Call(machine, m => m.IsAllPrinted, isPrinted), new If(isPrinted, "Done", "More"), On("Done", "Think"), On("More", "Invite"),
            },
            new("Think")
            {
                Call(asks._bubble, b => b.Show(question)), Call(mascot, m => m.Feel(MascotMood.Happy)), Call(mascot, m => m.Say(question)),
                States.GoesOn(play), Then("Praise"),
            },
            new("Praise")
            {
                new SetProgress { Value = ProgressState.Correct }, new SetNavBarNextButtonEnabled { IsEnabled = false }, Then("Following"),
            },
        ]);
        return [picture["shadow"], picture["machine"], machine._light, window, lever, slot, picture["slot"], mascot.Object, asks.Object];
    }, Of(words => words.Select(word => new vocablabintroductionQuestionData
    {
        TargetWord = word.Word.Text, Synonym = word.Synonym, Definition = word.Word.Meaning, Sentence = word.Word.Sentence,
        Question = word.Question,
    })));

    /// <returns>The machine, its window with the picture of the word, and the slot out of which its paper comes.</returns>
    static (MeaningMachine Machine, SceneObject Window, SceneObject Slot) Machine(Sketch picture, SceneObject lever)
    {
        const float PaperHeight = 410, Window = 214;
        WordPicture word = Line(60, 72), synonym = Line(34, 52), meaning = Line(32, 104), sentence = Line(32, 104);
        synonym._word.Color = Colors.GrapeColor;
        word._picture = new Sprite { Size = Stage.Units(Window, Window) };
        var paper = Stage.Group("Paper", Art.Of("meaning-machine-paper", PaperHeight), word.Object.Beside(0, -138),
            synonym.Object.Beside(0, -82), Rule(-56), meaning.Object, Rule(56), sentence.Object.Beside(0, 112));
        var machine = new MeaningMachine
        {
            _paper = paper, _heights = [.. new[] { 132, 288, 405 }.Select(height => height / Stage.PixelsPerUnit)], _word = word,
            _synonym = synonym, _meaning = meaning, _sentence = sentence, _light = picture["light"], _sound = "drop",
            _lever = new() { States = [new("waits"), new("right", new AnimationClip("Pull")
                { new AngleKeys(lever, (0, 0), (0.25f, -110), (0.8f, 0)) })] },
        };
        return (machine, new SceneObject("Picture") { word._picture }.CutOut(Window, Window, Window / 2).At(370, 326),
            new SceneObject("Printed")
                { machine, machine._lever, paper.Beside(0, PaperHeight / 2), new Clip { Area = new(-3, 0, 6, 5) } }.At(883, 543));

        static SceneObject Rule(float down) => Paper.Panel(332, 3, 1, "#D9D2BE").Beside(0, down);

        static WordPicture Line(float size, float height)
        {
            var text = Texts.Fitting(size, 332, height);
            var line = new WordPicture { _word = text.Get<Label>()! };
            text.Add(line);
            return line;
        }
    }
}
