using NV.Activities.WordSurvivor;

namespace NV.Baker.English;

static class WordSurvivorScene
{
    const int Each = 9;

    /// <summary>The child drags the log with the word that it hears to a raft, and learns to read a word to its last letter.</summary>
    [Recipe("1-12", Trains.Words)]
    static Activity WordSurvivor()
    {
        var play = new StateMachine("Gameplay");
        Var<string> word = play.Text("TargetWord"), wrong1 = play.Text("Distractor1"), wrong2 = play.Text("Distractor2"),
            skill = play.Text("SkillName");
        var slowly = play.Declare<AudioClip?>("TargetAudioStretch");
        var isRight = play.Bool("IsRight");
        var script = new WordSurvivor
        {
            jsonFile = "questions", variablesFSM = play, correctAnswerTextVariableName = word.Name,
            distractor1TextVariableName = wrong1.Name,
            distractor2TextVariableName = wrong2.Name, skillVariableName = skill.Name, correctAnswerAudioVariableName = "TargetAudio",
            correctAnswerAudioStretchVariableName = slowly.Name, distractor1AudioVariableName = "Distractor1Audio",
            distractor2AudioVariableName = "Distractor2Audio",
        };
        var rounds = new Rounds
        {
            Play = play, First = 0, Total = play.Int("AnswersInAll"), SetUp = dataset => Call(script, s => s.SetupScene(dataset)),
            Next = question => Call(script, s => s.LoadQuestion(question)),
            Number = number => Call(script, s => s.NumberOf(number), number),
            CountAnswers = answers => Call(script, s => s.GetNumberOfQuestions(), answers),
            Prepare = [Call(script, s => s.LoadRecordings())],
        };
        var picture = new Sketch();
        var mascot = picture.Mascot.With("fox", 160, 256, 566);
        var sail = picture.Thing("sail", right: Motions.Becomes("raft-sail-set")).Object.Get<Animator>()!;
        var catches = picture.Answers("answer", Motions.Becomes("log-word-tied")).GoTo(picture.PlacesFor("place"))
            .Ask(rounds, mascot.Asks("Catch the word you hear."), "Catch the word", es: "Atrapa la palabra", skill, word, right: word,
                wrong1, wrong2)
            .In(picture);
        catches.BeforeWrong(Call(sail, s => s.Play("waits")));
        catches.Helps = [new PlayAudioClip { AudioClip = slowly }];
        catches.BeforeTell(Call(sail, s => s.Play("right")), Call(script, s => s.RegisterAnswer(isRight)));
        return Stage.Activity(picture.Place, script, play, Questions(), Stage.Play(rounds, mascot, catches))
            .WithWordsAsSkills().SayingSlowly(VocabularyWord.English.Select(known => known.Text));
    }

    /// <summary>The questions: each word comes with the two that begin most like it, of those that were there with it.</summary>
    static Questionnaire Questions() => Questionnaire.Of(VocabularyWord.English.InGrades(word => word.Grade, Each)
        .SelectMany(words => words).Select(word => (word, others: VocabularyWord.English
            .Where(other => other.Text != word.Text && other.Grade == word.Grade && other.Addition <= word.Addition)
            .OrderByDescending(other => Common(word.Text, other.Text))
            .ThenBy(other => Math.Abs(other.Text.Length - word.Text.Length)).ToList()))
        .Select(dealt => new WordSurvivor.QuestionJsonData
        {
            SkillName = dealt.word.Text, TargetWord = dealt.word.Text, Distractor1 = dealt.others[0].Text,
            Distractor2 = dealt.others[1].Text,
        }), Each);

    /// <summary>How many letters two words begin with alike.</summary>
    static int Common(string word, string other) => word.Zip(other).TakeWhile(pair => pair.First == pair.Second).Count();
}
