namespace NV.Settings;

public interface IPreferencesProvider
{
    void SetString(string key, string value);
    void SetFloat(string key, float value);
    void SetInt(string key, int value);
    void SetBoolean(string key, bool value);
    string GetString(string key);
    float GetFloat(string key);
    int GetInt(string key);
    bool GetBoolean(string key);
    void DeleteKey(string key);
    bool HasKey(string key);
}
