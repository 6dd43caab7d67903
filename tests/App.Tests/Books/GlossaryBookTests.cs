using NV.Activities.letsread;
using NV.Activities.vamosaleer;
using NV.Books;
using NV.Engine;
using Xunit;

namespace NV.App.Tests;

public class GlossaryBookTests
{
    const string Dataset = """
        { "Datasets": { "3": [
          { "Question": { "BookShelf": "Farm", "BookNumber": "12", "QuestionNumber": 4, "GlossaryBaseWord": "run", "GlossaryWordAsAppearsInText": ["Run", "runs"] } },
          { "Question": { "BookNumber": "99", "QuestionNumber": 6, "GlossaryBaseWord": "sit" } },
          { "Question": { "QuestionNumber": 7, "GlossaryBaseWord": "hop", "GlossaryWordAsAppearsInText": ["hop"] } } ],
          "4": [ { "Question": { "BookNumber": "twelve" } } ] } }
        """;

    [Theory, InlineData(true), InlineData(false)]
    public void Lists_go_by_words_and_by_the_forms_that_they_have_in_the_book(bool isEnglish)
    {
        using var fixture = new ActionFixture();
        StateMachine play = new("Gameplay"), reader = new("Book");
        GlossaryBook script = isEnglish ? new LetsRead() : new vamosaleer();
        (script._json, script._gameplayFSM, script._bookFSM) = (new TextAsset { Text = Dataset }, play, reader);
        foreach (var name in (string[])["BookShelf", "BookTitle", "GlossaryInstructionPage"]) play.Text(name);
        foreach (var name in (string[])["TotalQuestions", "BookNumber"]) play.Int(name);
        foreach (var name in (string[])["GlossaryBaseWords", "GlossaryWordAsAppearsInText", "GlossarySyllableDivision",
            "GlossaryPartsOfSpeech",
            "GlossaryWordExplanations", "GlossaryContextSentences", "GlossaryAltTexts", "GlossaryWordAsAppearsInTextPaths",
            .. isEnglish ? (string[])["GlossaryWordAsAppearsInTextToLower"] : []]) play.Declare<string[]>(name, []);
        play.Declare<int[]>("GlossaryIndexLookup", []);
        reader.Text("BoldData");
        fixture.Scene.Add(new("Script") { script, play, reader });

        script.SetupDataset(3);
        Assert.Equal((3, "Farm", 12), (play.Get<int>("TotalQuestions"), play.Get<string>("BookShelf"), play.Get<int>("BookNumber")));
        Assert.Equal(["run", "sit", "hop"], play.Get<string[]>("GlossaryBaseWords")!);
        Assert.Equal(["Run", "runs", "hop"], play.Get<string[]>("GlossaryWordAsAppearsInText")!);
        Assert.Equal([0, 0, 2], play.Get<int[]>("GlossaryIndexLookup")!);
        Assert.Equal(["4_1", "4_2", "7_1"], play.Get<string[]>("GlossaryWordAsAppearsInTextPaths")!
            .Select(path => path.Replace("GlossaryWordAsItAppearsInTextAudio", "")));
        Assert.Equal(["run", "runs", "hop"], BoldWordData.Read(reader.Get<string>("BoldData")!).Select(word => word.Word));
        if (isEnglish) Assert.Equal(["run", "runs", "hop"], play.Get<string[]>("GlossaryWordAsAppearsInTextToLower")!);
        Assert.Equal((1, -1), (script.FormOf("RUNS"), script.FormOf("sit")));
        Assert.Empty(fixture.Log);

        script.SetupDataset(5);
        Assert.Equal((0, 12), (play.Get<int>("TotalQuestions"), play.Get<int>("BookNumber")));
        Assert.Equal(["DatasetData Length is 0"], fixture.Log);
        script.SetupDataset(4);
        Assert.Equal((0, "'twelve' is no number of a book."), (play.Get<int>("BookNumber"), fixture.Log[^1]));
    }
}
