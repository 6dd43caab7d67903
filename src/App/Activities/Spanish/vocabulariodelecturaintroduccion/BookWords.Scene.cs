namespace NV.Baker.Spanish;

/// <summary>Words of books, which one activity introduces, one practises and one tests.</summary>
static class BookWords
{
    public const string Skill = "Vocabulario de lectura";
    public const int Each = 8;

    /// <summary>Nobody takes their pictures for one another where one is seen beside the 4th, the 9th and the 13th after it.</summary>
    static readonly string[] _words =
    [
        "depredador", "erosión", "horizonte", "autor", "frontera", "huracán", "ruta", "clima",
        "órbita", "fósil", "equilibrio", "obstáculo", "gravedad", "célula", "fracción", "ecosistema",
    ];

    public static readonly TableRow[] Rows = [.. _words.Select(word => Table.Of("es-vocabulary")[word])];
}
