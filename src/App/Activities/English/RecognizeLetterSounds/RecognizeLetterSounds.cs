using System.Reflection;

namespace NV.Activities.RecognizeLetterSounds;

public class RecognizeLetterSounds : DatasetScript<RecognizeLetterSounds.QuestionData>
{
    protected internal override int FirstQuestion => 0;
    protected internal override IEnumerable<FieldInfo> QuestionFields => [];

    /// <summary>Each question has two films, which are named after its number.</summary>
    protected override void Carry(QuestionData question, int questionNumber)
    {
        _gameplayFSM.Set("Letters", question.Letters);
        _gameplayFSM.Set("Skill", question.SkillName);
        var film = $"q{questionNumber + 1}_correct";
        foreach (var name in (string[])["Video", "TargetVideo"]) _gameplayFSM.Set(name, film);
        foreach (var name in (string[])["Video_alt", "TargetAltVideo"]) _gameplayFSM.Set(name, film + "_alt");
    }

    protected override bool MayLack(string field) => field.StartsWith("Video", StringComparison.Ordinal);

    public class QuestionData
    {
        public string Letters = "", Video = "", Video_alt = "", SkillName = "";
    }
}
