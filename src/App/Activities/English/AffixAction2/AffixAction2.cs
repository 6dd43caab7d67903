using NV.Activities.AffixAction;

namespace NV.Activities.AffixAction2;

/// <summary>Words are built with affixes in any order, and scored by the skills that they need.</summary>
public class AffixAction2 : AffixBuilding<AffixAction2.AffixAction2Data>
{
    const int ManyOptions = 3, MostSkills = 2;

    /// <summary>What a choice in a column counts for: column 0 has the prefixes, 2 the endings. A root counts for nothing.</summary>
    public string SkillOf(int column) => column switch
    {
        0 => _gameplayFSM.Get<string>("string_PrefixSkillName")!, 2 => _gameplayFSM.Get<string>("string_SuffixSkillName")!, _ => "",
    };

    /// <summary>The question's first skill: tracking knows no more.</summary>
    public string SkillOfQuestion => Question.SkillName.Split(',')[0].Trim();

    /// <summary>How often a column can be tried.</summary>
    public int TriesIn(int column) => column switch
    {
        0 => _gameplayFSM.Get<int>("int_maxPrefixTries"), 2 => _gameplayFSM.Get<int>("int_maxSuffixTries"),
        _ => TriesFor(Question.RootOptions),
    };

    protected override string[] InOrder(string[] options)
    {
        options.Shuffle();
        return options;
    }

    protected override void OnSetUp()
    {
        _gameplayFSM.Set("int_maxPrefixTries", TriesFor(Question.PrefixOptions));
        _gameplayFSM.Set("int_maxSuffixTries", TriesFor(Question.SuffixOptions));
        SetSkillsForQuestions(Question.SkillName);
    }

    static int TriesFor(string[] options) => options.Length < ManyOptions ? 1 : 2;

    /// <summary>Sets what answers count for. A skill that isn't named stays what it was.</summary>
    void SetSkillsForQuestions(string skillString)
    {
        var skills = skillString.Split(',');
        if (skills.Length > MostSkills) Log.Error("Invalid amount of skills provided.");
        foreach (var skill in skills.Select(skill => skill.Trim()))
        {
            if (skill.StartsWith("prefix_", StringComparison.OrdinalIgnoreCase)) _gameplayFSM.Set("string_PrefixSkillName", skill);
            else if (skill.StartsWith("suffix_", StringComparison.OrdinalIgnoreCase)) _gameplayFSM.Set("string_SuffixSkillName", skill);
            else Log.Error("Unknown skill found: " + skill);
        }
    }

    public class AffixAction2Data : AffixQuestion
    {
        /// <summary>One skill or two, with a comma between them.</summary>
        public string SkillName = "";
    }
}
