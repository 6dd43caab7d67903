namespace NV.Activities.VowelDrop;

/// <summary>One vowel after the other is to be found among those that a dataset has.</summary>
public class VowelDrop : DatasetScript<VowelDrop.VowelDropQuestionData>
{
    /// <summary>What says the present vowel, and each of them: a single letter is heard as the dataset means it.</summary>
    public string Sound { get; private set; } = "";
    public string[] Sounds => Array.ConvertAll(_gameplayFSM.Get<string[]>("ActiveVowels") ?? [], SoundOf);

    protected override void Carry(VowelDropQuestionData question, int questionNumber)
    {
        base.Carry(question, questionNumber);
        Sound = SoundOf(question.TargetVowel);
    }

    bool AreLong => "long".Equals(_gameplayFSM.Get<string>("VowelSoundsType"), StringComparison.OrdinalIgnoreCase);

    string SoundOf(string vowel) => AreLong && vowel.Length == 1 ? $"long {vowel.ToLowerInvariant()}" : vowel;

    public class VowelDropQuestionData
    {
        [Variable] public int QuestionNumber;
        [Variable] public string SkillName = "", TargetVowel = "";
        [Variable(OfFirst = true)] public string VowelSoundsType = "";
        public List<string> ActiveVowels = [];

        [Variable("ActiveVowels", OfFirst = true)] public string[] Vowels => [.. ActiveVowels.Select(vowel => vowel.Trim())];
    }
}
