namespace NV.Activities.aconjugarrepaso;

/// <summary>A clock whose bird tells the form of a verb, and a sheet with those that were heard.</summary>
public class CuckooClock : Component
{
    static readonly Color _yellow = new(1, 0.85f, 0.42f);

    internal SceneObject _closed = null!, _open = null!;

    /// <summary>What the bird holds, and what stands on the sheet.</summary>
    internal SmartText _form = null!, _sheet = null!;

    string _verb = "";

    /// <summary>Lets the bird go in. Another verb begins the sheet anew.</summary>
    /// <param name="hidden">The form as it can't be seen yet.</param>
    public void Close(string verb, string hidden)
    {
        (_closed.IsActive, _open.IsActive) = (true, false);
        _form.SetText(hidden, true);
        if (!verb.Says(_verb)) _sheet.SetText("", true);
        _verb = verb;
    }

    /// <param name="conjugation">With its ending as a link.</param>
    public void Open(string pronoun, string conjugation)
    {
        (_closed.IsActive, _open.IsActive) = (false, true);
        _open.Jump(0.12f);
        _form.SetText(conjugation, true);
        if (_form.ForcedTextInfo.Links is [{ Count: > 0 } ending, ..])
            _form.HighlightSubstring(ending.First, ending.Count, _yellow, false, HighlightType.Mark);
        var form = $"{pronoun} {SmartText.StripTags(conjugation)}";
        _sheet.SetText(_sheet.Text == "" ? form : $"{_sheet.Text}\n{form}", true);
    }
}
