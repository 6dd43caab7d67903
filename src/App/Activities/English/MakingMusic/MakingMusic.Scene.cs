namespace NV.Baker.English;

static class MakingMusicScene
{
    /// <summary>The child hears a sound and rings the bell whose picture begins with it, and learns to hear how words begin.</summary>
    [Recipe]
    static Activity MakingMusic() => Stage.Activity<MakingMusic>("castle", s =>
    {
        var play = s._gameplayFSM;
        Var<string[]> sounds = play.Declare<string[]>("targetLetters", []), skills = play.Declare<string[]>("skillNames", []),
            rights = play.Declare<string[]>("CorrectsAltText", []);
        Var<string> sound = play.Text("Sound"), skill = play.Text("Skill"), right = play.Text("Right"),
            wrong1 = play.Text("distractor1AltText"), wrong2 = play.Text("distractor2AltText");
        var question = play.Int("Question");
        var bells = Stage.Signs("bell", 150, right: Stage.Swing, shows: Shows.Picture);
        return Stage.Tap(Rounds.OverList(play, dataset => Call(s, s => s.Setup(dataset)), sounds) with
            { Next = question => Call(s, s => s.QuestionSetUp(question)) },
            Stage.AsksToHear("Which word starts with this sound?"), bells, "Ring the bell for the word that starts with",
            es: "Toca la campana de la palabra que empieza con", [skill], sound,
            [
                new Pick(sounds, question, sound), new Pick(skills, question, skill), new Pick(rights, question, right),
                Call(bells, b => b.Deal(skill, right, wrong1, wrong2, "")),
            ]);
    }, Questionnaire.Of(PictureWord.English.Where(word => word is { Grade: "K", Onset: not null }).InChanceOrder()
        .Select(word => (word, others: word.Others(2, (one, other) => one.StartsUnlike(other)))).Take(36)
        .Select(dealt => new MakingMusic.MakingMusicData
        {
            TargetSounds = dealt.word.Onset!, SkillName = "First sounds", CorrectsAltText = dealt.word.Text,
            Distractor1AltText = dealt.others[0], Distractor2AltText = dealt.others[1],
        }), each: 6));
}
