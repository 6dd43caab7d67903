namespace NV.Player;

/// <summary>Something that whoever typed the command can put right; its message is all that they need to see.</summary>
sealed class CommandException(string message) : Exception(message);
