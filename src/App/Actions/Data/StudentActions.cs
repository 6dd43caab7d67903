using NV.Network.Cloud.Session;
using NV.Settings;

namespace NV.Actions.Data;

public class GetGradeLevel : OneShotAction
{
    [Output] public Var<GradeLevel>? SaveTo;

    /// <summary>The grade that it takes without a session.</summary>
    public Var<GradeLevel> Default = GradeLevel.First;

    protected override void Act() => SaveTo?.Value = SessionData.Instance.SessionActive ? SessionData.Instance.GradeLevel : Default.Value;
}

public class GetStudentName : OneShotAction
{
    [Output] public Var<string>? StudentName;

    protected override void Act() => StudentName?.Value = SessionData.Instance.SessionActive
        ? SessionData.Instance.StudentName : "session not active";
}

/// <summary>The language that the student is helped in.</summary>
public class GetPlayerLanguage : OneShotAction
{
    [Output] public Var<Language>? StoreLanguage;

    /// <summary>Take whether the first language is English, and whether a translation is there when the student asks for it.</summary>
    [Output] public Var<bool>? IsEnglishFirstLanguage, TranslateFlagIsAvailable;
    public Language DefaultLanguage = Language.English;

    protected override void Act()
    {
        var session = SessionData.Instance;
        var language = session.SupportLanguage;
        if (language == Language.None)
        {
            Log.Info("Student's primary language cannot be found. Using default language.");
            language = DefaultLanguage;
        }
        StoreLanguage?.Value = language;
        IsEnglishFirstLanguage?.Value = language == Language.English;
        TranslateFlagIsAvailable?.Value = !session.ProductLanguageIsSupportLanguage
            && session.TimesThrough > ProductSetting.Instance.TranslationFadeTimesThrough;
    }
}

/// <summary>Whether the student is also helped in another language than the product's.</summary>
public class IsL1NativeLanguageSupportEnabled : OneShotAction
{
    [Output] public Var<bool>? L1SupportEnabled;

    protected override void Act() => L1SupportEnabled?.Value = !SessionData.Instance.ProductLanguageIsSupportLanguage;
}
