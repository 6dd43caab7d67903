namespace NV.Activities.VowelDrop;

/// <summary>One vowel after the other is to be found among those that a dataset has.</summary>
public class VowelDrop : DatasetScript<VowelDrop.VowelDropQuestionData>
{
    public class VowelDropQuestionData
    {
        [Variable] public int QuestionNumber;
        [Variable] public string SkillName = "", TargetVowel = "";
        [Variable(OfFirst = true)] public string VowelSoundsType = "";
        public List<string> ActiveVowels = [];

        [Variable("ActiveVowels", OfFirst = true)] public string[] Vowels => [.. ActiveVowels.Select(vowel => vowel.Trim())];
    }
}
