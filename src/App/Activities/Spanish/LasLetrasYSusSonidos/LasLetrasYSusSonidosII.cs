/// <summary>Lets labels read the tags of their texts again.</summary>
public class LasLetrasYSusSonidosII : Component
{
    public List<SmartText> texts = [];

    public void SetSmartText()
    {
        foreach (var text in texts) text.SetText(text.Text, true);
    }
}
