namespace NV.Scripts.FSMModules;

/// <summary>Tells of a gap of a passage.</summary>
public class ClozePassageModuleItemInfo
{
    public int ItemNumber;

    /// <summary>The right one of the options.</summary>
    public string Target = "";

    /// <summary>The options as they are shown.</summary>
    public string[] OptionOrder = [];

    /// <summary>What the answer counts for; empty ids count for nothing.</summary>
    public string SkillStrategyType = "", SkillWordType = "", SkillGrammaticalIssue = "";
}
