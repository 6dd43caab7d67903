namespace NV.Baker.English;

static class SyllableStoryScene
{
    /// <summary>
    /// The child meets a new word in a story, chooses what helps to read it, taps its vowels, and learns to break long words into
    /// syllables.
    /// </summary>
    [Recipe("2-3", Trains.Words)]
    static Activity SyllableStory() => Stage.Activity<SyllableStory>(s =>
    {
        var play = s._gameplayFSM;
        Var<string> word = s.Text(q => q.TargetWord), text = s.Text(q => q.Story), page = s.Text(q => q.Picture),
            syllables = s.Text(q => q.Syllables), pieces = play.Text("Pieces"), letter = play.Text("ClickedLetter"),
            next = play.Text("NextVowel");
        Var<string>[] skills = [s.Text(q => q.SkillName1), s.Text(q => q.SkillName2)];
        Var<int> occurrence = play.Int("ClickedOccurrence"), place = play.Int("ClickedPlace"), nextOccurrence = play.Int("NextOccurrence");
        Var<bool> isNew = play.Bool("IsNewLetter"), isComplete = play.Bool("AreAllFound"), hasVowels = play.Bool("HasVowels");
        var clip = play.Declare<AudioClip?>("WordClip");
        Var<string[]> offered = play.Declare<string[]>("Letters", []), vowels = play.Declare<string[]>("Vowels", []);

        var sketch = new Sketch();
        var mascot = sketch.Mascot;
        var (speech, heardStory, heardWord, picture) = (Paper.Speech(), Prompts.Heard(), Prompts.Heard(), Prompts.PagePicture(184));
        SmartText story = Texts.Passage("", 33).Within(640, 196),
            letters = Texts.Passage("", 80, alignment: TextAlignment.Center, isClickable: true);
        (story.TextComponent.LineSpacing, story.TextComponent.Alignment) = (1, TextAlignment.Left);
        letters.ReturnClickedLetter = true;
        letters.FontColor = Color.Clear; // they are seen on the chocolate
        var boxes = Boxes();
        (s._gameplay1, boxes._story) = (play, s);
        play.Declare<SceneObject?[]>("MultipleChoiceAnswers", [.. boxes._cards.Select(card => card.Object)]);
        play.Declare<string[]>("MultipleChoiceLetters", ["A. ", "B. ", "C. ", "D. "]);
        var bar = Bar(letters.Object);
        SceneObject choose = boxes.Object, find = Stage.Group("Word", Art.Of("chocolate-wrapper", 100).At(640, 548),
            bar.Object.At(640, 447));
        var verdict = Boards.FloatingVerdict();
        var card = Stage.Group("Story", sketch["sheet"], picture.Object.At(297, 239), story.Object.At(750, 236).Reads(), choose, find,
            verdict.Object.At(1090, 372));

        var chooses = Exercises.Choice(play, boxes, [skills[0]],
            show:
            [
                Call(verdict, v => v.Forget()), Call(picture, p => p.Show(page)),
                Call(story, t => t.SetText(text, true)), Call(story, t => t.MarkWord(word, 0, Colors.ReadColor, 0)),
                Call(speech, b => b.Show("What helps you to read it by yourself?")), Call(boxes, b => b.DealStrategies(skills[0])),
                Call(heardStory, h => h.Show(text)), Call(heardWord, h => h.Show(word)),
            ],
            ask: Voice.Asks(play, "There is a new word in this story. What helps you to read it by yourself?",
                es: "Hay una palabra nueva en este cuento. ¿Qué te ayuda a leerla por tu cuenta?", boxes, heardStory));
        (chooses.Recorded().Name, chooses.IsOptional) = ("Choose", true); // not with every word

        var finds = new Exercise(skills[1])
        {
            Name = "Find", IsAskable = hasVowels, IsAnswer = isNew, IsComplete = isComplete,
            Before = [[Call(speech, b => b.Show("Listen. There is a new word.")), Call(s, s => s.TellStory(text))]],
            Show =
            [
                Call(s, s => s.HasVowels(word), hasVowels), Call(s, s => s.ResetClickedLetters()), Call(s, s => s.InPieces(word), pieces),
                Call(letters, t => t.SetText(pieces, true)),
                Call(bar, b => b.Show(word, syllables)),
                Call(speech, b => b.Show("Tap all the vowels of the new word.")),
            ],
            Ask = [Call(s, s => s.NextVowel(word), next), Call(s, s => s.NextOccurrence(word), nextOccurrence),
                .. Voice.Asks(play, "Each syllable has a vowel. Tap all the vowels.",
                es: "Cada sílaba tiene una vocal. Toca todas las vocales.")],
            Answer = [new WaitForWordClick { Sentence = letters.Object, CorrectWord = next,
                CorrectOccurance = nextOccurrence, StoreClickedWord = letter, StoreClickedOccurance = occurrence }],
            Look = [Call(s, s => s.IsNewLetter(letter, occurrence), isNew)],
            Judge =
            [
                Call(s, s => s.StoreClickedLetter(letter, occurrence)), Call(s, s => s.IsVowel(letter), play.Bool("IsRight")),
                Call(s, s => s.AreAllVowelsClicked(word), isComplete), Call(s, s => s.NextVowel(word), next),
                Call(s, s => s.NextOccurrence(word), nextOccurrence), Call(s, s => s.LettersOf(word), offered),
                Call(s, s => s.VowelsOf(word), vowels), .. Exercises.Record(letter, offered, vowels),
            ],
            Found = [Call(s, s => s.GetClickedLetterIndex(word, letter, occurrence), place),
                Call(bar, b => b.TurnToGold(place))],
            Wrong = [Call(s, s => s.GetClickedLetterIndex(word, letter, occurrence), place), Call(bar, b => b.Rattle(place)),
                Call(verdict, v => v.ShowWrong())],
            Tell =
            [
                Call(bar, b => b.Break(syllables)), Call(verdict, v => v.ShowRight()),
                Call(heardWord, h => h.Say()),
            ],
        };
        (chooses.Parts, finds.Parts) = ([choose], [find]);
        return ((SceneObject[])[card, speech.Object.Beside(-3, -25), heardStory.Object, heardWord.Object,
            .. Stage.Play(s, mascot, chooses, finds)]).Distinct();
    });

    /// <summary>Makes the answer boxes. The text of each is its first child, where the script looks for it.</summary>
    static AnswerBoxes Boxes()
    {
        var boxes = Boards.Signs<AnswerBoxes>("wrapped-bar", 92, Motions.Becomes("wrapped-bar-right"), _ => [],
            layout: Layouts.Spots((404, 490), (876, 490), (404, 596), (876, 596)), count: 4);
        foreach (var card in boxes._cards)
        {
            (card._word.Order, card._word.MaxSize) = (1, 30 / Stage.PixelsPerFontSize);
            card._word.Object.MoveTo(card.Object, keepPlace: false);
            card._word.Object.Index = 0;
            card._word.Object.Add(new SmartText());
        }
        return boxes;
    }

    /// <summary>Makes the pieces of chocolate below the letters that are tapped.</summary>
    static ChocolateBar Bar(SceneObject letters)
    {
        const int most = 12;
        const float step = 122;
        SceneObject[] pieces = [.. Enumerable.Range(0, most).Select(_ =>
            Stage.Group("Piece", Art.Of("chocolate-letter", 150), Art.Of("chocolate-letter-gold", 150).Named("Gold"),
                Texts.Of("", 80).Beside(0, -5)))];
        var bar = new ChocolateBar { _pieces = pieces, _step = step / Stage.PixelsPerUnit };
        Stage.Group("Bar", [.. pieces, letters]).Add(bar);
        return bar;
    }
}
