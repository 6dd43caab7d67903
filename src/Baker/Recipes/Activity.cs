namespace NV.Baker;

/// <summary>
/// An activity: its scene, and what the activity list and the sequencer know of it. Files beside the recipe come along, and so do
/// picture and sound of every word that its texts hold.
/// </summary>
/// <param name="name">Of the scene and its bundles.</param>
/// <param name="datasets">"1-4" or "1,3,7".</param>
/// <param name="skills">What is practised: "Rhymes", or with another kind of score "Rhymes:Level"; several with commas between.</param>
/// <param name="dealt">The datasets that the sequencer may deal; all of them if left out, none if empty.</param>
/// <param name="tried">The datasets that the auto-player plays, where these show how all play; all if left out.</param>
/// <param name="sequence">The sequencer's name for it, if it has another one.</param>
/// <param name="data">What the sequencer sends along with it: "Mode=easy, Speed=2".</param>
/// <param name="variantOf">The activity that this scene stands in for, from <paramref name="grade"/> on.</param>
/// <param name="templates">Trees that scripts place later, by name.</param>
public sealed class Activity(string name, string datasets = "1", string skills = "", string? dealt = null, string? tried = null,
    string? sequence = null, string data = "",
    string? variantOf = null, string grade = "", SceneObject[]? templates = null) : Content(name, templates)
{
    internal string Sequence { get; } = sequence ?? name;
    internal int[] Datasets { get; } = Numbers(datasets);
    internal int[] Dealt { get; } = Numbers(dealt ?? datasets);
    internal int[] Tried { get; } = Numbers(tried ?? dealt ?? datasets);

    /// <summary>What the answers in a dataset count for. Where its questions say so, the kit asks them.</summary>
    internal Func<int, IEnumerable<string>> SkillsIn { get; set; } = _ => Parts(skills);

    /// <summary>The only value among <see cref="Data"/> with which it has answers that count.</summary>
    internal string? SkillsWith { get; set; }

    internal bool AreSkillsWords { get; private set; }

    internal (string Key, string Value)[] Data { get; } =
        [.. Parts(data).Select(entry => entry.Split('=', 2, StringSplitOptions.TrimEntries)).Select(entry => (entry[0], entry[1]))];
    internal string? VariantOf { get; } = variantOf;
    internal string Grade { get; } = grade;

    internal Film[] Films { get; private set; } = [];

    /// <summary>Datasets that students of the Spanish product are dealt, and no others; the rest is for those of the English one.</summary>
    internal int[] Spanish { get; set; } = [];

    /// <summary>What the scene's script reads as "questions", if the recipe itself says it.</summary>
    internal Questionnaire? Questions { get; set; }

    /// <summary>The tests that the sequencer sends with the datasets.</summary>
    internal IReadOnlyList<TestSection> Tests
    {
        get;
        set
        {
            field = value;
            Questions = Questionnaire.OfTests(value);
        }
    } = [];

    /// <summary>The grades that a dataset is for, if it isn't for all for whom the activity is.</summary>
    internal Func<int, SchoolGrades?> GradesOf { get => field ?? (dataset => Questions?.GradesOf(dataset)); set; }

    /// <summary>The bundles that scripts load later.</summary>
    internal List<ContentBundle> Bundles { get; } = [];

    /// <summary>What scripts will look for by name: the build tells what nobody made of it.</summary>
    internal List<Asset> Asked { get; } = [];

    internal void Add(params IEnumerable<ContentBundle> bundles) => Bundles.AddRange(bundles);

    /// <summary>Lets each word count for itself: it is learned if no answer to it was wrong.</summary>
    public Activity WithWordsAsSkills()
    {
        AreSkillsWords = true;
        return this;
    }

    /// <summary>
    /// Where a dataset has too few words to choose from, the script offers those of others: all voices and pictures come together then.
    /// </summary>
    internal Activity SharingWords()
    {
        Questions!.SharesWords = true;
        return this;
    }

    /// <summary>Adds films, which scripts call by their names.</summary>
    public Activity Showing(params Film[] films)
    {
        Films = films;
        return this;
    }

    static string[] Parts(string list) => list.Split(',', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries);

    static int[] Numbers(string list) =>
        [.. Parts(list).Select(part => part.Split('-'))
            .SelectMany(range => Enumerable.Range(int.Parse(range[0]), int.Parse(range[^1]) - int.Parse(range[0]) + 1))];
}
