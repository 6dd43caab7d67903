using Microsoft.AspNetCore.Routing.Template;

namespace NV.Services;

/// <summary>What answers one kind of call. Asking the routes one after another takes microseconds; the framework's own routing takes 30 ms to begin.</summary>
sealed class Route(string method, string path, Func<Call, IResult> answer)
{
    readonly TemplateMatcher _path = new(TemplateParser.Parse(path), []);

    public Func<Call, IResult> Answer => answer;

    /// <summary>Whether the request is for this route; if so, the parts of its path are set.</summary>
    public bool Takes(HttpRequest request, string path) =>
        (request.Method == method || method == "GET" && request.Method == "HEAD") && _path.TryMatch(path, request.RouteValues);
}
