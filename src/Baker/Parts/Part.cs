using System.Security.Cryptography;
using System.Text;

namespace NV.Baker;

/// <summary>Something that bundles hold, on its way from its source.</summary>
/// <param name="Type">As bundles name it.</param>
/// <param name="Key">Changes whenever the result would.</param>
/// <param name="Make">Makes the data that a bundle holds.</param>
sealed record Part(string Name, string Type, string Key, Func<byte[]> Make)
{
    /// <summary>Whether making it takes no time.</summary>
    public bool IsReady { get; init; }

    /// <summary>The only datasets that need it; empty where all may.</summary>
    public IReadOnlyCollection<int> Datasets { get; init; } = [];

    /// <summary>The file it is made from, for messages.</summary>
    public string Source { get; init; } = "";

    /// <summary>A part of data that is there already.</summary>
    public static Part Of(string name, string type, byte[] data) => new(name, type, KeyOf(data), () => data) { IsReady = true };

    public static string KeyOf(ReadOnlySpan<byte> data) => Convert.ToHexStringLower(SHA256.HashData(data).AsSpan(0, 16));
    public static string KeyOf(string text) => KeyOf(Encoding.UTF8.GetBytes(text));
}
