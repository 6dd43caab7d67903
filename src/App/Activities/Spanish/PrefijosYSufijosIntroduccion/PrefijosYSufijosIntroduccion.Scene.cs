using NV.Activities.PrefijosYSufijosIntroduccion;
using Question = NV.Activities.PrefijosYSufijosIntroduccion.QuestionData;

namespace NV.Baker.Spanish;

static class PrefijosYSufijosIntroduccionScene
{
    const string Skill = "Prefijos y sufijos";

    /// <summary>
    /// Ants bring a word and a part that changes it. The student finds the whole word in their hill, puts it into a sentence, and learns
    /// how words are built.
    /// </summary>
    [Recipe("3-5", Trains.Words)]
    static Activity PrefijosYSufijosIntroduccion() => Stage.Activity<PrefijosYSufijosIntroduccion>(s =>
    {
        var play = s._gameplayFSM;
        var inEnglish = play.Bool("ForceEng"); // some datasets are explained in the child's own language each time
        Var<string> before = play.Text("Pre"), after = play.Text("Post"), word = play.Text("Word"), said = play.Text("SaidSentence"),
            missing = play.Text("Missing");
        Var<string[]> whole = play.Declare<string[]>("WholeWordTarget", []), others = play.Declare<string[]>("MazeDistractors", []),
            target = play.Declare<string[]>("SentenceTarget", []), wrong = play.Declare<string[]>("Distractors", []);
        Var<int> question = play.Int("Question");
        var picked = play.Thing("Picked");

        var picture = new Sketch();
        SceneObject left = Written("left"), right = Written("right");
        (s.PrePart, s.PostPart) = (left.GetBelow<SmartText>()!, right.GetBelow<SmartText>()!);
        var leaf = new Leaf { _left = left, _right = right, _script = s };
        left.Add(leaf);
        var chambers = picture.Answers("answer", Motions.Becomes("ant-chamber-light"));
        (s.MazeChoiceParent, s.spacing) = (chambers.Object, "");
        var ant = new TunnelAnt { _chambers = chambers, _upper = Stage.OnScreen(640, 322), _lower = Stage.OnScreen(640, 470) };
        picture["runner"].Add(ant);

        var find = chambers.Ask(s, picture.Mascot.Asks("Busca la palabra entera.", most: 300), "Find the whole word:",
            es: "Busca la palabra entera:",
            Skill, word, Call(s, s => s.SetupMaze(question)), new Pick(whole, 0, word), Call(ant, a => a.GoHome()),
            Call(leaf, l => l.Join(question, before, after)), Call(chambers, c => c.DealAmong(Skill, word, others)));
        var sentence = picture.Mascot.Tells(140, most: 440);
        var fill = chambers.Ask(s, sentence, "Which word fits?", es: "¿Qué palabra va aquí?", Skill, said, Call(ant, a => a.GoHome()),
            new Pick(target, 0, missing), Call(s, s => s.SaidSentence, said), Call(chambers, c => c.DealAmong(Skill, missing, wrong)));
        foreach (var exercise in (Exercise[])[find, fill])
        {
            exercise.In(picture);
            foreach (var says in exercise.Ask.OfType<SayInstruction>()) says.ForceL1 = inEnglish;
            exercise.Meet = [Call(ant, a => a.RunToRight())];
            exercise.BeforeWrong(Call(ant, a => a.TurnRoundAt(picked)));
        }
        fill.AfterShow(new Hide(left, right)); // they would tell the answer
        (fill.Remark, fill.CanSkipRemark) = ([Call(picture.Mascot, m => m.Say(play.Text("FullSentence")))], true);
        s._exercises = 2;
        return Stage.Play(Rounds.OverAll(s), picture.Mascot, find, fill.Fills(sentence, missing));

        SceneObject Written(string name)
        {
            var thing = picture.Thing(name);
            thing._word.Object.Add(new SmartText());
            thing._word.IsOn = true;
            return thing.Object;
        }
    }, Questionnaire.Beside<Question>(first: 0).With(Table.Beside("questions")
        .SelectMany(row => new[] { "…", row["SentenceTarget"] }.Select(word =>
            GappedSentence.Of(row["SentenceBeforeBreak"], row["SentenceAfterBreak"]).Replace("…", word)))), skills: Skill);
}
