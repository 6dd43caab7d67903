namespace NV.Player;

/// <summary>Something that whoever typed the command can put right; its message is all that they need to see.</summary>
sealed class CommandException(string message) : Exception(message)
{
    public static CommandException NoScene(string name) =>
        new($"There is no scene or activity '{name}'. If it is new: a line like `[Recipe(\"K-1\", Trains.Words)]` above its recipe "
            + "has it built.");
}
