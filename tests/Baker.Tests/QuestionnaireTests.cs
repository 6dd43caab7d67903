using System.Text.Json.Nodes;
using Xunit;

namespace NV.Baker.Tests;

public sealed class QuestionnaireTests : IDisposable
{
    readonly string _folder = Directory.CreateTempSubdirectory("questions").FullName;

    public void Dispose() => Directory.Delete(_folder, true);

    [Fact]
    public void A_table_becomes_the_datasets_that_a_script_reads()
    {
        Write("dataset\tSkillName\tWord\tParts\tSize\tGrade", "1\tSounds\tcat\tc|a|t\t3\t2-3", "\tSounds, Words\tI see __.\t\t",
            "4\tRhymes\that\\nbat\th\t1");
        var questions = Questionnaire.Beside(_folder, typeof(Asked), first: 1);

        Assert.Equal([1, 4], questions.Datasets);
        Assert.Equal([new SchoolGrades(2, 3), null], questions.Datasets.Select(questions.GradesOf));
        Assert.Equal(["Sounds", "Words"], questions.SkillsIn(1));
        Assert.Equal(["Rhymes"], questions.SkillsIn(4));
        Assert.Equal(["cat", "c", "a", "t", "hat\nbat", "h"], questions.Spoken);
        Assert.True(JsonNode.DeepEquals(JsonNode.Parse("""
            { "Datasets": {
              "1": [
                { "Question": { "QuestionNumber": 1, "SkillName": "Sounds", "Word": "cat", "Parts": ["c", "a", "t"], "Size": 3 } },
                { "Question": { "QuestionNumber": 2, "SkillName": "Sounds, Words", "Word": "I see __." } } ],
              "4": [ { "Question": { "QuestionNumber": 1, "SkillName": "Rhymes", "Word": "hat\nbat", "Parts": ["h"], "Size": 1 } } ] } }
            """), JsonNode.Parse(questions.Data)));
    }

    [Theory]
    [InlineData("dataset\tWort", "1\tcat", "Wort")]
    [InlineData("dataset\tSize", "1\tthree", "line 2")]
    public void A_table_that_fits_no_question_says_where(string columns, string row, string told)
    {
        Write(columns, row);
        Assert.Contains(told, Assert.Throws<RecipeException>(() => Questionnaire.Beside(_folder, typeof(Asked), 1)).Message);
    }

    void Write(params string[] lines) => File.WriteAllLines(Path.Combine(_folder, "questions.tsv"), lines);

    public class Asked
    {
        public int QuestionNumber, Size;
        public string SkillName = "", Word = "";
        public string[] Parts = [];
    }
}
