using System.Reflection;

namespace NV.Activities.VowelDrop;

/// <summary>One vowel after the other is to be found among those that a dataset has.</summary>
public class VowelDrop : DatasetScript<VowelDrop.VowelDropQuestionData>
{
    /// <summary>The others belong to the whole dataset.</summary>
    protected internal override IEnumerable<FieldInfo> QuestionFields => base.QuestionFields
        .Where(info => info.Name is not (nameof(VowelDropQuestionData.VowelSoundsType) or nameof(VowelDropQuestionData.ActiveVowels)));

    public override void SetupDataset(int dataset)
    {
        base.SetupDataset(dataset);
        if (_datasetData is not [var first, ..]) return;
        _gameplayFSM.Set("VowelSoundsType", first.VowelSoundsType);
        _gameplayFSM.Set<string[]>("ActiveVowels", [.. first.ActiveVowels.Select(vowel => vowel.Trim())]);
    }

    public class VowelDropQuestionData
    {
        public int QuestionNumber;
        public string SkillName = "", VowelSoundsType = "", TargetVowel = "";
        public List<string> ActiveVowels = [];
    }
}
