using NV.Baker.English;

namespace NV.Baker.Spanish;

static class AClasificarPracticaScene
{
    const string Skill = "Artículos";

    /// <summary>
    /// Nouns by article. In the second dataset their ends don't tell which one it is. Only their pictures are seen, so none of them has a
    /// name with the other article anywhere: "un globo" is "una bomba" in Colombia.
    /// </summary>
    static readonly (string Article, string Words, string Other, string Others)[] _sets =
    [
        ("el", "gato perro libro zapato", "la", "luna casa vaca silla"), ("el", "sol pan tren lápiz", "la", "flor mano llave nariz"),
        ("un", "oso caballo reloj queso", "una", "llave manzana cama abeja"),
    ];

    /// <summary>
    /// The child drags each ball into the ring of its article, and learns which nouns are masculine and which are feminine.
    /// </summary>
    [Recipe("K-1", Trains.Games)]
    static Activity AClasificarPractica() => CourtScene.Of(
        new AClasificarPractica { _associatedAudios = ["article_el", "article_la", "article_un", "article_una"] }, "playground",
        Questionnaire.OfRecords(_sets.Select(set => new AClasificarPractica.AClasificarData
        {
            Questions = [.. Questions(set.Article, set.Words), .. Questions(set.Other, set.Others)],
        })).SayingOnly("Word"), Skill, "¿En qué aro va cada palabra?", "Put each word with its article",
        es: "Pon cada palabra con su artículo", isHeardFirst: false, names: 42);

    static IEnumerable<AClasificarPractica.AClasificarQuestion> Questions(string article, string words) => words.Split(' ').Select(word =>
        new AClasificarPractica.AClasificarQuestion { Word = word, Category = article, ArticleUsed = article });
}
