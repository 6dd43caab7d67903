using NV.Activities.PalabrasCompuestasPracticaG2;

namespace NV.Baker.Spanish;

static class PalabrasCompuestasPracticaG2Scene
{
    /// <summary>
    /// The student finds a long word in a sentence, breaks it for the panda where its two words meet, and tells what it means.
    /// </summary>
    [Recipe("2-3", Trains.Words)]
    static Activity PalabrasCompuestasPracticaG2() => Stage.Activity<PalabrasCompuestasPracticaG2>(s =>
    {
        var play = s._gameplayFSM;
        Var<string> word = s.Text(q => q.TargetWord), text = s.Text(q => q.TargetSentence), first = s.Text(q => q.BaseWord1),
            second = s.Text(q => q.BaseWord2), clicked = play.Text("ClickedWord"), target = play.Text("WordInSentence");
        var occurrence = play.Int("ClickedOccurrence");
        play.Text("ClickableTargetWord");
        Var<string[]> words = play.Declare<string[]>("SentenceWords", []), parts = play.Declare<string[]>("Parts", []);
        var (picked, isRight, clip) = (play.Thing("Picked"), play.Bool("IsRight"), play.Declare<AudioClip?>("WordClip"));
        Var<bool> isWhole = play.Bool("IsWhole"), isThere = play.Bool("IsInSentence");

        Sketch picture = new(), meaning = new("meaning");
        var sentence = Texts.Passage("", 36, isClickable: true).Within(590, 92);
        var bubble = Stage.Group("Sentence", Paper.Bubble("", 640, 116), sentence.Object).At(640, 82);
        var (heard, said, sentenceClip) = (Prompts.Heard(), Prompts.Heard(), play.Declare<AudioClip?>("SentenceClip"));
        WordPicture left = picture.Thing("left"), right = picture.Thing("right");
        var halves = new Halves { _left = left.Object, _right = right.Object, _whole = 176 / Stage.PixelsPerUnit,
            _parted = 274 / Stage.PixelsPerUnit, _lean = 7 };
        Stage.Group("Halves", left.Object, right.Object).Add(halves);
        var cane = Cane(halves, left, right);

        var finds = new Exercise(s.Text(q => q.FindingSkillName))
        {
            Name = "Find", IsAskable = isThere,
            Show = [Call(sentence, t => t.SetText(text, true)), Call(sentence, t => t.HasWord(target), isThere),
                Call(heard, h => h.Show(word)), Call(said, h => h.Show(text)), Call(cane, c => c.PutAway())],
            Ask = [Call(said, h => h.Clip, sentenceClip), .. Voice.Asks(play, "One word of the sentence is made of two words. Tap it.",
                es: "Una palabra de la oración está hecha de dos. Tócala.", sentenceClip)],
            Answer = [new WaitForWordClick { Sentence = sentence.Object, CorrectWord = target, StoreClickedWord = clicked,
                StoreClickedOccurance = occurrence }],
            Judge = [Call(s, s => s.IsTarget(clicked), isRight), Call(s, s => s.SentenceWords, words),
                .. Exercises.Record(clicked, words, target)],
            Wrong = [Voice.Outcome(false), Call(sentence, t => t.MarkWord(clicked, occurrence, Colors.CoralMark, 0)), new Delay(0.8f)],
            Tell = [Voice.Outcome(true), Call(sentence, t => t.HighlightWord(target, 0, false, Colors.LeafText, 0, false)),
                Call(sentence, t => t.MarkWord(target, 0, Colors.ReadColor, 0))],
        };
        var breaks = new Exercise(s.Text(q => q.SplittingSkillName))
        {
            Name = "Break", Answers = cane.Object, AreNamed = true,
            Show = [Call(cane, c => c.Grow(word, first, second)), Call(cane, c => c.IsWhole, isWhole)], IsAskable = isWhole,
            Ask = [Call(heard, h => h.Clip, clip), .. Voice.Asks(play, "Two words make one. Tap between them:",
                es: "Dos palabras forman una. Toca entre las dos:", clip)],
            Answer = [new WaitForAnyInput { ParentObject = cane.Object, StoreClickedGameObject = picked }],
            Judge = [new IsGameObjectCorrect { GameObject = picked, IsCorrect = isRight }],
            Wrong = [Voice.Outcome(false), Call(cane, c => c.Bend()), new Delay(0.8f)],
            Tell = [Voice.Outcome(true), Call(cane, c => c.Break(first, second))],
        };
        var boards = meaning.Answers("answer", Motions.Becomes("bamboo-board-leaves")).Spoken();
        var explains = boards.Ask(s, picture.Mascot.Asks("¿Qué quiere decir …?"), "What does this word mean?", es: "¿Qué quiere decir",
            s.Text(q => q.DefiningSkillName), word, play.Text("DefinitionCorrect"),
                play.Declare<string[]>("DefinitionDistractors", [])).In([.. meaning.Layers, picture.Mascot]);
        explains.Name = "Explain";
        finds.Helps = Voice.Hint("Look for a long word with two words in it.", es: "Busca una palabra larga que tenga dos adentro.");
        (breaks.Helps, explains.Helps) = (Parts(), Parts());
        var graphic = Prompts.Pictured(132); // helps after a mistake, and comes with the right answer
        explains.In(graphic.Object.At(452, 226));
        explains.AfterShow(new Hide(graphic.Object));
        explains.AfterHelps(Shown());
        explains.AfterTell(Shown());
        Layer[] things = [.. picture.Layers, cane.Object, bubble, heard.Object, said.Object];
        return Stage.Play(s, picture.Mascot, finds.In(things), breaks.In(things), explains);

        MachineAction[] Parts() => [new Gather(parts, first, second), Call(picture.Mascot, m => m.Say(parts))];

        MachineAction[] Shown() => [new Show(graphic.Object), Call(graphic, g => g.Show(word)),
            Call(graphic, g => g.Describe(play.Text("TargetWordGraphicDescription")))];
    });

    /// <summary>A whole cane, with room for the longest word.</summary>
    static BambooCane Cane(Halves halves, WordPicture left, WordPicture right)
    {
        const int letters = 14;
        const float widest = 40, toPaper = 29;
        var signs = Enumerable.Range(0, letters).Select(_ => Texts.Of("", 58).Beside(0, toPaper)).ToArray();
        var joints = Enumerable.Range(1, letters - 1).Select(_ => Controls.Touchable("Corte", 34, 96, 12).Beside(0, toPaper)).ToArray();
        var cane = new BambooCane
        {
            _letters = [.. signs.Select(sign => sign.Get<Label>()!)], _joints = joints, _halves = halves, _left = left, _right = right,
            _width = 470 / Stage.PixelsPerUnit, _widestLetter = widest / Stage.PixelsPerUnit,
        };
        cane._whole = Stage.Group("Whole", [Art.Of("bamboo-board", 180), .. signs, .. joints]).At(640, 500);
        Stage.Group("Cane", cane._whole).Add(cane);
        return cane;
    }
}
