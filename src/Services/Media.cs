using System.Text.Json.Nodes;

namespace NV.Services;

/// <summary>Serves the content as a media server does, and nothing outside the two folders that are meant for clients.</summary>
sealed class Media(string contentFolder)
{
    /// <summary>When the content was baked. Bundles of any version are answered with the ones there are.</summary>
    public IResult Version(Call call) => Answer.Json(new JsonObject
    {
        ["version"] = File.GetLastWriteTimeUtc(Path.Combine(contentFolder, "catalogue.json")).ToString("yyyyMMdd.HHmmss"),
    });

    public IResult Validation(Call call) => TypedResults.Text("ok");

    public IResult Bundle(Call call) => Serve("assetbundles", call["platform"], call["root"], call["bundle"]);

    public IResult Video(Call call) => Serve("videos", call["path"]);

    IResult Serve(string folder, params string[] path)
    {
        string root = Path.GetFullPath(Path.Combine(contentFolder, folder)) + Path.DirectorySeparatorChar;
        string file = Path.GetFullPath(root + string.Join('/', path));
        return file.StartsWith(root, StringComparison.Ordinal) && File.Exists(file)
            ? TypedResults.PhysicalFile(file, file.EndsWith(".m3u8", StringComparison.Ordinal) ? "application/vnd.apple.mpegurl"
                : "application/octet-stream", enableRangeProcessing: true)
            : throw new Refusal(404, "unknown_file");
    }
}
