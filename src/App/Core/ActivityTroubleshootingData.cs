namespace NV.Common;

/// <summary>Rows that the running activity adds to the troubleshooting screen.</summary>
public class ActivityTroubleshootingData
{
    public OrderedDictionary<string, string> Data { get; private set; } = [];

    public void Add(string title, string value) => Data[title] = value;

    public void Reset() => Data = [];
}
