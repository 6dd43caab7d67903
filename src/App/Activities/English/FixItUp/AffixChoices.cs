using NV.Input;

namespace NV.Activities.FixItUp;

/// <summary>Words, of which some can take the affix. Those that do are shown with it from then on.</summary>
public class AffixChoices : Component
{
    /// <summary>Highlights letters that the affix has added.</summary>
    static readonly Color _added = "#7A5AF8";

    internal SmartText[] _words = [];
    internal FixItUp _script = null!;
    int _found;

    /// <summary>Whether every word that can take the affix has been found.</summary>
    public bool AreAllFound => _found == _words.Count(word => word.Get<CorrectAnswer>()!.IsOn);

    public void Begin()
    {
        _found = 0;
        var places = _words.Select(word => word.Object.Position).ToList();
        places.Shuffle();
        foreach (var (word, place) in _words.Zip(places))
        {
            word.Object.Position = place;
            word.Get<Clickable>()!.Enabled = true;
            word.Get<Verdict>()!.Forget();
        }
    }

    /// <summary>Counts a word that was found. It has to be judged before the next look at <see cref="AreAllFound"/>.</summary>
    public void Count(SceneObject? word)
    {
        if (CorrectAnswer.IsRight(word)) _found++;
    }

    public IEnumerator<Wait> ShowWrong(SceneObject? word) => word!.Get<Verdict>()!.ShowWrong();

    public IEnumerator<Wait> ShowFound(SceneObject? word)
    {
        Complete(word!);
        return SpokenText.Say(_script.FullWordOf(word!.Name));
    }

    public void ShowAll()
    {
        foreach (var word in _words)
            if (CorrectAnswer.IsRight(word.Object) && word.Get<Clickable>()!.IsOn) Complete(word.Object);
    }

    void Complete(SceneObject word)
    {
        var text = word.Get<SmartText>()!;
        text.Text = _script.FullWordOf(word.Name);
        if (word.Name.Contains('|'))
            text.HighlightSubstring(word.Name.IndexOf('|'), _script.GetSpellingLength(word.Name), _added, additive: false);
        word.Get<Verdict>()!.Mark();
        word.Get<Clickable>()!.Enabled = false;
    }
}
