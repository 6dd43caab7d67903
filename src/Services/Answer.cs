using System.Text.Json.Nodes;

namespace NV.Services;

/// <summary>Makes the answers to calls, in each of their forms.</summary>
static class Answer
{
    public static IResult Done => TypedResults.NoContent();

    public static IResult Refused(Refusal refusal)
    {
        var reason = new JsonObject { ["error"] = refusal.Message };
        if (refusal.Description != null) reason["error_description"] = refusal.Description;
        return TypedResults.Text(NV.Services.Json.Text(reason), "application/json", statusCode: refusal.Status);
    }

    public static IResult Json(JsonObject content) => JsonText(NV.Services.Json.Text(content));

    /// <summary>Answers with a text that is JSON already.</summary>
    public static IResult JsonText(string text) => TypedResults.Text(text, "application/json");
}
