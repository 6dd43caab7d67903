using System.Globalization;
using System.Security.Cryptography;
using System.Text;

namespace NV.DebugTools;

/// <summary>A password as a deployment keeps it, "rounds:salt:hash", from which nobody reads it back.</summary>
public static class PasswordHash
{
    const int Rounds = 210_000, SaltSize = 16, HashSize = 32;

    public static string Of(string password)
    {
        var salt = RandomNumberGenerator.GetBytes(SaltSize);
        return string.Create(CultureInfo.InvariantCulture,
            $"{Rounds}:{Convert.ToBase64String(salt)}:{Convert.ToBase64String(Derive(password, salt, Rounds, HashSize))}");
    }

    /// <summary>Whether a password fits a stored hash. A text that is no hash fits no password.</summary>
    public static bool Fits(string password, string stored)
    {
        if (stored.Split(':') is not [var rounds, var salt, var hash] || !int.TryParse(rounds, CultureInfo.InvariantCulture, out var count)
            || count < 1) return false;
        try
        {
            var known = Convert.FromBase64String(hash);
            return known.Length >= SaltSize
                && CryptographicOperations.FixedTimeEquals(known, Derive(password, Convert.FromBase64String(salt), count, known.Length));
        }
        catch (FormatException) { return false; }
    }

    static byte[] Derive(string password, byte[] salt, int rounds, int size) =>
        Rfc2898DeriveBytes.Pbkdf2(Encoding.UTF8.GetBytes(password), salt, rounds, HashAlgorithmName.SHA256, size);
}
