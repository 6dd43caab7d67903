namespace NV.Managers;

/// <summary>What a student has chosen in the settings menu; kept with the student's data.</summary>
public record SessionSettings
{
    public bool IsAccessibilityOn;
    public int SpeechRate = 50;
    public float InstructionVolume = 1, SFXVolume = 1, MusicVolume = 1;
}
