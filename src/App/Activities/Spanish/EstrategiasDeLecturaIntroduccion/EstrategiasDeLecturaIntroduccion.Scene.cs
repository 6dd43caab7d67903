using NV.Activities.EstrategiasDeLecturaIntroduccion;

namespace NV.Baker.Spanish;

static class EstrategiasDeLecturaIntroduccionScene
{
    /// <summary>The child taps a hat, and a way to read rises from it.</summary>
    [Recipe("1-3", Trains.Texts)]
    static Activity EstrategiasDeLecturaIntroduccion() =>
        Stage.Activity<EstrategiasDeLecturaIntroduccion>("magic-stage", skills: "", questions: Questions(), play: s =>
        {
            var mascot = Cast.Mascot(200).At(300, 500);
            var hat = Art.Of("magic-hat-on", 250).At(640, 484).Taps("Sombrero");
            var magic = Strategies.Comes(Art.Of("strategy-scroll", 330).At(640, 216), (-84, 50), (26, 35), 530);
            var (play, hats) = (s._gameplayFSM, Stage.Group("Hats", hat));
            var examples = new NV.Activities.WordTexts { _words = [.. Strategies.All.Select(strategy => strategy.Name)],
                _texts = Strategies.Examples };
            var known = Stage.Group("Examples");
            known.Add(examples);
            play.States = Strategies.Show(new() { Play = play, SetUp = dataset => Call(s, s => s.SetupDataset(dataset)),
                Total = play.Int("Total"), CountQuestions = total => Call(s, s => s.Ways, total) },
                mascot, magic, hats, "Tap the hat.", "Toca el sombrero.", play.Text("Header"), play.Text("StrategyExplanationDisplay"),
                hides: false, examples);
            return [hats, mascot.Object, magic.Object, known];
        });

    static Questionnaire Questions() => Questionnaire.Of(Strategies.All.Select(strategy =>
        new EstrategiasDeLecturaIntroduccion.EstrategiasDeLecturaIntroduccionQuestionData
        {
            Header = strategy.Name, StrategyExplanationDisplay = strategy.How, ParticleColors = strategy.Colors,
        }), each: 1).SayingOnly("Header", "StrategyExplanationDisplay").With(Strategies.Examples);
}
