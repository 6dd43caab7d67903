using NV.Activities.superlaboratoriodeletras;
using NV.Baker.English;
using LetterScript = NV.Activities.superlaboratoriodeletras.SuperLaboratorioDeLetras;

namespace NV.Baker.Spanish;

static class SuperLaboratorioDeLetrasScene
{
    /// <summary>
    /// The child finds the capsule with the letter that it hears, and builds a robot of its own: it learns how letters sound.
    /// </summary>
    [Recipe("K-1", Trains.Games)]
    static Activity SuperLaboratorioDeLetras()
    {
        var (play, picture, rows) = (new StateMachine("Gameplay"), new Sketch(), Table.Beside("questions"));
        var script = new SuperLaboratorioDeLetras { _json = "questions", _names = ["Piernas", "Cuerpo", "Brazos", "Cabeza"] };
        string[] prompts = ["¡Elige las piernas!", "¡Elige el cuerpo!", "¡Elige los brazos!", "¡Elige la cabeza!"];
        script._crane = new SceneObject("Hook").At(640, 190);
        var activity = Stage.Activity(picture.Place, script, play, Questionnaire.Beside<superlaboratoriodeletrasQuestionData>()
            .With([.. prompts, LetterScript.SilentH]), LetterLab.Play(play, script, picture, "robot", feet: 582, size: 0.86f,
                Motions.Becomes("letter-capsule-light"),
                picture.Mascot.Asks("¿Qué oyes?", BubbleAt.Left, 170), picture.Mascot.Asks("…", BubbleAt.Left, 170), prompts)
                .Append(script._crane));
        activity.SkillsIn = dataset => activity.Questions!.TextsIn(dataset, field => field == "TargetLetter").Select(LetterScript.SkillOf);
        foreach (var (i, dataset) in rows.Datasets().Index())
        {
            var voices = new ContentBundle($"{i + 1}");
            foreach (var (question, row) in dataset.Index())
            {
                voices.AddVoice($"targetletteraudio{question + 1}", SoundOf(row["TargetLetter"]), SpokenLanguage.Spanish);
                for (var wrong = 1; wrong <= 4; wrong++)
                    voices.AddVoice($"distractor{wrong}audio{question + 1}", SoundOf(row[$"Distractor{wrong}"]), SpokenLanguage.Spanish);
            }
            activity.Add(voices);
        }
        return activity;
    }

    /// <summary>An h has only its name.</summary>
    static string SoundOf(string letter) => LetterSounds.Find(letter.ToLowerInvariant(), SpokenLanguage.Spanish) ?? "hache";
}
