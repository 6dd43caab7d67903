using NV.Activities;
using NV.Activities.MapaDelCuentoPracticaG2;

namespace NV.Baker.Spanish;

static class MapaDelCuentoPracticaG2Scene
{
    /// <summary>By a campfire the child hears a story. What belongs to it rises as smoke, and lights one star after the other.</summary>
    [Recipe("2-3", Trains.Texts)]
    static Activity MapaDelCuentoPracticaG2()
    {
        Story[] stories = [Stage.Story("es-book-06"), Stage.PassageStory("es-g23-01"), Stage.PassageStory("es-g23-02")];
        return Stage.Activity<MapaDelCuentoPracticaG2>(questions: Questionnaire.Beside<MapaDelCuentoG2PracticaQuestionData>()
            .Telling(stories), play: s =>
        {
            var (picture, play, skill, target) = (new Sketch(), s._gameplayFSM, s.Text(q => q.SkillName), s.Text(q => q.Target));
            var choices = play.Declare<string[]>("Choices", []);
            play.Bool("PluralCharacters");
            play.Bool("ShowMoraleja");
            var smoke = picture.Answers("answer", Stage.Rise).Spoken();
            var exercise = smoke.Ask(s, picture.Mascot.Asks("…", most: 400), "", es: "", skill, s.Text(q => q.Question),
                Call(s, s => s.Choices, choices), Call(smoke, b => b.DealListed(skill, target, choices)));
            return Stage.TellThenAsk(s, picture.Mascot, stories, exercise.In(picture, picture.Tally("place", "star-place-light")));
        });
    }
}
