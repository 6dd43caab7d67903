using System.Text.Json;
using System.Text.Json.Nodes;
using AssetBundles;
using NV.Network.Cloud.Session;

namespace NV.Video;

/// <summary>
/// Knows the films of an activity: "Videos.json" in its bundle lists those of all datasets as "common", and those of one under its number.
/// </summary>
public class VideoJsonReader
{
    const string ListName = "Videos.json", Common = "common";

    readonly Dictionary<string, Dictionary<string, VideoDetails>> _videoDetails = new(Wording.Comparer);
    Language _firstLanguage = Language.English;
    bool _isAndroid4; // it can't show streamed films

    public class VideoDetails
    {
        public string MediaName = "", MP4 = "", ActivityName = "", Dataset = "";

        /// <summary>The name of a <see cref="Common.Language"/>; English if empty.</summary>
        public string Language = "";

        /// <summary>Whether it is streamed from its standard folder; else <see cref="MP4"/> says where it lies.</summary>
        public bool HLS;
        public int Version;
    }

    public static VideoJsonReader Instance => Singleton<VideoJsonReader>.Instance;

    public IEnumerator<Wait> LoadVideoJson(string sceneName, int dataset)
    {
        var list = AssetBundleManager.Instance!.LoadAssetAsync<TextAsset>(ListName, limitToCurrentActivity: true);
        yield return Wait.For(list);
        if (list.Result.Live is { } found) ReadVideoJson(found.Text, sceneName, dataset);
        else Log.Warning(ListName + " not found");
    }

    public void ReadVideoJson(string videoJson, string activity, int dataset)
    {
        _videoDetails.Clear();
        var language = SessionData.Instance.SupportLanguage;
        _firstLanguage = language == Language.None ? Language.English : language;
        _isAndroid4 = Device.OperatingSystem.Contains(" 4.");
        if (videoJson == "")
        {
            Log.Warning(ListName + " is empty.");
            return;
        }
        try
        {
            var lists = JsonNode.Parse(videoJson) as JsonObject;
            Read(lists?[Common], activity, Common);
            if (dataset > 0) Read(lists?[$"{dataset}"], activity, $"{dataset}");
        }
        catch (JsonException exception) { Log.Warning($"{ListName} of '{activity}' can't be read: {exception.Message}"); }
    }

    /// <summary>Where a film lies on the media server, in the student's language if it can be had; null when there is none.</summary>
    public string? VideoPath(string videoName)
    {
        if (!_videoDetails.TryGetValue(videoName.ToLowerInvariant(), out var languages))
        {
            if (videoName != "") Log.Warning("Video details are missing for " + videoName);
            return null;
        }
        if (languages.TryGetValue($"{_firstLanguage}", out var video) || languages.TryGetValue($"{Language.English}", out video))
            return PathOf(video);
        Log.Warning("Video details by language are missing for " + videoName);
        return null;
    }

    /// <summary>The name of the film that an address leads to, or empty.</summary>
    public string NameOf(string address) => _videoDetails.Values.SelectMany(static languages => languages.Values)
        .FirstOrDefault(video => address.EndsWith("/" + PathOf(video), StringComparison.Ordinal))?.MediaName ?? "";

    static string BuildUrlPathToMediaName(VideoDetails video)
    {
        var language = video.Language == $"{Language.English}" ? "" : video.Language.ToLowerInvariant() + "/";
        return $"videos/{video.ActivityName}_root/{video.ActivityName}_{video.Dataset}/{language}{video.MediaName}/{video.Version}/";
    }

    string PathOf(VideoDetails video) => !video.HLS ? video.MP4.ToLowerInvariant()
        : BuildUrlPathToMediaName(video) + (_isAndroid4 ? "all.mp4" : "master.m3u8");

    /// <summary>Reads a list of films. If two have the same name and language, the later one counts.</summary>
    void Read(JsonNode? list, string activity, string dataset)
    {
        foreach (var entry in list as JsonArray ?? [])
        {
            var video = JsonRecord.Read<VideoDetails>(entry);
            (video.ActivityName, video.Dataset) = (activity, dataset);
            if (video.Language == "") video.Language = $"{Language.English}";
            if (video.Language != $"{Language.English}" && video.Language != $"{_firstLanguage}") continue;
            video.MediaName = video.MediaName.ToLowerInvariant();
            if (!_videoDetails.TryGetValue(video.MediaName, out var languages)) _videoDetails[video.MediaName] = languages = [];
            languages[video.Language] = video;
        }
    }
}
