using Microsoft.AspNetCore.Routing.Template;

namespace NV.Services;

/// <summary>
/// What answers one kind of call. Asking the routes one after another takes microseconds; the framework's own routing takes 30 ms to
/// begin.
/// </summary>
/// <param name="isOpen">
/// Also for somebody who hasn't signed in. All others that send something show their token before anybody listens to them; what is only
/// read asks for it itself, if it isn't for everybody.
/// </param>
/// <param name="most">Bytes of a body.</param>
sealed class Route(string method, string path, Func<Call, IResult> answer, bool isOpen = false, int most = 4 << 20)
{
    readonly TemplateMatcher _path = new(TemplateParser.Parse(path), []);

    public Func<Call, IResult> Answer => answer;
    public bool NeedsSignIn => !isOpen && method != "GET";
    public int LargestBody => most;

    /// <summary>Whether the request is for this route; if so, the parts of its path are set.</summary>
    public bool Takes(HttpRequest request, string path) =>
        (request.Method == method || method == "GET" && request.Method == "HEAD") && _path.TryMatch(path, request.RouteValues);
}
