using System.Net;
using System.Net.Http.Headers;
using System.Text;

namespace NV.Network;

/// <summary>
/// One HTTP exchange. It is sent from the main thread, runs on others, and is looked at once a frame until <see cref="IsDone"/>. It doesn't
/// follow redirects, so that its token reaches no other host.
/// </summary>
public class WebExchange(string method, string url) : IDisposable
{
    /// <summary>After how many seconds without data an exchange is given up that has no time-out.</summary>
    const double LongestStandstill = 30;

    /// <summary>How many bytes have to come at a time: a server that sends less only keeps the line open.</summary>
    const int Part = 1 << 16;

    /// <summary>Services on this machine are called directly, whatever proxy is set for the others.</summary>
    static readonly HttpClient _client = Client(usesProxy: true), _clientOnThisMachine = Client(usesProxy: false),
        _newClient = Client(usesProxy: true, keepsConnections: false),
        _newClientOnThisMachine = Client(usesProxy: false, keepsConnections: false);

    /// <summary>
    /// Lets tests have networks that don't answer: a request to an address isn't sent as long as this returns true. Meanwhile time goes on,
    /// also in a stepped run.
    /// </summary>
    internal static readonly PerRun<Func<string, Func<bool>?>?> Obstacle = new();

    readonly CancellationTokenSource _cancel = new();
    Func<bool>? _obstacle;
    double _sentAt, _movedAt;
    int _sentIn;
    long _moved, _seenMoving;
    volatile bool _isDone, _hasMoreTime;

    public string Method { get; } = method;
    public string Url { get; set; } = url;

    /// <summary>The headers, in the order in which they are sent.</summary>
    public OrderedDictionary<string, string> Headers { get; } = [];

    public byte[]? Body { get; init; }
    public string ContentType { get; init; } = "application/json";

    /// <summary>
    /// This exchange isn't tried again, so it gets a connection of its own: a used one might be closed at this very moment.
    /// </summary>
    public bool IsOnlyTry { get; set; }

    /// <summary>How many seconds the whole exchange may take; with 0 there is no limit as long as data still arrive.</summary>
    public int TimeoutTime { get; init; }

    /// <summary>Whether it may take long: the time-out begins anew with each <see cref="Part"/> of the answer that has arrived.</summary>
    public bool MayTakeLong { get; init; }

    /// <summary>The HTTP status, 0 when none was received.</summary>
    public int Status { get; private set; }

    /// <summary>Why the answer is missing or incomplete, or the name of the service's refusal; empty if all went well.</summary>
    public string Error { get; private set; } = "";

    public bool DidTimeout { get; private set; }
    public byte[] Bytes { get; protected set; } = [];

    /// <summary>The text of the answer, without the byte order mark that some services put first.</summary>
    public string Text => Encoding.UTF8.GetString(Bytes).TrimStart('\uFEFF');

    public OrderedDictionary<string, string> ResponseHeaders { get; } = new(StringComparer.OrdinalIgnoreCase);

    /// <summary>Whether the answer doesn't come from a service, but is a page of the network: from a filter, or for signing in.</summary>
    public bool IsPage => Bytes.AsSpan().TrimStart("\uFEFF \t\r\n"u8) is [(byte)'<', ..];

    /// <summary>Starts the time-out anew, because the server has told that it is working on the answer.</summary>
    protected void GiveTime() => _hasMoreTime = true;

    /// <summary>Tells when nobody waits for the answer any more.</summary>
    protected CancellationToken GivenUp => _cancel.Token;

    public void Send()
    {
        _sentAt = _movedAt = Clock.RealNow;
        _sentIn = Clock.Frame;
        _obstacle = Obstacle.Value?.Invoke(Url);
        if (_obstacle == null) Leave();
    }

    void Leave()
    {
        _obstacle = null;
        var work = Run.Current.Work();
        Task.Run(async () =>
        {
            try { await Carry(); }
            catch (Exception exception) when (exception is HttpRequestException or IOException or OperationCanceledException
                or InvalidDataException or UnauthorizedAccessException or UriFormatException or InvalidOperationException
                or FormatException)
            {
                Status = 0;
                Error = DidTimeout ? "Request timeout" : exception.InnerException?.Message ?? exception.Message;
            }
            finally
            {
                _isDone = true;
                work.Dispose();
            }
        });
    }

    /// <summary>
    /// Whether it has ended. It is asked once a frame, and also notices a time-out. Even a very quick answer counts only in a later frame,
    /// so that stepped runs are the same on every machine.
    /// </summary>
    public bool IsDone
    {
        get
        {
            if (_sentIn == Clock.Frame) return false;
            if (_isDone || DidTimeout) return _isDone;
            if (_hasMoreTime) (_hasMoreTime, _sentAt, _movedAt) = (false, Clock.RealNow, Clock.RealNow);
            if (Interlocked.Read(ref _moved) is var moved && moved != _seenMoving) (_seenMoving, _movedAt) = (moved, Clock.RealNow);
            DidTimeout = TimeoutTime > 0 ? Clock.RealNow - _sentAt > TimeoutTime : Clock.RealNow - _movedAt > LongestStandstill;
            if (DidTimeout) _cancel.Cancel();
            if (_obstacle != null && (DidTimeout || !_obstacle())) Leave();
            return false;
        }
    }

    public void Dispose()
    {
        if (!_isDone) _cancel.Cancel();
    }

    /// <summary>Runs on other threads. Exceptions of the expected kinds become the exchange's error.</summary>
    protected virtual async Task Carry()
    {
        using var message = new HttpRequestMessage(new(Method), Url);
        if (Body != null)
        {
            message.Content = new MovingContent(Body, () => Interlocked.Increment(ref _moved));
            message.Content.Headers.ContentType = MediaTypeHeaderValue.Parse(ContentType);
        }
        foreach (var (name, value) in Headers)
            if (!message.Headers.TryAddWithoutValidation(name, value)) message.Content?.Headers.TryAddWithoutValidation(name, value);
        var isHere = message.RequestUri is { IsAbsoluteUri: true, IsLoopback: true };
        var client = IsOnlyTry ? isHere ? _newClientOnThisMachine : _newClient : isHere ? _clientOnThisMachine : _client;
        using var answer = await client.SendAsync(message, HttpCompletionOption.ResponseHeadersRead, _cancel.Token);
        foreach (var (name, values) in answer.Headers.Concat(answer.Content.Headers)) ResponseHeaders[name] = string.Join(", ", values);
        using var received = new MemoryStream((int)Math.Clamp(answer.Content.Headers.ContentLength ?? 0, 0, 1 << 24));
        await using var stream = await answer.Content.ReadAsStreamAsync(_cancel.Token);
        var buffer = new byte[Part];
        for (int count; (count = await stream.ReadAsync(buffer, _cancel.Token)) > 0;)
        {
            received.Write(buffer, 0, count);
            Interlocked.Increment(ref _moved);
            if (MayTakeLong && received.Length / Part > (received.Length - count) / Part) GiveTime();
        }
        Bytes = received.ToArray();
        if ((int)answer.StatusCode >= 400) Error = $"HTTP/1.1 {(int)answer.StatusCode} {answer.ReasonPhrase}";
        Status = (int)answer.StatusCode;
    }

    static HttpClient Client(bool usesProxy, bool keepsConnections = true) => new(new SocketsHttpHandler
    {
        AllowAutoRedirect = false, UseCookies = false, AutomaticDecompression = DecompressionMethods.All, UseProxy = usesProxy,
        ConnectTimeout = TimeSpan.FromSeconds(15), PooledConnectionLifetime = keepsConnections ? TimeSpan.FromMinutes(5) : TimeSpan.Zero,
    }) { Timeout = Timeout.InfiniteTimeSpan };

    /// <summary>A body that tells when some of it has gone out.</summary>
    sealed class MovingContent(byte[] body, Action moved) : HttpContent
    {
        protected override async Task SerializeToStreamAsync(Stream stream, TransportContext? context)
        {
            for (var sent = 0; sent < body.Length; sent += 1 << 16)
            {
                await stream.WriteAsync(body.AsMemory(sent, Math.Min(1 << 16, body.Length - sent)));
                moved();
            }
        }

        protected override bool TryComputeLength(out long length)
        {
            length = body.Length;
            return true;
        }
    }
}
