using NV.Activities.BuildAMonster;

namespace NV.Baker.English;

static class BuildAMonsterScene
{
    /// <summary>
    /// The child finds the potion with the letter that it hears, and builds a monster of its own: it learns to know letters.
    /// </summary>
    [Recipe("K-1", Trains.Games)]
    static Activity BuildAMonster()
    {
        var (play, picture, script) = (new StateMachine("Gameplay"), new Sketch(),
            new BuildAMonster { _names = ["Legs", "Body", "Arms", "Head"] });
        string[] prompts = ["Pick funny legs!", "Pick a funny body!", "Pick funny arms!", "Pick a funny head!"];
        return new Activity("BuildAMonster", datasets: "1-52", skills: script.SkillName, tried: "1,2,27,28")
        {
            Art.Background(picture.Place), script, play,
            LetterLab.Play(play, script, picture, "monster", feet: 603, size: 0.99f, Motions.Becomes("potion-bubbling"),
                picture.Mascot.Asks("Which letter do you hear?", most: 520), picture.Mascot.Asks("…", most: 520), prompts),
        }.Saying(SpokenLanguage.English, prompts).HelpsIn(SpokenLanguage.Spanish, (prompts[0], "¡Elige unas piernas chistosas!"),
            (prompts[1], "¡Elige un cuerpo chistoso!"), (prompts[2], "¡Elige unos brazos chistosos!"),
            (prompts[3], "¡Elige una cabeza chistosa!"));
    }
}
