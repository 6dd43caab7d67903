using NV.Activities.DecodableBooks;
using NV.Common;
using NV.Engine;
using NV.Input;
using NV.Managers;
using NV.Network.Cloud.Session;
using NV.Player;
using NV.Recording;
using NVEAutomation;
using Xunit;
using Mode = NV.Activities.DecodableBooks.DecodableBook.BookMode;

namespace NV.App.Tests;

/// <summary>The books as children get them; the test takes the place of their machine.</summary>
public sealed class PageBookTests : IDisposable
{
    readonly SteppedApplication _application = new(BakedContent.Folder);
    readonly List<string> _said = [];

    public void Dispose() => _application.Dispose();

    [Fact]
    public void Pages_turn_one_at_a_time_within_the_book()
    {
        var book = Open(1, "read");
        book.TurnToPage(99, true);
        book.TurnToPage(3, true); // while it turns
        Play(1.1);
        Assert.Equal((10, true, false), (book.CurrentPageNumber, book.IsLastPage, book.NextPageCurl.Object.IsActive));
        Assert.Equal("10/10", book._pageNumber.Text);
        Assert.False(book.CompletedCurrentPage);

        book.TurnToPage(-5, true);
        Play(1.1);
        Assert.Equal((0, true), (book.CurrentPageNumber, book.CompletedCurrentPage));
        Assert.Equal((true, false), (book.NextPageCurl.Object.IsActive, book.PreviousPageCurl.Object.IsActive));
        Assert.Equal(["TitlePage"], book.Object.GetAllBelow<DecodablePage>().Select(page => page.Object.Name));

        book.SetHighestCompletedPage(-7);
        Assert.False(book.CompletedCurrentPage);
    }

    [Fact]
    public void Swipes_and_arrow_keys_turn_what_a_corner_would_turn()
    {
        var book = Open(1, "read", keepsMachine: true);
        var machine = book.Get<StateMachine>()!;
        Press(Key.RightArrow); // the title is being read
        Assert.True(_application.Stepped.PlayUntil(() => machine.ActiveStateName == "Wait", 15));
        Assert.Equal(0, book.CurrentPageNumber);
        Press(Key.RightArrow);
        Press(Key.RightArrow); // while it turns
        Play(1.2);
        Assert.Equal(1, book.CurrentPageNumber);
        Swipe(book.GetFirstTextBoxOnPage(), -150);
        Assert.Equal(2, book.CurrentPageNumber);
        Swipe(book.CurrentPage._bgImage.Object, 150);
        Assert.Equal(1, book.CurrentPageNumber);

        Focus.Set(book.NextPageCurl.Object);
        foreach (var key in (Key[])[Key.Return, Key.Return, Key.RightArrow]) // the corner comes back with the focus
        {
            Press(key);
            Play(1.2);
        }
        Assert.Equal(4, book.CurrentPageNumber);

        void Press(Key key)
        {
            PointerInput.ReportKey(key, true, default, false);
            PointerInput.ReportKey(key, false, default, false);
            Play(0.1);
        }

        void Swipe(SceneObject from, float way)
        {
            var place = SyntheticPointer.PlaceOf(from);
            SyntheticPointer.Press(place);
            SyntheticPointer.Move(place + new System.Numerics.Vector2(way / 2, 0));
            SyntheticPointer.Move(place + new System.Numerics.Vector2(way, 0));
            SyntheticPointer.Release();
            Play(1.2);
        }
    }

    [Fact]
    public void A_page_is_read_anew_after_its_reading_was_broken_off()
    {
        var book = Open(1, "listentostory");
        Turn(book, 1); // its one line is also the last
        for (var time = 0; time < 2; time++)
        {
            var reading = book.Start(book.ReadPage());
            Play(0.8);
            Assert.Contains("<mark", book.GetFirstTextBox().HtmlEncodedText);
            if (time == 0) book.Start(book.InterruptReadPage());
            else Assert.True(_application.Stepped.PlayUntil(() => reading.IsDone, 5));
            Play(0.1);
            Assert.True(reading.IsDone);
            Assert.False(AudioManager.Instance!.AudioPlaying);
            Assert.DoesNotContain("<mark", book.GetFirstTextBox().HtmlEncodedText);
            Assert.Null(book.GetFirstTextBoxOnPage().Get<CuePointHighlighter>());
        }
        Assert.Equal(["page1_box1_line1", "page1_box1_line1"], _said);

        var left = book.Start(book.ReadPage());
        Play(0.3);
        Turn(book, 2);
        var next = book.Start(book.ReadPage());
        Play(0.3);
        Assert.Equal((true, false, "page2_box1_line1"), (left.IsDone, next.IsDone, _said[^1]));
    }

    [Fact]
    public void A_clicked_word_stays_lit_until_its_last_clip_has_ended()
    {
        var book = Open(3, "read");
        Turn(book, 2);
        var text = book.GetFirstTextBox();
        Click("log", 0);
        Play(0.2);
        Click("log", 0);
        Play(0.4);
        Assert.Contains(">log</mark>", text.HtmlEncodedText);
        Click("Tom", 0);
        Click("!", 0);
        Play(0.2);
        Assert.Contains(">Tom</mark>", text.HtmlEncodedText);
        Play(2);
        Assert.DoesNotContain("<mark", text.HtmlEncodedText);
        Assert.Equal(["log", "log", "tom"], _said);
        book.TurnToPage(3, true);
        Play(0.3);
        text.OnAccessiblityClick(new() { Word = "log" }); // the page is on its way
        Play(1);
        Assert.Equal(3, _said.Count);
        Assert.DoesNotContain("<mark", text.HtmlEncodedText);

        void Click(string word, int occurrence) => book.WordClicked(text, 0, word, occurrence, null);
    }

    [Fact]
    public void What_to_do_with_a_book_is_said_after_its_title_and_both_can_be_heard_again()
    {
        var machine = Open(1, "read", keepsMachine: true).Get<StateMachine>()!;
        AudioManager.Instance!.ClipPlayed += (_, e) => _said.Add(e.ClipToPlay!.Name);
        Assert.True(_application.Stepped.PlayUntil(() => machine.ActiveStateName == "Wait", 15));
        Play(70); // nobody does anything
        Assert.True(_said.Count > 1);
        Assert.DoesNotContain(DecodableBook.Title, _said[1..]);
        SyntheticPointer.Click(Scenes.Find<DecodableBook>()!._titlePageTitle.Object);
        Play(0.5);
        Assert.Contains(DecodableBook.Title, _said[1..]);
    }

    [Fact]
    public void A_card_says_nothing_of_the_word_before_it_and_gives_the_next_button_back()
    {
        var book = Open(1005, "read");
        var next = NavBarManager.Instance!.nextButton!;
        var card = book._glossaryManager;
        next.Enabled = true;
        Turn(book, 3);
        book.WordClicked(book.GetFirstTextBox(), 0, "row", 1, null); // it has an example, "moose" a picture
        Play(0.5);
        Assert.Equal((true, false, false), (card.IsActive, next.IsOn, book.NextPageCurl.IsOn));
        _said.Clear();
        book.Start(book.ReadGlossaryEntry(0, "moose"));
        Play(12);
        Assert.Equal(["moose_glossary_word", "booster_noun", "moose_glossary_definition"], _said);
        _said.Clear();
        // as if one were a form of the other
        card.Setup(book, new() { Word = "moose", Display = "row", FileName = "row", PartOfSpeech = (int)Glossary.WordType.Verb });
        Play(4);
        Assert.Equal(["moose_glossary_word", "comes-from", "row_glossary_word", "booster_verb"], _said.Take(4));
        card.CloseGlossary();
        Assert.Equal((false, true, true), (card.IsActive, next.IsOn, book.NextPageCurl.IsOn));
    }

    [Fact]
    public void A_card_interrupts_the_reading_of_the_page_and_can_be_translated()
    {
        SessionData.Instance.SupportLanguage = Language.Spanish;
        var book = Open(1005, "listentostory");
        Turn(book, 5);
        var reading = book.Start(book.ReadPage());
        Play(0.5);
        book.WordClicked(book.GetFirstTextBox(), 0, "moose", 0, null);
        Play(0.5);
        Assert.False(reading.IsDone);
        Assert.Equal(["page5_box1_line1", "moose_glossary_word"], _said);
        Assert.True(book._glossaryManager._translateButton.IsOn);
        book._glossaryManager.UnhilightAll();
        book._glossaryManager.Start(book._glossaryManager.Translate());
        Play(0.2);
        Assert.Equal("moose_glossary_translation", _said[^1]);
        GlobalEventManager.Instance!.InvokeNavigateBack();
        Play(0.5);
        Assert.False(book._glossaryManager.IsActive);
        Assert.Equal("page5_box1_line1", _said[^1]); // is read anew
    }

    [Fact]
    public void The_first_card_of_all_is_read_to_its_end()
    {
        var book = Open(1001, "read");
        Turn(book, 4);
        Tap("rude");
        Assert.False(Clickable.InputDisabled);
        book._glossaryManager.CloseGlossary();
        Turn(book, 1);
        Tap("entrance");
        Assert.True(Clickable.InputDisabled);
        Assert.True(_application.Stepped.PlayUntil(() => !Clickable.InputDisabled, 20));
        Assert.Equal("entrance_glossary_definition", _said[^1]);

        void Tap(string word)
        {
            book.WordClicked(book.GetFirstTextBox(), 0, word, 0, null);
            Play(0.5);
            Assert.True(book._glossaryManager.IsActive);
        }
    }

    [Fact]
    public void Whoever_goes_away_from_an_open_card_hears_that_again_and_is_asked_for()
    {
        var book = Open(1005, "read");
        Turn(book, 3);
        var audio = AudioManager.Instance!;
        List<AudioClip> help = [AudioFixture.Clip("turn the page")]; // which can't be done now
        audio.TimeoutAudio = help;
        book.WordClicked(book.GetFirstTextBox(), 0, "row", 1, null);
        Play(15);
        _said.Clear();
        Assert.True(_application.Stepped.PlayUntil(() => NavBarManager.Instance!.TimeoutScreen.IsOpen, 400));
        Assert.Equal(["row_glossary_word", "row_glossary_definition"], _said.Distinct());
        book._glossaryManager.CloseGlossary();
        Assert.Same(help, audio.TimeoutAudio);
    }

    [Fact]
    public void A_word_is_found_once_and_only_after_it_was_asked_for()
    {
        var book = Open(3, "findword", keepsMachine: true);
        var machine = book.Get<StateMachine>()!;
        Assert.True(_application.Stepped.PlayUntil(() => book.CurrentPageNumber == 1, 10));
        Find("log"); // a guess
        Assert.True(_application.Stepped.PlayUntil(() => machine.ActiveStateName == "Find", 10));
        Find("."); // beside a word
        Find("Tom");
        Assert.Equal(("Help", 1), (machine.ActiveStateName, machine.Get<int>("Attempts")));
        Assert.True(_application.Stepped.PlayUntil(() => machine.ActiveStateName == "Find", 15));
        Find("Log");
        Find("log");
        Assert.Equal(("Found", "log_sight"), (machine.ActiveStateName, machine.Get<string>("FindWord_word")));
        Assert.True(_application.Stepped.PlayUntil(() => book.CurrentPageNumber == 2, 10));
        Assert.Equal(("question_mark_punctuation", "Im_sight", "ice_cream_sight"),
            (book.SkillNameLookup("?"), book.SkillNameLookup("i'm"), book.SkillNameLookup("ice cream")));

        void Find(string word) => book.WordClicked(book.GetFirstTextBox(), 0, word, 0, null);
    }

    [Theory]
    [InlineData(3, Language.Spanish, "dbs_5_word.own log")]
    [InlineData(3, Language.Arabic, "dbs_5_word log")]
    [InlineData(1002, Language.Spanish, "findword_prompt.own lime_glossary_definition dbs_113.own")]
    [InlineData(1002, Language.Arabic, "lime_findword_prompt dbs_113")]
    public void The_hunt_tells_what_to_do_in_the_own_language_if_there_is_help_in_that(int dataset, Language own, string said)
    {
        SessionData.Instance.SupportLanguage = own;
        var machine = Open(dataset, "findword", keepsMachine: true).Get<StateMachine>()!;
        Assert.True(_application.Stepped.PlayUntil(() => machine.ActiveStateName == "Find", 15));
        Assert.Equal(said, string.Join(' ', AudioManager.Instance!.TimeoutAudio!.Select(clip => clip.Name)));
    }

    [Theory, InlineData(Language.Spanish, "ahora-lee-tú-el-libro"), InlineData(Language.Arabic, "read-the-book-by-yourself")]
    public void Who_waits_on_a_page_is_helped_in_no_language_but_the_own_or_the_taught(Language own, string said)
    {
        SessionData.Instance.SupportLanguage = own;
        var book = Open(1, "read", keepsMachine: true);
        Assert.True(_application.Stepped.PlayUntil(() => book.Get<StateMachine>()!.ActiveStateName == "Wait", 30));
        SyntheticPointer.Click(book.NextPageCurl.Object);
        Assert.True(_application.Stepped.PlayUntil(() => AudioManager.Instance!.TimeoutAudio is [var help, ..]
            && help.Name.StartsWith(said, StringComparison.Ordinal) && book.CurrentPageNumber == 1, 10));
    }

    /// <summary>As long as they are looked for: each of them may be next.</summary>
    [Fact]
    public void Several_words_are_found_as_one()
    {
        var book = Open(3, "findword", keepsMachine: true);
        var machine = book.Get<StateMachine>()!;
        book.Steps[1].Word!.Target = new() { Word = "no log", Box = 1, Instance = 1 };
        (book.Steps[2].Word!.Target, book.Steps[2].Word!.Page) = (new() { Word = "no", Box = 1, Instance = 1 }, 2);
        Await("Find");
        book.WordClicked(book.GetFirstTextBox(), 0, book.Steps[0].Word!.Target.Word, 0, null);
        Assert.Equal("Help", Tap("log", 0)); // by itself
        Assert.Equal("Found", Tap("log", 1));
        var record = TrackingManager.Instance!.GetScoreDataByID(machine.Get<string>("FindWord_word")!)!;
        Assert.Equal("no log", Assert.Single(record.Targets));
        Assert.Equal(["The", "fog", "got", "to", "the", "log", "I", "see", "Tom", "sobs"], record.Distractors);
        Assert.Equal("Found", Tap("no", 0));

        void Await(string state) => Assert.True(_application.Stepped.PlayUntil(() => machine.ActiveStateName == state, 15));

        string Tap(string word, int occurrence)
        {
            Await("Find");
            var place = book.GetFirstTextBox().WordRect(word, occurrence).Center;
            SyntheticPointer.Click(SyntheticPointer.PlaceOf(new System.Numerics.Vector3(place, 0)));
            Play(0.1);
            return machine.ActiveStateName!;
        }
    }

    [Fact]
    public void A_word_is_found_under_the_name_that_its_page_gives_it()
    {
        var book = Open(3, "findword", keepsMachine: true);
        var machine = book.Get<StateMachine>()!;
        var page = book.Object.GetAllBelow<DecodablePage>(true).Single(page => page.Object.Name == "page2");
        var text = page.TextBoxes[0].BoxSmartText;
        text.Text = text.Text.Replace("fog", "<link=\"fog\">fog’s</link>", StringComparison.Ordinal);
        page.Init(book, [new(page, text, [])]);
        Await("Find");
        book.WordClicked(book.GetFirstTextBox(), 0, book.Steps[0].Word!.Target.Word, 0, null);
        Await("Find");
        SyntheticPointer.Click(SyntheticPointer.PlaceOf(new System.Numerics.Vector3(text.WordRect("fog’s", 0).Center, 0)));
        Assert.Equal("Found", machine.ActiveStateName);

        void Await(string state) => Assert.True(_application.Stepped.PlayUntil(() => machine.ActiveStateName == state, 15));
    }

    /// <summary>No file can be called "can't".</summary>
    [Fact]
    public void A_clue_lights_up_the_word_as_it_is_written()
    {
        var book = Open(3, "findword");
        book._miniGlossary.Setup(book, "log", "can't", new());
        Assert.True(_application.Stepped.PlayUntil(() => book._miniGlossary._text.HtmlEncodedText.Contains(">can't</mark>"), 5));
    }

    [Fact]
    public void Whoever_taps_a_plain_word_hears_that_a_bold_one_is_meant()
    {
        var book = Open(1002, "findword", keepsMachine: true);
        var machine = book.Get<StateMachine>()!;
        Assert.True(_application.Stepped.PlayUntil(() => machine.ActiveStateName == "Find", 15));
        AudioManager.Instance!.ClipPlayed += (_, e) => _said.Add(e.ClipToPlay!.Name);
        book.WordClicked(book.GetFirstTextBox(), 0, "was", 0, null);
        Play(0.5);
        Assert.Equal(("Find", "dbs_113"), (machine.ActiveStateName, Assert.Single(_said)));
    }

    /// <summary>Neither has this word a card, nor are there bold ones to choose from.</summary>
    [Fact]
    public void A_word_without_help_can_be_looked_for_again()
    {
        var book = Open(1002, "findword", keepsMachine: true);
        var machine = book.Get<StateMachine>()!;
        var task = book.Steps[0].Word!;
        (task.Target.Word, task.Distractors) = ("was", []);
        Assert.True(_application.Stepped.PlayUntil(() => machine.ActiveStateName == "Find", 15));
        foreach (var attempts in (int[])[1, 2])
        {
            book.WordClicked(book.GetFirstTextBox(), 0, "the", 0, null);
            Assert.Equal(("Find", attempts), (machine.ActiveStateName, machine.Get<int>("Attempts")));
        }
    }

    [Fact]
    public void Pictures_on_the_open_page_say_their_word()
    {
        Assert.True(_application.Open("ListenToTheFarm"));
        var book = Scenes.Find<ListenToAStory>()!;
        Hear(book);
        Turn(book, 1);
        var spots = book.CurrentPage.HotSpots;
        Assert.Equal(["cow-spot", "pig-spot", "horse-spot"], spots.Select(spot => spot.Name));
        Assert.All(spots, spot => Assert.True(spot.IsActiveInScene && spot.Get<Sprite>()!.Extent.Width > 0.5f));
        SyntheticPointer.Click(SyntheticPointer.PlaceOf(spots[1]));
        Play(0.2);
        Assert.Equal(["pig"], _said);
        Assert.Contains(">pig</mark>", book.GetFirstTextBox().HtmlEncodedText);
        Play(2);
        Assert.DoesNotContain("<mark", book.GetFirstTextBox().HtmlEncodedText);
        Turn(book, 2);
        Assert.All(spots, spot => Assert.False(spot.IsActive));
    }

    [Fact]
    public void Nobody_waits_for_a_book_that_cannot_be_read()
    {
        Assert.True(_application.Open("ListenToTheFarm"));
        var book = Scenes.Find<ListenToAStory>()!;
        var failures = new List<string>();
        Diagnostics.Instance!.HardFailed += (_, e) => failures.Add(e.Value);
        (book._loading.IsDone, book._json) = (false, new TextAsset { Text = """{ "Pages": [ """ });
        book.Start(book.Setup());
        Play(0.5);
        Assert.True(book._loading.IsDone);
        Assert.Contains("can't be read", Assert.Single(failures));
        Assert.False(book.Get<StateMachine>()!.IsOn); // or it would go on to the end, and report that
    }

    /// <param name="steps">How many there are in the book's first, middle and last part, and in all of it.</param>
    [Theory]
    [InlineData(1, "read", 5, 3, 4, 10)]
    [InlineData(1, "findword", 5, 3, 4, 10)]
    [InlineData(1, "record", 5, 3, 4, 10)]
    [InlineData(1005, "listentostory", 7, 3, 4, 12)]
    [InlineData(1005, "findword", 2, 3, 1, 3)] // the middle explains no word
    [InlineData(1005, "record", 5, 3, 4, 5)]
    public void Each_part_of_a_book_has_an_end_in_each_mode(int dataset, string mode, params int[] steps)
    {
        AutomationManager.Instance!.Options.InitialChoiceMode = AutomationManager.Mode.CorrectOnly;
        var isComplete = false;
        GlobalEventManager.Instance!.ActivityComplete += (_, _) => isComplete = true;
        foreach (var (segment, expected) in new[] { "Pre", "Mid", "End", "Full" }.Zip(steps))
        {
            AutomationManager.Instance.IsOn = isComplete = false;
            Assert.True(_application.Open("DecodableBooks", dataset, new() { ["Mode"] = mode, ["Segment"] = segment }));
            var book = Scenes.Find<DecodableBook>()!;
            AutomationManager.Instance.IsOn = true;
            Assert.True(_application.Stepped.PlayUntil(() => isComplete, 400), $"{segment}: {book.Get<StateMachine>()!.Describe()}");
            Assert.Equal((segment, expected, expected), (segment, book.NumberOfSteps,
                ProgressManager.Instance!.ProgressElements.Count(coin => coin.State == ProgressState.Correct)));
        }
    }

    [Fact]
    public void Words_are_silent_while_the_student_reads_aloud()
    {
        var book = Open(1, "record");
        Turn(book, 1);
        book.Start(RecordingManager.Instance!.StartRecording("mine"));
        Tap();
        Assert.Empty(_said);
        RecordingManager.Instance.StopRecording(null, true);
        Tap();
        Assert.Single(_said);

        void Tap()
        {
            book.WordClicked(book.GetFirstTextBox(), 0, book.GetFirstTextBox().Text.Split(' ')[0], 0, null);
            Play(0.3);
        }
    }

    [Fact]
    public void A_book_that_another_activity_has_chosen_has_its_own_cover()
    {
        Assert.NotEqual(Title(1, 1), Title(3, 3));
        Assert.Equal(Title(3, 3), Title(1, 3));

        float Title(int dataset, int book)
        {
            Assert.True(_application.Open("DecodableBooks", dataset, new() { ["uwirDataset"] = $"{book}" }));
            var cover = Scenes.Find<DecodableBook>()!;
            Assert.True(_application.Stepped.PlayUntil(() => cover._loading.IsDone, 5));
            return cover._titlePageTitle.Get<PlayAudioOnClick>()!.AudioClip!.Length;
        }
    }

    [Theory]
    [InlineData(Mode.Read, 12, Language.English, "global_common global_ds.12 readonyourown_common readonyourown_ds.12 record_ds.12")]
    [InlineData(Mode.Listen, 1005, Language.Spanish, "global_common global_ds.1005 readonyourown_common readonyourown_ds.1005 glossary_ds.1005 glossary_common_lang.spanish glossary_ds_lang.spanish_1005 passageaudio_ds.1005 record_ds.1005")]
    [InlineData(Mode.FindWord, 1005, Language.English, "global_common global_ds.1005 readonyourown_common readonyourown_ds.1005 glossary_ds.1005 findaword_common findaword_ds.1005")]
    public void What_a_student_does_with_a_book_decides_what_is_loaded(Mode mode, int dataset, Language support, string bundles) =>
        Assert.Equal(bundles.Split(' ').Select(bundle => "books/books_" + bundle), DecodableBook.BundlesFor(mode, dataset, support));

    DecodableBook Open(int dataset, string mode, bool keepsMachine = false)
    {
        Assert.True(_application.Open("DecodableBooks", dataset, new() { ["Mode"] = mode }));
        var book = Scenes.Find<DecodableBook>()!;
        if (!keepsMachine) Hear(book);
        return book;
    }

    /// <summary>What the test lets it say.</summary>
    void Hear(DecodableBookBase book)
    {
        book.Get<StateMachine>()!.IsOn = false;
        AudioManager.Instance!.StopAll();
        Play(0.1);
        AudioManager.Instance.ClipPlayed += (_, e) => _said.Add(e.ClipToPlay!.Name);
    }

    void Turn(DecodableBookBase book, int page)
    {
        book.TurnToPage(page, true);
        Play(1.1);
        Assert.Equal(page, book.CurrentPageNumber);
    }

    void Play(double seconds) => _application.Stepped.Play(seconds);
}
