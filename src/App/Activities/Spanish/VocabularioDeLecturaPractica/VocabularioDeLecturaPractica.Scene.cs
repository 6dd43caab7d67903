using NV.Baker.English;
using NV.Activities.VocabularioDeLecturaPractica;

namespace NV.Baker.Spanish;

static class VocabularioDeLecturaPracticaScene
{
    static readonly string[] _words = ["trepar", "huracán", "cima", "chispa", "barrio", "navegar"];

    /// <summary>The child runs through the evening jungle, and at each gate chooses the picture for a word and its meaning.</summary>
    [Recipe("1-2", Trains.Games)]
    static Activity VocabularioDeLecturaPractica()
    {
        var rows = _words.Select(word => Table.Of("es-vocabulary").First(row => row["word"] == word)).ToList();
        // The right picture is that of the question's own word; the others are those of the next words.
        var board = HangingBoards.HangingPictures([.. Enumerable.Range(0, 4)
            .Select(choice => _words.Select((_, i) => _words[(i + choice) % _words.Length]).ToArray())], 300);
        SmartText word = Stage.Passage("", 38, alignment: TextAlignment.Center), meaning = Stage.Passage("", 25, 510, TextAlignment.Center);
        var run = new VocabularioDeLecturaPractica { _question = word, _descriptionText = meaning, _choices = DashScene.Choices(board) };
        var questions =
            Questionnaire.OfDatasets([rows.ConvertAll(row => new VocabularioDeLecturaPractica.VocabulariodelecturapracticaQuestionData
        {
            SkillName = DashScene.Skill, VocabularyWordSpanish = row["word"], DefinitionSpanish = row["meaning"],
        })]);
        return DashScene.Of(run, new("Gameplay"), questions, board, "Find the picture of this word.", "Busca el dibujo de esta palabra.",
            DashLight.Evening, word.Object.At(842, 66), meaning.Object.At(842, 114));
    }
}
