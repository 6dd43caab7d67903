namespace NV.Activities.AventurasDeVocabulario;

/// <summary>Up to four words with their meanings, and then a rule with examples.</summary>
public class AventurasDeVocabulario : DatasetScript<AventurasDeVocabularioQuestionData>
{
    /// <summary>Those with the words on the summit.</summary>
    internal SceneObject[] _cards = [];

    static readonly string[] _vocabWordNames = ["VocabWord1", "VocabWord2", "VocabWord3", "VocabWord4"];

    /// <summary>What stands on the summit, line by line.</summary>
    public string Rule => _datasetData is [var first, ..] ? $"""
        <b>{first.GrammarRuleTitle}</b>
        {first.GrammarRuleDescription}
        {first.GrammarExample1}
        {first.GrammarExample2}
        {first.GrammarExample3}
        """ : "";

    /// <summary>Writes all words of the dataset, so that they can be shown at once.</summary>
    public void GetVocabWords()
    {
        foreach (var (name, question) in _vocabWordNames.Zip(_datasetData)) _gameplayFSM.Set(name, question.VocabWord);
        foreach (var card in _cards.Skip(_datasetData.Length)) card.IsActive = false;
    }
}

public class AventurasDeVocabularioQuestionData
{
    public int QuestionNumber;
    public string SkillName = "", VocabWord = "", Target = "", Distractor1 = "", Distractor2 = "", Distractor3 = "";

    /// <summary>What the screen after the last word says.</summary>
    public string ResultScreenTitle = "", GrammarRuleTitle = "", GrammarRuleDescription = "";
    public string GrammarExample1 = "", GrammarExample2 = "", GrammarExample3 = "";
}
