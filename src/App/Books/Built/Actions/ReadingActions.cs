using NV.Books;

namespace NV.Actions.VorA;

/// <summary>Reads a page aloud; word after word lights up.</summary>
public class ReadPage : BookRoutine
{
    public Var<int> PageNumber = 0;
    public Var<bool> UseCurrentPage = false;

    protected virtual bool IsByWord => true;

    protected override IEnumerator<Wait> StepsOf(BookFactory book) =>
        book.ReadPage(UseCurrentPage.Value ? book.CurrentPage : PageNumber.Value, IsByWord);
}

/// <summary>Reads a page aloud; sentence after sentence lights up.</summary>
public class ReadPageWithSentenceHighlighting : ReadPage
{
    protected override bool IsByWord => false;
}

public class StopPage : BookPageAction
{
    protected override void Act(BookFactory book, int page) => book.StopPage(page);
}

/// <summary>Says one word of the book.</summary>
public class PlayWordAudio : BookRoutine
{
    public Var<string> Word = "";
    public Var<float> Volume = 1;
    public Var<AudioChannel> Channel = AudioChannel.Instruction;

    /// <summary>Whether to wait until the sound ends; nobody waits for one that loops.</summary>
    public Var<bool> WaitForCompletion = false;

    protected override bool OutlivesState => !IsAwaited;

    protected override IEnumerator<Wait>? StepsOf(BookFactory book)
    {
        var steps = book.PlayAudio(BookFactory.ClipOfWord(Word.Value), Channel.Value, Volume.Value, true);
        if (IsAwaited) return steps;
        book.Start(steps);
        return null;
    }

    bool IsAwaited => WaitForCompletion.Value && Channel.Value != AudioChannel.LoopingSound;
}
