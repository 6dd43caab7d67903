using System.Numerics;
using NV.Activities.CaracteristicasdelTextoPractica;
using NV.Engine;
using NV.Input;
using NV.Player;
using Xunit;

namespace NV.App.Tests;

public sealed class TextbookTests
{
    [Fact]
    public void Words_are_known_by_their_first_place_in_the_glossary()
    {
        using var test = new ActionFixture();
        var book = new StateMachine("Book");
        SceneObject[] words = [new("axis"), new("dough"), new("dough"), new("canal")];
        book.Declare<SceneObject?[]>("GlossaryPageWords", words);
        AudioClip[] said = [Clip("glossaryword1"), Clip("glossaryword2"), Clip("glossarydef2"), Clip("glossaryword4")];
        var explorer = new TextExplorer { _openBookFsm = book, _questionAudio = [.. said] };
        var expert = new TextExpert { _openBookFsm = book, _glossaryWordAudios = [said[0], said[1]], _glossaryWordDefinitions = [said[2]] };
        Assert.Same(said[1], explorer.GetGlossaryWordAudioClip(words[2], l1: false));
        Assert.Same(said[2], explorer.GetGlossaryDefAudioClip(new("dough")));
        Assert.Same(said[3], explorer.GetGlossaryWordAudioClip(words[3], l1: false));
        Assert.Null(explorer.GetGlossaryWordAudioClip(words[3], l1: true));
        Assert.Null(explorer.GetGlossaryWordAudioClip(new("Dough"), l1: false));
        Assert.Same(said[1], expert.GetGlossaryWordAudioClip(words[1], l1: false));
        Assert.Null(expert.GetGlossaryWordAudioClip(words[3], l1: false));
        book.Declare<SceneObject?[]>("CorrectGlossaryWord", []);
        Assert.Null(expert.GetCorrectGlossaryWordDefIndex());

        static AudioClip Clip(string name) => new(name, 1, 1, 1);
    }

    [Theory]
    [InlineData(1, 1.84f, -0.86f, -2.12f)]
    [InlineData(2, 1.84f, -0.42f, 1.84f)]
    [InlineData(7, 9, 9, -2.12f)]
    public void Notes_have_their_places_by_dataset(int dataset, float boldX, float boldY, float pictureX)
    {
        using var test = new ActionFixture();
        SceneObject bold = new("bold") { LocalPosition = new(9, 9, -4) }, picture = new("picture");
        var script = new TextExplorer { _boldWordsStickyNote = bold, _visualAidsStickyNote = picture };
        script.PlaceBoldWordStickyNote(dataset);
        script.PlaceVisualAidStickyNote(dataset);
        Assert.Equal((new Vector3(boldX, boldY, -4), new Vector3(pictureX, -0.42f, -4)), (bold.LocalPosition, picture.LocalPosition));
    }

    [Fact]
    public void Only_the_title_can_be_dropped_on_its_name()
    {
        using var application = new SteppedApplication(BakedContent.Folder);
        Assert.True(application.Open("TextExplorer", 1));
        var play = Scenes.FindAll<StateMachine>().Single(machine => machine.Name == "Gameplay");
        application.Stepped.PlayUntil(() => play.Get<SceneObject?>("SectionTitle") != null && Scenes.FindAll<CorrectAnswer>().Count > 0,
            20);
        var script = Scenes.FindAll<TextExplorer>().Single();
        script.EnableDraggableTitle();
        var (title, zone) = (play.Get<SceneObject?>("SectionTitle")!, script._titleDropBox.Get<DropZone>()!);
        zone.RaiseOnDropOnZone(this, new() { GameObject = play.Get<SceneObject?[]>("Headings")![0] });
        Assert.True(title.Get<Clickable>()!.IsOn);
        zone.RaiseOnDropOnZone(this, new() { GameObject = title });
        Assert.Equal((false, false, "How Seeds Travel"), (title.Get<Clickable>()!.IsOn, title.Get<Dragable>()!.IsOn,
            script._titleText.Text));
    }

    [Fact]
    public void Of_several_right_pages_the_nearest_one_counts()
    {
        using var test = new ActionFixture();
        var play = new StateMachine("Gameplay");
        foreach (var text in (string[])["SkillName", "ReviewTF", "Concept", "QuestionType", "TargetClickable", "Automation/CorrectWord",
            "bookTags"])
            play.Text(text);
        foreach (var number in (string[])["TotalQuestions", "TargetPageNumber", "Automation/CorrectPage", "Automation/CorrectOccurance"])
            play.Int(number);
        foreach (var clip in (string[])["FindTargetL1", "FindTargetL2", "ReminderL1",
            "ReminderL2"]) play.Declare<AudioClip?>("Audio/" + clip);
        play.Declare<string[]>("TargetClickableText", []);
        play.Declare<int[]>("TargetCorrectPages", []);
        play.Bool("FindHotSpot", true);
        SceneObject turner = new("Next_curl"), part = new("hotspot_2") { new CorrectAnswer() };
        var script = new CaracteristicasdelTextoPractica
        {
            _gameplayFSM = play, _bookTags = new() { Text = "tags" },
            _automationBook = new("Book") { turner, new SceneObject("Pages") { new SceneObject("Page_4") { part,
                new SceneObject("hotspot_1") } } },
            _json = new()
            {
                Text = """
                    { "Datasets": { "1": [
                      { "Question": { "Concept": "…", "TargetPageNumber": ["5", "7"], "TargetClickable": "exacto" } },
                      { "Question": { "Concept": "…", "TargetPageNumber": ["5", "many"], "TargetClickable": "photo",
                          "TargetClickableText": ["hotspot_1"] } } ] } }
                    """,
            },
        };
        script.SetupDataset(1);
        script.SetupQuestion(0);
        Assert.Equal((2, 4, 4, "Tabla de contenido", true), (play.Get<int>("TotalQuestions"), play.Get<int>("TargetPageNumber"),
            play.Get<int>("Automation/CorrectPage"), play.Get<string>("Automation/CorrectWord"), play.Get<bool>("FindHotSpot")));
        Assert.Equal([4, 4, 6, 6], new[] { 0, 4, 5, 9 }.Select(script.GetCorrectPage));
        Assert.Null(turner.Get<CorrectAnswer>()); // nobody plays by itself

        script.SetupQuestion(1);
        Assert.Equal([4], play.Get<int[]>("TargetCorrectPages")!);
        Assert.Equal((false, true), (CorrectAnswer.IsRight(part),
            CorrectAnswer.IsRight(CaracteristicasdelTextoPractica.FindMyGameObject(script._automationBook, "hotspot_1"))));
    }
}
