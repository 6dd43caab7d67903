/*
 * Builds a scene in which train doors open on a word, its meaning and its sentence, along with the
 * questions for it. Questions turns each row of BookWords into one question, and the script's
 * Carry later puts its joined meaning into a variable that the scene shows.
 */
using NV.Activities.vocabulariodelecturaintroduccion;

namespace NV.Baker.Spanish;

static class vocabulariodelecturaintroduccionScene
{
    /// <summary>
    /// The student opens the doors of a train, and meets a word of its books with its picture, its meaning and its sentence.
    /// </summary>
    [Recipe("3-5", Trains.Vocabulary)]
    static Activity Vocabulariodelecturaintroduccion() =>
        Stage.Activity<vocabulariodelecturaintroduccion>(questions: Questions(), skills: "", play: s =>
    {
        var picture = new Sketch();
        WordPicture word = picture.Thing("word", Shows.Picture, Metro.Opens),
            meaning = picture.Thing("meaning", right: Metro.Opens, size: 38),
            sentence = picture.Thing("sentence", right: Metro.Opens, size: 38);
        foreach (var text in (WordPicture[])[meaning, sentence]) text._word.BoxSize -= Stage.Units(20, 0); // clear of the door's frame
        // "Meaning" is fetched by name because it is a variable set by Carry, not a field of the
        // question.
        return Stage.Meet(Rounds.OverAll(s), picture.Mascot, picture.Mascot.Asks("Abre la puerta."), "Open the doors.",
            es: "Abre las puertas.", null,
            [word.Of(s.Text(q => q.VocabularyWordSpanish)), meaning.Of(s._gameplayFSM.Text("Meaning")),
                sentence.Of(s.Text(q => q.Sentencefrombook))],
            [.. picture.Layers, word.Also("name", s.Text(q => q.VocabularyWordwitharticle))]);
    });

    static Questionnaire Questions()
    {
        var words = BookWords.Rows.Select(row => new vocabulariodelecturaintroduccionQuestionData
        {
            VocabularyWordSpanish = row["word"], VocabularyWordwitharticle = $"{row["article"]} {row["word"]}", Useesson = "es",
            DefinitionSpanish = row["meaning"], Sentencefrombook = row["sentence"],
        }).ToList();
        // Numbering from 0 must agree with FirstQuestion in the script. The joined meanings, "es"
        // and the definition, are added separately, as no field holds them.
        return Questionnaire.Of(words, BookWords.Each, first: 0).With(words.Select(word => word.Meaning));
    }
}
