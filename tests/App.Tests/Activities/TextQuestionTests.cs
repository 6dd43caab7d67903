using NV.Activities;
using NV.Activities.MapaDelCuentoPracticaG2;
using NV.Activities.ReadAlongComprehension;
using NV.Activities.RelatarUnTextoIntroduccion;
using NV.Activities.RelatarUnTextoPractica;
using NV.Activities.TemaPrincipalPractica;
using NV.Activities.comprensiondelecturag3to5;
using NV.Common;
using NV.Engine;
using NV.Input;
using Xunit;

namespace NV.App.Tests;

/// <summary>What scripts make of questions about texts, also where those are written badly.</summary>
public sealed class TextQuestionTests : IDisposable
{
    readonly ActionFixture _test = new();
    readonly StateMachine _play = new("Gameplay"), _other = new("Other");

    public void Dispose() => _test.Dispose();

    [Fact]
    public void The_page_that_helps_belongs_to_the_question_whatever_its_number()
    {
        var script = Add(new ComprensionDeLecturaG3to5 { _multChoiceNoImage = _other }, """
            { "QuestionNumber": 3, "Bookshelf": "C", "BookNumber": "7", "BookCoverAltText": "A cover", "Question": "x",
                "ReferencePageNumber": "30" }
            """, """
            { "QuestionNumber": 1, "Bookshelf": "A", "Question": "y", "Correct": "a", "Distractor1": "b", "Distractor2": "c",
                "ReferencePageNumber": "10" }
            """, """{ "QuestionNumber": 2, "Question": "z", "ReferencePageNumber": "ten" }""");
        script.SetupDataset(1);
        Assert.Equal((3, "A"), (_play.Get<int>("TotalQuestions"), _play.Get<string>("bookType")));
        Assert.Equal([("x", 30), ("y", 10), ("z", 1)], Enumerable.Range(0, 3).Select(i =>
        {
            script.SetupQuestion(i);
            return (_play.Get<string>("Question")!, _play.Get<int>("pageToShowForIncorrect"));
        }));
        Assert.Contains(_test.Log, line => line.StartsWith("ReferencePageNumber 'ten' not valid.", StringComparison.Ordinal));
        script.SetupQuestion(1);
        Assert.Equal((7, "A cover", "A"), (_play.Get<int>("BookNumber"), _play.Get<string>("BookCoverAltText"),
            _play.Get<string>("Bookshelf")));
        Assert.Equal(["b", "c"], _other.Get<string[]>("distractors")!);
    }

    [Fact]
    public void The_reader_of_the_screen_passes_over_answers_that_can_not_be_chosen()
    {
        var script = Add(new ComprensionDeLecturaG3to5(), "{}");
        var options = _test.Scene.Add(new SceneObject("Options") { Option(true), Option(false) });
        script.SetAccessibilityOnOPtions(options, true);
        Assert.Equal([true, false], options.GetAllBelow<AccessibleButton_3D>().Select(button => button.IsOn));
        script.SetAccessibilityOnOPtions(options, false);
        Assert.DoesNotContain(options.GetAllBelow<AccessibleButton_3D>(), button => button.IsOn);

        static SceneObject Option(bool isOn) => new("Option") { new BoxCollider(1, 1), new Clickable { IsOn = isOn },
            new AccessibleButton_3D() };
    }

    [Theory]
    [InlineData("One. Two three! ", 4, 11, 4)]
    [InlineData("Go home. It rains. Go home.", 8, 9, 18)]
    [InlineData("Only one sentence.", 18, 18, 0)]
    [InlineData("", 1, 1, 0)]
    public void The_last_sentence_is_found_behind_blanks_and_repetitions(string passage, int first, int last, int start)
    {
        var script = Add(new TemaPrincipalPractica(), $$"""{ "Passage": "{{passage}}", "Target": "t" }""");
        script.SetupDataset(1);
        script.SetupQuestion(1);
        Assert.Equal((first, last, start), (_play.Get<int>("Data/FirstSentenceLength"), _play.Get<int>("Data/LastSentenceLength"),
            _play.Get<int>("Data/LastSentenceStart")));
    }

    [Fact]
    public void A_number_that_is_none_stops_nobody()
    {
        var script = Add(new RelatarUnTextoPractica(), """{ "BookNumber": "four", "Question": "x" }""",
            """{ "BookNumber": "4", "Question": "y" }""");
        script.SetupDataset(1);
        script.SetupQuestion(0);
        Assert.Equal((0, "x"), (_play.Get<int>("LUT/BookNumber"), _play.Get<string>("LUT/Question")));
        script.SetupQuestion(1);
        Assert.Equal((4, "y"), (_play.Get<int>("LUT/BookNumber"), _play.Get<string>("LUT/Question")));

        var introduction = new RelatarUnTextoIntroduccion { _gameplayFSM = _other,
            _json = Data("""{ "DatasetType": "?", "SamplePassage": "p" }""") };
        introduction.SetupDataset(1);
        Assert.Equal((0, "p"), (_other.Get<int>("datasetType"), _other.Get<string>("passageText")));
    }

    [Theory]
    [InlineData("Personajes", "yes", "Personajes"), InlineData("Personajes", "no", "Personaje"), InlineData("Lugar", "no", "Lugar")]
    public void The_map_of_a_story_says_whether_it_is_about_several(string box, string areSeveral, string shown)
    {
        var script = Add(new MapaDelCuentoPracticaG2(),
            $$"""{ "Boxes": "{{box}}", "PluralCharacters": "{{areSeveral}}", "Question": "?" }""");
        script.SetupDataset(1);
        script.SetupQuestion(1);
        Assert.Equal(shown, script.Part);
    }

    [Fact]
    public void Words_that_help_are_marked_whole_and_the_gap_stays()
    {
        var sentence = new ShownSentence { _word = new("Vimos …. No puede ver ni leer."), _gap = new("Gap") { new BoxCollider(1, 1) }, _room = "nn" };
        _test.Scene.Add(new SceneObject("Sentence") { sentence, sentence._word, sentence._gap });
        sentence.Begin();
        sentence.Point(["ver", "leer", ""]);
        Assert.Contains("No puede <mark=#FFDF7E padding=\"3,3,2,2\">ver</mark> ni <mark", sentence.Word, StringComparison.Ordinal);
        sentence.Fill("un león", "#FFFFFF");
        Assert.Matches("^Vimos <mark=#FFFFFF[^>]*>\u00A0un león</mark>\\. .*ver</mark>", sentence.Word);
    }

    sealed class ShownSentence : GappedSentence
    {
        public void Begin() => OnShown();
    }

    [Theory]
    [InlineData("one two three four", 3, 7, 4)]
    [InlineData("one two", 8, 10, 3)]
    [InlineData("one  two", 1, 4, 3)]
    public void A_line_of_a_song_lasts_until_the_next_one_begins(string line, int start, int end, float seconds)
    {
        TextAsset cues = new() { Text = $$"""{ "cues": [{{string.Join(',', Enumerable.Range(0, 10).Select(i => $$"""{ "Time": {{i}} }"""))}}] }""" };
        new MapaDelCuentoPracticaG2().GetLyricInfo(line, start, cues, _other);
        Assert.Equal((end, seconds), (_other.Get<int>("CurrentLyricCuePointEndIndex"), _other.Get<float>("CurrentLyricScreenTime")));
    }

    [Fact]
    public void Stones_know_the_words_that_help_and_a_blank_at_the_start_wants_capitals()
    {
        AudioClip one = new("one", 10, 1, 10), several = new("several", 10, 1, 10);
        var script = new UnderstandingContext { _fsm = _play, _singularWrong = one, _pluralWrong = several,
            _json = new() { Text = """
            { "Datasets": [ { "QuestionData": [
              { "Sentence": "___ is a big planet.", "Context": ["a", "b"], "Words": ["jupiter", "mars", "venus"],
              "Clues": [["x"], ["y", "z"]] }, { "Sentence": "It _ big.", "Words": ["is"],
              "Context": ["She yawns. A dog’s hat is too small for two hot dogs, or for a dog."],
              "Clues": [["yawn", "dog", "hot dog", "cat"]] } ] } ] }
            """ } };
        _test.Scene.Add(new SceneObject("Script") { script, _play });
        script.ParseJSON(0);
        script.SetupQuestion(0);
        Assert.Equal(("________ is a big planet.", "Jupiter", "Venus", "… is a big planet."), (_play.Get<string>("Data/Sentence 1"),
            _play.Get<string>("Data/Option 1"), _play.Get<string>("Data/Option 3"), script.GappedSentence));
        Assert.Equal((one, several), (_play.Get<AudioClip>("Data/Clue 1 Wrong Audio"), _play.Get<AudioClip>("Data/Clue 2 Wrong Audio")));
        script.SetupQuestion(1); // the last question's words don't stay
        Assert.Equal(("is", ""), (_play.Get<string>("Data/Option 1"), _play.Get<string>("Data/Option 2")));
        var clues = _play.Get<string[]>("Data/Clue 1")!;
        Assert.Equal(["yawn", "dog", "hot dog", "cat"], clues);
        Assert.Equal(["yawns", "dog’s", "dog", "hot dogs", "cat"], script.WordsToTap(_play.Get<string>("Data/Sentence 2")!, clues));
    }

    [Fact]
    public void A_word_fills_its_blank_and_a_sentence_without_one_stays()
    {
        var script = Add(new ReadAlongComprehension(), """{ "Question": "The cat sat on the ___.", "Answer": "mat", "QuestionType": "a" }""",
            """{ "Question": "No blank.", "Answer": "mat", "QuestionType": "A" }""");
        script.Setup(1);
        script.SetupQuestion(0);
        Assert.Equal(("The cat sat on the <u><b>mat</b></u>.", "The cat sat on the Blank.", false),
            (_play.Get<string>("questionCompleteText"), _play.Get<string>("screenreaderQuestionText"), _play.Get<bool>("questionTypeA")));
        script.SetupQuestion(1);
        script.SetupQuestion(2);
        Assert.Equal(("No blank.", true), (_play.Get<string>("questionCompleteText"), _play.Get<bool>("questionTypeA")));
        Assert.Contains("Unknown question number 2", _test.Log);
    }

    T Add<T>(T script, params string[] questions) where T : DatasetScript
    {
        (script._gameplayFSM, script._json) = (_play, Data(questions));
        _test.Scene.Add(new SceneObject("Script") { script, _play, _other });
        return script;
    }

    static TextAsset Data(params string[] questions) =>
        new() { Text = $$"""{ "Datasets": { "1": [{{string.Join(',', questions.Select(question => $$"""{ "Question": {{question}} }"""))}}] } }""" };
}
