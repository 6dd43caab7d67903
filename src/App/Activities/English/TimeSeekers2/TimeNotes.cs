namespace NV.Activities;

/// <summary>Sentences on papers, read one after another, with what matters in each of them marked.</summary>
public class TimeNotes : Component
{
    const float PopTime = 0.25f, Pause = 0.25f;

    /// <summary>The paper that shows before the question, sentence by sentence, what is to be known.</summary>
    internal SceneObject _paper = null!;
    internal SmartText _text = null!;

    /// <summary>How many sentences, or words, have room there at the same time.</summary>
    internal int _room;

    /// <param name="title">Is only heard.</param>
    public IEnumerator<Wait> Tell(string title, string[] sentences, string[] highlights)
    {
        _text.Text = sentences.FirstOrDefault() ?? "";
        if (highlights.FirstOrDefault() is { Length: > 0 } first) _text.MarkWord(first, 0, null, 0);
        _paper.IsActive = true;
        yield return Start(SpokenText.Say(title));
        foreach (var (sentence, highlight) in sentences.Zip(highlights))
        {
            _text.Text = sentence;
            yield return Read(_text, highlight);
        }
    }

    /// <summary>Puts the paper away, also for those who didn't hear it out.</summary>
    public void Close()
    {
        Routines.StopAll(this);
        _paper.IsActive = false;
    }

    /// <summary>Shows what is to be remembered, which stays. At last the words of it jump up.</summary>
    /// <param name="items">Each has its text as the first child.</param>
    public IEnumerator<Wait> Review(SceneObject?[] items, string[] highlights, SceneObject?[] words)
    {
        foreach (var (i, (item, highlight)) in items.Zip(highlights).Index())
        {
            MakeRoom(items, i);
            yield return PopUp(item!);
            yield return Read(item!.Children[0].Get<SmartText>()!, highlight);
        }
        foreach (var (i, word) in words.Index())
        {
            MakeRoom(words, i);
            yield return PopUp(word!);
            yield return Start(SpokenText.Say(word!.Get<SmartText>()!.Text));
        }
    }

    /// <summary>Lets what comes next take the place of what was there, if there is none left.</summary>
    void MakeRoom(SceneObject?[] things, int next)
    {
        things[next]!.LocalPosition = things[next % _room]!.LocalPosition;
        if (next % _room == 0)
            foreach (var thing in things[..next]) thing!.IsActive = false;
    }

    /// <summary>Shows at once what is to be remembered, for those who didn't hear it out.</summary>
    public void ShowAll(SceneObject?[] items, SceneObject?[] words)
    {
        Routines.StopAll(this);
        foreach (var thing in LastOf(items).Concat(LastOf(words)))
        {
            thing!.IsActive = true;
            Tween.Scale(thing, 1, PopTime);
        }
    }

    IEnumerable<SceneObject?> LastOf(SceneObject?[] things)
    {
        foreach (var i in Enumerable.Range(0, things.Length)) MakeRoom(things, i);
        return things.Skip((things.Length - 1) / _room * _room);
    }

    Routine Read(SmartText text, string highlight)
    {
        return Start(Reading());

        IEnumerator<Wait> Reading()
        {
            var sentence = text.Text;
            if (highlight != "") text.MarkWord(highlight, 0, null, 0);
            yield return Start(SpokenText.Say(sentence));
            yield return Wait.Seconds(Pause);
        }
    }

    static Wait PopUp(SceneObject thing)
    {
        thing.IsActive = true;
        thing.LocalScale = new(0, 0, 1);
        Tween.Scale(thing, 1, PopTime).Ease(Ease.OutBack);
        return Wait.Seconds(PopTime);
    }
}
