using NV.Activities.dividiendosonidosintroduccion;

namespace NV.Baker.Spanish;

static class DividiendoSonidosIntroduccionScene
{
    /// <summary>The child knocks a word sound by sound off a block of ice, which sets a seal free: it learns that words are made of sounds.</summary>
    [Recipe("1", Trains.Sounds)]
    static Activity DividiendoSonidosIntroduccion() => Stage.Activity<dividiendosonidosintroduccion>("pool", s => RockBreaking.BreakTheRock(s,
        "ice-block", "seal", "Sounds", most: 4, "Toca el hielo.", "Tap the ice, and hear each sound of", "Toca el hielo y escucha cada sonido de"),
        Questions());

    static Questionnaire Questions() => Questionnaire.Of(PictureWord.Spanish
        .Where(word => word is { Grade: "K", IsSpelledAsHeard: true, Sounds.Length: 3 or 4 }).InChanceOrder("hielo")
        .OrderBy(word => word.Sounds.Length).Take(12).Select(word =>
            new dividiendosonidosintroduccion.dividiendosonidosintroduccionQuestionData
            {
                TargetWord = word.Text, NumberOfSounds = $"{word.Sounds.Length}", Sound1 = word.Sounds[0].Letters,
                Sound2 = word.Sounds[1].Letters, Sound3 = word.Sounds[2].Letters,
                Sound4 = word.Sounds.ElementAtOrDefault(3).Letters ?? "",
            }), each: 4);
}
