/// <summary>A question at a gate.</summary>
public class VocabDashData
{
    public string Skill = "", Question = "";

    /// <summary>The right word first.</summary>
    public List<string> WordList = [];
}
