using System.Text.RegularExpressions;
using NV.Activities.TimeToRead;
using NV.Books;

namespace NV.Baker.English;

static class TimeToReadScene
{
    public const float BookX = 484, BookY = 307, BookHeight = 554;

    const float PageWidth = 268, PageHeight = 450, Size = 27, LineHeight = 43;

    /// <summary>The passages, by dataset.</summary>
    public static readonly string[] Passages = ["en-g23-01", "en-g23-02", "en-g23-03", "en-g23-04", "en-g23-05", "en-g45-01", "en-g45-03",
        "en-g45-02", "en-g45-04", "en-g45-05"];

    /// <summary>
    /// The child reads a passage in an open book, page by page, or hears it. Other activities lay the same book beside their questions.
    /// </summary>
    [Recipe("2-5", Trains.Texts)]
    static Activity TimeToRead()
    {
        StateMachine play = new("Passage");
        var (left, right) = (Page(44), Page(364));
        var (leftPicture, rightPicture) = (Shown(44), Shown(364));
        var title = Texts.Passage("", 30, PageWidth, TextAlignment.Center);
        title.Object.Fits(PageWidth, 88).Beside(44 + 138 - 330, 70 - BookHeight / 2);
        title.TextComponent.Wrap = true;
        SceneObject next = Corner("next", "Next pages", 612), back = Corner("back", "Previous pages", 48),
            reader = Controls.RoundButton("speaker", Colors.Blue, 64).Reads("Read aloud").Beside(0, 262);
        foreach (var button in (SceneObject[])[next, back, reader]) button.Clicks(whenPaused: false);
        next.Add(new CorrectAnswer { AdvanceActivity = true });
        var script = new TimeToRead
        {
            _json = "questions", _title = title, _leftPageText = left, _rightPageText = right, _leftPageSprite = leftPicture.Get<Sprite>()!,
            _rightPageRenderer = rightPicture.Get<Sprite>()!, _leftPageFooter = Small(158), _rightPageFooter = Small(502),
            _leftPageNumber = Small(292), _rightPageNumber = Small(368), _loading = new(),
        };
        var (look, (card, close)) = (new StateMachine("Glossary"), ReadingBooks.GlossaryCard());
        script._card = card;
        var glossary = script._glossary = new() { _glossaryJson = "glossary", _gameplayFSM = look };
        var lookingUp = new SceneObject("Looking up") { look, glossary, new GlossaryModule { _fsm = look } };
        LookUp(look, lookingUp.Get<GlossaryModule>()!, script, card, close);
        var machine = new SceneObject("AOYO") { play };
        var book = Stage.Group("TimeToRead", Art.Of("passage-book", BookHeight), title.Object, left.Object, right.Object, leftPicture,
            rightPicture, script._leftPageFooter.Object, script._rightPageFooter.Object, script._leftPageNumber.Object,
            script._rightPageNumber.Object, next, back, reader, machine).At(Stage.MiddleX, BookY);
        book.Add(script);
        book.Add(script._loading);
        book.Add(new LongText());

        Var<int> dataset = play.Int("Dataset"), group = play.Int("PageGroup"), last = play.Int("PageGroupEnd"), earned = play.Int("Earned");
        Var<bool> isGuest = play.Bool("IsGuest"), isComplete = play.Bool("IsComplete"), isHeard = play.Bool("IsHeard");
        foreach (var text in (string[])["Title", "LeftFooterText", "RightFooterText", "Question"]) play.Text(text);
        play.Bool("OmitTitle");
        play.Thing("AOYO_Parent");
        play.States =
        [
            new("Load")
            {
                new GetDataset { Dataset = dataset }, Call(script, s => s.Setup(dataset, play)), Call(script, s => s.IsGuest, isGuest),
                Call(glossary, g => g.SetupDataset(dataset)),
                new Set(group, 1), new If(isGuest, "Guest", "Own"), On("Guest", "Show"), On("Own", "Begin"),
            },
            new("Begin")
            {
                new AnswersSetup(), new BeginSteps { Count = last }, new SetNavBarNextButtonDisplay(),
                Voice.Say("Read the text. The loudspeaker reads it to you.", es: "Lee el texto. El altavoz te lo lee.", isAwaited: false),
                Then("Show"),
            },
            new("Show") { new Set(isHeard, false), Call(script, s => s.SetPageGroup(group)), Then("Corners") },
            new("Corners") { new If(group, ">", 1, "Back", "First"), On("Back", "Has back"), On("First", "Has no back") },
            new("Has back") { new Show(back), Then("Before last") },
            new("Has no back") { new Hide(back), Then("Before last") },
            new("Before last") { new If(group, "<", last, "Next", "Last"), On("Next", "Has next"), On("Last", "Has no next") },
            new("Has next") { new Show(next), new If(isGuest, "Guest", "Own"), On("Guest", "Lie open"), On("Own", "Wait") },
            new("Has no next") { new Hide(next), new If(isGuest, "Guest", "Own"), On("Guest", "Lie open"), On("Own", "Read") },
            Waits("Wait", isOptional: false), Waits("Lie open", isOptional: true),
            new("Listen")
            {
                Call(script, s => s.ReadPages()), Controls.Tapped(next.Get<Clickable>()!, "Next", isOptional: true, waits: false),
                Controls.Tapped(back.Get<Clickable>()!, "Back", isOptional: true, waits: false), On("Next", "Next"), On("Back", "Back"),
                On("Look up", "Look up"), Then("Heard"),
            },
            new("Look up")
            {
                Controls.Tapped(next.Get<Clickable>()!, "Next", isOptional: true),
                Controls.Tapped(back.Get<Clickable>()!, "Back", isOptional: true),
                On("Read on", "Listen"), On("Next", "Next"), On("Back", "Back"),
            },
            new("Heard") { new Set(isHeard, true), Then("Corners") },
            new("Next") { new Add(group, 1), new If(isGuest, "Guest", "Own"), On("Guest", "Show"), On("Own", "Earn") },
            new("Earn") { new If(earned, "<", group, "New", "Known"), On("New", "Coin"), On("Known", "Show") },
            new("Coin") { new Set(earned, group), new SetProgress { Value = ProgressState.Correct }, Then("Show") },
            new("Back") { new Add(group, -1), Then("Show") },
            new("Read")
            {
                new If(isComplete, "Known"), new If(isHeard, "Heard"), On("Known", "Wait"), On("Heard", "End"), Then("Last pages"),
            },
            new("Last pages")
            {
                Call(script, s => s.LetRead()), Controls.Tapped(back.Get<Clickable>()!, "Back", isOptional: true, waits: false),
                Controls.Tapped(reader.Get<Clickable>()!, "Read", isOptional: true, waits: false), On("Back", "Back"), On("Read", "Listen"),
                Then("End"),
            },
            new("End") { new Set(isComplete, true), new SetProgress { Value = ProgressState.Correct }, States.Complete(isTest: true),
                Then("Wait") },
        ];
        play.Always = [On("Turn", "Show")]; // whoever has brought the book has chosen a page

        script._surroundings = Stage.Group("Surroundings", Art.Background("lamp-room"));
        var activity = new Activity("TimeToRead", $"1-{Passages.Length}") { script._surroundings, book, card.Object, lookingUp };
        var records = Passages.Select((passage, i) => Record(passage, i + 1)).ToList();
        activity.Questions = Questionnaire.OfList(records).SayingOnly("Title", "Pages")
            .WithEach(records.Select(record => script.ConvertPagesToRichText(record.Pages, record.Dataset, "")
                .Select(page => page.PageText)
                .Where(text => !text.StartsWith("PCOMP", StringComparison.Ordinal)).Select(PassageMarkup.ToSpeech)));
        foreach (var (i, passage) in Passages.Index())
        {
            var pictures = new ContentBundle($"{i + 1}");
            pictures.AddPicture("pcomp_" + passage, passage, radius: 18, width: PageWidth);
            activity.Add(pictures);
        }
        AddGlossary(activity);
        return activity;

        State Waits(string name, bool isOptional) => new(name)
        {
            isOptional ? [] : [States.TurnsPage(play, next.Get<Clickable>()!)],
            Controls.Tapped(next.Get<Clickable>()!, "Next", isOptional), Controls.Tapped(back.Get<Clickable>()!, "Back", isOptional: true),
            Controls.Tapped(reader.Get<Clickable>()!, "Read", isOptional: true), On("Next", "Next"), On("Back", "Back"),
            On("Read", "Listen"),
        };

        static SmartText Page(float left)
        {
            var text = Texts.Passage("", Size, PageWidth, TextAlignment.TopLeft, isClickable: true);
            text.Object.Add(new KeyboardWords());
            var words = text.TextComponent;
            words.LineSpacing = LineHeight / Size / FontFace.Reading.LineHeight;
            (words.BoxSize, words.MinSize, words.MaxSize) = (Stage.Units(PageWidth, PageHeight), words.Size / 2, words.Size);
            text._sizeToFitBounds = true; // a long page is written smaller
            text.Object.Beside(left + 138 - 330, 44 + PageHeight / 2 - BookHeight / 2);
            return text;
        }

        static SceneObject Shown(float left) =>
            new SceneObject("Picture") { new Sprite { Size = Stage.Units(PageWidth, PageWidth) } }.Beside(left + 138 - 330, -16);

        static SmartText Small(float x)
        {
            var text = Texts.Passage("", 18, alignment: TextAlignment.Center);
            text.TextComponent.Color = Colors.SoftInk;
            text.Object.Fits(200, 24).Beside(x - 330, 494 - BookHeight / 2);
            return text;
        }

        static SceneObject Corner(string way, string read, float x) =>
            Controls.RoundButton("page-" + way, Colors.Grape, 64).Reads(read, look: way == "next" ? Books.NextLook : "")
                .Beside(x - 330, 262);
    }

    /// <summary>Opens the card of a bold word that was tapped: how it is said, what it means, and how it is used.</summary>
    static void LookUp(StateMachine look, GlossaryModule module, TimeToRead script, GlossaryCard card, Clickable close)
    {
        Var<int> form = look.Int("Form"), entry = look.Int("Entry");
        Var<string> word = look.Text("Word"), kind = look.Text("PartOfSpeech"), meaning = look.Text("Definition"), use = look.Text("Extra"),
            clip = look.Text("Clip");
        var entries = look.Declare<int[]>("GlossaryIndexLookup", []);
        var picture = look.Declare<Picture?>("Picture");
        look.States =
        [
            new("Wait"),
            new("Look up")
            {
                new Pick(entries, form, entry), Take("GlossaryWordSyllabifications", word), Take("GlossaryWordPartsOfSpeech", kind),
                Take("GlossaryWordExplanations", meaning), Take("GlossaryWordExampleSentences", use),
                Call(module, m => m.Setup(word, kind, meaning, use)), new Add(entry, 1),
                new LoadSpriteFromAssetBundle { SpriteName = GlossaryPicture, ResultSprite = picture }, Then("Open"),
            },
            new("Open") { Call(card, c => c.Show(word, kind, picture)), Take("GlossaryWordPermutationsPaths", clip, form), Then("Say") },
            Step("Say", "Translate", Call(card, c => c.SayWord(clip))),
            Step("Translate", "Say kind", new Format(clip, Translation, entry), Call(card, c => c.Translate(clip))),
            Step("Say kind", "Explain", new Format(clip, "gloss_{0}", kind), Call(card, c => c.SayKind(clip))),
            Step("Explain", "Use", new Format(clip, Explanation, entry), Call(card, c => c.Read(meaning, clip))),
            Step("Use", "Lie open", new Format(clip, Example, entry), Call(card, c => c.Read(use, clip)),
                Call(card, c => c.ShowText(meaning))),
            new("Lie open") { new WaitForInput { ClickableObject = close, EventToCall = "Close" }, On("Close", "Close") },
            new("Close") { Call(card, c => c.Hide()), Call(script, s => s.ReadOn()), Then("Wait") },
        ];
        look.Always = [On("Look up", "Look up")];

        Pick Take(string list, Var<string> into, Var<int>? at = null) => new(look.Declare<string[]>(list, []), at ?? entry, into);
        State Step(string name, string next, params MachineAction[] actions) => new(name)
        {
            new WaitForInput { ClickableObject = close, EventToCall = "Close", Wait = false }, actions, On("Close", "Close"), Then(next),
        };
    }

    const string GlossaryPicture = "glossary picture", Translation = "GlossaryWordL1TranslationAudio{0}",
        Explanation = "GlossaryWordExplanationAudio{0}", Example = "GlossaryWordExampleSentenceAudio{0}";

    /// <summary>The words of a passage that are explained.</summary>
    static TableRow[] GlossaryOf(string passage) => [.. Table.Beside("glossary").Where(row => row["Passage"] == passage)];

    static void AddGlossary(Activity activity)
    {
        var shared = new ContentBundle("");
        shared.AddText("glossary", System.Text.Encoding.UTF8.GetString(Questionnaire.OfDatasets(Passages.Select(passage =>
            GlossaryOf(passage).Select(row => new GlossaryData
            {
                GlossaryBaseWord = row["Word"], GlossaryWordExplanation = row["Meaning"], GlossaryWordPartOfSpeech = row["Kind"],
                GlossaryWordExampleSentence = row["Sentence"], GlossaryWordSyllabification = row["Syllables"],
                GlossaryWordPermutations = [row["Form"]], GlossaryWordL1Translation = row["Spanish"],
            }).ToArray())).Data));
        foreach (var kind in (string[])["Noun", "Verb", "Adjective"])
            shared.AddVoice("gloss_" + kind, kind.ToLowerInvariant(), SpokenLanguage.English);
        activity.Add(shared);
        foreach (var (i, passage) in Passages.Index())
        {
            ContentBundle own = new($"{i + 1}"), spanish = new($"spanish_{i + 1}");
            own.AddPicture(GlossaryPicture, passage, radius: 18, width: PageWidth);
            foreach (var (number, row) in GlossaryOf(passage).Index())
            {
                own.AddVoice($"GlossaryWordPermutationsAudio{number + 1}_1", row["Form"], SpokenLanguage.English);
                own.AddVoice(Named(Explanation, number), row["Meaning"], SpokenLanguage.English);
                own.AddVoice(Named(Example, number), row["Sentence"], SpokenLanguage.English);
                spanish.AddVoice(Named(Translation, number), row["Spanish"], SpokenLanguage.Spanish);
            }
            activity.Add(own);
            activity.Add(spanish);
        }

        static string Named(string clip, int number) => clip.Replace("{0}", $"{number + 1}", StringComparison.Ordinal);
    }

    /// <summary>A page whose words are bold that can be looked up.</summary>
    static string Bold(string passage, string page) => GlossaryOf(passage).Aggregate(page, (text, row) =>
        Regex.Replace(text, $@"\b{row["Form"]}\b", "<b>$0</b>"));

    /// <summary>The record of a passage: a title, a picture, and as many pages as the text needs.</summary>
    static TimeToRead.TimeToReadDatasetData Record(string passage, int dataset)
    {
        var row = Table.Of("passages").First(row => row["id"] == passage);
        return new()
        {
            Dataset = dataset, Grade = passage[4] - '0', PassageType = (int)NV.Activities.TimeToRead.TimeToRead.PassageType.Informational,
            PassageDifficulty = 2, Title = $"<title>{row["title"]}</title>",
            Pages = [$"<title>{row["title"]}</title>", "PCOMP_" + passage, .. PagesOf(passage).Select(page => Bold(passage, page))],
            GlossaryWords = [.. GlossaryOf(passage).SelectMany((entry, i) => (string[])[entry["Word"], entry["Form"], entry["Meaning"],
                $"GlossaryWordPermutationsAudio{i + 1}_1", $"GlossaryWordExplanationAudio{i + 1}"])],
        };
    }

    /// <summary>The text of a passage by pages. No sentence is on two of them.</summary>
    public static IReadOnlyList<string> PagesOf(string passage)
    {
        var pages = new List<string>();
        var page = "";
        foreach (var paragraph in Baker.Passages.TextOf(passage).Split('\n'))
            foreach (var (i, sentence) in SentencesOf(paragraph).Index())
            {
                var longer = page + (i == 0 ? (page == "" ? "" : "\n") + "<p>" : page == "" ? "" : " ") + sentence;
                if (!Fits(Bold(passage, longer)))
                {
                    pages.Add(page);
                    longer = i == 0 ? "<p>" + sentence : sentence;
                }
                page = longer;
            }
        return [.. pages, page];
    }

    static IEnumerable<string> SentencesOf(string paragraph)
    {
        var from = 0;
        for (var i = 0; i < paragraph.Length; i++)
        {
            var ends = paragraph[i] is '.' or '!' or '?' && i + 1 < paragraph.Length && paragraph[i + 1] == ' '
                || paragraph[i] == '”' && i > 0 && paragraph[i - 1] is '.' or '!' or '?' && i + 1 < paragraph.Length
                && paragraph[i + 1] == ' '
                    && i + 2 < paragraph.Length && char.IsUpper(paragraph[i + 2]);
            if (!ends) continue;
            yield return paragraph[from..(i + 1)];
            from = i + 2;
        }
        if (from < paragraph.Length) yield return paragraph[from..];
    }

    static bool Fits(string page)
    {
        var label = Texts.Of(PassageMarkup.ToRichText(page, 2000), Size, width: PageWidth, alignment: TextAlignment.TopLeft)
            .Get<Label>()!;
        label.LineSpacing = LineHeight / Size / FontFace.Reading.LineHeight;
        return label.PreferredSize.Y <= PageHeight / Stage.PixelsPerUnit;
    }
}
