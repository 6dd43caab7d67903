using System.Reflection;
using System.Text.RegularExpressions;
using NV.Activities;

/// <summary>Pictures of words, of which one has the vowel that is asked for.</summary>
public class VowelExplorer : DatasetScript<VowelExplorer.QuestionData>
{
    QuestionData _question = new();

    /// <summary>How many answers there are: demonstrations have none.</summary>
    public override int AnswersInAll => _datasetData.Count(question => !IsShown(question));

    /// <summary>The vowel as it is called: "short a".</summary>
    public string Vowel => _question.Vowel;

    /// <summary>The right word with '_' for its vowel.</summary>
    public string WordWithBlanks => Vowel is [.., var letter] ? _question.Target.Replace(letter, '_') : _question.Target;

    protected internal override int FirstQuestion => 0;

    /// <summary>The fields of a question, without the mark of a demonstration: that is a yes or no, not a text.</summary>
    protected internal override IEnumerable<FieldInfo> QuestionFields =>
        base.QuestionFields.Where(info => info.Name != nameof(QuestionData.IsDemo));

    public void SetupFSM(StateMachine currentFSM) => _gameplayFSM = currentFSM;

    /// <summary>Sets up the question of a turn: demonstrations come before all that is asked, wherever the data have them.</summary>
    public void SetupTurn(int turn)
    {
        _gameplayFSM.Set("Distractor3", ""); // the question may have none
        SetupQuestion(Array.IndexOf(_datasetData, _datasetData.OrderByDescending(IsDemo).ElementAtOrDefault(turn)));
    }

    /// <summary>Hands the question on. Without a third distractor, its variable stays as it is.</summary>
    protected override void Carry(QuestionData question, int questionNumber)
    {
        _question = question;
        _gameplayFSM.Set("QuestionNumber", question.QuestionNumber);
        _gameplayFSM.Set("SkillName", question.SkillName);
        _gameplayFSM.Set("IsDemo", IsShown(question));
        _gameplayFSM.Set("Target", question.Target);
        _gameplayFSM.Set("Distractor1", question.Distractor1);
        _gameplayFSM.Set("Distractor2", question.Distractor2);
        if (question.Distractor3 != null) _gameplayFSM.Set("Distractor3", question.Distractor3);
        _gameplayFSM.Set("TargetGraphicAltText", question.TargetGraphicAltText ?? "");
    }

    /// <summary>Whether a question is only shown: none is where nothing would be asked after it.</summary>
    bool IsShown(QuestionData question) => IsDemo(question) && !Array.TrueForAll(_datasetData, IsDemo);

    /// <summary>Whether it is a demonstration; whatever isn't surely one is asked.</summary>
    static bool IsDemo(QuestionData question) => bool.TryParse(question.IsDemo, out var isDemo) && isDemo;

    public class QuestionData : IChecksItself
    {
        public int QuestionNumber;

        /// <summary>The skill, which may also say which vowel is asked for.</summary>
        public string SkillName = "";

        /// <summary>Whether it is a demonstration: "true" or "false".</summary>
        public string? IsDemo;
        public string Target = "", Distractor1 = "", Distractor2 = "";
        public string? Distractor3, TargetGraphicAltText;

        /// <summary>The vowel as the skill calls it, or else the first one of the word: long before another vowel or a last "e".</summary>
        internal string Vowel => Regex.Match(SkillName.ToLowerInvariant(), "(short|long)[ _-]([aeiou])(?![a-z])") is { Success: true } named
            ? $"{named.Groups[1]} {named.Groups[2]}"
            : Regex.Match(Target.ToLowerInvariant(), "([aeiou])([aeiou]|[^aeiou]e$|$)?") is { Success: true } found
            ? $"{(found.Groups[2].Success ? "long" : "short")} {found.Groups[1]}" : "";

        string? IChecksItself.Fault => Vowel == "" ? $"'{Target}' has no vowel." : null;
    }
}
