namespace NV.Activities.VocabularioAcademicoIntroduccionG2;

/// <summary>Takes a text apart, of which each line can be an answer.</summary>
public class TextLines : Component
{
    public string[] Of(string text) => text.Split('\n');
}
