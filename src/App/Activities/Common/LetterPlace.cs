namespace NV.Activities;

/// <summary>Where a letter of a word is missing, or where one stands already.</summary>
public class LetterPlace : Component
{
    /// <summary>What is seen where a letter is missing, and the paper below a letter that is given.</summary>
    internal SceneObject _gap = null!, _paper = null!;
    internal Label _letter = null!;

    /// <param name="given">Empty where it is missing.</param>
    public void Show(string given)
    {
        var isMissing = given == "";
        Object.IsActive = true;
        _gap.IsActive = isMissing;
        _paper.IsActive = !isMissing;
        _letter.Text = given;
        var zone = Get<Input.DropZone>()!;
        if (isMissing) zone.IsOn = true;
        else zone.Close();
    }

    /// <summary>Makes the letter grow for a moment.</summary>
    public void Blink()
    {
        const float Size = 1.15f, Time = 0.15f;
        _ = new Sequence { Tween.Scale(_paper, Size, Time), Tween.Scale(_paper, 1, Time) };
    }
}

/// <summary>Lets the screen reader say where a letter is missing, as long as none lies there.</summary>
public class MissingLetter : ScreenReaderElement
{
    const float Near = 0.1f;

    public override bool IsElementActive() => base.IsElementActive() && Object.GetAbove<LetterBoard>()?.Spelled
        .Exists(letter => Vector2.Distance(Flat(letter.Object), Flat(Object)) < Near) != true;

    static Vector2 Flat(SceneObject thing) => new(thing.Position.X, thing.Position.Y);
}
