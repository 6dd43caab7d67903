using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;
using System.Runtime.CompilerServices;
using System.Text;
using NV.Network;

namespace NV.App.Tests;

/// <summary>
/// The way to a service on this machine, which can break or fall silent, also in the middle of an answer. What gets no answer doesn't even
/// leave the run, which therefore knows that nothing comes, and lets time go on.
/// </summary>
sealed class Connection : IDisposable
{
    readonly TcpListener _listener = new(IPAddress.Loopback, 0);
    readonly ConcurrentDictionary<TcpClient, bool> _open = [];
    readonly int _service;
    volatile bool _isBroken, _cutsAnswers;

    public Connection(Uri service)
    {
        _service = service.Port;
        _listener.Start();
        Address = new($"http://127.0.0.1:{((IPEndPoint)_listener.LocalEndpoint).Port}/");
        _ = Accept();
    }

    public Uri Address { get; }

    public bool IsBroken
    {
        get => _isBroken;
        set
        {
            _isBroken = value;
            if (value) Cut();
        }
    }

    /// <summary>Whoever asks for an address with this in it never gets an answer.</summary>
    public string? Swallows
    {
        get;
        set
        {
            field = value;
            WebExchange.Obstacle.Value = Obstruct;
        }
    }

    /// <summary>Whoever asks for an address with this in it waits for as long as this is set.</summary>
    public string? Holds
    {
        get;
        set
        {
            field = value;
            WebExchange.Obstacle.Value = Obstruct;
        }
    }

    /// <summary>Whoever asks for an address with this in it gets that answer, headers included, in the place of the service's.</summary>
    public (string Address, string Answer)? Replaces { get; set; }

    /// <summary>What stands in headers on one side, and how it arrives on the other, in both directions, as behind a proxy.</summary>
    public (string Sent, string Arrived)[] Rewrites { get; set; } = [];

    /// <summary>The service does what it is asked for, and whoever asked gets half an answer.</summary>
    public bool CutsAnswers
    {
        get => _cutsAnswers;
        set => _cutsAnswers = value;
    }

    /// <summary>The service does what it is asked for, and whoever sent a request that begins like this gets half an answer.</summary>
    public string? CutsAnswersTo { get; set; }

    /// <summary>How many bytes of an answer arrive at once after its beginning; the next ones come a moment later.</summary>
    public int? Trickles { get; set; }

    /// <summary>Whoever asks a second time over the same connection finds that it is just being closed.</summary>
    public bool AnswersOnce { get; set; }

    public void Dispose()
    {
        _listener.Dispose();
        Cut();
    }

    Func<bool>? Obstruct(string url)
    {
        if (!url.StartsWith(Address.ToString(), StringComparison.Ordinal)) return null;
        if (Swallows is { } part && url.Contains(part)) return () => true;
        return IsHeld() ? IsHeld : null;

        bool IsHeld() => Holds is { } held && url.Contains(held);
    }

    void Cut()
    {
        foreach (var end in _open.Keys) end.Dispose();
    }

    async Task Accept()
    {
        try
        {
            while (true) _ = Join(await _listener.AcceptTcpClientAsync());
        }
        catch (Exception exception) when (exception is SocketException or ObjectDisposedException) { }
    }

    async Task Join(TcpClient caller)
    {
        using var _ = caller;
        using var service = new TcpClient();
        _open[caller] = _open[service] = true;
        try
        {
            if (_isBroken) return;
            await service.ConnectAsync(IPAddress.Loopback, _service);
            var isCut = new StrongBox<bool>();
            await Task.WhenAny(Ask(caller, service.GetStream(), isCut), Answer(service.GetStream(), caller.GetStream(), isCut));
        }
        catch (Exception exception) when (exception is IOException or SocketException or ObjectDisposedException
            or InvalidOperationException) { }
        finally
        {
            _open.TryRemove(caller, out bool _);
            _open.TryRemove(service, out bool _);
        }
    }

    async Task Ask(TcpClient client, Stream service, StrongBox<bool> isCut)
    {
        var caller = client.GetStream();
        var (buffer, requests) = (new byte[1 << 16], 0);
        for (int count; (count = await caller.ReadAsync(buffer)) > 0;)
        {
            var request = Encoding.ASCII.GetString(buffer, 0, Math.Min(count, 500));
            if (request.Split('\n')[0].Contains(" HTTP/") && requests++ > 0 && AnswersOnce) return;
            if (CutsAnswersTo is { } beginning && request.StartsWith(beginning, StringComparison.Ordinal)) isCut.Value = true;
            if (Replaces is { } replaced && request.Split('\n')[0].Contains(replaced.Address))
            {
                await caller.WriteAsync(Encoding.UTF8.GetBytes(replaced.Answer));
                client.Client.Shutdown(SocketShutdown.Send);
                await caller.CopyToAsync(Stream.Null); // a closed socket with unread bytes would take its answer back
                return;
            }
            await service.WriteAsync(Rewrite(buffer.AsMemory(0, count)));
        }
    }

    async Task Answer(Stream service, Stream caller, StrongBox<bool> isCut)
    {
        var buffer = new byte[1 << 16];
        for (int count; (count = await service.ReadAsync(buffer)) > 0;)
        {
            for (var part = 1000; Trickles is { } next && count > 0; part = next) // the headers first
            {
                part = Math.Min(part, count);
                await caller.WriteAsync(buffer.AsMemory(0, part));
                buffer.AsSpan(part, count -= part).CopyTo(buffer);
                await Task.Delay(50);
            }
            if (count == 0) continue;
            var isHalf = _cutsAnswers || isCut.Value;
            await caller.WriteAsync(Rewrite(buffer.AsMemory(0, isHalf ? count / 2 : count)));
            if (isHalf) return;
        }
    }

    ReadOnlyMemory<byte> Rewrite(ReadOnlyMemory<byte> data) => Rewrites.Length == 0 ? data
        : Encoding.Latin1.GetBytes(Rewrites.Aggregate(Encoding.Latin1.GetString(data.Span), static (text, way) => text.Replace(way.Sent, way.Arrived)));
}
