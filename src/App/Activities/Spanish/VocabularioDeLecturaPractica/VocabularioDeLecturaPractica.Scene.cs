using NV.Baker.English;
using NV.Activities.VocabularioDeLecturaPractica;

namespace NV.Baker.Spanish;

static class VocabularioDeLecturaPracticaScene
{
    const string WhichWord = "¿Qué palabra es?";

    /// <summary>A dataset each. The wrong pictures are those of the next three words, which nobody could take for the right one.</summary>
    static readonly string[][] _datasets =
    [
        ["semilla", "biblioteca", "charco", "desfile", "almohada", "granja", "huella", "cuaderno", "cueva", "bolsillo"],
        ["sembrar", "escuchar", "medir", "soplar", "compartir", "regar", "adivinar", "cocinar", "tejer", "oler"],
        ["capullo", "invento", "cima", "barrio", "disfraz", "tormenta", "cosecha", "manada", "esqueleto", "chispa"],
        ["navegar", "trepar", "hornear", "masticar", "explorar", "doblar", "rescatar", "coleccionar", "tropezar"],
    ];

    /// <summary>The child runs through the snow by night, and at each gate chooses the picture for a word and its meaning.</summary>
    [Recipe("1-2", Trains.Games)]
    static Activity VocabularioDeLecturaPractica()
    {
        const int Choices = 4;
        var most = _datasets.Max(words => words.Length);
        var board = HangingBoards.HangingPictures([.. Enumerable.Range(0, Choices)
            .Select(choice => Enumerable.Range(choice, most).Select(NameOf).ToArray())], 300);
        board._isMixed = true;
        SmartText word = Texts.Passage("", 32, alignment: TextAlignment.Center), meaning = Texts.Passage("", 25, 520, TextAlignment.Center);
        var run = new VocabularioDeLecturaPractica { _question = word, _descriptionText = meaning, _whichWord = WhichWord,
            _choices = DashScene.Choices(board), _pictured = [.. _datasets.Select(words => string.Join('|', words))] };
        var questions = Questionnaire.OfDatasets(_datasets.Select(words => Array.ConvertAll(words,
            text => new VocabularioDeLecturaPractica.VocabulariodelecturapracticaQuestionData
            {
                SkillName = DashScene.Skill, VocabularyWordSpanish = text, DefinitionSpanish = VocabularyWord.InSpanish(text).Meaning,
                Pictures = [.. Enumerable.Range(Array.IndexOf(words, text), Choices).Select(i => words[i % words.Length])],
            }))).With([WhichWord]);
        var activity = DashScene.Of(run, run._mainFsm = new("Gameplay"), questions, board,
            ("Find the picture of this word.", "Busca el dibujo de esta palabra."),
            ("Find the word with this meaning.", "Busca la palabra que quiere decir esto."), DashLand.Snow,
            word.Object.At(842, 50), meaning.Object.At(842, 108));
        activity.Add(_datasets.Select((words, i) =>
        {
            var pictures = new ContentBundle($"{i + 1}");
            for (var number = 0; number < most + Choices - 1; number++)
                pictures.AddWord(NameOf(number), words[number % words.Length], SpokenLanguage.Spanish);
            return pictures;
        }));
        return activity;

        static string NameOf(int picture) => $"picture{picture + 1}";
    }
}
