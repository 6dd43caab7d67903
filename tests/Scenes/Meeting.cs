namespace NV.Baker.Tests;

/// <summary>How answers on things and their places come together, with the words that a dataset would bring.</summary>
static class MeetingScenes
{
    const string Word = "cat", Say = "Tap the word", Es = "Toca la palabra";

    /// <summary>The right answer flies to a place, and what was right stays there.</summary>
    [Recipe]
    static ProgramScene GoTo() => Played("GoTo", "campfire", rounds =>
    {
        var mascot = Cast.Mascot().At(236, 516);
        SceneObject[] stars = [.. new[] { (272, 132), (510, 86), (770, 132) }
            .Select(star => Dragging.PlaceFor("star-place", 150).At(star.Item1, star.Item2))];
        return Stage.Play(rounds, mascot, Clouds().GoTo(stars, 0.8f)
            .Ask(rounds, mascot.Asks("Which word is …?", shows: Shows.Picture), Say, Es, "", Word, right: Word, "sun", "bee")
            .In([Art.Of("campfire", 190).At(826, 530), .. stars]));

        static ChoiceBoard Clouds() =>
            Boards.Signs("smoke-word", 150, Motions.LeavesItsWord, layout: Layouts.Spots((328, 460), (642, 425), (966, 460)));
    });

    /// <summary>Something comes to the answer; with each question one more thing of the place wakes.</summary>
    [Recipe]
    static ProgramScene Bring() => Played("Bring", "volcano", rounds =>
    {
        var (mascot, fire) = (Cast.Mascot().With("dragon", 290, 310, 590), Prompts.Thing("comet-ball", 60, 420, 440));
        return Stage.Play(rounds, mascot, Boards.Signs("paper-lantern", 220, Motions.Becomes("paper-lantern-light").And(Motions.Rise),
                layout: Layouts.Spots((538, 372), (753, 392), (994, 508)))
            .Bring(fire, seconds: 0.4f)
            .Ask(rounds, mascot.Asks("Light the word you hear."), Say, Es, "", Word, right: Word, "hat", "can")
            .In(Art.Tally("brazier", "brazier-light", 72, (570, 574), (634, 574), (698, 574)), fire));
    });

    /// <summary>Something comes to the answer, whose word goes on into the gap of a sentence.</summary>
    [Recipe]
    static ProgramScene BringAndGoTo() => Played("BringAndGoTo", "stadium", rounds =>
    {
        var (ball, gap) = (Prompts.Thing("football", 86, 640, 566), Dragging.GapOnLine(178, 48, 0));
        var sentence = Prompts.Sentence("scoreboard", 164, 640, 108, 33, gap);
        return Stage.Play(rounds, Cast.Mascot().At(1000, 530), Boards.Labels(184, 62, (400, 363), (640, 399), (880, 363))
            .Bring(ball, to: () => Dragging.Target(114, 114).Beside(0, -89), seconds: 0.6f).GoTo(gap)
            .Ask(rounds, sentence, Say, Es, "", "My … drinks milk and sleeps on the sofa all day.", right: Word, "hat", "can")
            .In(Art.Of("goal-wall", 276).At(640, 322), sentence));
    });

    /// <summary>A wrong answer, a tap or long waiting turns the next clue over.</summary>
    [Recipe]
    static ProgramScene Helped() => Played("Helped", "attic", rounds =>
    {
        var mascot = Cast.Mascot(140).At(286, 396);
        WordPicture[] clues = [.. new[] { 320, 640, 960 }
            .Select(x => Prompts.Thing("clue-tag-back", 190, x, 81, right: Motions.Becomes("clue-tag")))];
        return Stage.Play(rounds, mascot, Boards.Signs("hat-box", 260, layout: Layouts.InARow(628, 236), count: 4)
            .Ask(rounds, mascot.Asks("What is it?"), "What is it?", "¿Qué es?", "", "", right: "treasure", "jungle", "sandwich", "bathtub")
            .Helped(1, clues.Of("People in stories look for it.", "There may be a map that shows where it is.", "It is full of gold.")));
    });

    /// <summary>Each answer has a place of its own.</summary>
    [Recipe]
    static ProgramScene PutInto() => Played("PutInto", "dinosaur-valley", rounds =>
    {
        var mascot = Cast.Mascot().At(862, 102);
        SceneObject[] places = [.. new[] { 337, 500, 666 }.Select(x => Dragging.PlaceFor("dinosaur-egg", 170).At(x, 336))];
        var eggs = Boards.Signs("dinosaur-egg", 170, Motions.Becomes("dinosaur-egg-hatched"), count: 5,
            layout: Layouts.Spots((250, 620), (400, 620), (550, 620), (700, 620), (850, 620))).PutInto(places);
        return Stage.Play(rounds, mascot, eggs.Ask(rounds, mascot.Asks("Which letters do you hear?", BubbleAt.Left, 300), Say, Es, "", Word,
                Call(eggs, e => e.DealInOrder(new[] { "c", "a", "t" }, new[] { "m", "f" })))
            .In(Art.Of("dinosaur-mother", 450).At(950, 330), mascot, Art.Of("dinosaur-nest", 190).At(500, 420)));
    });

    /// <summary>Each place takes several answers.</summary>
    [Recipe]
    static ProgramScene PutIntoGroups() => Played("PutIntoGroups", "gym", rounds =>
    {
        var mascot = Cast.Mascot().At(1040, 98).With("kangaroo", 250, 650, 545);
        var balls = Boards.Signs("ball", 118, count: 5, waiting: Motions.Bounce,
            layout: Layouts.Spots((240, 330), (440, 300), (640, 290), (840, 300), (1040, 330)))
            .PutInto(3, Prompts.Thing("word-hoop", 196, 350, 510).Object, Prompts.Thing("word-hoop", 196, 932, 510).Object);
        return Stage.Play(rounds, mascot, balls.Ask(rounds, mascot.Asks("Put each ball in its ring.", BubbleAt.Left), Say, Es, "", Word,
            Call(balls, b => b.DealTwoGroups("vowels", new[] { "a", "e" }, "others", new[] { "m", "t", "s" }))));
    });

    /// <summary>Two questions in one picture: each has its own answers there.</summary>
    [Recipe]
    static ProgramScene TwoExercises() => Played("TwoExercises", "meadow", rounds =>
    {
        var picture = new Sketch("balloons");
        return Stage.Play(rounds, picture.Mascot,
            picture.Answers("balloon").Ask(rounds, picture.Mascot.Asks("Which balloon says …?"), "Tap the balloon with the word",
                es: "Toca el globo con la palabra", "", Word, right: Word, "hat", "can").In(picture),
            picture.Answers("paper").Ask(rounds, picture.Mascot.Asks("Which paper says …?"), "Tap the paper with the word",
                es: "Toca el papel con la palabra", "", Word, right: Word, "sun").In(picture));
    });

    /// <summary>Two questions with the same answers; the child reads the second one itself.</summary>
    [Recipe]
    static ProgramScene TwoWithSameAnswers() => Played("TwoWithSameAnswers", "night", rounds =>
    {
        var picture = new Sketch("jars");
        var (jars, read) = (picture.Answers("answer", right: Motions.Becomes("jar-fireflies")), picture.Mascot.Asks("…").ReadByChild());
        var lamp = picture.Thing("lamp", right: Motions.Becomes("lantern-light")).JoinsIn();
        return Stage.Play(rounds, picture.Mascot,
            jars.Ask(rounds, picture.Mascot.Asks("Which word do you hear?"), "Tap the jar with the word",
                es: "Toca el frasco con la palabra", "", Word, right: Word, "moon", "hat").In(picture, lamp),
            jars.Ask(rounds, read, "Read, and tap the answer.", es: "Lee y toca la respuesta.", "", "It shines at night. What is it?",
                right: "moon", Word, "hat").In(picture, lamp).Proved(read, "It shines at night. What is it?", "We see it in the sky."));
    });

    internal static ProgramScene Played(string name, string place, Func<Rounds, IEnumerable<SceneObject>> play)
    {
        var machine = new StateMachine("Play");
        var total = machine.Int("Total", 2);
        Rounds rounds = new() { Play = machine, Total = total, SetUp = _ => new Set(total, 2), Next = _ => new Set(total, 2) };
        return new(name) { Art.Background(place), play(rounds), machine };
    }
}
