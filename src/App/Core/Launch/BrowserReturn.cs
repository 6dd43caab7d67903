using System.Net;
using System.Net.Sockets;
using System.Text;

namespace NV.Managers;

/// <summary>
/// An address on this machine, to which the system's browser returns with the answer of a page. Other pages can call it, too, so its
/// content is trusted no more than any link from outside.
/// </summary>
sealed class BrowserReturn : IDisposable
{
    const int LongestRequest = 16 * 1024;
    static readonly TimeSpan _patience = TimeSpan.FromSeconds(10);

    readonly TcpListener _listener = new(IPAddress.Loopback, 0);
    readonly Func<string, Task<string>> _answer;

    /// <param name="answer">
    /// Gets the query of a visit, and returns the page to show, or the address where the browser goes next. It is called on another thread.
    /// </param>
    public BrowserReturn(Func<string, Task<string>> answer)
    {
        _answer = answer;
        _listener.Start();
        Address = $"http://{_listener.LocalEndpoint}/";
        _ = Listen();
    }

    public string Address { get; }

    public void Dispose() => _listener.Dispose();

    async Task Listen()
    {
        while (true)
        {
            try { _ = Serve(await _listener.AcceptTcpClientAsync()); }
            catch (Exception exception) when (exception is SocketException or ObjectDisposedException) { return; }
        }
    }

    /// <summary>Serves connections side by side, because browsers also open some that they may need only later.</summary>
    async Task Serve(TcpClient caller)
    {
        using var _ = caller;
        using var limit = new CancellationTokenSource(_patience);
        try
        {
            var stream = caller.GetStream();
            var answer = await Answer(await ReadRequest(stream, limit.Token)).WaitAsync(limit.Token);
            await stream.WriteAsync(Encoding.UTF8.GetBytes(answer), limit.Token);
        }
        catch (Exception exception) when (exception is IOException or OperationCanceledException) { }
    }

    async Task<string> Answer(string request)
    {
        if (request.Split(' ') is not ["GET", ['/', .. var query], _, ..] || query is not ("" or ['?', ..]))
            return "HTTP/1.1 404 Not Found\r\nContent-Length: 0\r\nConnection: close\r\n\r\n";
        var answer = await _answer(query);
        return Uri.TryCreate(answer, UriKind.Absolute, out var next)
            ? $"HTTP/1.1 302 Found\r\nLocation: {next.AbsoluteUri}\r\nContent-Length: 0\r\nConnection: close\r\n\r\n"
            : $"HTTP/1.1 200 OK\r\nContent-Type: text/html; charset=utf-8\r\nContent-Length: {Encoding.UTF8.GetByteCount(answer)}\r\nConnection: close\r\n\r\n{answer}";
    }

    /// <summary>Reads all headers. Otherwise the connection would break before the browser has read the answer.</summary>
    static async Task<string> ReadRequest(NetworkStream stream, CancellationToken limit)
    {
        var buffer = new byte[LongestRequest];
        for (var length = 0; length < buffer.Length;)
        {
            var read = await stream.ReadAsync(buffer.AsMemory(length), limit);
            length += read;
            if (read == 0 || buffer.AsSpan(0, length).EndsWith("\r\n\r\n"u8)) return Encoding.ASCII.GetString(buffer, 0, length);
        }
        return "";
    }
}
