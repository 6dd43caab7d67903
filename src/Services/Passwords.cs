using System.Security.Cryptography;
using System.Text;

namespace NV.Services;

/// <summary>Checks passwords, and locks a name for a while after too many wrong ones.</summary>
sealed class Passwords(Database database, School school, TimeProvider time)
{
    const int WrongOnesAllowed = 5, LockedSeconds = 120;

    /// <summary>Finds whoever signs in as NAME@SITE with this password; anyone else is refused with the reason that clients know.</summary>
    public Person Check(string name, string password)
    {
        var person = school.SigningInAs(name) ?? throw Wrong("invalid_username_or_password");
        if (person.LockedOut) throw Wrong("user_locked");

        // A time that is far ahead was noted by a clock that has been corrected since.
        var now = time.GetUtcNow().ToUnixTimeSeconds();
        if (database.Value<long>($"SELECT count FROM failures WHERE person = {person.Id} AND ABS({now} - last) < {LockedSeconds}")
            >= WrongOnesAllowed) throw Wrong("user_locked_toomanyattempts");
        if (CryptographicOperations.FixedTimeEquals(Bytes(password), Bytes(person.Password)))
        {
            database.Run($"DELETE FROM failures WHERE person = {person.Id}");
            return person;
        }
        var count = database.Value<long>($"""
            INSERT INTO failures VALUES ({person.Id}, 1, {now})
            ON CONFLICT DO UPDATE SET count = CASE WHEN ABS({now} - last) < {LockedSeconds} THEN count + 1 ELSE 1 END,
                last = excluded.last RETURNING count
            """);
        throw Wrong(count < WrongOnesAllowed ? "invalid_username_or_password" : "user_locked_toomanyattempts");
    }

    static byte[] Bytes(string password) => Encoding.UTF8.GetBytes(School.Plain(password));

    static Refusal Wrong(string reason) => new(400, "invalid_grant", reason);
}
