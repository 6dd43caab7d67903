using NV.Activities.AlphabetBlackout;
using NV.FSMActions.Gameplay;

/// <summary>The windows of <see cref="AlphabetBlackout"/> with syllables, each of which counts as known if it was never missed.</summary>
public class SilabasPractica : AlphabetBlackout
{
    public const string Skill = "Sílabas";

    List<string> _correctSkills = [], _allSkills = [];

    public override string SkillName => IdOf(Target);

    public override void Setup(int dataset)
    {
        base.Setup(dataset);
        (MinCorrect, MaxIncorrect) = Questions.Count == 5 ? (4, 4) : (2, 3);
        _allSkills = [.. Questions.Select(question => question.Target)];
        _correctSkills = [.. _allSkills];
    }

    public override void OnIncorrectAnswer(SceneObject? selectedAnswer)
    {
        base.OnIncorrectAnswer(selectedAnswer);
        _correctSkills.Remove(CurQuestion.Target);
    }

    public override void SetupOutro()
    {
        base.SetupOutro();
        var answers = Answers.Instance;
        answers.Reset(); // one score for each syllable takes the place of all turns
        foreach (var syllable in _allSkills)
            foreach (var id in (string[])[IdOf(syllable), Skill]) answers.SetQuestionAnswered(id, _correctSkills.Contains(syllable));
    }

    static string IdOf(string syllable) => "esp_phonics_syllablerec_" + syllable;
}
