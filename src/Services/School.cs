using System.Text.Json;

namespace NV.Services;

/// <summary>Knows who goes to the school and what they may use, as School.json has it.</summary>
sealed record School(string SiteCode, string[] OrganizationIds, string VerboseLogging, Dictionary<string, string> Products, Flag[] Flags,
    Person[] People)
{
    public static School Load(string dataFolder)
    {
        var own = Path.Combine(dataFolder, "school.json");
        using var file = File.Exists(own) ? File.OpenRead(own) : typeof(School).Assembly.GetManifestResourceStream("School.json")!;
        var school = JsonSerializer.Deserialize(file, Json.Default.School) ?? throw new InvalidDataException($"{own} is empty.");
        // Whoever adds a student copies another one's lines, and one of them would get the other's records.
        foreach (var (what, of) in new (string, Func<Person, string>)[] { ("id", person => person.Id), ("name", person => person.Name) })
            if (school.People.GroupBy(of, StringComparer.OrdinalIgnoreCase).FirstOrDefault(same => same.Count() > 1) is { } same)
                throw new InvalidDataException($"{own}: {string.Join(", ", same.Select(person => person.FullName))} have the same {what}.");
        return school;
    }

    public Person? WithId(string id) => People.FirstOrDefault(person => person.Id == id);

    /// <summary>Finds whoever signs in as NAME@SITE, in any case.</summary>
    public Person? SigningInAs(string name) =>
        People.FirstOrDefault(person => $"{person.Name}@{SiteCode}".Equals(name.Trim(), StringComparison.OrdinalIgnoreCase));
}

/// <summary>A feature flag; <c>What</c> says what it switches.</summary>
sealed record Flag(string Key, string Variant, string What, JsonElement? Attachment = null);

/// <param name="SessionTime">In minutes.</param>
/// <param name="WaitsFor">Products that stay locked until the assessment of the named provider is done.</param>
/// <param name="MustPostSupport">The sequencer wants the client's supported activities first.</param>
/// <param name="Impersonator">The member of staff who works under this name.</param>
/// <param name="StartsWith">The first activity, such as a placement test; else it is what suits the grade.</param>
sealed record Person(
    string Name, string Password, string Id, string FirstName, string LastName, string GradeLevel, string[] Products,
    string Role = "Student", string FirstLanguage = "English", string EspanolLanguage = "", int SessionTime = 20,
    Dictionary<string, string>? WaitsFor = null, bool MustPostSupport = false, bool LockedOut = false, string? Impersonator = null,
    string? StartsWith = null)
{
    public bool IsStudent => Role == "Student";
    public string FullName => $"{FirstName} {LastName}".Trim();
}
