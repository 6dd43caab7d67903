using System.Net;
using System.Net.Sockets;
using System.Text;

namespace NV.App.Tests;

/// <summary>A server on this machine that answers every request in the same wrong way.</summary>
sealed class FaultyServer : IDisposable
{
    readonly TcpListener _listener = new(IPAddress.Loopback, 0);
    readonly CancellationTokenSource _end = new();
    readonly string? _answer;
    int _requests;

    /// <param name="answer">The whole answer, headers included; null for none at all.</param>
    public FaultyServer(string? answer)
    {
        _answer = answer;
        _listener.Start();
        _ = Accept();
    }

    public Uri Address => new($"http://127.0.0.1:{((IPEndPoint)_listener.LocalEndpoint).Port}/");
    public int Requests => _requests;

    public static string Json(string body, string status = "200 OK") =>
        $"HTTP/1.1 {status}\r\nContent-Type: application/json\r\nContent-Length: {Encoding.UTF8.GetByteCount(body)}\r\nConnection: close\r\n\r\n{body}";

    public void Dispose()
    {
        _end.Cancel();
        _listener.Dispose();
    }

    async Task Accept()
    {
        try
        {
            while (true) _ = Serve(await _listener.AcceptTcpClientAsync(_end.Token));
        }
        catch (Exception exception) when (exception is OperationCanceledException or SocketException or ObjectDisposedException) { }
    }

    async Task Serve(TcpClient client)
    {
        using var _ = client;
        try
        {
            var stream = client.GetStream();
            if (await stream.ReadAsync(new byte[1 << 16], _end.Token) == 0) return;
            Interlocked.Increment(ref _requests);
            if (_answer == null) await Task.Delay(Timeout.Infinite, _end.Token);
            else await stream.WriteAsync(Encoding.UTF8.GetBytes(_answer), _end.Token);
            client.Client.Shutdown(SocketShutdown.Send);
            // a closed socket with unread bytes would take its answer back
            while (await stream.ReadAsync(new byte[1 << 16], _end.Token) > 0) { }
        }
        catch (Exception exception) when (exception is OperationCanceledException or IOException or SocketException) { }
    }
}
