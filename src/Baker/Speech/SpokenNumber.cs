namespace NV.Baker;

/// <summary>Numbers that voices would misread, in words; null for those that they read rightly.</summary>
static class SpokenNumber
{
    static readonly string[] _decades =
        ["hundreds", "tens", "twenties", "thirties", "forties", "fifties", "sixties", "seventies", "eighties", "nineties"];

    static readonly string[] _numbers =
    [
        "cero", "uno", "dos", "tres", "cuatro", "cinco", "seis", "siete", "ocho", "nueve", "diez", "once", "doce", "trece", "catorce",
        "quince", "dieciséis", "diecisiete", "dieciocho", "diecinueve", "veinte", "veintiuno", "veintidós", "veintitrés", "veinticuatro",
        "veinticinco", "veintiséis", "veintisiete", "veintiocho", "veintinueve",
    ];
    static readonly string[] _tens = ["", "", "", "treinta", "cuarenta", "cincuenta", "sesenta", "setenta", "ochenta", "noventa"];
    static readonly string[] _hundreds =
        ["", "ciento", "doscientos", "trescientos", "cuatrocientos", "quinientos", "seiscientos", "setecientos", "ochocientos",
        "novecientos"];

    /// <summary>Reads sums of money, years from 1100 to 1999, and times such as 10:05.</summary>
    public static string? InEnglish(string written) => written switch
    {
        "$1" => "1 dollar",
        ['$', .. var amount] => $"{amount} dollars",
        [.. var hour, ':', '0', >= '1' and <= '9' and var minute] => $"{hour} oh {minute}",
        ['1', >= '1' and <= '9', var decade and >= '0' and <= '9', >= '0' and <= '9', 's'] => $"{written[..2]} {_decades[decade - '0']}",
        ['1', >= '1' and <= '9', '0', '0'] => $"{written[..2]} hundred",
        ['1', >= '1' and <= '9', '0', var last and >= '0' and <= '9'] => $"{written[..2]} oh {last}",
        ['1', >= '1' and <= '9', >= '0' and <= '9', >= '0' and <= '9'] => $"{written[..2]} {written[2..]}",
        _ => null,
    };

    /// <summary>Reads numbers of up to six digits, and percentages.</summary>
    public static string? InSpanish(string written)
    {
        var number = written.TrimEnd('%');
        var name = number.Length <= 6 && number.All(char.IsAsciiDigit) ? Name(int.Parse(number)) : null;
        return written == number ? name : $"{name ?? number} por ciento";
    }

    static string Name(int number) => number switch
    {
        < 30 => _numbers[number],
        < 100 => _tens[number / 10] + (number % 10 == 0 ? "" : " y " + _numbers[number % 10]),
        100 => "cien",
        < 1000 => _hundreds[number / 100] + Rest(number % 100),
        _ => (number < 2000 ? "mil" : Name(number / 1000) + " mil") + Rest(number % 1000),
    };

    static string Rest(int number) => number == 0 ? "" : " " + Name(number);
}
