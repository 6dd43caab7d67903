namespace NV.Effects;

/// <summary>Lets one occurrence of a word blink, or the whole text if that is all it says.</summary>
public class BlinkWord : BlinkText
{
    public string Text = "";
    public int Occurance;

    /// <summary>Whether the word has a colour already, which is exchanged; others stay.</summary>
    public bool Additive;

    /// <summary>Whether words that have a colour already are found however they are written; others always are.</summary>
    public bool CaseInsensitive;

    public string Word => Text;
    public int Occurrence => Occurance;

    public void Setup(string textToHightlight, bool useDefaultColors, Color highlightColor, Color normalColor, int occurance, bool additive,
        bool caseInsensitive)
    {
        SetColors(useDefaultColors, highlightColor, normalColor);
        (Text, Occurance, Additive, CaseInsensitive) = (textToHightlight ?? "", occurance, additive, caseInsensitive);
    }

    protected override void Show(SmartText label, Color color)
    {
        if (Text != "" && Text == label.Text) label.HighlightAll(color);
        else if (Additive) label.SwapWordHighlightColor(Text, color, Occurance, CaseInsensitive);
        else label.HighlightWord(Text, Occurance, false, color, 0, CaseInsensitive);
    }
}
