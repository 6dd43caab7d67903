using NV.Activities.EstrategiasDeLecturaRepaso;

namespace NV.Baker.Spanish;

static class EstrategiasDeLecturaRepasoScene
{
    /// <summary>The child turns a magician's cards, and remembers the ways to read that stand on them.</summary>
    [Recipe("1-3", Trains.Texts, after: "EstrategiasDeLecturaIntroduccion")]
    static Activity EstrategiasDeLecturaRepaso() =>
        Stage.Activity<EstrategiasDeLecturaRepaso>("magic-stage", skills: "", questions: Questions(), play: s =>
        {
            var mascot = Cast.Mascot(136).At(250, 84);
            var cards = Stage.Group("Cards", new[] { (300, -5), (640, 0), (980, 5) }.Select((place, i) =>
                Art.Of("magic-card", 290).Taps($"Carta {i + 1}").At(place.Item1, 340).Turned(place.Item2)));
            var magic = Strategies.Comes(Art.Of("magic-card-open", 456).At(640, 328), (28, 44), (120, 29), 246);
            var sign = Art.Icon("eye", Colors.GrapeColor, 104).Beside(0, -86);
            magic._shown.Add(sign);
            (magic._sign, magic._titles) = (sign.Get<Sprite>(), [.. Strategies.All.Select(strategy => strategy.Name)]);
            magic._signs = [.. Strategies.All.Select(strategy => (Picture)("icon-" + strategy.Icon))];
            s._gameplayFSM.States = Strategies.Show(s, mascot, magic, cards, "Turn a card.", "Voltea una carta.",
                s.Text(q => q.StrategyTitleDisplay), s.Text(q => q.ExplanationTextDisplay), hides: true);
            return [mascot.Object, cards, magic.Object];
        });

    static Questionnaire Questions() => Questionnaire.Of(Strategies.All.Select(strategy =>
        new EstrategiasDeLecturaRepaso.estrategiasdelecturarepasoQuestionData
        {
            StrategyTitleDisplay = strategy.Name, ExplanationTextDisplay = strategy.How, ParticleColors = strategy.Colors,
        }), each: 3).SayingOnly("StrategyTitleDisplay", "ExplanationTextDisplay");
}
