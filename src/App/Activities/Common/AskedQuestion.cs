namespace NV.Activities;

/// <summary>A question in a bubble of any size, with '…' where its word stands on a tile; without one the word is only heard.</summary>
public class AskedQuestion : WordPicture
{
    internal SpeechBubble _bubble = null!;
    internal string _question = "";

    protected override void OnShown() =>
        _bubble.Show(_question.Replace("…", $"<mark=#FFE9AE padding=\"6,6,2,2\">\u00A0{Word}\u00A0</mark>", StringComparison.Ordinal));
}
