using NV.Activities.PalabrasFrecuentesPractica;

namespace NV.Baker.Spanish;

static class PalabrasFrecuentesPracticaScene
{
    static readonly string[] _dishes = ["sushi-dish-salmon", "sushi-dish-egg", "sushi-dish-roll", "sushi-dish-shrimp"];

    /// <summary>
    /// The child takes the dish with the word that it hears from a belt, while the others look more and more like it, and learns to know
    /// short words at a glance.
    /// </summary>
    [Recipe("K-1", Trains.Words)]
    static Activity PalabrasFrecuentesPractica() => Stage.Activity<PalabrasFrecuentesPractica>(s =>
    {
        var intro = new StateMachine("Intro");
        s._introFSM = intro;
        var words = intro.Declare<string[]>("TargetWords", []);
        s._exercises = 3;
        var picture = new Sketch();
        var dishes = Boards.Signs<ChoiceBoard>(_dishes, 196, Motions.Becomes("sushi-dish-taken").And(Motions.Rise),
            layout: Layouts.Spots([.. _dishes.Select((_, i) => (313 + i * 218f, 568f))]));
        dishes.Object.Add(new SushiBelt { _dishes = dishes._cards, _speed = 60 / Stage.PixelsPerUnit,
            _reach = 115 / Stage.PixelsPerUnit });
        var (rounds, asks) = (Rounds.OverAll(s), picture.Mascot.Asks("Toma la palabra que oyes."));
        Var<string> skill = s.Text(q => q.SkillName), word = s.Text(q => q.TargetWord);
        var all = s._gameplayFSM.Declare<string[]>("Menu", []);
        var menu = Boards.WordCards(216, 84, Enumerable.Range(0, 4).Select(i => (286 + i * 236f, 410f)));
        return Stage.Play(rounds with
        {
            AreRepeated = true,
            Introduction = States.Presents(s._gameplayFSM, intro, menu, "Next",
                [Voice.Introduce("Today's menu: listen to the words.", es: "El menú de hoy: escucha las palabras.")],
                Call(menu, m => m.Present(words))),
        }, picture.Mascot, [.. new[] { s.Texts(q => q.EasyDistractors), s.Texts(q => q.MediumDistractors),
            s.Texts(q => q.HardDistractors) }
            .Select((others, i) =>
            {
                var takes = dishes.Ask(rounds, asks, "Take the word", es: "Toma la palabra", skill, word,
                    Call(s, s => s.AllTexts("TargetWord"), all), Call(dishes, d => d.DealBeside(skill, word, others, all))).In(picture);
                takes.Name = $"Round {i + 1}";
                return takes;
            })]).Append(menu.Object).Append(new("Intro") { intro });
    }).SharingWords();
}
