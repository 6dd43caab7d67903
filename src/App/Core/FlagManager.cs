using System.Text.Json.Nodes;

namespace NV.Managers;

/// <summary>The feature flags that hold for this student.</summary>
public class FlagManager : Component
{
    public const string FLAG_KEY_EXCESSIVE_TIMEOUT_VALUE = "kwn7za8b9puzddav1", FLAG_KEY_SESSION_TIME_UI = "k9r8ibnvjp49m4fzq";

    static readonly ManagerInstance<FlagManager> _instance = new();

    public static FlagManager? Instance => _instance.Value;

    public Flag? GetFlag(string flagKey) => null;

    protected override void Created() => _instance.Claim(this);

    public class Flag
    {
        public string VariantKey = "";
        public JsonNode? VariantAttachmentJSON;
    }
}
