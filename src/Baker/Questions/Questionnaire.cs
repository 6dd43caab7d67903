using System.Globalization;
using System.Reflection;
using System.Runtime.CompilerServices;
using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.RegularExpressions;

namespace NV.Baker;

/// <summary>
/// What an activity asks, by dataset, in the form that its script reads. It comes from a table beside the recipe
/// (<c>questions.tsv</c>: the number of the dataset, then the fields of a question), from JSON there, or is dealt from the project's own
/// tables.
/// </summary>
public sealed class Questionnaire
{
    /// <summary>What is never said: skills, kinds, numbers, words with gaps, and what the child reads aloud.</summary>
    static readonly string[] _silent = ["Skill", "Type", "AltText", "Blank", "ReadingPassage", "Video", "StillShot"];

    /// <summary>What is read as sounds, even if it is a word as well.</summary>
    static readonly string[] _sounds = ["Sound", "Phoneme", "Letter", "Vowel", "Part"];

    /// <summary>What stands or is heard alone, and is only a part of a word.</summary>
    static readonly string[] _parts = ["Syllable", "Part", "Sound", "Phoneme", "Affix"];

    /// <summary>Where texts stand that no question has.</summary>
    const string Further = "Further";

    /// <summary>The column of a table, or the field in JSON, that says for whom a dataset is.</summary>
    const string Grade = "Grade";

    /// <summary>A child plays few datasets of an activity: what no more than one in so many has comes with these alone.</summary>
    const int OneIn = 5;

    readonly JsonObject _json;

    /// <summary>What is given <see cref="With"/> the questions, each text with the dataset that needs it, or 0 for all.</summary>
    readonly List<(string Text, int Dataset)> _further = [];

    ILookup<string, int>? _datasetsByText;

    Questionnaire(JsonObject json) => _json = JsonNode.Parse(Passages.Insert(json.ToJsonString()))!.AsObject();

    /// <summary>Whether words are also heard in their parts: "cat slowly" is a clip, too.</summary>
    internal bool SaysParts { get; private set; }

    /// <summary>The only fields of which something is said; null where all are.</summary>
    string[]? Said { get; set; }

    /// <summary>Whether it is a list of datasets, without anything around it, as some scripts read it.</summary>
    bool IsList { get; init; }

    /// <summary>Whether only the script knows what is in which dataset.</summary>
    bool IsDealtByScript { get; set; }

    /// <summary>Whether short datasets need the words of others.</summary>
    internal bool SharesWords { get; set; }

    bool AreTests { get; init; }

    /// <summary>Where its questions stand, if they come from a table.</summary>
    string[] Places { get; init; } = [];

    /// <summary>The numbers of its datasets.</summary>
    internal int[] Datasets { get => field ?? [.. All().Select(set => set.Number).Distinct()]; private set; }

    /// <summary>The grades that each dataset is for, where its questions don't tell.</summary>
    Dictionary<int, SchoolGrades> Grades { get; init; } = [];

    /// <summary>The grades that a dataset is for, as far as that is known: as its table says, or as most of its questions do.</summary>
    internal SchoolGrades? GradesOf(int dataset)
    {
        if (Grades.TryGetValue(dataset, out var said)) return said;
        if (_json["Datasets"] == null && !ByNumber(_json).Any()) return null; // only the script tells them apart
        var content = All().FirstOrDefault(set => set.Number == dataset).Content;
        var questions = (content as JsonArray ?? [content?.DeepClone()])
            .Select(question => SchoolGrades.Of(Texts(question).Select(text => text.Text))).ToList();
        var known = questions.FindAll(grades => grades != null).OrderBy(grades => grades!.Value.First).ToList();
        return known.Count > 0 && 2 * known.Count >= questions.Count ? known[known.Count / 2] : null;
    }

    /// <summary>Whether the questions say themselves what their answers count for.</summary>
    internal bool NameSkills => Datasets.Any(dataset => SkillsIn(dataset).Any());

    /// <summary>What the answers in a dataset count for, as its questions say; a question may name several.</summary>
    internal IEnumerable<string> SkillsIn(int dataset) => TextsIn(dataset, DatasetScript.IsSkill)
        .SelectMany(DatasetScript.SkillsNamed).Distinct();

    /// <summary>What stands in some fields of a dataset.</summary>
    internal IEnumerable<string> TextsIn(int dataset, Func<string, bool> field) => All().Where(set => IsDealtByScript
        || set.Number == dataset)
        .SelectMany(set => Texts(set.Content)).Where(text => text.Text != "" && field(text.Name)).Select(text => text.Text);

    /// <summary>All texts that may be shown or said.</summary>
    internal IEnumerable<string> Spoken => All().SelectMany(set => Texts(set.Content))
        .Where(text => Said?.Contains(text.Name) != false).Concat(Texts(_json[Further]))
        .Where(text => IsSpoken(text.Name, text.Text)).SelectMany(text => WithGaps(text.Text)).Where(text => text != "").Distinct();

    /// <summary>The datasets that alone need the voice and the picture of a text; none where it is for all.</summary>
    internal IReadOnlyCollection<int> DatasetsWith(string text)
    {
        _datasetsByText ??= FindTexts().ToLookup(found => found.Key, found => found.Dataset, StringComparer.OrdinalIgnoreCase);
        int[] datasets = [.. _datasetsByText[AssetNames.KeyOf(text)].Distinct()];
        return !datasets.Contains(0) && (datasets.Length == 1 || datasets.Length * OneIn <= Datasets.Length) ? datasets : [];
    }

    /// <summary>The keys of all texts with their datasets; none where one needs all, or only the script tells them apart.</summary>
    IEnumerable<(string Key, int Dataset)> FindTexts() =>
        IsDealtByScript || (_json["Datasets"] == null && !ByNumber(_json).Any())
            || (SharesWords && All().Any(set => set.Content is JsonArray { Count: < DatasetScript.LeastToOffer })) ? []
            : from text in All().SelectMany(set => Texts(set.Content).Select(text => (text.Text, set.Number))).Concat(_further)
            from line in WithGaps(text.Text).Append(text.Text).SelectMany(SmartText.LinesOf)
            select (AssetNames.KeyOf(line), text.Item2);

    /// <summary>All that a child can read.</summary>
    internal IEnumerable<string> Shown => Texts(_json).Select(text => SmartText.StripTags(text.Text)).Distinct();

    /// <summary>Words with a gap, "c_t" or "…sa", as what is offered in the same question completes them.</summary>
    internal IEnumerable<string> Completed =>
        from question in Each
        let texts = Texts(question).Select(text => SmartText.StripTags(text.Text)).Distinct().ToList()
        from word in texts.SelectMany(text => text.Split(' ')).Where(word => word.Any(char.IsLetter))
        let gap = string.Concat(word.Where(letter => letter is '_' or '…'))
        where gap != "" && word.Contains(gap, StringComparison.Ordinal)
        from part in texts.Where(text => text.All(char.IsLetter) && (gap == "…" || text.Length == gap.Length))
        select word.Replace(gap, part, StringComparison.Ordinal);

    IEnumerable<JsonNode?> Each => All().SelectMany(set => set.Content as JsonArray ?? [set.Content?.DeepClone()]);

    /// <summary>The parts of words in each question, and whether they are all of one, in its order; "ti-ger" has two.</summary>
    internal IEnumerable<(string[] Parts, bool AreWhole)> PartsOfWords =>
        from question in Each
        let texts = Texts(question).ToList()
        from same in texts.Where(text => _parts.Any(part => text.Name.Contains(part, StringComparison.Ordinal)))
            .GroupBy(text => text.Name.TrimEnd([.. "0123456789"]))
        let parts = same.SelectMany(text => SmartText.StripTags(text.Text).Split(['-', '|', '·'], StringSplitOptions.TrimEntries)).ToArray()
        select (parts, texts.Exists(text => text.Text == string.Concat(parts)));

    /// <summary>Whether a field for sounds or letters holds that text. Single letters heard in tests are sounds, too.</summary>
    internal bool AsksForSound(string text) => (AreTests && text.Length == 1) || All().SelectMany(set => Texts(set.Content))
        .Any(said => said.Text == text && _sounds.Any(part => said.Name.Contains(part, StringComparison.Ordinal)));

    internal byte[] Data =>
        Encoding.UTF8.GetBytes((IsList ? _json["Datasets"]! : _json).ToJsonString(new() { WriteIndented = false,
        Encoder = System.Text.Encodings.Web.JavaScriptEncoder.UnsafeRelaxedJsonEscaping }));

    /// <summary>Datasets of equal length, numbered from 1 on. A question that counts its number gets it.</summary>
    /// <param name="each">Questions in a dataset.</param>
    public static Questionnaire Of<T>(IEnumerable<T> questions, int each, int first = 1) where T : notnull =>
        OfDatasets(questions.Chunk(each).Where(set => set.Length == each), first);

    /// <summary>Questions in datasets of any length, numbered from 1 on.</summary>
    public static Questionnaire OfDatasets<T>(IEnumerable<IReadOnlyList<T>> datasets, int first = 1) where T : notnull
    {
        var number = typeof(T).GetField("QuestionNumber") is { } field && field.FieldType == typeof(int) ? field : null;
        var json = new JsonObject();
        foreach (var (index, dataset) in datasets.Index())
            json[Text(index + 1)] = new JsonArray([.. dataset.Select((question, i) =>
            {
                number?.SetValue(question, i + first);
                return new JsonObject { ["Question"] = RecordOf(question) };
            })]);
        return json.Count > 0 ? new(new() { ["Datasets"] = json }) : throw new RecipeException("No questions were dealt.");
    }

    /// <summary>A question as data. A text that it doesn't have isn't the same as an empty one.</summary>
    static JsonNode RecordOf(object question)
    {
        var said = JsonNode.Parse(JsonRecord.Write(question))!.AsObject();
        foreach (var field in question.GetType().GetFields())
            if (field.FieldType == typeof(string) && field.GetValue(question) == null) said.Remove(field.Name);
        return said;
    }

    /// <summary>Questions for scripts that read one record for each dataset, under its number.</summary>
    public static Questionnaire OfRecords<T>(IEnumerable<T> datasets) where T : notnull
    {
        var json =
            new JsonObject(datasets.Select((dataset, i) => KeyValuePair.Create(Text(i + 1), JsonNode.Parse(JsonRecord.Write(dataset)))));
        return json.Count > 0 ? new(json) : throw new RecipeException("No questions were dealt.");
    }

    /// <summary>Questions for scripts that read a list of records: datasets, each with its number, or questions that name theirs.</summary>
    /// <param name="under">The name of the list.</param>
    /// <param name="isBare">There is nothing but the list.</param>
    public static Questionnaire OfList<T>(IEnumerable<T> records, string under = "Datasets", bool isBare = false) where T : notnull =>
        new(new() { [under] = new JsonArray([.. records.Select(record => JsonNode.Parse(JsonRecord.Write(record)))]) }) { IsList = isBare };

    /// <summary>Leaves all texts without a voice, but for what is given <see cref="With"/> them.</summary>
    internal Questionnaire Silently() => SayingOnly();

    /// <summary>Gives a voice only to the texts in these fields, and to what is given <see cref="With"/> them.</summary>
    internal Questionnaire SayingOnly(params string[] fields)
    {
        Said = fields;
        return this;
    }

    /// <summary>Questions for tests, which come from the sequencer: the names of the sections, and the words that they need.</summary>
    internal static Questionnaire OfTests(IReadOnlyList<TestSection> sections) =>
        new Questionnaire(new(sections.Select((section, i) => KeyValuePair.Create(Text(i + 1), (JsonNode?)section.testSectionName))))
            { AreTests = true }
            .WithEach(sections.Select(section => TestPaper.MediaOf([section])));

    /// <summary>Questions for scripts that read one record with all datasets in it.</summary>
    public static Questionnaire OfWhole<T>(T datasets) where T : notnull => new(JsonNode.Parse(JsonRecord.Write(datasets))!.AsObject());

    /// <summary>Lets the words be heard in their parts, too.</summary>
    public Questionnaire InParts()
    {
        SaysParts = true;
        return this;
    }

    /// <summary>Tells how many datasets there are, for a script that makes them itself.</summary>
    public Questionnaire In(int datasets)
    {
        (Datasets, IsDealtByScript) = ([.. Enumerable.Range(1, datasets)], true);
        return this;
    }

    /// <summary>Tells for which grades the datasets are, one text for each: "K", "3-5".</summary>
    public Questionnaire For(params string[] grades)
    {
        foreach (var (dataset, text) in Datasets.Zip(grades)) Grades[dataset] = SchoolGrades.Parse(text);
        return this;
    }

    /// <summary>The questions beside the recipe that calls it.</summary>
    internal static Questionnaire Beside<T>(int first = 1, [CallerFilePath] string recipe = "") =>
        Beside(Path.GetDirectoryName(recipe)!, typeof(T), first);

    /// <summary>Adds words that the scene shows and says besides.</summary>
    public Questionnaire With(IEnumerable<string> words) => With(words.Select(word => (word, 0)));

    /// <summary>Adds texts that come with a question: only its dataset needs them.</summary>
    internal Questionnaire With<T>(Func<T, IEnumerable<string>> texts) where T : new() => With(All()
        .SelectMany(set => set.Content!.AsArray().SelectMany(question => texts(JsonRecord.Read<T>(question!["Question"])))
            .Select(text => (text, set.Number))));

    /// <summary>Adds texts that only one dataset needs: some for the first one, some for the second, and so on.</summary>
    internal Questionnaire WithEach(IEnumerable<IEnumerable<string>> datasets) =>
        With(datasets.SelectMany((texts, i) => texts.Select(text => (text, i + 1))));

    Questionnaire With(IEnumerable<(string Text, int Dataset)> texts)
    {
        var (known, added) = (_json[Further]?.AsArray().Select(word => (string)word!) ?? [], texts.ToList());
        _json[Further] = JsonNode.Parse(Passages.Insert(new JsonArray([.. known.Concat(added.Select(text => text.Text))
            .Select(word => JsonValue.Create(word))]).ToJsonString()));
        _further.AddRange(_json[Further]!.AsArray().Skip(_further.Count).Zip(added, (word, text) => ((string)word!, text.Dataset)));
        return this;
    }

    /// <summary>
    /// Takes out of whole passages what their questions ask for: "#1" stands where the word of the first question comes first, "#2" where
    /// that of the second one comes first after it, and so on.
    /// </summary>
    /// <param name="passage">The field of a dataset's first question that has its passage.</param>
    /// <param name="word">The field of each question that has its word.</param>
    internal Questionnaire TakenOut(string passage, string word)
    {
        foreach (var (_, content) in All())
        {
            var questions = content!.AsArray().Select(question => question!["Question"]!).ToList();
            var (text, from) = ((string)questions[0][passage]!, 0);
            foreach (var (i, question) in questions.Index())
            {
                var (asked, gap) = ((string)question[word]!, $"#{i + 1}");
                var found = new Regex($@"(?<!\w){Regex.Escape(asked)}(?!\w)").Match(text, from);
                if (!found.Success) throw new RecipeException($"'{asked}' doesn't come in its turn in '{text.Split('\n')[0]}'.");
                text = text[..found.Index] + gap + text[(found.Index + asked.Length)..];
                from = found.Index + gap.Length;
            }
            questions[0][passage] = text;
        }
        return this;
    }

    /// <summary>Lets what stands around the gaps of passages be heard, too.</summary>
    /// <param name="passage">The field that has them.</param>
    internal Questionnaire AroundGaps(string passage) => With(passage, GappedText.PartsOf);

    /// <summary>Voices texts whose gaps are written with '_', with a pause for each.</summary>
    /// <param name="field">The field that has them.</param>
    internal Questionnaire Gapped(string field) => With(field, text => [Gaps.Open(text)]);

    Questionnaire With(string field, Func<string, IEnumerable<string>> texts) => With(All().SelectMany(set => Texts(set.Content)
        .Where(text => text.Name == field).SelectMany(text => texts(text.Text)).Select(text => (text, set.Number))));

    /// <summary>The questions beside a recipe.</summary>
    internal static Questionnaire Beside(string folder, Type question, int first)
    {
        var table = Path.Combine(folder, "questions.tsv");
        if (File.Exists(table)) return FromTable(new(table), question, first);
        var json = Path.Combine(folder, "questions.json");
        return File.Exists(json) ? FromJson(JsonNode.Parse(File.ReadAllBytes(json))!)
            : throw new RecipeException("There is neither 'questions.tsv' nor 'questions.json' beside the recipe.");
    }

    /// <summary>A dataset, or its first question, may say its grades, which no script reads.</summary>
    static Questionnaire FromJson(JsonNode json)
    {
        Questionnaire questions = json is JsonArray list ? new(new() { ["Datasets"] = list }) { IsList = true } : new(json.AsObject());
        foreach (var (dataset, content) in questions.All())
            if ((content is JsonArray each ? each.FirstOrDefault() : content) is JsonObject first && first[Grade] is { } whose)
            {
                questions.Grades[dataset] = SchoolGrades.Parse((string)whose!);
                first.Remove(Grade);
            }
        return questions;
    }

    static Questionnaire FromTable(Table table, Type question, int first)
    {
        var fields = table.Columns.Skip(1).Where(column => column != Grade)
            .Select(column => question.GetField(column) ?? throw new RecipeException($"{table.Name}: a question has no field '{column}'."))
            .ToArray();
        var counts = question.GetField("QuestionNumber") is { } count && count.FieldType == typeof(int) && !fields.Contains(count);
        var (datasets, grades) = (new JsonObject(), new Dictionary<int, SchoolGrades>());
        var (dataset, above) = ("", "");
        foreach (var row in table)
        {
            var number = row[table.Columns[0]];
            if (number != "" && number != above && datasets.ContainsKey(number))
                throw row.Fault($"dataset {number} is there already.");
            if ((above = number) != "") dataset = number;
            if (!datasets.ContainsKey(dataset)) datasets[dataset] = new JsonArray();
            if (table.Columns.Contains(Grade) && row[Grade] is not "" and var whose)
                grades[int.Parse(dataset, CultureInfo.InvariantCulture)] = SchoolGrades.Parse(whose);
            var questions = datasets[dataset]!.AsArray();
            var said = new JsonObject();
            if (counts) said["QuestionNumber"] = questions.Count + first;
            foreach (var field in fields)
                if (row[field.Name] is not "" and var text) said[field.Name] = Value(row, field, text);
            questions.Add(new JsonObject { ["Question"] = said });
        }
        return new(new() { ["Datasets"] = datasets })
        {
            Grades = grades, Places = [.. table.Select(row => $"{table.Name}, line {row.Line}")],
        };
    }

    /// <summary>Reads a cell. Several texts in it have '|' between them.</summary>
    static JsonNode Value(TableRow row, FieldInfo field, string text)
    {
        try
        {
            if (field.FieldType == typeof(string)) return text;
            if (field.FieldType == typeof(string[]) || field.FieldType == typeof(List<string>))
                return new JsonArray([.. text.Split('|').Select(part => JsonValue.Create(part.Trim()))]);
            return JsonNode.Parse(text)!;
        }
        catch (JsonException)
        {
            throw row.Fault($"'{text}' is no {field.FieldType.Name} for '{field.Name}'.");
        }
    }

    /// <summary>The questions of a table, each with where it stands.</summary>
    internal IEnumerable<(string Place, JsonNode Question)> Rows =>
        Places.Zip(All().SelectMany(set => set.Content as JsonArray ?? []).Select(row => row!["Question"]!));

    /// <summary>The datasets with their numbers: each stands under its number as text, or in a list with it.</summary>
    IEnumerable<(int Number, JsonNode? Content)> All() => _json["Datasets"] switch
    {
        JsonObject byNumber => ByNumber(byNumber),
        JsonArray list => list.Select((entry, i) => ((int?)(entry as JsonObject)?["Dataset"]?.AsValue() ?? i + 1, entry)),
        _ => ByNumber(_json).DefaultIfEmpty((1, _json)),
    };

    static IEnumerable<(int Number, JsonNode? Content)> ByNumber(JsonObject datasets) => datasets
        .Where(entry => int.TryParse(entry.Key, out _)).Select(entry => (int.Parse(entry.Key, CultureInfo.InvariantCulture), entry.Value));

    static IEnumerable<(string Name, string Text)> Texts(JsonNode? node, string name = "") => node switch
    {
        JsonObject record => record.SelectMany(entry => Texts(entry.Value, entry.Key)),
        JsonArray list => list.SelectMany(entry => Texts(entry, name)),
        JsonValue value when value.GetValueKind() == JsonValueKind.String => [(name, value.GetValue<string>().AsSeen())],
        _ => [],
    };

    static bool IsSpoken(string name, string text) =>
        !_silent.Any(part => name.Contains(part, StringComparison.OrdinalIgnoreCase)) && text.Any(char.IsLetter) && !text.Contains('_')
            && !bool.TryParse(text, out _);

    /// <summary>
    /// A sentence with missing words in brackets is said as a whole, and each of them alone; of a list, each part is said.
    /// </summary>
    static string[] WithGaps(string text) => text.Contains(" | ", StringComparison.Ordinal) ? text.Split(" | ")
        : text.Split('[', ']') is { Length: > 1 } parts ? [string.Concat(parts), .. parts.Where((_, i) => i % 2 == 1)] : [text];

    static string Text(int number) => number.ToString(CultureInfo.InvariantCulture);
}
