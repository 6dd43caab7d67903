/*
 * Builds the activity in which a child opens three windows, hears the words behind them and is
 * told that they rhyme, pass after pass. The recipe makes the objects and a state machine;
 * IntroductionToRhyme counts the passes and copies out the values of each, and RhymeWindows shows
 * and speaks them. Script and machine share variables by name, so a name must change on both sides
 * at once. Start picks the words of the dataset; then Next leads through one round of states per
 * pass, until none is left and End completes the activity.
 */
using NV.Activities.IntroductionToRhyme;

namespace NV.Baker.English;

static class IntroductionToRhymeScene
{
    /// <summary>
    /// What is behind the windows, by dataset: at first in the student's own language, if it is Spanish, then twice in English.
    /// </summary>
    static readonly string[][] _own = [["gato", "pato", "zapato"], ["rana", "campana", "manzana"], ["oveja", "abeja", "oreja"]],
        _ownIcons = [["cat", "duck", "shoe"], ["frog", "bell", "apple"], ["sheep", "bee", "ear"]],
        _first = [["cat", "hat", "bat"], ["fox", "box", "socks"], ["bear", "pear", "chair"]],
        _second = [["bee", "tree", "key"], ["star", "car", "jar"], ["moon", "spoon", "balloon"]];

    /// <summary>The child opens the windows of a house, hears the words behind them, and learns what rhymes are.</summary>
    [Recipe("K-1", Trains.Sounds)]
    static Activity IntroductionToRhyme() => Stage.Activity<IntroductionToRhyme>("house-sun", questions: Questions(), play: s =>
    {
        // SetupQuestion builds these endings itself: "L1" for the own pass, otherwise "L2." and
        // the number of the English pass. With an own pass, pass 1 reads "array_iconsL2.1";
        // without one, pass 0 does.
        const string OwnSet = "L1", FirstSet = "L2.1", SecondSet = "L2.2";
        var play = s._gameplayFSM;
        Var<int> dataset = play.Int("Dataset"), set = play.Int("Set"), passes = play.Int("int_maxTimesPlayed"), pass = play.Int("Pass");
        var tapped = play.Thing("Tapped");
        var areAllOpen = play.Bool("AreAllOpen");

        SceneObject[] windows = [.. Enumerable.Range(1, 3).Select(Window)];
        var house = Art.Background("house-sun");
        // Close finds pictures by name, so one of each is enough: "cat" and "bee" stand in two
        // lists, and Distinct keeps one.
        var all = new RhymeWindows
        {
            _house = house.Get<Sprite>()!, _pictures = [.. _ownIcons.Concat(_first).Concat(_second).SelectMany(icons => icons).Distinct()
                .Select(icon => (Picture)icon)],
            _clips = [.. _own.SelectMany(words => words).Select(Voice.Di), .. _first.Concat(_second).SelectMany(words => words)
                .Select(Voice.Say)],
        };
        var group = Stage.Group("Windows", windows);
        group.Add(all);

        // These go to RhymeWindows.Close by position, in the order of its parameters. The last
        // four are all string arrays, so two of them swapped would still fit by type, but show or
        // say the wrong thing.
        Var[] used = [play.Declare<Picture?>("sprite_bgToUse"), play.Declare<SceneObject[]>("array_rolloversToUse", []),
            play.Declare<Vector3[]>("array_rolloverLocationsToUse", []), play.Declare<string[]>("array_iconsToUse", []),
            play.Declare<string[]>("array_audiosToUse", []), play.Declare<string[]>("array_subtitlesToUse", []),
            play.Declare<string[]>("array_allTextToUse", [])];
        // In the own pass the three lists differ: the icon "cat" goes with the Spanish clip and
        // the word "gato". In English one word serves as icon, clip and subtitle.
        MachineAction[] choose =
        [
            .. Set(OwnSet, "house-rose", _ownIcons, [.. _own.Select(words => words.Select(word => Voice.Di(word).Name).ToArray())], _own),
            .. Set(FirstSet, "house-sun", _first, _first, _first), .. Set(SecondSet, "house-sky", _second, _second, _second),
        ];
        var mascot = Cast.Mascot().WithVisitor("wire-bird-flying", 100, 190);
        play.States =
        [
            new("Start")
            {
                // The set is the dataset less one, as an index from 0: dataset 2 gives 1, thus
                // frog, bell and apple. It must be known before the picks run, and these before
                // Pass, where SetupQuestion copies what they stored.
                new GetDataset { Dataset = dataset }, new AnswersSetup(), Call(s, s => s.Setup(dataset)), new Set(set, dataset),
                new Add(set, -1), choose, new BeginSteps { Count = passes }, new SetNavBarNextButtonDisplay(), Then("Next"),
            },
            new("Next") { new If(pass, "<", passes, "Pass", "End"), On("Pass", "Pass"), On("End", "End") },
            new("Pass")
            {
                Call(s, s => s.SetupQuestion(pass)), new CallMethod(all, nameof(RhymeWindows.Close), used),
                Call(mascot, m => m.Feel(MascotMood.Neutral)), Then("Invite"),
            },
            new("Invite")
            {
                Voice.SayOnce(play, "Open the windows and listen!", "¡Abre las ventanas y escucha!", isAwaited: false), Then("Wait"),
            },
            new("Wait") { new WaitForAnyInput { ParentObject = group, StoreClickedGameObject = tapped }, Then("Open") },
            new("Open") { Call(all, w => w.Open(tapped)), Then("Count") },
            new("Count")
            {
                Call(s, s => s.Clicked(tapped!), areAllOpen), new If(areAllOpen, "All", "More"), On("All", "All"), On("More", "Wait"),
            },
            new("All") { Call(mascot, m => m.Feel(MascotMood.Happy)), Call(all, w => w.SayAll()), Then("Tell") },
            new("Tell") { Voice.Say("They sound alike at the end: they rhyme!", es: "Suenan igual al final: ¡riman!"), Then("Following") },
            new("Following") { new SetProgress { Value = ProgressState.Correct }, new Delay(0.8f), new Add(pass, 1), Then("Next") },
            new("End") { Call(mascot, m => m.Feel(MascotMood.Happy)), States.Complete() },
        ];
        return [house, group, mascot.Object, Paper.Speech("Open the windows and listen!").Object];

        MachineAction[] Set(string name, string look, string[][] icons, string[][] audios, string[][] words)
        {
            play.Declare<Picture?>("sprite_bg" + name, "background-" + look);
            play.Declare("array_rollovers" + name, windows);
            return [Chosen("icons", icons), Chosen("audios", audios), Chosen("subtitles", words)];

            // The dataset is known only when the machine runs, so all sets are declared here, and
            // the action returned picks one into the variable that SetupQuestion reads.
            MachineAction Chosen(string kind, string[][] sets) =>
                new Pick(play.Declare($"{kind} of {name}", sets), set, play.Declare<string[]>($"array_{kind}{name}", []));
        }
    });

    /// <summary>Makes a window. It has its number in its name, where the script looks for it.</summary>
    static SceneObject Window(int number)
    {
        const float Height = 290, Scale = Height / 240;
        // RhymeWindows looks up "Face/Open", and in it "Picture" and "Word", by these names.
        var open = Stage.Group("Open", Art.Of("window-open#!flowers", Height),
            new SceneObject("Picture") { new Sprite { Size = new(0.95f, 0.95f) } }.Beside(0, -2 * Scale),
            Art.Of("window-open#flowers", Height), Texts.Fitting(36, 128 * Scale).Named("Word").Beside(0, 79 * Scale));
        var face = Stage.Group("Face", Art.Of("window", Height), open);
        // The digit before the last character tells Clicked which window it is: "Rollover (2)"
        // sets index 1.
        return new SceneObject($"Rollover ({number})")
        {
            face, new BoxCollider(2.1f, 2.4f), new Clickable(), new CorrectAnswer(),
            new PressButton { Looks = [new(face) { HoveredRise = 0.025f, PressedRise = -0.025f }] },
        }.Reads();
    }

    /// <summary>
    /// The English records must keep this order, since the script takes their places three at a
    /// time. The middle window sits at -0.2, -0.4 and -0.6 in turn. Spanish words stay blank, as
    /// that pass reads "Picture 1" to "Picture 3".
    /// </summary>
    static Questionnaire Questions() => Questionnaire.OfDatasets(_first.Zip(_second).Select(words =>
        new[] { Record("Spanish", 0.2f, ["", "", ""]), Record("English", 0, words.First), Record("English", -0.2f, words.Second) }));

    /// <param name="rise">Of the window in the middle.</param>
    static IntroductionToRhyme.IntroductionToRhymeData Record(string language, float rise, string[] words) => new()
    {
        Language = language, Icon1Position = "-2.55,-0.4,0", Icon2Position = FormattableString.Invariant($"0,{rise - 0.4f},0"),
        Icon3Position = "2.55,-0.4,0", Icon1AltText = words[0], Icon2AltText = words[1], Icon3AltText = words[2],
    };
}
