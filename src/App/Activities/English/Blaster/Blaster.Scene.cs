using NV.Activites.Blaster;

namespace NV.Baker.English;

static class BlasterScene
{
    const int Words = 4;

    /// <summary>
    /// The child launches the rocket with the word that it hears, among words that look more and more like it, and learns to read every
    /// letter.
    /// </summary>
    [Recipe("1-2", Trains.Words)]
    static Activity Blaster() => Stage.Activity<Blaster>("city", skills: "Word reading", questions: Questions(), play: s =>
    {
        StateMachine play = s._gameplayFSM, intro = s._introFSM = new("Intro");
        var targets = play.Declare<string[]>("TargetWords", []);
        var isMet = play.Bool("IsMet");
        var levels = play.Declare<string[][]>("Levels", []);
        var others = play.Declare<string[]>("Others", []);
        Var[] lists =
            [.. new[] { "EasyDistractors", "MediumDistractors", "HardDistractors" }.Select(name => play.Declare<string[]>(name, []))];
        var rockets = Boards.Signs("rocket", 320, right: Motions.Becomes("rocket-flying").And(Motions.FlyAway),
            layout: Layouts.InARow(600));
        var list = Prompts.Shown(330, 400, 58);
        var mascot = Cast.Mascot();
        var rounds = Rounds.OverList(play, dataset => Call(s, s => s.Setup(dataset)), targets) with
        {
            AnswersPerQuestion = lists.Length, CountAnswers = answers => Call(s, s => s.AnswersInAll, answers),
            Total = play.Int("WordCount"), CountQuestions = total => new Length(targets, total), AreRepeated = true,
            Introduction = [new("Meet") { ShowWords(s, intro, list, isMet), Then("Next") }],
        };
        var word = rounds.Item;
        return Stage.Play(rounds, mascot, rockets.Ask(rounds, mascot.Asks("Which rocket has the word?"), "Launch the rocket with the word",
                es: "Lanza el cohete con la palabra", "Word reading", word,
                Call(s, s => s.SetDistractors(word)), new Gather(levels, lists), new Pick(levels, play.Int("Part"), others),
                Call(rockets, r => r.DealBeside("Word reading", word, others, targets)))
            .In(rockets)).Append(new(intro.Name) { intro }).Append(list.Object); // they fly behind the question
    });

    /// <summary>Shows and reads all words before the first question.</summary>
    static MachineAction[] ShowWords(Blaster script, StateMachine intro, WordPicture list, Var<bool> isMet)
    {
        var words = intro.Declare<string[]>("TargetWords", []);
        var lines = intro.Text("target_words_string");
        intro.States =
        [
            new("Wait") { new Hide(list.Object), On("Show", "List") },
            new("List")
            {
                new Show(list.Object), new Join(words, lines, "\\n"), Call(script, s => s.NewLineString(lines)),
                Call(list, w => w.Show(lines)), Then("Tell"),
            },
            new("Tell") { new SayInstruction { English = Voice.Say("Here are your words."), Spanish = Voice.Di("Estas son tus palabras."),
                IsIntroduction = true },
                Then("Read") },
            new("Read") { Call(list, w => w.Say()), Then("Done") },
            new("Done") { new Hide(list.Object), new Set(isMet, true) },
        ];
        return [new Send("Show", intro), new WaitForChange(isMet)];
    }

    /// <summary>The questions: at first the vowels differ, and at last there is only one letter between the words.</summary>
    static Questionnaire Questions()
    {
        var all = Table.Of("en-sounds").ToList();
        return Questionnaire.Of(all.Select(row =>
            (row, close: all.Where(other => other.Addition <= row.Addition).Select(other => other["word"])
                .Where(other => IsClose(row["word"], other)).InChanceOrder(row["word"]).Take(2).ToArray()))
            .Where(entry => entry.close.Length == 2 && entry.row["other_2"] != "" && entry.row["same_2"] != "").Select(entry =>
                new Blaster.BlasterWordData
                {
                    Target = entry.row["word"], EasyDistractors = entry.row.All("other_"), MediumDistractors = entry.row.All("same_"),
                    HardDistractors = entry.close,
                }).DistinctBy(word => word.Target).Take(Words * 6), each: Words);
    }

    static bool IsClose(string word, string other) =>
        word.Length == other.Length && word.Zip(other).Count(letters => letters.First != letters.Second) == 1;
}
