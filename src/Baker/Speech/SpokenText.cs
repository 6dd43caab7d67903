namespace NV.Baker;

/// <summary>A text as it sounds, with the time of each word.</summary>
sealed record SpokenText(AudioClip Clip, SpokenWord[] Words);

/// <summary>A word as the text writes it, and the seconds from the clip's start at which its sound begins and ends.</summary>
readonly record struct SpokenWord(string Text, float Start, float End);
