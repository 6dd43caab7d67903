using NV.Activities.TesoroDeLetrasSubmarinas;
using NV.Activities.UnderwaterAdventure;
using NV.Baker.English;

namespace NV.Baker.Spanish;

static class TesoroDeLetrasSubmarinasScene
{
    /// <summary>Bubbles with letters rise from a chest; the child taps the one that it hears, and learns how letters sound.</summary>
    [Recipe("K-1", Trains.Games)]
    static Activity TesoroDeLetrasSubmarinas() => Stage.Activity<TesoroDeLetrasSubmarinas>(s =>
    {
        var picture = new Sketch();
        var game = new UnderwaterAdventure { _chest = new SceneObject("Gold").At(640, 480), _coin = Art.Of("coin", 52) };
        SceneObject[] places = [.. Enumerable.Range(0, 5).Select(_ => new SceneObject("Place").At(640, 440))];
        return [game._chest, .. LetterBubbles.Play(s, game, picture, picture.Mascot.Asks("¿Qué suena así?", BubbleAt.Above, 200),
            s.Text(q => q.Targetletter), places, [(470, 60), (600, 60), (740, 60), (880, 60), (1026, 60)], s.Text(q => q.SkillName), [],
            game._coin, picture.Thing("fish", right: Motions.Becomes("lantern-fish-light")).JoinsIn())];
    });
}
