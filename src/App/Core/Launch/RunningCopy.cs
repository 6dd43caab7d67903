using System.Diagnostics;
using System.Net.Sockets;
using System.Text;

namespace NV.Managers;

/// <summary>
/// The one running copy of the program for a data folder. A second start hands its launch address to it, over a local pipe that only
/// the same user can open, and ends.
/// </summary>
public sealed class RunningCopy : IDisposable
{
    const int LongestAddress = 64 * 1024;
    static readonly TimeSpan _patience = TimeSpan.FromSeconds(2), _nap = TimeSpan.FromMilliseconds(50);

    readonly FileStream _lock;
    readonly string _pipe;
    Socket? _listener;

    RunningCopy(FileStream taken, string pipe) => (_lock, _pipe) = (taken, pipe);

    /// <summary>Makes this the running copy; null if another one runs. That has taken the address, or else the log says so.</summary>
    /// <param name="isTaken">Whether the other copy took the address.</param>
    public static RunningCopy? Claim(string dataFolder, string launchAddress, out bool isTaken)
    {
        isTaken = false;
        SafeFile.Write(Path.Combine(dataFolder, "running.test"), []); // tells a full or locked disk apart from another running copy
        var pipe = Path.Combine(dataFolder, "running.pipe");
        var started = Stopwatch.GetTimestamp();
        while (true)
        {
            try
            {
                return new(new FileStream(Path.Combine(dataFolder, "running.lock"), FileMode.OpenOrCreate, FileAccess.ReadWrite,
                    FileShare.None), pipe);
            }
            catch (IOException) { isTaken = Hand(pipe, launchAddress); }
            if (isTaken || Stopwatch.GetElapsedTime(started) > _patience) return null;
            Thread.Sleep(_nap); // it has just started, or is about to end
        }
    }

    /// <summary>
    /// Opens the pipe. Addresses that arrive are passed on in the main thread. An empty one only brings the window to the front.
    /// </summary>
    public void Listen(Run run, Action<string> arrived)
    {
        try
        {
            File.Delete(_pipe); // of a copy that was killed
            _listener = new(AddressFamily.Unix, SocketType.Stream, ProtocolType.Unspecified);
            _listener.Bind(new UnixDomainSocketEndPoint(_pipe));
            if (!OperatingSystem.IsWindows()) File.SetUnixFileMode(_pipe, UnixFileMode.UserRead | UnixFileMode.UserWrite);
            _listener.Listen();
        }
        catch (Exception exception) when (exception is SocketException or IOException or ArgumentException or UnauthorizedAccessException)
        {
            Log.Warning($"A second start can't reach this one: {exception.Message}");
            return;
        }
        _ = Receive(_listener, address => run.Post(() => Callbacks.Run(arrived, address)));
    }

    public void Dispose()
    {
        _listener?.Dispose();
        File.Delete(_pipe);
        _lock.Dispose();
    }

    /// <summary>Takes calls one after the other, each with a limit of time and length.</summary>
    static async Task Receive(Socket listener, Action<string> arrived)
    {
        var buffer = new byte[LongestAddress];
        while (true)
        {
            try
            {
                using var caller = await listener.AcceptAsync();
                using var limit = new CancellationTokenSource(_patience);
                var length = 0;
                for (int read; length < buffer.Length && (read = await caller.ReceiveAsync(buffer.AsMemory(length), limit.Token)) > 0;)
                    length += read;
                if (length == buffer.Length) continue;
                arrived(Encoding.UTF8.GetString(buffer, 0, length));
                await caller.SendAsync(new byte[] { 1 }, limit.Token);
            }
            catch (ObjectDisposedException) { return; }
            catch (SocketException exception) when (exception.SocketErrorCode == SocketError.OperationAborted) { return; }
            catch (Exception exception) when (exception is SocketException or OperationCanceledException) { }
        }
    }

    static bool Hand(string pipe, string address)
    {
        try
        {
            using var socket = new Socket(AddressFamily.Unix, SocketType.Stream, ProtocolType.Unspecified);
            socket.SendTimeout = socket.ReceiveTimeout = (int)_patience.TotalMilliseconds;
            socket.Connect(new UnixDomainSocketEndPoint(pipe));
            socket.Send(Encoding.UTF8.GetBytes(address));
            socket.Shutdown(SocketShutdown.Send);
            return socket.Receive(new byte[1]) == 1;
        }
        catch (Exception exception) when (exception is SocketException or ArgumentException) { return false; }
    }
}
