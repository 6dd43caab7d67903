using System.Net;
using System.Net.Sockets;
using System.Text.Json.Nodes;
using Microsoft.AspNetCore.Http.Features;
using Microsoft.Data.Sqlite;

namespace NV.Services;

/// <summary>
/// The cloud services of a school on this machine: sign-in, next activities, records and media, on loopback only.
/// Several may run side by side in one process, each with its own data folder.
/// </summary>
public sealed class LocalCloud : IAsyncDisposable
{
    /// <summary>How many bytes a recording may have: an hour of speech.</summary>
    const int LargestRecording = 256 << 20;

    readonly WebApplication _server;
    readonly Route[] _routes;
    readonly Database _database;
    readonly School _school;
    readonly Lazy<Catalogue> _catalogue;
    readonly Tokens _tokens;
    readonly StudentRecords _records;
    readonly Arrivals _arrivals;
    readonly Sequencer _sequencer;
    readonly Identity _identity;

    LocalCloud(LocalCloudOptions options, WebApplication server, Database database, School school, int port)
    {
        Address = new($"http://127.0.0.1:{port}/");
        _server = server;
        _database = database;
        _school = school;
        _catalogue = new(() => Catalogue.Load(options.ContentFolder));
        var steady = new SteadyTime(options.Time);
        _tokens = new(database, steady);
        _arrivals = new(database, options.Time);
        _arrivals.Know(school.People);
        var baking = new Baking(options.ContentFolder);
        _sequencer = new(database, _catalogue, _arrivals, options.Time, baking);

        var tickets = new Tickets(database, _school, steady);
        var passwords = new Passwords(database, _school, steady);
        _identity = new(_school, passwords, _tokens, tickets, Address);
        var office = new Office(_school, database, Address);
        var records = _records = new(database, _arrivals, options.Time, Path.Combine(options.DataFolder, "recordings"));
        var telemetry = new Telemetry(_arrivals);
        var jobs = new Jobs(Path.Combine(options.DataFolder, "jobs"), database, _arrivals);
        var flags = new Flags(_school, options.Time);
        var media = new Media(options.ContentFolder, baking);
        var signIn = new SignInPages(_school, passwords, tickets, office, Address);
        var pages = new WebPages(_school, database, signIn, tickets, _identity, _arrivals);

        _routes =
        [
            new("POST", "connect/token", _identity.Token, isOpen: true, most: 1 << 16),
            new("POST", "transfer/initiate", _identity.Transfer),

            new("GET", "connect/authorize", signIn.Authorize),
            new("GET", "connect/endsession", signIn.SignOut),
            new("GET", "signin", signIn.SignInForm),
            new("POST", "signin", signIn.SignIn, isOpen: true, most: 1 << 16),
            new("GET", "signout", signIn.SignOut),
            new("GET", "productSelection", signIn.ProductSelection),
            new("GET", "support", pages.Support),
            new("GET", "web/{product}", pages.Product),
            new("POST", "web/{product}", pages.FinishAssessment, isOpen: true, most: 1 << 16),
            new("GET", "cards", pages.Cards),
            new("GET", "arrivals", pages.Arrived),
            new("GET", "pages/{file}", pages.File),

            new("GET", "v2.2/sitecodes/{code}", office.SiteCode),
            new("GET", "v2.2/settings", office.Settings),
            new("GET", "v2.2/students/{student}", office.Student),
            new("GET", "v1.0/permissions/user/{student}/products", office.Products),
            new("POST", "lang-client/api/v1/evaluation/batch", flags.Evaluate, isOpen: true, most: 1 << 16),

            new("GET", "v2.0/students/{student}/sequenceAssignment", _sequencer.Next),
            new("POST", "v2.0/students/{student}/sequenceAssignment", _sequencer.Complete),
            new("PUT", "v2.0/students/{student}/activitySavedData", _sequencer.SaveProgress),
            new("POST", "v2.0/activities/support", _sequencer.Support),
            new("GET", "v1.1/testSections", _sequencer.TestSection),

            new("GET", "v1.2/studentData/{key}", records.Document),
            new("PUT", "v1.2/studentData/{key}", records.KeepDocument),
            new("PUT", "v0.1/session/{session}", records.Heartbeat),
            new("GET", "v2.0/session/totals", records.Totals),
            new("POST", "v1.1/activities/recordings", records.AnnounceRecordings),
            new("PUT", "v1.1/activities/recordings/{id}", records.KeepRecording, most: LargestRecording),
            new("POST", "v2.2/students/{student}/artifacts", records.KeepArtifacts),

            new("POST", "v0.2/logs", telemetry.Logs, isOpen: true),
            new("POST", "v0.2/logs/caliper", telemetry.Ratings, isOpen: true),
            new("POST", "v1.0/DataGathering", telemetry.Tracking),
            new("POST", "v1/clients/jobs/retrieve", jobs.Retrieve, isOpen: true),
            new("POST", "v1/clients/jobs/{job}/update", jobs.Update, isOpen: true),

            new("GET", "v1.0/metaversion/{environment}/{version}", media.Version),
            new("GET", "validation.txt", media.Validation),
            new("GET", "assetbundles/{platform}/{root}/{version}/{**bundle}", media.Bundle),
            new("GET", "videos/{**path}", media.Video),
        ];
        server.Run(Serve);
        _sequencer.WantNext(school.People);
    }

    /// <summary>What was wrong with the stored data at the start, for the log; empty when all was well.</summary>
    public string Repair => _database.Repair;

    /// <summary>The base address of every service: http://127.0.0.1:PORT/.</summary>
    public Uri Address { get; }

    /// <summary>Starts the services, and answers once they take calls.</summary>
    public static async Task<LocalCloud> Start(LocalCloudOptions options)
    {
        // Three things side by side that take 40 ms each in a fresh process.
        Socket? listener = null;
        var server = Task.Run(() => Server(() => listener!));
        var school = Task.Run(() => School.Load(options.DataFolder));
        Directory.CreateDirectory(options.DataFolder);
        Database? database = null;
        try
        {
            database = new(options.DataFolder);
            listener = Listener(options.Port, database);
            var port = ((IPEndPoint)listener.LocalEndPoint!).Port;
            database.Run($"INSERT OR REPLACE INTO settings VALUES ('port', {port})");
            var cloud = new LocalCloud(options, await server, database, await school, port);
            await cloud._server.StartAsync();
            return cloud;
        }
        catch (Exception e)
        {
            listener?.Dispose();
            database?.Dispose();
            if (IsOfFullDisk(e)) throw new IOException("The disk is full.", e);
            throw;
        }
    }

    /// <summary>What clients have sent, newest first; of one kind or of all.</summary>
    public IReadOnlyList<Arrival> Arrived(ArrivalKind? kind = null) => _arrivals.Last(kind, int.MaxValue);

    /// <summary>The recordings whose sound has arrived, by name.</summary>
    public IReadOnlyList<(string Name, byte[] Sound)> Recordings() => _records.Recordings();

    /// <summary>Makes an activity the next one that the student gets, instead of the one whose turn it is.</summary>
    /// <param name="times">As if the dataset had been played this often: other data come along.</param>
    public void Deal(string studentName, string product, string activity, int? dataset = null, int times = 0) =>
        _sequencer.Deal(Person(studentName), _catalogue.Value.Of(product).First(known => known.Activity == activity), dataset, times);

    /// <summary>
    /// The link with which a school's own page starts the application for a student, on the identity platform or the older way.
    /// </summary>
    public string SingleSignOnLink(string studentName, string? product = null, bool identityPlatform = true) =>
        _identity.SingleSignOnLink(Person(studentName), product, identityPlatform ? Identity.Platform : Identity.Legacy);

    public async ValueTask DisposeAsync()
    {
        using var patience = new CancellationTokenSource(TimeSpan.FromSeconds(2));
        await _server.StopAsync(patience.Token);
        await _server.DisposeAsync();
        _database.Dispose();
    }

    Person Person(string name) => _school.People.First(person => person.Name == name);

    async Task Serve(HttpContext http)
    {
        IResult result;
        try
        {
            // Clients put some paths after a base that ends in "/", and media after its own folder.
            var path = http.Request.Path.Value!.Replace("//", "/", StringComparison.Ordinal);
            if (path.StartsWith("/media/", StringComparison.Ordinal)) path = path[6..];
            if (path.Contains("%00", StringComparison.Ordinal)) throw new Refusal(404, "unknown_path");
            var route = _routes.FirstOrDefault(route => route.Takes(http.Request, path)) ?? throw new Refusal(404, "unknown_path");
            if (route.NeedsSignIn) new Call(http, [], _tokens, _school).SignedIn();
            http.Features.Get<IHttpMaxRequestBodySizeFeature>()!.MaxRequestBodySize = route.LargestBody;
            using var body = new MemoryStream();
            await http.Request.Body.CopyToAsync(body);
            result = route.Answer(new(http, body.ToArray(), _tokens, _school));
        }
        catch (Refusal refusal)
        {
            result = Answer.Refused(refusal);
        }
        catch (Exception e) when (IsOfFullDisk(e))
        {
            result = Answer.Refused(new(507, "disk_full")); // nor is there room to note it
        }
        catch (Exception e) when (e is not BadHttpRequestException && !http.RequestAborted.IsCancellationRequested)
        {
            var failure = $"{http.Request.Method} {http.Request.Path}: {_database.Mend(e)} {e}";
            _arrivals.Add(ArrivalKind.Failure, null, Json.Text(JsonValue.Create(failure)));
            result = TypedResults.StatusCode(500);
        }
        await result.ExecuteAsync(http);
    }

    static bool IsOfFullDisk(Exception e)
    {
        const int sqliteFull = 13, noRoomToOpen = 4874, noSpace = 28, windowsDiskFull = unchecked((int)0x80070070);
        return e is SqliteException { SqliteExtendedErrorCode: sqliteFull or noRoomToOpen }
            or IOException { HResult: noSpace or windowsDiskFull };
    }

    /// <summary>Listens on the port of the last run if nobody else does meanwhile.</summary>
    static Socket Listener(int port, Database database)
    {
        var last = port != 0 ? port : (int)database.Value<long>($"SELECT value FROM settings WHERE name = 'port'");
        try { return Listener(last); }
        catch (SocketException) when (port == 0) { return Listener(0); }
    }

    /// <summary>Listens at a port. Several programs that start at once can bind it, but only one of them listens.</summary>
    static Socket Listener(int port)
    {
        var socket = new Socket(AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp);
        try
        {
            socket.Bind(new IPEndPoint(IPAddress.Loopback, port));
            socket.Listen();
            return socket;
        }
        catch
        {
            socket.Dispose();
            throw;
        }
    }

    static WebApplication Server(Func<Socket> listener)
    {
        var builder = WebApplication.CreateEmptyBuilder(new());
        builder.Services.AddSingleton<IHostLifetime, HostedInside>();
        builder.WebHost.UseKestrelCore().ConfigureKestrel(kestrel =>
        {
            kestrel.AddServerHeader = false;
            kestrel.Listen(IPAddress.Loopback, 0);
        }).UseSockets(sockets => sockets.CreateBoundListenSocket = _ => listener());
        return builder.Build();
    }

    /// <summary>Leaves the stop signal to the program that the services run in.</summary>
    sealed class HostedInside : IHostLifetime
    {
        public Task WaitForStartAsync(CancellationToken cancel) => Task.CompletedTask;

        public Task StopAsync(CancellationToken cancel) => Task.CompletedTask;
    }
}
