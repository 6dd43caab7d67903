using NV.Input;

namespace NV.Activities.SonidosSimilaresIntroduccion;

/// <summary>Two letters that sound alike: each is drawn into a word that is written with it.</summary>
public class SonidosSimilaresIntroduccion : DatasetScript<SonidosSimilaresIntroduccion.SonidosSimilaresIntroduccionQuestionData>
{
    const string OneLetter = "_", TwoLetters = "_ _";

    /// <summary>The sheet on which letters are drawn.</summary>
    public SceneObject DrawingCanvas = null!;

    /// <summary>Whether something is drawn.</summary>
    public bool IsDrawing;

    DrawingArea _drawingArea = null!;

    protected internal override int AnswersPerQuestion => 2;

    /// <summary>What stands in a word for the missing letter, which may have two characters.</summary>
    public string SetBlanks(string word) => word.Contains(TwoLetters, StringComparison.Ordinal) ? TwoLetters : OneLetter;

    /// <summary>What stands around the missing letter.</summary>
    public string[] SplitWord(string word) => word.Split(SetBlanks(word));

    /// <summary>Lays the drawing over the blank of a word, which keeps its room.</summary>
    /// <param name="scale">Of the sheet's size.</param>
    public void SetDrawingInWord(SceneObject word, SceneObject canvas, SceneObject drawing, string blanks, float scale, float xOffset,
        float yOffset)
    {
        const float Depth = -0.1f;
        var label = word.Get<SmartText>()!;
        var place = label.Text.IndexOf(blanks, StringComparison.Ordinal);
        if (place < 0) return;
        var layout = label.ForcedTextInfo;
        var center = label.CenterOfCharacter(layout.Characters[layout.CharacterOfText(place)]);
        drawing.LocalScale = canvas.LocalScale * scale;
        drawing.LocalPosition = new(center.X + (blanks.Length > 1 ? xOffset : 0), center.Y + yOffset, Depth);
        label.Text = label.Text.Replace(blanks, $"<alpha=#00>{blanks}<alpha=#FF>", StringComparison.Ordinal);
    }

    /// <summary>The word as it is written, with what was missing standing out: "pe__o" may lack one letter, "rr", or two.</summary>
    public string Written(string word, string withBlanks, string letter)
    {
        int first = withBlanks.IndexOf('_'), end = withBlanks.LastIndexOf('_') + 1;
        if (first < 0) return word;
        var (before, after) = (withBlanks[..first], withBlanks[end..]);
        return word.Length > before.Length + after.Length && word.StartsWith(before, StringComparison.OrdinalIgnoreCase)
            && word.EndsWith(after, StringComparison.OrdinalIgnoreCase) && withBlanks[first..end].Trim('_', ' ') == ""
            ? before + word[before.Length..^after.Length].InGreen() + after
            : withBlanks.Replace(SetBlanks(withBlanks), letter.InGreen(), StringComparison.Ordinal);
    }

    /// <summary>Lets the child go on while something is drawn.</summary>
    public void UpdateDrawingButtonState(bool enable)
    {
        IsDrawing = enable;
        NavBarManager.Instance.Live?.NavbarNextButton.Enabled = enable;
    }

    protected override void Carry(SonidosSimilaresIntroduccionQuestionData question, int questionNumber)
    {
        base.Carry(question, questionNumber);
        _gameplayFSM.Set("Word1Blanks", SetBlanks(question.TargetWord1WithBlanks));
        _gameplayFSM.Set("Word2Blanks", SetBlanks(question.TargetWord2WithBlanks));
    }

    protected override void SwitchedOn()
    {
        _drawingArea = DrawingCanvas.Get<DrawingArea>()!;
        _drawingArea.DrawingBegan += OnDrawing;
        _drawingArea.Erased += OnErased;
    }

    protected override void SwitchedOff()
    {
        _drawingArea.DrawingBegan -= OnDrawing;
        _drawingArea.Erased -= OnErased;
    }

    void OnDrawing(object? sender, EventArgs e) => UpdateDrawingButtonState(true);
    void OnErased(object? sender, EventArgs e) => UpdateDrawingButtonState(false);

    public class SonidosSimilaresIntroduccionQuestionData
    {
        public int QuestionNumber;
        public string TargetLetter1 = "", TargetLetter2 = "", TargetWord1 = "", TargetWord2 = "";

        /// <summary>The words with "_" for the missing letter, or "_ _" where it has two characters.</summary>
        public string TargetWord1WithBlanks = "", TargetWord2WithBlanks = "";
    }
}
