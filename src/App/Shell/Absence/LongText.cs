namespace NV.Managers;

/// <summary>Marks a passage or a book: whoever reads it touches nothing for a while, and isn't idle.</summary>
public class LongText : Component
{
    /// <summary>How many seconds a page takes at least, and how many for each of its words.</summary>
    const float ShortestTime = 4, TimeForAWord = 0.4f;

    /// <summary>Waits until a child can have read this many words by itself. While something is said, it listens.</summary>
    internal static IEnumerator<Wait> LetRead(int words)
    {
        for (var left = Math.Max(ShortestTime, words * TimeForAWord); left > 0;)
        {
            yield return Wait.Frame;
            if (!AudioManager.IsListenedTo) left -= Clock.Delta;
        }
    }

    protected override void SwitchedOn() => TimerManager.Instance.Live?.CountLongText(1);
    protected override void SwitchedOff() => TimerManager.Instance.Live?.CountLongText(-1);
}
