namespace NV.Activities.AventurasDeVocabulario;

/// <summary>Up to four words with their meanings, and then a rule with examples.</summary>
public class AventurasDeVocabulario : DatasetScript<AventurasDeVocabularioQuestionData>
{
    /// <summary>The cards with the words on the summit.</summary>
    internal SceneObject[] _cards = [];

    static readonly string[] _vocabWordNames = ["VocabWord1", "VocabWord2", "VocabWord3", "VocabWord4"];

    /// <summary>The heading on the summit.</summary>
    public string Title => Said(question => question.ResultScreenTitle);

    /// <summary>The rule on the summit, line by line; any question may tell a part of it.</summary>
    public string Rule => string.Join('\n', new[]
    {
        Said(question => question.GrammarRuleTitle) is { Length: > 0 } title ? $"<b>{title}</b>" : "",
        Said(question => question.GrammarRuleDescription), Said(question => question.GrammarExample1),
        Said(question => question.GrammarExample2), Said(question => question.GrammarExample3),
    }.Where(line => line != ""));

    /// <summary>Writes all words of the dataset, so that they can be shown at once.</summary>
    public void GetVocabWords()
    {
        foreach (var (name, question) in _vocabWordNames.Zip(_datasetData)) _gameplayFSM.Set(name, question.VocabWord);
    }

    /// <summary>Puts cards away that have no word.</summary>
    public void HideSpareCards()
    {
        foreach (var card in _cards.Skip(_datasetData.Length)) card.IsActive = false;
    }

    string Said(Func<AventurasDeVocabularioQuestionData, string?> part) =>
        _datasetData.Select(part).FirstOrDefault(text => !string.IsNullOrEmpty(text)) ?? "";
}

public class AventurasDeVocabularioQuestionData
{
    public int QuestionNumber;
    public string SkillName = "", VocabWord = "", Target = "", Distractor1 = "", Distractor2 = "", Distractor3 = "";

    /// <summary>What the screen after the last word says.</summary>
    public string? ResultScreenTitle, GrammarRuleTitle, GrammarRuleDescription, GrammarExample1, GrammarExample2, GrammarExample3;
}
