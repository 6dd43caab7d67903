using System.Text.Json.Nodes;

namespace NV.Services;

/// <summary>What the school office knows: site codes, settings, students and the products they may open.</summary>
sealed class Office(School school, Database database, Uri address)
{
    /// <summary>The sample web products by the provider or product that they stand for.</summary>
    public static readonly Dictionary<string, string> Pages = new()
    {
        ["STX"] = "sextant", ["NORVA"] = "norva", ["Spanish"] = "benchmark", ["Sextant"] = "sextant", ["Folio"] = "folio",
        ["Rilo"] = "rilo",
    };

    public IResult SiteCode(Call call) => school.IsSite(call["code"])
        ? TypedResults.Text(school.SiteCode)
        : throw new Refusal(404, "unknown_site_code");

    public IResult Settings(Call call)
    {
        call.SignedIn();
        return Answer.Json(new()
        {
            ["mediaservers"] = new JsonArray(new JsonObject { ["urls"] = new JsonArray($"{address}media/") }),
            ["VerboseLoggingEnabled"] = school.VerboseLogging,
            ["MediaServerDomainNameOverride"] = "",
        });
    }

    public IResult Student(Call call)
    {
        var student = call.Student();
        return Answer.Json(new()
        {
            ["username"] = student.Name,
            ["firstName"] = student.FirstName,
            ["lastName"] = student.LastName,
            ["gradeLevel"] = student.GradeLevel,
            ["firstLanguage"] = student.FirstLanguage,
            ["writtenLanguage"] = student.FirstLanguage,
            ["espanolLanguage"] = student.EspanolLanguage,
            ["sessionTime"] = student.SessionTime,
            ["id"] = student.Id,
            ["products"] = Json.Array(student.Products.Select(product => JsonValue.Create(product))),
            ["organizationIds"] = Json.Array(school.OrganizationIds.Select(id => JsonValue.Create(id))),
        });
    }

    public IResult Products(Call call)
    {
        var student = call.Student();
        return Answer.Json(new() { ["products"] = Json.Array(student.Products.Select(product => Entry(student, product))) });
    }

    /// <summary>The provider whose assessment must be done before the product opens, or null.</summary>
    public string? LockedBy(Person student, string product) =>
        student.WaitsFor?.GetValueOrDefault(product) is { } provider
        && database.Value<long>($"SELECT count(*) FROM tested WHERE person = {student.Id} AND provider = {provider}") == 0
            ? provider : null;

    JsonObject Entry(Person student, string product)
    {
        var entry = new JsonObject { ["product"] = product, ["description"] = school.Products[product], ["status"] = "Enabled" };
        if (LockedBy(student, product) is { } provider)
        {
            entry["status"] = "Disabled";
            entry["disabledReason"] = "PendingAssessmentLockout";
            entry["assessmentLockout"] = new JsonObject { ["provider"] = provider, ["status"] = "None",
                ["url"] = $"{address}web/{Pages[provider]}" };
        }
        return entry;
    }
}
