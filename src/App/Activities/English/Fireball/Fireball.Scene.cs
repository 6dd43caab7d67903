using NV.Activities.Fireball;

namespace NV.Baker.English;

static class FireballScene
{
    /// <summary>
    /// The child lets a dragon light the lantern with the word that it hears, and learns to read words with the same ending.
    /// </summary>
    [Recipe("1-2", Trains.Words)]
    static Activity Fireball()
    {
        var picture = new Sketch();
        var lanterns = picture.Answers("answer", Motions.Becomes("paper-lantern-light").And(Motions.Rise));
        foreach (var other in lanterns._cards[1..]) other.Object.Destroy(); // the script copies the first one
        lanterns._cards = lanterns._cards[..1];
        lanterns._cards[0].Object.Add(new PlayAudioOnClick());
        var fire = Art.Of("comet-ball", 60).At(428, 442);
        var dragon = new Dragon { _fire = fire, _answers = lanterns };
        picture.Thing("dragon", right: Motions.Becomes("dragon-happy")).Object.Add(dragon);
        return new WordPartGameScene(new Fireball(), picture, "brazier", "brazier-light", Height: 80, BaseX: 569, Step: 64)
            .Of(lanterns, "Light the word you hear.", "Light the word", es: "Enciende la palabra", exercise =>
            {
                exercise.Meet = [Call(dragon, d => d.Breathe())];
                return exercise.In(exercise.Things.Append(fire).Select(thing => (Layer)thing));
            });
    }
}
