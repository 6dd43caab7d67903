namespace NV.Baker;

/// <summary>What a voice made of one text: plain sound, and when the piece of the text that begins at a character is heard.</summary>
sealed record Utterance(float[] Samples, int Rate, List<SpokenPiece> Pieces);

readonly record struct SpokenPiece(int First, int Count, float Start, float End);
