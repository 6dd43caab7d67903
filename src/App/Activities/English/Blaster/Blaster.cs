using NV.Activities;

namespace NV.Activites.Blaster;

/// <summary>Words among others that look more and more like them.</summary>
public class Blaster : DatasetScript<Blaster.BlasterWordData>
{
    /// <summary>Shows the words before the game begins.</summary>
    internal StateMachine _introFSM = null!;

    protected internal override int FirstQuestion => 0;
    protected internal override string? CountVariable => null;

    /// <summary>How many times each word is asked: with its easy, its medium and its hard neighbours.</summary>
    protected internal override int AnswersPerQuestion => 3;

    protected override StateMachine[] Machines => [_gameplayFSM, _introFSM];

    /// <summary>Sets the words that are wrong beside one. An unknown word leaves the lists as they are.</summary>
    public void SetDistractors(string targetWord)
    {
        if (Array.Find(_datasetData, word => word.Target == targetWord) is { } found) Carry(found, 0);
    }

    /// <summary>Shows the words with their line breaks, which content writes as a backslash and an n.</summary>
    public void NewLineString(string target_word_string) =>
        _introFSM.Set("target_words_string", target_word_string.Replace("\\n", "\n", StringComparison.Ordinal));

    public class BlasterWordData
    {
        [Variable("TargetWords", OfAll = true)] public string Target = "";
        [Variable] public string[] EasyDistractors = [], MediumDistractors = [], HardDistractors = [];
    }
}
