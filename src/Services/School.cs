using System.Text;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace NV.Services;

/// <summary>Knows who goes to the school and what they may use, as School.json has it.</summary>
sealed record School(string SiteCode, string[] OrganizationIds, string VerboseLogging, Dictionary<string, string> Products, Flag[] Flags,
    Person[] People)
{
    public static School Load(string dataFolder)
    {
        var own = Path.Combine(dataFolder, "school.json");
        if (!File.Exists(own)) own = Path.Combine(dataFolder, "School.json"); // a copy of the sample, under its name
        using var file = File.Exists(own) ? File.OpenRead(own) : typeof(School).Assembly.GetManifestResourceStream("School.json")!;
        School school;
        try { school = JsonSerializer.Deserialize(file, Json.Default.School) ?? throw new InvalidDataException($"{own} is empty."); }
        catch (JsonException e) // as editors count lines
        {
            throw new InvalidDataException($"{own}, line {e.LineNumber + 1}: {e.Message.Split(" | LineNumber")[0]}", e);
        }
        // Whoever adds a student copies another one's lines, and one of them would get the other's records.
        foreach (var (what, of) in new (string, Func<Person, string>)[]
            { ("id", person => person.Id), ("user name", person => Plain(person.Name).Trim()) })
            if (school.People.GroupBy(of, StringComparer.OrdinalIgnoreCase).FirstOrDefault(same => same.Count() > 1) is { } same)
                throw new InvalidDataException($"{own}: {string.Join(", ", same.Select(person => person.FullName))} have the same {what}.");
        foreach (var person in school.People)
            if (person.Mistake(school) is { } mistake) throw new InvalidDataException($"{own}: {person.FullName} has {mistake}.");
        foreach (var namesakes in school.People.GroupBy(person => person.FullName).Where(same => same.Count() > 1).ToList())
            foreach (var person in namesakes) person.HasNamesake = true;
        return school;
    }

    public Person? WithId(string id) => People.FirstOrDefault(person => person.Id == id);

    /// <summary>Finds whoever signs in as NAME@SITE, in any case. A name may be an address of mail.</summary>
    public Person? SigningInAs(string name) => name.LastIndexOf('@') is var at and >= 0 && IsSite(name[(at + 1)..])
        ? People.FirstOrDefault(person => IsSame(person.Name, name[..at])) : null;

    public bool IsSite(string code) => IsSame(SiteCode, code);

    /// <summary>
    /// A text without what keyboards and lists write differently: letters with their accents apart, kinds of spaces and apostrophes.
    /// </summary>
    public static string Plain(string text) => text.Normalize(NormalizationForm.FormKC).Replace('’', '\'');

    static bool IsSame(string known, string written) =>
        Plain(known).Trim().Equals(Plain(written).Trim(), StringComparison.OrdinalIgnoreCase);
}

/// <summary>A feature flag; <c>What</c> says what it switches.</summary>
sealed record Flag(string Key, string Variant, string What, JsonElement? Attachment = null);

/// <param name="SessionTime">In minutes.</param>
/// <param name="WaitsFor">Products that stay locked until the assessment of the named provider is done.</param>
/// <param name="MustPostSupport">The sequencer wants the client's supported activities first.</param>
/// <param name="Impersonator">The member of staff who works under this name.</param>
/// <param name="StartsWith">The first activity, such as a placement test; else it is what suits the grade.</param>
sealed record Person(
    string Name = "", string Password = "", string Id = "", string FirstName = "", string LastName = "",
    string GradeLevel = Curriculum.NoGrade, string[]? Products = null,
    string Role = "Student", string FirstLanguage = "English", string EspanolLanguage = "", int SessionTime = 20,
    Dictionary<string, string>? WaitsFor = null, bool MustPostSupport = false, bool LockedOut = false, string? Impersonator = null,
    string? StartsWith = null)
{
    public bool IsStudent => Role == "Student";

    /// <summary>The name with which a student is greeted: the user name if the list has no other.</summary>
    public string FirstName { get; } = FirstName.Trim() is { Length: > 0 } first ? first : Name.Trim();
    public string[] Products { get; } = Products ?? [];

    [JsonIgnore]
    public bool HasNamesake { get; set; }

    /// <summary>For teachers, who have to tell one Ann Lee from the other.</summary>
    public string FullName => $"{FirstName} {LastName}".Trim() + (HasNamesake ? $" ({Name})" : "");

    /// <summary>What would keep this person from signing in, or bring a student what is for others; null when all is well.</summary>
    public string? Mistake(School school) => Name.Trim() == "" ? "no name to sign in with"
        : Id == "" ? "no id"
        : Password == "" ? "no password"
        : !Curriculum.IsGrade(GradeLevel)
            ? $"the grade '{GradeLevel}', and not PreK, Kindergarten, First … Twelfth or {Curriculum.NoGrade}"
        : Role is not ("Student" or "Teacher") ? $"the role '{Role}', and not Student or Teacher"
        : Array.Find(Products, product => !school.Products.ContainsKey(product)) is { } unknown
            ? $"the product '{unknown}', which isn't among the school's" : null;
}
