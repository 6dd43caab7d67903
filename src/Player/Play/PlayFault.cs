namespace NV.Player;

/// <summary>An activity that didn't play as it should.</summary>
sealed class PlayFault(string message) : Exception(message);
