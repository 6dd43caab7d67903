namespace NV.Baker.English;

static class PresentingVowelsScene
{
    /// <summary>The child taps three pictures, hears the same vowel in their words, and sees the letter that makes it.</summary>
    [Recipe("K-1", Trains.Letters)]
    static Activity PresentingVowels() => Stage.Activity<PresentingVowels>("kitchen", questions: Questions(), play: s =>
    {
        var play = s._gameplayFSM;
        Var<int> dataset = play.Int("dataset"), question = play.Int("Question"), total = play.Int("AnswersInAll");
        Var<string[]> vowels = play.Declare<string[]>("highlightStrings", []);
        Var<bool[]> silent = play.Declare<bool[]>("silentE", []);
        var mascot = Cast.Mascot();
        var words = Boards.ToBeHeard(withPictures: true);
        SmartText[] boxes = [.. words.Writable().Select(card => card.GetBelow<SmartText>(withInactive: true)!)];
        (s._leftBox, s._middleBox, s._rightBox) = (boxes[0], boxes[1], boxes[2]);
        play.States =
        [
            new("Start")
            {
                new Hide(words.Object), new GetDataset { Dataset = dataset }, new AnswersSetup(), Call(s, s => s.SetupDataset(dataset)),
                Call(s, s => s.AnswersInAll, total), new BeginSteps { Count = total }, Then("Next"),
            },
            new("Next") { new If(question, "<", total, "Question", "End"), On("Question", "Words"), On("End", "End") },
            new("Words")
            {
                Call(s, s => s.SetupQuestion(question)), Call(mascot, m => m.Feel(MascotMood.Neutral)), new Show(words.Object),
                Call(words, w => w.LayOutWritten(vowels, silent)), Then("Invite"),
            },
            new("Invite")
            {
                Voice.SayOnce(play, "Tap the pictures. You hear the same vowel in all of them!",
                    es: "Toca los dibujos. ¡En todos se oye la misma vocal!"), Then("Hear words"),
            },
            .. States.HearAll(play, words, "words", "Following"),
            new("Following")
            {
                new SetProgress { Value = ProgressState.Correct }, Call(mascot, m => m.Feel(MascotMood.Happy)), new Delay(1),
                new Add(question, 1), Then("Next"),
            },
            new("End") { Call(mascot, m => m.Feel(MascotMood.Happy)), States.Complete() },
        ];
        return [mascot.Object, Paper.Speech("Tap and listen.").Object, words.Object];
    });

    /// <summary>The words: short vowels first, then long ones before a silent e.</summary>
    static Questionnaire Questions() => Questionnaire.OfDatasets<PresentingVowelsQuestionData>(
    [
        Ask("short", (word, vowel) => word.Length <= 4 && word.Count("aeiou".Contains) == 1 && word[1] == vowel
            && word is not [.., 'n', 'k' or 'g']), // before these, children hear another vowel
        Ask("long", (word, vowel) => word is [.., var letter, _, 'e'] && letter == vowel),
    ], first: 0);

    static PresentingVowelsQuestionData[] Ask(string length, Func<string, char, bool> isSpelledSo) =>
    [
        .. "aeiou".Select(vowel => (Letter: $"{vowel}", Words: PictureWord.English
                .Where(word => word.Vowel == $"{length} {vowel}" && word.Syllables.Length == 1 && isSpelledSo(word.Text, vowel))
                .InChanceOrder("vowels").OrderBy(word => word.Addition).ThenBy(word => word.Text.Length > 3).Take(3)
                .Select(word => word.Text).ToArray()))
            .Where(set => set.Words.Length == 3).Select(set => new PresentingVowelsQuestionData
            {
                TargetGraphic1 = set.Words[0], TargetGraphic2 = set.Words[1], TargetGraphic3 = set.Words[2], VowelString1 = set.Letter,
                VowelString2 = set.Letter, VowelString3 = set.Letter, SilentE1 = length == "long", SilentE2 = length == "long",
                SilentE3 = length == "long",
            }),
    ];
}
