using System.Numerics;
using NV.Actions.VorA;
using NV.Books;
using NV.Common;
using NV.Engine;
using NV.Input;
using NV.Managers;
using NVEAutomation;
using Xunit;
using static NV.App.Tests.BookFixture;

namespace NV.App.Tests;

public class BuiltBookTests
{
    const string Double = "\"DoubleSided\": true,";

    static readonly string[] _six = ["Cover", "One", "Two", "Three", "Four", "Five"];

    /// <summary>Which pages there are, which are open, and the printed numbers with their places.</summary>
    [Theory]
    [InlineData("", 4, 4, "0@0", "1@8 2@8 3@8")]
    [InlineData("\"SkipCover\": true,", 2, 2, "0@0", "0@8 1@8")]
    [InlineData(Double, 3, 4, "0@-4 1@0", "1@0.5 2@4")]
    [InlineData(Double, 4, 6, "0@-4 1@0", "1@0.5 2@4 3@0.5 4@4")]
    [InlineData(Double + "\"SkipCover\": true,", 2, 2, "0@-4 1@0", "1@4 2@0.5")]
    [InlineData(Double + "\"SkipCover\": true,", 3, 4, "0@-4 1@0", "1@4 2@0.5 3@4 4@0.5")]
    public void Pages_lie_as_the_kind_of_book_asks(string settings, int pages, int expected, string open, string numbers)
    {
        using var fixture = new BookFixture();
        Assert.True(fixture.Build(Document(settings, _six[..pages])));
        Assert.Equal((expected, open), (fixture.Book.NumPages, fixture.Shown));
        Assert.Equal(numbers, string.Join(' ', fixture.Book.GetPages().SelectMany(page => page.Children)
            .Where(thing => thing.Name.StartsWith("page#")).Select(thing =>
                FormattableString.Invariant($"{thing.Get<SmartText>()!.Text}@{thing.LocalPosition.X}"))));
    }

    [Fact]
    public void Elements_keep_to_the_document_and_what_is_none_is_left_out()
    {
        using var fixture = new BookFixture();
        var seen = new List<int>();
        fixture.Book.OnItemCreation += (_, item) => seen.Add(item.Index);
        Assert.True(fixture.Build(Document("", """
            [{ "Type": "Text", "Text": "\n\na", "Scale": { "X": 2, "Y": 2 }, "Bounds": { "X": 5 }, "FontSize": 4, "Align": "bottomright" },
             { "Type": "image", "ImageName": "x" }, { "Type": "Text", "Text": "b", "Scale": { "X": 2, "Y": 2, "Z": 1 }, "Color": "#FF0000" }]
            """)));
        var texts = fixture.Book.GetPage(0).TextBoxes;
        Assert.Equal([1, 2], seen);
        Assert.Equal([Vector3.One, new(2, 2, 1)], texts.Select(text => text.Object.LocalScale));
        Assert.Equal(["\n\na", "b"], texts.Select(text => text.Text));
        Assert.Equal((new(5, 6), TextAlignment.BottomRight), (texts[0].TextComponent.BoxSize, texts[0].Alignment));
        Assert.Equal(Color.Red, texts[1].FontColor);
        Assert.Contains("Unknown element type: image", fixture.Log);
    }

    /// <summary>Machines ask a book for its parts, and mark words in it: also twice.</summary>
    [Fact]
    public void Machines_look_into_a_book_and_mark_its_words()
    {
        using var fixture = new BookFixture();
        Assert.True(fixture.Build(Document("", "One cat", "Two cats and a cat", "Three")));
        SceneObject book = fixture.Book.Object;
        Var<int> count = new(0);
        Var<string[]> texts = new([]);
        Var<SceneObject?[]> pages = new([]);
        Var<SceneObject?> page = new(null), box = new(null);
        Var<bool> isFirst = new(false), isDouble = new(true);
        Var<float> least = new(0), most = new(0);
        Visit(new NV.Actions.VorA.GetNumberOfPages { BookGameobject = book, NumberOfPages = count },
            new RecordingTime { BookGameObject = book, PageNumber = 1, MinTime = least, MaxTime = most },
            new SetAllPageFontSizes { BookGameobject = book, NewFontSize = 2.5f });
        Assert.Equal((fixture.Book.NumPages, 1.5f, 11f, 2.5f),
            (count.Value, least.Value, most.Value, fixture.Book.GetPage(2).TextBoxes[0].FontSize));
        Visit(new BookPageCount { BookGameobject = book, PageCountToSet = count },
            new GetBookPages { BookGameobject = book, PageArray = pages },
            new GetBookPagesText { BookGameobject = book, BookText = texts },
            new BooksIsDoubleSided { BookGameobject = book, IsDoubleSided = isDouble },
            new GetBookPage { BookGameobject = book, PageNumber = 1, PageGameObject = page },
            new GetBookTextBoxOnPage { BookGameobject = book, PageNumber = 1, TextBox = box },
            new BookIsOnFirstPage { BookGameobject = book, IsOnFirstPage = isFirst, EventToCall = null });
        Assert.Equal((fixture.Book.NumPages, true, false), (count.Value, isFirst.Value, isDouble.Value));
        Assert.Same(pages.Value[1], page.Value);
        Assert.Contains("Two cats and a cat", texts.Value);
        var text = box.Value!.Get<SmartText>()!;
        Assert.True(text.Object.IsBelow(page.Value!));

        Visit(new BoldWordOnPage { BookGameobject = book, PageNumber = 1, Word = "cat", Occurrence = 0 });
        Assert.Equal("Two cats and a <b>cat</b>", text.HtmlEncodedText);
        Visit(new UnBoldPage { BookGameobject = book, PageNumber = 1 });
        Assert.Equal("Two cats and a cat", text.HtmlEncodedText);
        Visit(new HighlightBox { BookGameobject = book, PageNumber = 1, Word = "CAT" });
        var mark = Assert.Single(text.Object.Children);
        Assert.True(mark.IsActive);
        Visit(new HighlightBoxOff { BookGameobject = book, PageNumber = 1 });
        Assert.False(mark is { IsDestroyed: false, IsActive: true });
        Visit(new BoldWordOnPage { BookGameobject = book, PageNumber = 1, Word = "cat", Occurrence = 0 });
        Visit(new BookAddLinkTags { BookGameObject = book,
            LinkStringJson = """{ "LinkStringsDatas": [{ "Page": 1, "Occurrence": -1, "Text": "Two", "Tag": "2" }] }""" });
        Assert.Equal("<link=\"2\">Two</link> cats and a <b>cat</b>", text.HtmlEncodedText);
        Visit(new HighlightWordsOnPage { BookGameobject = book, PageNumber = 1, Words = new(["cats", "a"]), Occurrences = new([0, 0]) });
        Assert.Equal(2, text.HtmlEncodedText.Split("</color>").Length - 1);
        Visit(new HighlightWordOnPage { BookGameobject = book, PageNumber = 1, Word = "and" });
        Assert.Equal(1, text.HtmlEncodedText.Split("</color>").Length - 1);
        Visit(new UnhighlightWordOnPage { BookGameobject = book, PageNumber = 1, Word = "and" });
        Assert.DoesNotContain("color", text.HtmlEncodedText);

        void Visit(params MachineAction[] actions)
        {
            for (var visit = 0; visit < 2; visit++)
            {
                fixture.Scene.Perform(actions);
                fixture.Stepped.Frame();
                fixture.Stepped.Frame();
            }
        }
    }

    /// <summary>
    /// A state waits for a click on a picture, or on what is none, and the auto-player learns of what is right on this page alone.
    /// </summary>
    [Fact]
    public void Machines_wait_for_clicks_on_pictures_and_pages()
    {
        using var fixture = new BookFixture();
        Scenes.Lasting.Add(new SceneObject("Player") { new AutomationManager { IsOn = false } });
        Assert.True(fixture.Build(Document("", """[{ "Type": "Image", "ImageName": "sun", "Highlight": true }]""", "One cat")));
        var (book, play, player) = (fixture.Book.Object, new StateMachine("Reader"), AutomationManager.Instance!);
        Var<SceneObject?> clicked = play.Thing("Clicked"), picture = play.Thing("Picture");
        play.States =
        [
            new("Picture") { new GetBookImageOnPage { BookGameobject = book, PageImageName = "sun", PageImage = picture },
                new BookAutomationWordClick { BookGameobject = book, CorrectPage = 1, CorrectWord = "cat" },
                new BookWaitForImageClick { BookGameobject = book, EventToCall = "Picture", ImageClicked = clicked },
                Flow.On("Picture", "Page") },
            new("Page") { new SetPage { BookGameobject = book, PageNumber = 1 },
                new BookWaitCurrentPageClick { BookGameobject = book, PageClicked = "Page" }, Flow.On("Page", "Word") },
            new("Word") { new BookAutomationWordClick { BookGameobject = book, CorrectPage = 1, CorrectWord = "cat" },
                Flow.On("Again", "Off") },
            new("Off") { new SetPage { BookGameobject = book }, new BookEnableInteraciveElements { BookGameobject = book,
                ShouldEnable = false }, Flow.On("Again", "On") },
            new("On") { new BookEnableInteraciveElements { BookGameobject = book }, Flow.Then("Picture") },
        ];
        fixture.Scene.Add(new("Reader") { play });
        for (var visit = 0; visit < 2; visit++)
        {
            fixture.Stepped.Play(0.1);
            var sun = picture.Value!.Get<Clickable>()!;
            Assert.Equal(("Picture", 1, 0), (play.ActiveStateName, player.Clickables.Count,
                player.PointsOf(AutomationManager.ClickType.Correct).Count));
            sun.OnPointerClick(new());
            Assert.Equal(("Page", 0, picture.Value), (play.ActiveStateName, player.Clickables.Count, clicked.Value));
            fixture.Book._swipeDetector.Get<Clickable>()!.OnPointerClick(new());
            fixture.Step();
            Assert.Equal(("Word", 1), (play.ActiveStateName, player.PointsOf(AutomationManager.ClickType.Correct).Count));
            play.Send("Again");
            fixture.Step();
            Assert.Equal((false, 0), (sun.Enabled, player.PointsOf(AutomationManager.ClickType.Correct).Count));
            play.Send("Again");
            fixture.Step();
            Assert.True(sun.Enabled);
        }
    }

    /// <summary>Each book of an activity is built by the same machine, and its corners stay where they were put.</summary>
    [Fact]
    public void Corners_of_the_next_book_lie_where_those_of_the_first_did()
    {
        using var fixture = new BookFixture();
        fixture.Build(Document("", "One"));
        var play = new StateMachine("Builder") { States = [new("Build") { new BuildBookModifyCurls { BookPrefab = fixture.Book.Object,
            BookNumber = 1, BookActivity = "test", CurlOffsets = new Vector2(1, 2) }, Flow.Then("Done") }, new("Done")] };
        fixture.Scene.Add(new("Builder") { play });
        for (var visit = 0; visit < 2; visit++)
        {
            play.Force("Build");
            Assert.True(fixture.Stepped.PlayUntil(() => play.ActiveStateName == "Done", 10));
            Assert.Equal((new Vector3(1, 2, 0), new Vector3(-1, 2, 0)),
                (fixture.Book.NextPageCurl.LocalPosition, fixture.Book.PreviousPageCurl.LocalPosition));
        }
    }

    [Theory]
    [InlineData("no document")]
    [InlineData("""{ "Pages": [[{ "Type": "Text", "Align": "Sideways" }]] }""")]
    [InlineData("""{ "SpecialCases": { "Data": [{ "Word": "a", "PageOccurrence": [{ "Page": 1 }, { "Page": 1 }] }] } }""")]
    public void An_unreadable_book_is_a_failure_that_the_child_sees_and_the_next_one_opens(string document)
    {
        using var fixture = new BookFixture();
        var failures = new List<string>();
        Diagnostics.Instance!.HardFailed += (_, e) => failures.Add(e.Value);
        Assert.False(fixture.Build(document));
        Assert.Equal(["Failed to load bookdata for: bookdata_test"], failures);

        Assert.True(fixture.Build(Document("", "One", "Two")));
        var wishes = 0;
        fixture.Book.OnPageForward += (_, _) => wishes++;
        fixture.Book._nextPage.OnPointerClick(new());
        Assert.Equal(1, wishes); // though it was built twice
        fixture.Book.ShowPageCurls(false, false);
        fixture.Book._swipeDetector.Swipe(-Vector2.UnitX);
        Assert.Equal(1, wishes);
    }

    [Theory]
    [InlineData("", 0, 1, "1@0", 1.25)]
    [InlineData("", 4, 1, "1@0", 1.25 + 0.5 + 0.4167)]
    [InlineData(Double, 1, 4, "4@-4 5@0", 1.25 + 0.5)]
    [InlineData(Double, 5, 0, "0@-4 1@0", 1.25 + 0.5)]
    public void Pages_turn_one_after_another_and_nobody_can_touch_anything_meanwhile(string settings, int from, int to, string open,
        double seconds)
    {
        using var fixture = new BookFixture();
        fixture.Build(Document(settings, _six));
        var book = fixture.Book;
        book.SetPage(from);
        var turn = book.Start(book.TurnToPage(to));
        Assert.True(Clickable.InputDisabled);
        fixture.Run(book.TurnToPage(from == 2 ? 0 : 2)); // no second one at the same time
        Assert.Contains(fixture.Log, line => line.EndsWith("Book is turning already."));
        fixture.Stepped.Play(seconds - 0.2);
        Assert.True(Clickable.InputDisabled);
        fixture.Stepped.Play(0.3);
        Assert.True(turn.IsDone);
        Assert.Equal((false, open), (Clickable.InputDisabled, fixture.Shown));
        Assert.All(book.GetPages(), page => Assert.Equal(Vector3.One, page.LocalScale));
    }

    [Fact]
    public void A_turn_that_breaks_off_gives_the_input_back_and_leaves_no_page_half_open()
    {
        using var fixture = new BookFixture();
        fixture.Build(Document(Double, _six));
        var book = fixture.Book;
        var turn = book.Start(book.TurnToPage(3));
        fixture.Stepped.Play(0.4);
        turn.Stop();
        fixture.Stepped.Play(2);
        Assert.Equal((false, "2@-4 3@0"), (Clickable.InputDisabled, fixture.Shown));

        book.SetPage(4); // the left one of two
        Assert.Equal((5, "4@-4 5@0"), (book.CurrentPage, fixture.Shown));
        fixture.Run(book.TurnToPreviousPage());
        Assert.Equal(3, book.CurrentPage);
        foreach (var (page, reason) in ((int, string)[])[(3, "Book already on page."), (8, "Page out of bounds."),
            (-2, "Page out of bounds.")])
        {
            fixture.Run(book.TurnToPage(page));
            Assert.Contains($"Invalid Page Turn {page}: {reason}", fixture.Log);
        }
        book.ShowPageCurls(true, true);
        Assert.Equal((true, true), (book.PreviousPageCurl.IsActive, book.NextPageCurl.IsActive));
        book.SetPage(1);
        book.ShowPageCurls(true, true);
        Assert.Equal((false, true), (book.PreviousPageCurl.IsActive, book.NextPageCurl.IsActive));
    }

    [Fact]
    public void A_page_is_read_line_by_line_until_somebody_stops_it()
    {
        using var fixture = new BookFixture();
        var played = new List<string>();
        AudioManager.Instance!.ClipPlayed += (_, e) => played.Add(e.ClipToPlay.Name);
        fixture.Build(Document(Double, "Cover", $"[{Words("a")}, {Words("b")}]"), "",
            "page1_box1_line1", "page1_box1_line2", "page1_box2_line1", "con_");
        var book = fixture.Book;
        Assert.Equal((true, false), (book.PageHasAudio(2), book.PageHasAudio(1)));
        fixture.Run(book.ReadPage(2, true));
        Assert.Equal(["page1_box1_line1", "page1_box1_line2", "page1_box2_line1"], played);
        var play = new StateMachine("Reader") { States = [new("Read") { new ReadPageWithSentenceHighlighting { BookGameobject = book.Object,
            PageNumber = 2 }, Flow.Then("Done") }, new("Done")] };
        fixture.Scene.Add(new("Reader") { play });
        Assert.True(fixture.Stepped.PlayUntil(() => play.ActiveStateName == "Done", 5));
        Assert.Equal(6, played.Count);

        played.Clear();
        var reading = book.Start(book.ReadPage(2, true));
        fixture.Stepped.Play(0.2);
        var said = book.GetPage(2).TextBoxes[1];
        said.MarkWord("b", 0, null, 0); // by whoever was saying that word
        book.StopPage(2);
        Assert.DoesNotContain("<mark", said.HtmlEncodedText);
        fixture.Stepped.Play(1);
        Assert.True(reading.IsDone);
        Assert.Equal(["page1_box1_line1"], played);
        Assert.Empty(Scenes.FindAll<CuePointHighlighter>());
        fixture.Run(book.PlayAudio("con", AudioChannel.SingleSound, 1, true)); // a word is heard after that
        fixture.Run(book.ReadPage(2, true)); // and so is the page
        Assert.Equal(["page1_box1_line1", "con_", "page1_box1_line1"], played[..3]);
        Assert.Equal(5, played.Count);
    }

    [Theory]
    [InlineData("""{ "Word": "Cat" }""", "<b>cat</b> dog <b>cat</b>", "a <b>cat</b>, <b>Cat</b>")]
    [InlineData("""{ "Word": "cat", "PageOccurrence": [{ "Page": 0, "Occurrences": [3] }] }""", "cat dog cat", "a cat, <b>Cat</b>")]
    [InlineData("""{ "Word": "cat", "SkipPageOccurrence": [{ "Page": 0, "Occurrences": [0, 2] }] }""", "cat dog <b>cat</b>", "a cat, <b>Cat</b>")]
    [InlineData("""{ "Word": "cat", "SkipPageOccurrence": [{ "Page": 0 }] }""", "cat dog cat", "a cat, Cat")]
    [InlineData("""{ "Word": "dog" }, { "Word": "dog cat" }""", "cat <link=\"dog cat\"><b><b>dog</b> cat</b></link>", "a cat, Cat")]
    public void Bold_words_are_counted_over_the_whole_page(string words, string first, string second)
    {
        using var fixture = new BookFixture();
        fixture.Build(Document("", $"[{Words("cat dog cat")}, {Words("a cat, Cat")}]"), $$"""{ "Data": [{{words}}] }""");
        Assert.Equal([first, second], fixture.Book.GetPage(0).TextBoxes.Select(text => text.HtmlEncodedText));
    }

    [Fact]
    public void A_clicked_word_tells_its_page_and_whether_it_is_bold_also_while_it_is_lit_up()
    {
        using var fixture = new BookFixture();
        fixture.Build(Document(Double, "Cover", "A cat", "Two dogs"), """{ "Data": [{ "Word": "cat" }] }""");
        var book = fixture.Book;
        book.SetPage(3);
        var clicks = new List<(string, int, bool)>();
        book.OnTextClicked += (_, e) => clicks.Add((e.Word, e.Page, e.IsBold));
        var left = book.GetPage(2).TextBoxes[0];
        left.MarkWord("cat", 0, null, 0);
        left.OnAccessiblityClick(new() { Word = "cat" });
        left.OnAccessiblityClick(new() { Word = "—" });
        left.OnAccessiblityClick(new() { Word = "A" });
        book.GetPage(3).TextBoxes[0].OnAccessiblityClick(new() { Word = "dogs" });
        book.Interactable = false;
        left.OnAccessiblityClick(new() { Word = "cat" });
        Assert.Equal([("cat", 2, true), ("A", 2, false), ("dogs", 3, false)], clicks);
    }

    [Fact]
    public void Machines_hear_of_words_in_both_events_and_go_on_when_a_page_is_turned()
    {
        using var fixture = new BookFixture();
        fixture.Build(Document(Double, "Cover", "A cat", "Two dogs"));
        var play = new StateMachine("Reader");
        var (book, word) = (play.Thing("Book", fixture.Book.Object), play.Text("Word"));
        play.States =
        [
            new("Wait") { new BookWaitForWordClick { BookGameobject = book, BoldClicked = "Bold", NotBoldClicked = "Plain",
                ClickedWord = word },
                new Transition("Plain", "Turn") },
            new("Turn") { new TurnToPage { BookGameobject = book, PageNumber = 2 }, new Transition(Transition.Finished, "There") },
            new("There") { new BookWaitForPageTurn { BookGameobject = play.Thing("Nothing"), PageForwardEvent = "Next" } },
        ];
        fixture.Scene.Add(new("Reader") { play });
        fixture.Step();
        fixture.Book.GetPage(1).TextBoxes[0].OnAccessiblityClick(new() { Word = "Cover" });
        Assert.Equal(("Turn", "Cover"), (play.ActiveStateName, word.Value));
        Assert.True(fixture.Stepped.PlayUntil(() => play.ActiveStateName == "There", 3));
        Assert.Equal(3, fixture.Book.CurrentPage);
        Assert.Contains("Invalid book prefab. Missing BookFactory script.", fixture.Log);
    }

    [Fact]
    public void Texts_that_go_on_are_one_and_the_covers_own_is_left_out()
    {
        using var fixture = new BookFixture();
        const string goesOn = """<link=\"continue\"></link>""";
        fixture.Build(Document("", "[]", "One" + goesOn, "two" + goesOn, "three", "Four", "Five" + goesOn));
        Assert.Equal(["One<link=\"continue\"></link> two<link=\"continue\"></link> three", "Four", "Five<link=\"continue\"></link>"],
            fixture.Book.GetStoryText(true));
        Assert.Equal(5, fixture.Book.GetStoryText(false).Count);
    }

    [Fact]
    public void A_comic_without_places_of_its_own_has_those_of_its_document()
    {
        using var fixture = new BookFixture(isComic: true);
        var comic = (ComicFactory)fixture.Book;
        (comic.UsePageAndPositionValues, comic.pagePos, comic.cameraPositions) = (true, [], [new(1, 2, 4)]);
        fixture.Build(Document("""
            "PagePositions": [{ "X": 0, "Y": 1 }, { "X": 12, "Y": 1 }], "ZoomPositions": [{ "Z": 3 }, { "X": 9, "Y": 4, "Z": 5 }],
            """, "One", "Two"));
        fixture.Run(comic.TurnToPage(1));
        Assert.Equal([0, 12], comic.GetPages().Select(panel => panel.Position.X));
        Assert.Equal(4, Camera.Main!.Size);
    }

    [Fact]
    public void A_comic_goes_from_panel_to_panel_and_then_shows_the_whole_page()
    {
        using var fixture = new BookFixture(isComic: true);
        var comic = (ComicFactory)fixture.Book;
        comic.ViewEntireComicOnLastPage = true;
        fixture.Build(Document(Double + """
            "SkipCover": true, "PagePositions": [{ "X": 0, "Y": 1 }, { "X": 12, "Y": 1 }, {}], "ZoomPositions": [{ "Z": 3 }, { "X": 9, "Y": 4, "Z": 5 }, {}],
            """, "One", "Two", "Three"));
        var camera = Camera.Main!;
        foreach (var (page, width, height) in ((int, float, float)[])[(0, 4, 8), (1, 4, 8)])
            comic.GetPage(page).PageGameObject.Add(new SceneObject { new Sprite(new Picture(new Texture(8, 8))) { Size =
                new(width, height) } });
        var sprites = comic.GetPages()[..2].Select(page => page.GetBelow<Sprite>()!).ToArray();

        fixture.Run(comic.TurnToPage(1));
        Assert.Equal((new Vector2(9, 4), 5f), (new Vector2(camera.Object.Position.X, camera.Object.Position.Y), camera.Size));
        Assert.Equal(5 / 3f, comic.NextPageCurl.Parent!.LocalScale.X, 3);
        Assert.Equal([0.5f, 1], sprites.Select(sprite => sprite.Color.R));

        fixture.Run(comic.TurnToPage(2));
        Assert.Equal((new Vector2(6, 1), 6f), (new Vector2(camera.Object.Position.X, camera.Object.Position.Y), camera.Size));
        Assert.All(sprites, sprite => Assert.Equal(Color.White, sprite.Color));
        var clicked = new List<int>();
        comic.OnTextClicked += (_, e) => clicked.Add(e.Page);
        comic.Interactable = true;
        Assert.All(comic.GetPages(), panel => Assert.True(panel.GetBelow<Clickable>()!.Enabled));
        comic.GetPage(1).TextBoxes[0].OnAccessiblityClick(new() { Word = "Two" });
        Assert.Equal([1], clicked);
        fixture.Run(comic.TurnToPage(2)); // all panels are seen: it may go to this one
        Assert.DoesNotContain(fixture.Log, line => line.StartsWith("Invalid"));
        fixture.Run(comic.ComicTurnToPage(0, false));
        camera.Size = 9;
        var play = new StateMachine("Reader") { States = [new("Turn") { new ComicBookForcePageTurn { BookGameobject = comic.Object },
            Flow.Then("Done") }, new("Done")] };
        fixture.Scene.Add(new("Reader") { play });
        Assert.True(fixture.Stepped.PlayUntil(() => play.ActiveStateName == "Done", 5));
        Assert.Equal(3, camera.Size); // it went there again
        fixture.Run(comic.ComicTurnToPage(0, false));
        Assert.Contains("Invalid Page Turn 0: Book already on page.", fixture.Log);
    }
}
