namespace NV.Baker.English;

static class SyllableStoryScene
{
    /// <summary>
    /// The child meets a new word in a story, chooses what helps to read it, taps its vowels, and learns to break long words into
    /// syllables.
    /// </summary>
    [Recipe("2-3", Trains.Words)]
    static Activity SyllableStory() => Stage.Activity<SyllableStory>("library", s =>
    {
        var play = s._gameplayFSM;
        Var<string> word = s.Text(q => q.TargetWord), text = s.Text(q => q.Story), page = s.Text(q => q.Picture),
            syllables = s.Text(q => q.Syllables), parts = play.Text("Parts"), letter = play.Text("ClickedLetter"),
            next = play.Text("NextVowel");
        Var<string>[] skills = [s.Text(q => q.SkillName1), s.Text(q => q.SkillName2)];
        Var<int> occurrence = play.Int("ClickedOccurrence"), place = play.Int("ClickedPlace"), nextOccurrence = play.Int("NextOccurrence");
        Var<bool> isNew = play.Bool("IsNewLetter"), isComplete = play.Bool("AreAllFound");
        var clip = play.Declare<AudioClip?>("WordClip");
        var offered = play.Declare<string[]>("Letters", []);

        var mascot = Stage.LiveMascot().With("owl", 170, 1210);
        var (speech, heardStory, heardWord, picture) = (Stage.Speech(), Stage.Heard(), Stage.Heard(), Stage.PagePicture(236));
        SmartText story = Stage.Passage("", 33, 600), letters = Stage.Passage("", 128, alignment: TextAlignment.Center, isClickable: true);
        letters.ReturnClickedLetter = true;
        letters.Object.Fits(900, 150);
        var boxes = Boxes();
        (s._gameplay1, boxes._story) = (play, s);
        play.Declare<SceneObject?[]>("MultipleChoiceAnswers", [.. boxes._cards.Select(card => card.Object)]);
        play.Declare<string[]>("MultipleChoiceLetters", ["A. ", "B. ", "C. ", "D. "]);
        SceneObject choose = boxes.Object.Beside(0, 130), find = letters.Object.Beside(0, 122);
        var card = Stage.JudgedCard(960, 430, picture.Object.Beside(-318, -80), story.Object.Beside(128, -84).Reads(), choose, find);

        var chooses = Stage.Choice(play, boxes, [skills[0]],
            show:
            [
                Call(card, c => c.Forget()), Call(picture, p => p.Show(page)),
                Call(story, t => t.SetText(text, true)), Call(story, t => t.MarkWord(word, 0, Stage.ReadColor, 0)),
                Call(speech, b => b.Show("A new word! What helps you to read it?")), Call(boxes, b => b.DealStrategies(skills[0])),
                Call(heardStory, h => h.Show(text)), Call(heardWord, h => h.Show(word)),
            ],
            ask: Stage.Asks(play, "There is a new word in this story. What helps you to read it by yourself?",
                es: "Hay una palabra nueva en este cuento. ¿Qué te ayuda a leerla sin ayuda?", boxes, heardStory));
        chooses.Name = "Choose";

        var finds = new Exercise(skills[1])
        {
            Name = "Find", IsAnswer = isNew, IsComplete = isComplete, Before = [[Call(speech, b => b.Show("Listen. There is a new word.")), Call(s, s => s.TellStory(text))]],
            Show =
            [
                Call(s, s => s.ResetClickedLetters()), Call(letters, t => t.SetText(word, true)),
                Call(speech, b => b.Show("Tap all the vowels of the new word.")),
            ],
            Ask = [Call(s, s => s.NextVowel(word), next), Call(s, s => s.NextOccurrence(word), nextOccurrence), .. Stage.Asks(play, "Each syllable has a vowel. Tap all the vowels.",
                es: "Cada sílaba tiene una vocal. Toca todas las vocales.")],
            Answer = [new WaitForWordClick { Sentence = letters.Object, CorrectWord = next,
                CorrectOccurance = nextOccurrence, StoreClickedWord = letter, StoreClickedOccurance = occurrence }],
            Look = [Call(s, s => s.IsNewLetter(letter, occurrence), isNew)],
            Judge =
            [
                Call(s, s => s.StoreClickedLetter(letter, occurrence)), Call(s, s => s.IsVowel(letter), play.Bool("IsRight")),
                Call(s, s => s.AreAllVowelsClicked(word), isComplete), Call(s, s => s.NextVowel(word), next),
                Call(s, s => s.NextOccurrence(word), nextOccurrence), Call(s, s => s.LettersOf(word), offered), .. Stage.Record(letter, offered, s.Text(q => q.Vowel1), s.Text(q => q.Vowel2)),
            ],
            Found = [Call(s, s => s.GetClickedLetterIndex(word, letter, occurrence), place),
                Call(letters, t => t.HighlightSubstring(place, 1, Stage.BlueColor, true))],
            Wrong = [Call(card, c => c.ShowWrong())],
            Tell =
            [
                Call(s, s => s.InParts(syllables), parts), Call(letters, t => t.SetText(parts, true)), Call(card, c => c.ShowRight()),
                Call(heardWord, h => h.Say()),
            ],
        };
        card.Object.At(640, 391).Scaled(0.95f);
        (chooses.Parts, finds.Parts) = ([choose], [find]);
        return [speech.Object, heardStory.Object, heardWord.Object, .. Stage.Play(s, mascot, chooses, finds)];
    });

    /// <summary>The text of each is its first child, where the script looks for it.</summary>
    static AnswerBoxes Boxes()
    {
        var boxes = Stage.Phrases<AnswerBoxes>(4, 436, 62);
        foreach (var (i, card) in boxes._cards.Index())
        {
            card.Object.Beside((i % 2 - 0.5f) * 456, (i / 2 - 0.5f) * 80); // below the story, which needs the room beside its picture
            card._word.Order = 1;
            card._word.Object.MoveTo(card.Object, keepPlace: false);
            card._word.Object.Index = 0;
            card._word.Object.Add(new SmartText());
        }
        return boxes;
    }
}
