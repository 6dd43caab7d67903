namespace NV.Common;

/// <summary>Shows in writing what is being said to the student: a bubble, or a line above what the student reads.</summary>
public interface IShowsSpeech
{
    /// <summary>Shows what is said; empty when there is nothing in writing.</summary>
    void Show(string text);
}
