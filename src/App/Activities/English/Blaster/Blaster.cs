using System.Reflection;

namespace NV.Activites.Blaster;

/// <summary>Words among others that look more and more like them.</summary>
public class Blaster : NV.Activities.DatasetScript<Blaster.BlasterWordData>
{
    /// <summary>Shows the words before the game begins.</summary>
    internal StateMachine _introFSM = null!;

    protected internal override int FirstQuestion => 0;
    protected internal override string? CountVariable => null;

    /// <summary>Each word is asked with its easy, its medium and its hard neighbours.</summary>
    protected internal override int AnswersPerQuestion => 3;

    protected internal override IEnumerable<FieldInfo> QuestionFields => [];

    public override void SetupDataset(int dataset)
    {
        base.SetupDataset(dataset);
        string[] targets = [.. _datasetData.Select(word => word.Target)];
        _introFSM.Set("TargetWords", targets);
        _gameplayFSM.Set("TargetWords", targets);
    }

    /// <summary>An unknown word leaves the lists as they are.</summary>
    public void SetDistractors(string targetWord)
    {
        if (Array.Find(_datasetData, word => word.Target == targetWord) is not { } found) return;
        _gameplayFSM.Set("EasyDistractors", found.EasyDistractors);
        _gameplayFSM.Set("MediumDistractors", found.MediumDistractors);
        _gameplayFSM.Set("HardDistractors", found.HardDistractors);
    }

    /// <summary>Content writes a line break as a backslash and an n.</summary>
    public void NewLineString(string target_word_string) =>
        _introFSM.Set("target_words_string", target_word_string.Replace("\\n", "\n", StringComparison.Ordinal));

    public class BlasterWordData
    {
        public string Target = "";
        public string[] EasyDistractors = [], MediumDistractors = [], HardDistractors = [];
    }
}
