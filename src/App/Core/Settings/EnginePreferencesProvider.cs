namespace NV.Settings;

/// <summary>Typed access to the stored preferences. A key that holds nothing, or another kind, reads as its default.</summary>
public class EnginePreferencesProvider : IPreferencesProvider
{
    readonly Dictionary<string, object> _ofThisRun = [];

    public static EnginePreferencesProvider Instance => Singleton<EnginePreferencesProvider>.Instance;

    /// <summary>A random text that stands for this machine.</summary>
    public string DeviceId
    {
        get
        {
            if (GetString(PreferenceKeys.DeviceIdentifier) is { Length: > 0 } known) return known;
            var made = Guid.NewGuid().ToString();
            SetString(PreferenceKeys.DeviceIdentifier, made);
            return made;
        }
    }

    /// <summary>
    /// Sets a value until the program ends or the key is written. A launch address uses this, since its choices must not hold for later
    /// students.
    /// </summary>
    public void SetForThisRun(string key, object value) => _ofThisRun[key] = value;

    public void SetString(string key, string value)
    {
        _ofThisRun.Remove(key);
        Preferences.Set(key, value);
    }

    public void SetFloat(string key, float value) => Preferences.Set(key, value);

    public void SetInt(string key, int value)
    {
        _ofThisRun.Remove(key);
        Preferences.Set(key, value);
    }

    public void SetBoolean(string key, bool value)
    {
        _ofThisRun.Remove(key);
        Preferences.Set(key, value ? 1 : 0);
    }

    public string GetString(string key) => _ofThisRun.TryGetValue(key, out var value)
        ? (string)value : Preferences.Get(key, (string)PreferenceKeys.GetDefault(key, ""));
    public float GetFloat(string key) => Preferences.Get(key, (float)PreferenceKeys.GetDefault(key, 0f));

    /// <summary>Reads a number. Flags are kept as 1 and 0, and read as such here.</summary>
    public int GetInt(string key) => PreferenceKeys.GetDefault(key, -1) is bool ? GetBoolean(key) ? 1 : 0
        : _ofThisRun.TryGetValue(key, out var value) ? (int)value : Preferences.Get(key, (int)PreferenceKeys.GetDefault(key, -1));

    public bool GetBoolean(string key) => _ofThisRun.TryGetValue(key, out var value) ? (bool)value
        : Preferences.Get(key, (bool)PreferenceKeys.GetDefault(key, false) ? 1 : 0) != 0;

    public void DeleteKey(string key) => Preferences.Delete(key);
    public bool HasKey(string key) => Preferences.Has(key);

    /// <summary>Gives a setting its default back; only for keys that have one.</summary>
    public void ResetValue(string key)
    {
        switch (PreferenceKeys.DefaultValues[key])
        {
            case string text: SetString(key, text); break;
            case int number: SetInt(key, number); break;
            case bool flag: SetBoolean(key, flag); break;
        }
    }

    /// <summary>Whether a setting has its default; only for keys that have one.</summary>
    public bool IsDefault(string key) => PreferenceKeys.DefaultValues[key] switch
    {
        string text => GetString(key) == text,
        int number => GetInt(key) == number,
        bool flag => GetBoolean(key) == flag,
        _ => false,
    };
}
