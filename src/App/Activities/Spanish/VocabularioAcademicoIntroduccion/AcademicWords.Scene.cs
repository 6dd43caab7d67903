namespace NV.Baker.Spanish;

/// <summary>Words of lessons, which one activity introduces, one practises and one tests.</summary>
static class AcademicWords
{
    public const string Skill = "Vocabulario académico";

    /// <summary>
    /// How many words a dataset has. All are of one grade and one kind, so that nothing but its meaning tells a word from the others.
    /// </summary>
    public const int Each = 8;

    static readonly string[] _words =
    [
        "comparar", "describir", "clasificar", "calcular", "investigar", "convencer", "evitar", "germinar",
        "evidencia", "conclusión", "consecuencia", "ventaja", "esfuerzo", "recurso", "época", "especie",
        "resolver", "organizar", "demostrar", "exagerar", "negociar", "prevenir", "recuperar", "transformar",
        "hipótesis", "contraste", "estrategia", "perspectiva", "propósito", "diversidad", "independencia", "moraleja",
    ];

    public static readonly TableRow[] Rows = [.. _words.Select(word => Table.Of("es-vocabulary")[word])];

    public static string WithArticle(TableRow row) => $"{row["article"]} {row["word"]}".Trim();
    public static string InEnglish(TableRow row) => row["en"].Split(',')[0];
}
