using NVEAutomation;

namespace NV.Actions.Input;

/// <summary>Waits until the student selects a word. Under the auto-player the text answers by itself.</summary>
public class WaitForSmartText : WordWait
{
    public Var<string[]> CorrectWords = Array.Empty<string>();

    /// <summary>Which occurrence of each word is right; the first, where none is given.</summary>
    public Var<int[]> CorrectInstances = Array.Empty<int>();
    public Var<bool> RunAutomationLate = false;

    Routine? _registration;

    protected override bool TakesSigns => CorrectWords.Value.Length == 0 || Array.Exists(CorrectWords.Value, SmartText.IsSign);

    protected override void Offer(SmartText text)
    {
        string[] words = CorrectWords.Value;
        int[] instances = CorrectInstances.Value;
        if (words.Length > 0)
        {
            text.ClearAutomation();
            for (var i = 0; i < words.Length; i++) text.AutomationTrackWord(words[i], instances.ElementAtOrDefault(i),
                renewValidList: false);
            text.RenewAutomatable();
        }
        _registration = Start(Register(text));
    }

    protected override void Withdraw(SmartText text)
    {
        _registration?.Stop();
        AutomationManager.Instance.Live?.Remove(text, trackRemoval: true);
    }

    IEnumerator<NV.Engine.Wait> Register(SmartText text)
    {
        yield return NV.Engine.Wait.Frame;
        AutomationManager.Instance.Live?.Track(text, RunAutomationLate.Value);
    }
}
