namespace NV.Engine;

/// <summary>What a layout depends on besides the text. Equal options give equal layouts.</summary>
public record struct TextOptions()
{
    public FontFace Face { get; set; } = FontFace.Reading;
    public bool IsBold { get; set; }

    /// <summary>Font size; <see cref="MinSize"/> and <see cref="MaxSize"/> take its place when it is automatic.</summary>
    public float Size { get; set; } = 36;

    /// <summary>Takes the largest size at which the text fits its box.</summary>
    public bool AutoSize { get; set; }
    public float MinSize { get; set; } = 1;
    public float MaxSize { get; set; } = 72;

    /// <summary>How long font size 1 is, in the units of the box and of all that the layout answers.</summary>
    public float Unit { get; set; } = 1;

    /// <summary>Where the text stands; without a width its lines are never wrapped.</summary>
    public Rect Box { get; set; }
    public TextAlignment Alignment { get; set; } = TextAlignment.TopLeft;
    public bool Wrap { get; set; } = true;
    public TextOverflow Overflow { get; set; }

    /// <summary>How far it is from one baseline to the next, as a multiple of what the face asks for.</summary>
    public float LineSpacing { get; set; } = 1;

    /// <summary>Thickens the letters with a line of their own colour, this part of the size wide.</summary>
    public float Outline { get; set; }

    /// <summary>Whether marks are only there to be found: something else shows what they mark.</summary>
    public bool HidesMarks { get; set; }

    public int VisibleCharacters { get; set; } = int.MaxValue;
    public int VisibleLines { get; set; } = int.MaxValue;

    /// <summary>The page shown, from 1.</summary>
    public int Page { get; set; } = 1;

    /// <summary>How much of the text without tags is shown elsewhere, before this layout goes on with it.</summary>
    public int Skipped { get; set; }
}
