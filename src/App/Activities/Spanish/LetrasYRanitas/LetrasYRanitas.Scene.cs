namespace NV.Baker.Spanish;

static class LetrasYRanitasScene
{
    /// <summary>Where a frog sits once it has leapt.</summary>
    const float Beside = 968, Low = 420;

    /// <summary>
    /// The child taps the frog with the syllable that a word lacks, which leaps up to the word: it learns to write what it hears.
    /// </summary>
    [Recipe("K-1", Trains.Letters)]
    static Activity LetrasYRanitas() => Stage.Activity<LetrasYRanitas>("forest#!hedgehog", questions: Questions(), play: s =>
    {
        var play = s._gameplayFSM;
        play.Text("targetWord");
        Var<string> skill = play.Text("skillName"), gapped = play.Text("Gapped"), word = play.Text("completedTargetWord");
        var frogs = Boards.Signs("frog", 200, right: Leap, layout: Layouts.InARow(546, 310).On("lily-pad", 92, sunk: 36),
            waiting: Motions.Bounce);
        s._frogs = frogs.Writable();
        var letters = new SmartText();
        Texts.Fitting(66, 236).Add(letters);
        var (mascot, shown) = (Cast.Mascot(), Prompts.PicturePanel(100));
        shown._isOnlyHeard = true;
        var leaps = frogs.Ask(s, mascot.Asks("¿Qué falta?"), "What is missing in this word?", // letters or a syllable
            es: "¿Qué le falta a esta palabra?", skill,
            word, Call(letters, l => l.SetText(gapped, true)), Call(frogs, f => f.DealMarked()));
        var (syllable, heard) = (play.Text("Syllable"), play.Declare<string[]>("Heard", []));
        leaps.AfterTell(Call(letters, l => l.SetText(word, true)), Call(frogs, f => f.Right, syllable),
            new Gather(heard, syllable, word), Call(mascot, m => m.Say(heard)));
        return Stage.Play(s.InOrder(), mascot, leaps.In(Art.Of("pond").At(640, 566),
            Paper.Card(412, 124, 32, shown.Object.Beside(-134, 0), letters.Object.Beside(62, 0)).At(640, 226), shown.Of(word)));
    });

    /// <summary>Lets the frog leap up to a place beside the word, which stays readable.</summary>
    static IEnumerable<ClipKeys> Leap(Moving frog) => Motions.Becomes("frog-happy")(frog).Append(new PositionKeys(frog.Stand,
        (0.3f, default), (0.6f, new Vector3(Beside - frog.Feet.X, frog.Feet.Y - Low + 40, 0) / Stage.PixelsPerUnit),
        (0.9f, new Vector3(Beside - frog.Feet.X, frog.Feet.Y - Low, 0) / Stage.PixelsPerUnit)));

    static Questionnaire Questions()
    {
        var words = PictureWord.Spanish.Where(word => word is { Grade: "K", Syllables: [{ Length: 2 } first, _, ..] }
            && "aeiou".Contains(first[1]) && !"aeiouh".Contains(first[0])).InChanceOrder("ranitas").ToList();
        return Questionnaire.Of(words.Take(36).Select((word, i) =>
        {
            var first = word.Syllables[0];
            var others = words.Where(other => other.Addition <= word.Addition).Select(other => other.Syllables[0])
                .Where(other => other[1] != first[1]).InChanceOrder(word.Text).DistinctBy(other => other[1]).Take(2).ToArray();
            return new LetrasYRanitas.LetrasYRanitasQuestionData
            {
                Review = i < 12 ? "0" : "1", SkillName = $"letras_y_ranitas_{word.Grade}_{word.Text}", TargetWord = "__" + word.Text[2..],
                TargetLetters = first, Distractor1 = others[0], Distractor2 = others[1],
            };
        }), each: 8).With(words.Select(word => word.Text));
    }
}
