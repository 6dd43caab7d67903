using System.Globalization;
using System.Text.Json;
using NV.Cloud;
using NV.Network.Cloud;
using NV.Network.Cloud.Session;
using NV.Settings;

namespace NV;

/// <summary>An event in the learning-event standard's own form, tied to the student who is signed in.</summary>
public abstract class CaliperEventBase
{
    protected const string ActivityDigitalResourceName = "Wordcraft Activity";

    protected readonly SessionData sessionData = SessionData.Instance;
    protected readonly bool loggedIn;
    protected readonly string studentId;

    protected CaliperEventBase()
    {
        loggedIn = sessionData.UserName != "";
        studentId = sessionData.StudentId == "" ? Guid.Empty.ToString() : sessionData.StudentId;
    }

    public abstract List<string> SendEvents();
    public abstract List<string> GenerateEvents();

    /// <summary>A value as a JSON text, quotes included.</summary>
    protected static string Quote(string value) => JsonSerializer.Serialize(value, _plain);

    static readonly JsonSerializerOptions _plain =
        new() { Encoder = System.Text.Encodings.Web.JavaScriptEncoder.UnsafeRelaxedJsonEscaping };
}

/// <summary>A student's stars for an activity.</summary>
/// <param name="rating">0 to 1.</param>
public class CaliperRatingEvent(string activity, string dataset, float rating) : CaliperEventBase
{
    public string Activity => activity;
    public string Dataset => dataset;
    public float Rating => rating;

    public override List<string> SendEvents()
    {
        var events = GenerateEvents();
        if (loggedIn) LogHandler.Instance?.SendCaliperLogsNow(events);
        return events;
    }

    /// <summary>The events to be sent; none for a student whose id can't name a person.</summary>
    public override List<string> GenerateEvents()
    {
        if (!Guid.TryParse(studentId, out var student)) return [];
        var prefix = CloudUrlProvider.Instance.EnvironmentPrefix is "rc" or "test" ? CloudUrlProvider.Instance.EnvironmentPrefix : "";
        var host = CloudDeployment.Current.Local?.Authority ?? prefix + CloudDeployment.Current.Needed("WEBGL_CLIENT_URL");
        var about = $"{Activity}/dataset/{Dataset}";
        var stars = Rating.ToString(CultureInfo.InvariantCulture);
        return
        [
            "{\"@context\": \"http://purl.imsglobal.org/ctx/caliper/v1p2\", \"Type\": \"FeedbackEvent\", "
            + $"\"EdApp\": {{ \"Id\": {Quote($"https://{host}/{ProductSetting.ProductNameForBackend(sessionData.Product)}")} }}, "
            + $"\"Actor\": {{ \"Id\": {Quote($"urn:uuid:{student}")} }}, "
            + $"\"Object\": {{ \"Id\": {Quote("urn:wordcraft-activity:" + about)}, \"Name\": {Quote(ActivityDigitalResourceName)}, \"Extensions\": {{ \"activity\": {Quote(Activity)}, \"dataset\": {Quote(Dataset)} }}}}, "
            + $"\"Generated\": {{ \"Id\": {Quote($"urn:wordcraft-rating:activity/{about}/rating/")}, \"Extensions\": {{ \"userRating\": {Quote(stars)} }}}}, "
            + $"\"EventTime\": {Quote(Clock.Wall.GetUtcNow().UtcDateTime.ToString("o"))} }}",
        ];
    }
}
