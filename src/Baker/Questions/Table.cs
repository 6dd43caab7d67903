using System.Collections;
using System.Collections.Concurrent;
using System.Runtime.CompilerServices;

namespace NV.Baker;

/// <summary>
/// Rows of text with named columns, parted by tabs: the project's own words, sentences and texts in <c>src/Baker/Tables/</c>
/// (<c>Table.Of("en-grammar")</c>), or a file beside a recipe. An empty line begins what was added later: the datasets that are dealt from
/// the rows above it keep their numbers and their questions.
/// </summary>
public sealed class Table : IEnumerable<TableRow>
{
    static readonly ConcurrentDictionary<string, Table> _own = new();

    readonly TableRow[] _rows;

    public Table(string file)
    {
        var lines = File.ReadAllLines(file);
        Columns = lines[0].Split('\t');
        Name = Path.GetFileName(file);
        var (rows, additions) = (new List<TableRow>(), 0);
        foreach (var (index, line) in lines.Index().Skip(1))
            if (line == "") additions++;
            else rows.Add(new(this, index + 1, additions, line.Split('\t')));
        _rows = [.. rows];
    }

    public string Name { get; }
    public string[] Columns { get; }

    public static Table Of(string name) => _own.GetOrAdd(name, static name =>
        File.Exists(FileOf(name)) ? new(FileOf(name)) : throw new RecipeException($"There is no table '{name}'."));

    /// <summary>The table of that name beside the recipe that calls it.</summary>
    public static Table Beside(string name, [CallerFilePath] string recipe = "") =>
        new(Path.Combine(Path.GetDirectoryName(recipe)!, name + ".tsv"));

    /// <summary>Its rows by dataset: the first one of each has something in the first column.</summary>
    public IEnumerable<TableRow[]> Datasets()
    {
        for (var (from, until) = (0, 1); from < _rows.Length; from = until++)
        {
            while (until < _rows.Length && _rows[until][Columns[0]] == "") until++;
            yield return _rows[from..until];
        }
    }

    /// <summary>The row of a word.</summary>
    public TableRow this[string word] =>
        Array.Find(_rows, row => row["word"] == word) ?? throw new RecipeException($"'{Name}' has no word '{word}'.");

    public IEnumerator<TableRow> GetEnumerator() => _rows.AsEnumerable().GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    /// <summary>All tables of the project's own.</summary>
    internal static IEnumerable<Table> All =>
        Directory.GetFiles(Path.Combine(Stage.Folder, "..", "Tables"), "*.tsv").Select(file => Of(Path.GetFileNameWithoutExtension(file)));

    static string FileOf(string name) => Path.Combine(Stage.Folder, "..", "Tables", name + ".tsv");
}

/// <summary>A row of a table. An empty cell means that there is nothing sure to say.</summary>
public sealed class TableRow(Table table, int line, int addition, string[] cells) : IFromTable
{
    public int Line => line;
    public int Addition => addition;

    /// <summary>
    /// Tells it from others: see <see cref="Dealing.InChanceOrder"/>. A word that was added later is known by itself, so that nothing is
    /// dealt anew when its row is corrected.
    /// </summary>
    public override string ToString() =>
        addition > 0 && table.Columns.Contains("word") ? this["word"] : string.Join('\t', cells);

    /// <summary>A cell, in which "\n" begins a line.</summary>
    public string this[string column] =>
        Array.IndexOf(table.Columns, column) is >= 0 and var index
            ? cells.ElementAtOrDefault(index)?.Replace("\\n", "\n", StringComparison.Ordinal) ?? ""
            : throw new RecipeException($"'{table.Name}' has no column '{column}'.");

    /// <summary>The cells of numbered columns that hold something: <c>All("wrong_")</c> are wrong_1, wrong_2 and so on.</summary>
    public string[] All(string columns) => [.. table.Columns.Where(column => column.StartsWith(columns, StringComparison.Ordinal))
        .Select(column => this[column]).Where(text => text != "")];

    /// <summary>The row, whose right answer and first two wrong ones have to be this short: otherwise nobody could read them.</summary>
    internal TableRow WithAnswersUpTo(int letters) =>
        Array.Find([this["right"], this["wrong_1"], this["wrong_2"]], answer => answer.Length > letters) is { } answer
            ? throw Fault($"'{answer}' is longer than {letters} letters, and its question would be lost.") : this;

    /// <summary>The index of the page on which its proof stands.</summary>
    internal int PageIn(IEnumerable<string> pages) =>
        pages.ToList().FindIndex(page => page.Contains(this["proof"], StringComparison.Ordinal)) is >= 0 and var page ? page
            : throw Fault($"'{this["proof"]}' stands on no page of its text, and its question would be lost.");

    /// <summary>What is wrong with it, for its author.</summary>
    internal RecipeException Fault(string message) => new($"{table.Name}, line {line}: {message}");
}
