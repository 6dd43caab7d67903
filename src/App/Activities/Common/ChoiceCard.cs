using NV.Input;

namespace NV.Activities;

/// <summary>Shows one of several answers to be tapped, and how that went.</summary>
public class ChoiceCard : WordPicture
{
    /// <summary>How high a picture jumps on its card. The card itself doesn't move.</summary>
    const float PictureJump = 0.2f;

    static readonly Color _pale = "#C3CBD8", _plain = "#23324A";

    /// <summary>The marks that are shown once the answer has been judged.</summary>
    internal SceneObject _right = null!, _wrong = null!;

    /// <summary>What is shown in tests in place of the marks for right and wrong.</summary>
    internal SceneObject? _chosen;

    /// <summary>What is shown only once the answer is known to be right: the word of a picture, or the picture of a word.</summary>
    internal Component? _secret;

    /// <summary>The paper below that word, if the picture has no room for it.</summary>
    internal SceneObject? _secretPaper;

    /// <summary>The look of balls and the like is left to chance, so that the colour doesn't give the answer away.</summary>
    internal Sprite? _body;
    internal Picture[] _bodies = [];

    /// <summary>What the word stands on. It is pale while the answer is known to be wrong.</summary>
    internal Sprite? _thing;

    /// <summary>How high the answer jumps for joy.</summary>
    internal float _jump;

    /// <summary>
    /// What belongs to the answer and plays along: after a first state, in which all is at rest, it has "right" and "wrong".
    /// </summary>
    internal Animator? _game;

    /// <summary>Whether the card keeps its name, by which scripts find it. Other cards get the name of their word.</summary>
    internal bool _keepsName;

    /// <summary>The number of the answer: 0 for the right one, else that of the wrong one.</summary>
    public int Number { get; internal set; }

    /// <summary>Whether the answer has been chosen. It stays at its place until it is judged.</summary>
    internal bool IsHeld { get; set; }

    /// <summary>Whether it was the right answer to this question, or to one before.</summary>
    public bool IsFound => _right.IsActive;

    /// <summary>Whether the answer can be tapped.</summary>
    public bool IsOpen
    {
        set
        {
            Get<Clickable>()!.Enabled = value;
            Get<Control>()?.IsInteractable = value;
        }
    }

    /// <summary>Whether the card can show this word. Otherwise the word is no answer.</summary>
    internal virtual bool CanShow(string word) => true;

    /// <summary>Begins a question, still out of sight.</summary>
    public IEnumerator<Wait> Prepare(string word, int number, string skill)
    {
        Object.IsActive = true;
        Tweens.Stop(Object); // it may still have been on its way
        Object.LocalScale = new(0, 0, 1);
        _right.IsActive = _wrong.IsActive = false;
        ForgetChosen();
        _secret.Live?.IsOn = false;
        _secretPaper.Live?.IsActive = false;
        _body.Live?.Picture = _bodies.GetRandomObject();
        _thing.Live?.Color = Color.White;
        (Number, IsHeld) = (number, false);
        if (!_keepsName) Object.Name = word;
        CorrectAnswer.Mark(Object, number == 0, skill);
        IsOpen = true;
        return Show(word);
    }

    /// <summary>Reveals what is hidden.</summary>
    public void ShowRight()
    {
        _right.IsActive = true;
        _chosen.Live?.IsActive = false; // its frame would lie over that of the mark
        _secret.Live?.IsOn = true;
        _secretPaper.Live?.IsActive = true;
        _game.Live?.Play("right");
        AudioManager.PlayOutcome(true);
        LoseFocus();
        if (_jump > 0) Object.Jump(_jump);
        else if (_game == null) _picture.Live?.Object.Jump(PictureJump);
    }

    /// <summary>Lets the card be chosen no more, and look pale.</summary>
    public void Close()
    {
        IsOpen = false;
        _thing.Live?.Color = _pale;
    }

    /// <summary>Shows that the card can't be chosen, with the mark of what was wrong before.</summary>
    public void ShowOut()
    {
        Close();
        _wrong.IsActive = true;
    }

    public void ShowWrong()
    {
        _wrong.IsActive = true;
        _chosen.Live?.IsActive = false;
        _game.Live?.Play("wrong");
        AudioManager.PlayOutcome(false);
        LoseFocus();
        Close();
        Object.Shake();
    }

    /// <summary>Makes the card look as if it had never been tapped.</summary>
    public void ForgetWrong()
    {
        _wrong.IsActive = false;
        _thing.Live?.Color = Color.White;
        IsOpen = true;
    }

    /// <summary>Lets the card look as if it had never been right.</summary>
    public void ForgetRight()
    {
        Object.IsActive = _right.IsActive = false;
        Object.IsActive = true;
        _secret.Live?.IsOn = false;
        _secretPaper.Live?.IsActive = false;
    }

    /// <summary>Prepares the card for another question with the same answers. One that was right before can't be chosen again.</summary>
    public void BeginAgain()
    {
        if (IsFound) IsOpen = false;
        else ForgetWrong();
    }

    /// <summary>Marks some letters of the word: those for which this text has '_'.</summary>
    public void StandOut(string blanks)
    {
        if (blanks.Length != Word.Length) return;
        (_word.Color, _word.Bold) = (_plain, false);
        _word.Text = string.Concat(Word.Select((letter, i) => blanks[i] == '_' ? $"{letter}".InGreen() : $"{letter}"));
    }

    public void ShowChosen()
    {
        _chosen.Live?.IsActive = true;
        Get<ScreenReaderElement>()?.IsChosen = true;
        LoseFocus();
    }

    public void ForgetChosen()
    {
        _chosen.Live?.IsActive = false;
        Get<ScreenReaderElement>()?.IsChosen = false;
    }

    /// <summary>Takes the keys' frame away: it would lie over the mark.</summary>
    void LoseFocus()
    {
        if (Focus.Current == Object) Focus.Set(null, Focus.IsShown);
    }
}
