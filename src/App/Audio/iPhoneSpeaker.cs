namespace NV.Managers;

/// <summary>A place for what telephones need before they can use a wireless speaker; so far nothing does.</summary>
public class iPhoneSpeaker : Component
{
    public static void PrepareForBluetooth() { }
}
