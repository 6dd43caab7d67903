namespace NV.Baker.Spanish;

/// <summary>Words of books, which one activity introduces, one practises and one tests.</summary>
static class BookWords
{
    public const string Skill = "Vocabulario de lectura";
    public const int Each = 8;

    /// <summary>The words. Nobody takes a picture for that of the 4th, the 9th or the 13th after it, beside which it is seen.</summary>
    static readonly (string Word, string Seen)[] _words =
    [
        ("depredador", "Un tiburón persigue a unos peces."),
        ("erosión", "El mar golpea un acantilado, y caen piedras."),
        ("horizonte", "El sol se pone donde el cielo toca el mar."),
        ("autor", "Un señor escribe un libro con una pluma."),
        ("frontera", "Una línea separa dos tierras con banderas distintas."),
        ("huracán", "Un remolino enorme de nubes gira sobre el mar."),
        ("ruta", "En un mapa, unos puntos van de una casa a un lago."),
        ("clima", "Sol en el desierto, lluvia en la selva y nieve entre los pinos."),
        ("órbita", "La luna da vueltas alrededor de la Tierra."),
        ("fósil", "Dentro de una piedra hay huesos de un pez."),
        ("equilibrio", "Una niña está parada en un pie sobre una cuerda."),
        ("obstáculo", "Un tronco caído cierra el camino de un niño."),
        ("gravedad", "Una manzana cae del árbol al suelo."),
        ("célula", "En un círculo verde, visto muy de cerca, hay un núcleo."),
        ("fracción", "De las cuatro partes de un círculo, una está pintada."),
        ("ecosistema", "En una laguna viven peces, una rana y muchas plantas."),
    ];

    public static readonly TableRow[] Rows = [.. _words.Select(word => Table.Of("es-vocabulary")[word.Word])];

    /// <summary>What the picture of a word shows, without the word.</summary>
    public static string Seen(string word) => Array.Find(_words, known => known.Word == word).Seen;
}
