namespace NV.Baker;

/// <summary>The kinds of Spanish words, each with the rule by which children know it.</summary>
static class WordKinds
{
    public static readonly (string Kind, string Rule)[] Rules =
    [
        ("sustantivo", "El sustantivo nombra personas, animales, lugares y cosas."), ("verbo", "El verbo dice lo que alguien hace."),
        ("adjetivo", "El adjetivo dice cómo es algo."), ("artículo", "El artículo va antes del sustantivo."),
        ("adverbio", "El adverbio dice cuándo, dónde o cómo pasa algo."),
        ("preposición", "La preposición va antes de un sustantivo: con Ana, en casa."),
        ("pronombre", "El pronombre dice quién, sin decir su nombre."),
    ];
}
