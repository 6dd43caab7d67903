namespace NV.Activities.VocabLabIntroduction;

/// <summary>Prints what there is to know about a word on a paper: with each pull of the lever one part more, which it says.</summary>
public class MeaningMachine : Component
{
    const float RiseTime = 0.5f;

    /// <summary>The paper that comes out of the slot.</summary>
    internal SceneObject _paper = null!;

    /// <summary>How far the paper is out with each part.</summary>
    internal float[] _heights = [];

    /// <summary>The word with its picture, and what stands below it on the paper: each pull prints the next of these.</summary>
    internal WordPicture _word = null!, _synonym = null!, _meaning = null!, _sentence = null!;

    /// <summary>The light that is shown while it works.</summary>
    internal SceneObject _light = null!;

    internal Animator _lever = null!;
    internal AudioClip _sound = null!;

    float _inside;
    int _printed;

    /// <summary>Where the meaning stands, and the sentence below it.</summary>
    Vector3 _upper, _lower;

    /// <summary>What comes with each pull: parts that the question has no text for don't.</summary>
    WordPicture[][] _parts = [];

    public bool IsAllPrinted => _printed == _parts.Length;

    /// <summary>Takes in the paper, and a new word.</summary>
    public IEnumerator<Wait> Load(string word, string synonym, string meaning, string sentence)
    {
        _printed = 0;
        Raise(_inside);
        _word._picture!.Object.IsActive = false;
        yield return Wait.Seconds(RiseTime);
        yield return _word.Start(_word.Show(word));
        yield return _synonym.Start(_synonym.Show(synonym));
        yield return _meaning.Start(_meaning.Show(meaning));
        yield return _sentence.Start(_sentence.Show(Marked(sentence, word)));
        _sentence.Object.LocalPosition = meaning == "" ? _upper : _lower;
        WordPicture[][] parts = meaning == "" ? [[_word], [_synonym, _sentence]] : [[_word], [_synonym, _meaning], [_sentence]];
        _parts = [.. parts.Where(part => Array.Exists(part, text => text.Word != ""))];
    }

    public IEnumerator<Wait> Print()
    {
        if (IsAllPrinted) yield break;
        _lever.Play("right");
        _light.IsActive = true;
        AudioManager.Instance.Live?.PlayAudioOnChannel(_sound, AudioChannel.MultiSound);
        Raise(_inside + _heights[_printed]);
        _word._picture!.Object.IsActive = true;
        yield return Wait.Seconds(RiseTime);
        foreach (var text in _parts[_printed++])
            if (text.Word != "") yield return text.Start(text.Say());
        _light.IsActive = false;
    }

    protected override void Created() =>
        (_inside, _upper, _lower) = (_paper.LocalPosition.Y, _meaning.Object.LocalPosition, _sentence.Object.LocalPosition);

    void Raise(float height) => Tween.MoveLocal(_paper, Axis.Y, height, RiseTime).Ease(Ease.OutSine);

    /// <summary>The sentence with the word standing out; it may begin with a capital there.</summary>
    static string Marked(string sentence, string word) => sentence.PlaceOf(word) is { } place
        ? $"{sentence[..place.Start]}<mark=#FFDF7E>{sentence[place]}</mark>{sentence[place.End..]}" : sentence;
}
