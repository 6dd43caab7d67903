using System.Text.Json.Nodes;

namespace NV.Services;

/// <summary>Serves the content as a media server does, and nothing outside the two folders that are meant for clients.</summary>
sealed class Media(string contentFolder, Baking baking)
{
    /// <summary>The version of a list that only says that this content isn't made for the program.</summary>
    const string Other = "otherversion";

    /// <summary>Tells when the content was baked. Bundles of any version are answered with the ones there are.</summary>
    public IResult Version(Call call) => Answer.Json(new JsonObject
    {
        ["version"] = !baking.Suits(call["version"]) ? Other
            : File.GetLastWriteTimeUtc(Path.Combine(contentFolder, "catalogue.json")).ToString("yyyyMMdd.HHmmss"),
    });

    public IResult Validation(Call call) => TypedResults.Text("ok");

    /// <summary>A bundle. If it is still being baked, the answer is how much is there, and it is baked next.</summary>
    public IResult Bundle(Call call)
    {
        if (call["version"] == Other) return Serve("assetbundles", call["platform"], call["root"], Other, call["bundle"]);
        var activity = call["root"].Replace("_root", "", StringComparison.Ordinal);
        if (baking.Percent(activity) is not { } percent) return Serve("assetbundles", call["platform"], call["root"], call["bundle"]);
        baking.Want(activity);
        return TypedResults.Text($"{percent}", statusCode: 202);
    }

    public IResult Video(Call call) => Serve("videos", call["path"]);

    IResult Serve(string folder, params string[] path)
    {
        var root = Path.GetFullPath(Path.Combine(contentFolder, folder)) + Path.DirectorySeparatorChar;
        var file = Path.GetFullPath(root + string.Join('/', path));
        return file.StartsWith(root, StringComparison.Ordinal) && File.Exists(file)
            ? TypedResults.PhysicalFile(file, file.EndsWith(".m3u8", StringComparison.Ordinal) ? "application/vnd.apple.mpegurl"
                : "application/octet-stream", enableRangeProcessing: true)
            : throw new Refusal(404, "unknown_file");
    }
}
