namespace NV.Activities.LecturaIndependiente;

/// <summary>One text or two, of which one is seen; each has a tab then.</summary>
public class PassageTabs : Component
{
    const float Chosen = 1.2f;

    internal Label _text = null!;
    internal SceneObject[] _tabs = [];

    string[] _passages = [];

    public void Show(int count, string firstTitle, string first, string secondTitle, string second)
    {
        _passages = [Titled(firstTitle, first), Titled(secondTitle, second)];
        foreach (var tab in _tabs) tab.IsActive = count > 1;
        Open(0);
    }

    public void Open(int number)
    {
        _text.Text = _passages[number];
        foreach (var (i, tab) in _tabs.Index()) tab.LocalScale = i == number ? new(Chosen, Chosen, 1) : Vector3.One;
    }

    static string Titled(string title, string text) => $"<b>{title}</b>\n{text}";
}
