/// <summary>A question at a gate.</summary>
public class VocabDashData
{
    /// <summary>The question's place in the data, from 1 on; 0 where that is its turn.</summary>
    public int Number;

    public string Skill = "", Question = "";

    /// <summary>The words to choose from, the right one first.</summary>
    public List<string> WordList = [];
}
