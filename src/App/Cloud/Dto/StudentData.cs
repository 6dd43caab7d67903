using NV.Network.Cloud.Session;
using NV.Settings;

namespace NV.Cloud.DTO;

/// <summary>The student's own record. Taking it in begins a new session identity.</summary>
public class StudentData : IAfterDeserialize
{
    public string username = "", firstName = "", lastName = "", gradeLevel = "", firstLanguage = "", writtenLanguage = "",
        espanolLanguage = "";

    /// <summary>How many minutes a session takes.</summary>
    public int sessionTime;
    public string id = "";
    public string[] products = [], organizationIds = [];

    public void AfterDeserialize()
    {
        Log.Info("Starting AfterDeserialize for this session");
        var session = SessionData.Instance;
        session.StudentName = firstName;
        session.UserName = username;
        session.SessionId = Guid.NewGuid();
        session.GradeLevel = gradeLevel.ToEnum<GradeLevel>();
        session.SetLanguageNVW(firstLanguage.ToEnum<Language>());
        var spanishProduct = espanolLanguage.ToEnum<Language>();
        session.SetLanguageNT(spanishProduct == Language.None ? Language.Spanish : spanishProduct);
        session.SetOrganizationIds(organizationIds);
        var preferences = EnginePreferencesProvider.Instance;
        session.SessionTime = preferences.IsDefault(PreferenceKeys.OverrideSessionTime)
            ? sessionTime : preferences.GetInt(PreferenceKeys.OverrideSessionTime);
        Log.Info("Session time has been set and it is: " + session.SessionTime);
    }
}
