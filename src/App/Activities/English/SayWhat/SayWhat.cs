namespace NV.Activities.SayWhat;

/// <summary>Hands out phrases that films leave out, each with a second film in which it is said, and with others to choose from.</summary>
public class SayWhat : Component
{
    internal TextAsset _json = null!;
    internal StateMachine _sayWhatFsm = null!;

    SayWhatDataset _sayWhatData = new();

    /// <param name="dataset">Its place in the list, from 1.</param>
    public void Setup(int dataset)
    {
        _sayWhatData = JSONHelper.Read<SayWhatPOCO>(_json.Text).Datasets[dataset - 1];
        _sayWhatFsm.Set("IN_NumberOfPhrases", _sayWhatData.Phrases.Count);
        Set("IN_MissingPhraseVideos", phrase => phrase.MissingPhraseVideoName);
        Set("IN_TargetPhraseVideos", phrase => phrase.TargetPhraseVideoName);
        Set("IN_SkillNames", phrase => phrase.SkillName);

        void Set(string variable, Func<SayWhatPhrase, string> text) =>
            _sayWhatFsm.Set<string[]>(variable, [.. _sayWhatData.Phrases.Select(text)]);
    }

    /// <summary>The number of a turn's question in the dataset.</summary>
    /// <param name="turn">From 1.</param>
    public int NumberOf(int turn) => _sayWhatData.Phrases[turn - 1].PhraseNum;

    /// <summary>The names of a phrase's clips. The right one comes first.</summary>
    /// <param name="phraseNumber">From 0.</param>
    public string[] GetPhraseAudioNames(int phraseNumber) => [.. ItemsOf(phraseNumber).Select(item => item.PhraseAudioName)];

    /// <summary>The phrases as texts; the right one comes first.</summary>
    public string[] GetPhraseTexts(int phraseNumber) => [.. ItemsOf(phraseNumber).Select(item => item.PhraseName)];

    IEnumerable<SayWhatPhraseItem> ItemsOf(int phraseNumber)
    {
        var phrase = _sayWhatData.Phrases[phraseNumber];
        return phrase.DistracterPhrases.Prepend(phrase.CorrectPhrase[0]);
    }
}

public class SayWhatPOCO
{
    public List<SayWhatDataset> Datasets = [];
}

public class SayWhatDataset
{
    public int DatasetNum;
    public List<SayWhatPhrase> Phrases = [];
}

public class SayWhatPhrase
{
    [Place] public int PhraseNum;
    public string PhraseStillShot = "", MissingPhraseVideoName = "", TargetPhraseVideoName = "", SkillName = "";

    /// <summary>The right phrases, of which the first one counts.</summary>
    [Needed] public List<SayWhatPhraseItem> CorrectPhrase = [];
    [Needed] public List<SayWhatPhraseItem> DistracterPhrases = [];
}

public class SayWhatPhraseItem
{
    [Needed] public string PhraseName = "";
    public string PhraseAudioName = "";
}
