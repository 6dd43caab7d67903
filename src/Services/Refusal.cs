namespace NV.Services;

/// <summary>Ends a call with a status and the reason as OAuth services word it.</summary>
sealed class Refusal(int status, string error, string? description = null) : Exception(error)
{
    public int Status => status;
    public string? Description => description;
}
