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
        var (play, picture) = (new StateMachine("Gameplay"), new Sketch());
        var script = new SuperLaboratorioDeLetras { _json = "questions", _names = ["Piernas", "Cuerpo", "Brazos", "Cabeza"] };
        string[] prompts = ["¡Elige las piernas!", "¡Elige el cuerpo!", "¡Elige los brazos!", "¡Elige la cabeza!"];
        script._crane = new SceneObject("Hook").At(640, 190);
        var activity = Stage.Activity(picture.Place, script, play, Questionnaire.Beside<superlaboratoriodeletrasQuestionData>()
            .With([.. prompts, LetterScript.SilentH]), LetterLab.Play(play, script, picture, "robot", feet: 582, size: 0.86f,
                Motions.Becomes("letter-capsule-light"),
                picture.Mascot.Asks("¿Qué oyes?", BubbleAt.Left, 170), picture.Mascot.Asks("…", BubbleAt.Left, 170), prompts)
                .Append(script._crane))
            .HelpsIn(SpokenLanguage.English, (prompts[0], "Pick the legs!"), (prompts[1], "Pick the body!"),
                (prompts[2], "Pick the arms!"), (prompts[3], "Pick the head!"), (LetterScript.SilentH, "In Spanish, h makes no sound."));
        activity.SkillsIn = dataset => activity.Questions!.TextsIn(dataset, field => field == "TargetLetter").Select(LetterScript.SkillOf);
        return activity;
    }
}
