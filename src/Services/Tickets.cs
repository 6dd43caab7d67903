using System.Buffers.Text;
using System.Security.Cryptography;
using System.Text;

namespace NV.Services;

enum TicketKind { AuthorizationCode, OneTimeToken, RefreshToken, Browser }

/// <summary>What a ticket was issued for. <c>Detail</c> belongs to the kind.</summary>
sealed record Ticket(Person Person, string Detail);

/// <summary>Random texts that stand for a sign-in until they are used or expire. Only their hashes are kept.</summary>
sealed class Tickets(Database database, School school, TimeProvider time)
{
    long Now => time.GetUtcNow().ToUnixTimeSeconds();

    public string Issue(TicketKind kind, Person person, string detail, int seconds)
    {
        var text = Base64Url.EncodeToString(RandomNumberGenerator.GetBytes(24));
        database.Run($"DELETE FROM tickets WHERE expires <= {Now}");
        database.Run($"INSERT INTO tickets VALUES ({Hash(text)}, {kind.ToString()}, {person.Id}, {detail}, {Now + seconds})");
        return text;
    }

    /// <summary>Uses the ticket up: a second try gets null.</summary>
    public Ticket? Redeem(TicketKind kind, string text) =>
        Find(database.Rows($"DELETE FROM tickets WHERE hash = {Hash(text)} AND kind = {kind.ToString()} RETURNING person, detail, expires",
            row => (row.GetString(0), row.GetString(1), row.GetInt64(2))));

    public Ticket? Look(TicketKind kind, string text) =>
        Find(database.Rows($"SELECT person, detail, expires FROM tickets WHERE hash = {Hash(text)} AND kind = {kind.ToString()}",
            row => (row.GetString(0), row.GetString(1), row.GetInt64(2))));

    Ticket? Find(List<(string Person, string Detail, long Expires)> rows) =>
        rows is [var row] && row.Expires > Now && school.WithId(row.Person) is { } person ? new(person, row.Detail) : null;

    static byte[] Hash(string text) => SHA256.HashData(Encoding.UTF8.GetBytes(text));
}
