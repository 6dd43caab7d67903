namespace NV.Common;

/// <summary>The application's own products: English and Spanish.</summary>
public enum Product { NVW, NT }

/// <summary>The application's own products by the services' names.</summary>
public enum LegacyProduct { NVE, Spanish }

/// <summary>Products that open in the system's browser.</summary>
public enum ExternalProduct { Unknown, STX, Norva, Folio, Numo, NumoSprint, Draftwell, NVW_Portal, Rilo, QuilletBenchmark }

/// <summary>Languages in which a student can be helped.</summary>
public enum Language
{
    None, Japanese, Spanish, Mandarin, Korean, English, PortugueseBrazil, French, HaitianCreole, Arabic, Marshallese, Vietnamese, Russian,
    Tagalog, Cantonese, Hmong, Somali, Ukrainian, Dari, Pashto, Farsi, Chuukese,
}

public enum GradeLevel
{
    PreK, Kindergarten, First, Second, Third, Fourth, Fifth, Sixth, Seventh, Eighth, Ninth, Tenth, Eleventh, Twelfth, Other,
}

public enum ActivitySource { Sequence, ActivityExplorer, ActionAreaTool, Playlist, Unknown }

public enum LoginType { Manual, SSO, QR, ActivityExplorer, ActionAreaTool, PKCE, PKCEWithOTTRedirect, HTMLToken, Unknown }
