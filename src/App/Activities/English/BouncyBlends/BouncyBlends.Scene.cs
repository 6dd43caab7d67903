using NV.Activities.BouncyBlends;

namespace NV.Baker.English;

static class BouncyBlendsScene
{
    /// <summary>The child hears a word sound by sound, and catches the bouncing ball with its picture: it learns to blend sounds.</summary>
    [Recipe("K-1", Trains.Sounds, after: "SoundPlay")]
    static Activity BouncyBlends() => Stage.Activity<BouncyBlends>("circus-tent", s =>
    {
        var mascot = Cast.Mascot();
        State mix = new("Mix") { Call(s, s => s.ChangeQuestionOrder()), Then("Next") };
        return Stage.Play((Rounds)s with { Introduction = [mix] }, mascot,
            Boards.Signs("ball#!band", 176, layout: Layouts.InARow(step: 190), count: 5, shows: Shows.Picture, waiting: Motions.Bounce)
            .Ask(s, mascot.Asks("Which word do you hear?").InParts(), "Listen and tap the word:", es: "Escucha y toca la palabra:",
                s.Text(q => q.SkillName), s.Text(q => q.TargetWord), right: s.Text(q => q.TargetWord), s.Text(q => q.Distractor1),
                s.Text(q => q.Distractor2), s.Text(q => q.Distractor3), s.Text(q => q.Distractor4)));
    }, Questions());

    static Questionnaire Questions() => Questionnaire.Of(PictureWord.English
        .Where(word => word.Grade == "K" && word.Sounds.Length == 3).InChanceOrder().Take(30)
        .Select(word => (word, others: word.Unlike(4)))
        .Select(dealt => new BouncyBlends.BouncyBlendsData
        {
            SkillName = "Blending", TargetWord = dealt.word.Text, Distractor1 = dealt.others[0], Distractor2 = dealt.others[1],
            Distractor3 = dealt.others[2], Distractor4 = dealt.others[3],
        }), each: 8).InParts();
}
