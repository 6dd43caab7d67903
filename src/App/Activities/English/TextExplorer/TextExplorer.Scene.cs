namespace NV.Baker.English;

static class TextExplorerScene
{
    const string Skill = "Text features";

    /// <summary>The measures of the page: with what is drawn beside it, it stays within the play area.</summary>
    const float PageX = 850, PageY = 316, PageWidth = 470, PageHeight = 576, Edge = 34;

    static readonly string[] _names = ["title", "picture", "caption", "heading", "bold word", "page number"];

    /// <summary>
    /// The child opens a textbook at the right page, drags its title and a heading to their names, and finds what else has a name there.
    /// </summary>
    [Recipe("3-5", Trains.Texts)]
    static Activity TextExplorer()
    {
        var (play, mascot, tags) = (new StateMachine("Gameplay"), Cast.Mascot(126).At(227, 70), Tags());
        var pages = Books.PagesWithParts(TextbookSection.English.Select((section, i) =>
            new[] { Contents(section), Page(section, isTextFirst: i is 3 or 5), Glossary(section) }));
        var hand = Dragging.HelpingHand();
        var fish = Art.Of("fish#!plate", 50).At(1108, 520);
        (pages._keepsFound, pages._visitor, pages._isAside) = (true, fish, true);
        SceneObject titleBox = DropBox("title"), headingBox = DropBox("heading"), boldNote = Note(), pictureNote = Note(),
            book = Stage.Group("Book", pages.Object, boldNote, pictureNote).At(PageX, PageY);

        Var<AudioClip?> bookClip = play.Declare<AudioClip?>("TextBookTitleAudio"),
            sectionClip = play.Declare<AudioClip?>("SectionTitleAudio"), wordClip = play.Declare<AudioClip?>("WordAudio"),
            wordL1Clip = play.Declare<AudioClip?>("WordL1Audio"), meaningClip = play.Declare<AudioClip?>("MeaningAudio");
        Var<SceneObject?[]> titles = play.Declare<SceneObject?[]>("Titles", []), headings = play.Declare<SceneObject?[]>("Headings", []),
            visualAids = play.Declare<SceneObject?[]>("VisualAids", []), captions = play.Declare<SceneObject?[]>("Captions", []),
            boldWords = play.Declare<SceneObject?[]>("BoldedGlossaryWords", []),
            glossary = play.Declare<SceneObject?[]>("GlossaryPageWords", []);
        Var<SceneObject?> title = play.Thing("SectionTitle"), heading = play.Thing("DraggedHeading"), boldWord = play.Thing("BoldWord");
        Var<string> section = play.Text("Section"), word = play.Text("Word"), skill = play.Text("SkillName", Skill);
        var dataset = play.Int("Dataset");

        AskedQuestion inContents = mascot.Asks("Find …", most: 200), inGlossary = mascot.Asks("Look up …", most: 200),
            toTitle = mascot.Asks("Take the title off the page.", most: 200),
            toHeading = mascot.Asks("Take the heading off the page.", most: 200);
        var script = new TextExplorer
        {
            _introFsm = play, _tableofcontentsFsm = play, _openBookFsm = play, // one machine does it all
            _titleDropBox = titleBox, _headingDropBox = headingBox,
            _titleText = Written(toTitle), _headingText = Written(toHeading),
            _boldWordsStickyNote = boldNote, _visualAidsStickyNote = pictureNote,
            _questionAudio =
                ["textbooktitle", "sectiontitle", .. TextbookSection.Clips("glossaryword"), .. TextbookSection.Clips("glossarydef")],
            _l1Audio = [.. TextbookSection.Clips("glossaryl1word")],
        };

        var open = Books.FindPart(play, pages, skill, section, [Call(pages, p => p.Open(0)), Call(inContents, a => a.Show(section))],
            Voice.Asks(play, "Find this page in the table of contents.", es: "Busca esta página en la tabla de contenido.", sectionClip));
        var lookUp = Books.FindPart(play, pages, skill, word, [Call(pages, p => p.Open(2)), Call(inGlossary, a => a.Show(word))],
            Voice.Asks(play, "Look up this word in the glossary.", es: "Busca esta palabra en el glosario.", wordClip));
        lookUp.AfterTell(Call(mascot, m => m.Say(meaningClip)));
        (open.Name, lookUp.Name) = ("contents", "glossary");
        (open.Things, lookUp.Things) = ([book, inContents.Object], [book, inGlossary.Object]);

        var dragTitle = Drag("title", toTitle, "Drag the title from the page to its name.",
            "Arrastra el título de la página a su nombre.",
            Call(script, s => s.EnableDraggableTitle()), "TitleDragComplete", title, titleBox);
        var dragHeading = Drag("heading", toHeading, "Drag the heading from the page to its name.",
            "Arrastra el subtítulo de la página a su nombre.",
            Call(script, s => s.EnableDraggableHeadings()), "HeadingDragComplete", heading, headingBox);
        Exercise number = Find("page number", "Where is the page number?", "¿Dónde está el número de página?"),
            picture = Find("picture", "Where is the picture?", "¿Dónde está la ilustración?"),
            caption = Find("caption", "Where is the caption?", "¿Dónde está el pie de foto?"),
            bold = Find("bold word", "Where is the bold word?", "¿Dónde está la palabra en negrita?");
        picture.Helps = [Call(script, s => s.PlaceVisualAidStickyNote(dataset)), .. PointsAt(pictureNote, visualAids)];
        picture.AfterTell(new Hide(pictureNote));
        caption.AfterTell(Call(script, s => s.DisableClickableImages()));
        bold.Helps = [Call(script, s => s.PlaceBoldWordStickyNote(dataset)), .. PointsAt(boldNote, boldWords)];
        bold.AfterTell(new Hide(boldNote), new SayInstruction { English = wordClip, Spanish = wordL1Clip },
            Call(script, s => s.DisableClickableHeadings()), Call(script, s => s.DisableClickableGlossaryWords()));
        bold.Remark = [Call(mascot, m => m.Say(meaningClip))];
        Exercise[] exercises = [open, dragTitle, dragHeading, number, picture, caption, bold, lookUp];
        var rounds = new Rounds
        {
            Play = play, First = 0, Total = play.Int("Questions", exercises.Length), SetUp = set => Call(script, s => s.Setup(set)),
            Introduction =
            [
                new("Open book")
                {
                    new Hide(boldNote, pictureNote), Call(pages, p => p.Begin(dataset)),
                    Call(pages, p => p.PartsOf("title"), titles), new Pick(titles, 0, title),
                    Call(pages, p => p.PartsOf("heading"), headings),
                    Call(pages, p => p.PartsOf("picture"), visualAids), Call(pages, p => p.PartsOf("caption"), captions),
                    Call(pages, p => p.PartsOf("bold word"), boldWords), new Pick(boldWords, 0, boldWord),
                    Call(pages, p => p.PartsOf("glossary"), glossary), Call(pages, p => p.NameOf("title"), section),
                    Call(pages, p => p.NameOf("bold word"), word), Then("Look into it"),
                },
                new("Look into it")
                {
                    Call(script, s => s.LoadBookVariables()), Call(script, s => s.GetGlossaryWordAudioClip(boldWord, false), wordClip),
                    Call(script, s => s.GetGlossaryWordAudioClip(boldWord, true), wordL1Clip),
                    Call(script, s => s.GetGlossaryDefAudioClip(boldWord), meaningClip), Then("Tell its title"),
                },
                new("Tell its title")
                {
                    new SayInstruction
                    {
                        English = Voice.Say("This is a textbook. Its title is"), Spanish = Voice.Di("Este es un libro de texto. Se llama"),
                        Words = [bookClip], IsIntroduction = true, WaitForCompletion = true,
                    },
                    Then("Next"),
                },
            ],
        };
        // only the book is seen before
        foreach (var thing in exercises.SelectMany(exercise => exercise.Things).Where(thing => thing != book)) thing.IsActive = false;
        var activity = Stage.Activity("aquarium", script, play, TextbookSection.Datasets(),
            [.. Stage.PlayOneOf(rounds, mascot, play.Int("Question"), exercises), fish, hand.Object], skills: Skill);
        foreach (var (i, known) in TextbookSection.English.Index()) activity.Add(known.Voices(i + 1));
        return activity.SayingPages(pages);

        MachineAction[] PointsAt(SceneObject note, Var<SceneObject?[]> parts)
        {
            var (look, part) = (note.GetBelow<PointingNote>(withInactive: true)!, play.Thing("Meant"));
            return [new Pick(parts, 0, part), new Show(note), Call(look, l => l.PointAt(part))];
        }

        Exercise Find(string kind, string say, string es)
        {
            var asks = mascot.Asks(say, most: 222);
            var found = Books.FindPart(play, pages, skill, kind, [Call(pages, p => p.Open(1))], Voice.Asks(play, say, es));
            var part = play.Thing("Found");
            found.AfterTell(Call(pages, p => p.Found, part), Call(tags, t => t.Tie(kind, part)));
            (found.Name, found.Things) = (kind, [book, tags.Object, asks.Object]);
            return found;
        }

        Exercise Drag(string kind, AskedQuestion asks, string say, string es, MachineAction begin, string done, Var<SceneObject?> dragged,
            SceneObject box)
        {
            var text = play.Text("Dragged");
            var part = Find(kind, say, es);
            part.Things = [book, tags.Object, box, asks.Object];
            (part.Answer, part.AnsweredBy) = ([begin, Call(hand, h => h.ShowOnce(title!, titleBox))], done);
            part.Judge = [Call(pages, p => p.StopDragging()), .. Books.JudgePart(play, pages, dragged)];
            part.IsJudged = false; // it fits nowhere else
            part.BeforeTell(Call(pages, p => p.Chosen, text));
            part.AfterTell(Call(asks, a => a.Tell(text)));
            return part;
        }
    }

    /// <summary>Makes the text that shows in the same bubble what was dropped.</summary>
    static SmartText Written(AskedQuestion asks)
    {
        var text = new SmartText { _autoResizeCollider = false };
        asks._bubble._words.Object.Add(text);
        return text;
    }

    static NameTags Tags()
    {
        const float height = 71;
        var tags = _names.Select((name, i) =>
        {
            var tag = Prompts.Thing("label-tag", height, TagX, TagY(i), right: Motions.Becomes("label-tag-on"));
            tag._word.Text = name;
            return tag.Object.Named(name);
        }).ToArray();
        Books.MakeEqual(tags.Select(tag => tag.Get<WordPicture>()!));
        var strings = _names.Select(_ => new Line { Width = 5 / Stage.PixelsPerUnit, IsInWorld = true }).ToArray();
        var all = new NameTags { _tags = tags, _strings = strings, _end = Stage.OnScreen(PageX - PageWidth / 2 + 8, 0).X,
            _eye = new(96 * height / 76 / Stage.PixelsPerUnit, 0.04f, 0) };
        Stage.Group("Tags", [.. tags, .. strings.Select(line => new SceneObject("String") { line })]).Add(all);
        return all;
    }

    const float TagX = 270;

    static float TagY(int i) => 225 + i * 71;

    /// <summary>Makes the area over a tag, which lights up while something is held above it.</summary>
    static SceneObject DropBox(string tag)
    {
        const float width = 216, height = 70;
        var light = Paper.Ring(width, height, 18);
        light.Get<Sprite>()!.IsOn = false;
        return new SceneObject("Box")
        {
            light, new BoxCollider(width / Stage.PixelsPerUnit, height / Stage.PixelsPerUnit), new DropZone { ForceDesired = false },
        }.At(TagX, TagY(Array.IndexOf(_names, tag)));
    }

    /// <summary>Makes a note that hangs over the edge of the page, and points at it.</summary>
    static SceneObject Note()
    {
        var arrow = Art.Icon("next", Colors.Ink, 30);
        var look = Stage.Group("Look", Art.Of("sticky-note-sun", 52), arrow);
        look.Add(new PointingNote
            { _arrow = arrow.Get<Sprite>()!, _atLeft = -4 / Stage.PixelsPerUnit, _atRight = 22 / Stage.PixelsPerUnit });
        return Stage.Group("Note", look);
    }

    static SceneObject PageOf(string name)
    {
        var paper = Paper.Card(PageWidth, PageHeight, 14);
        paper.Add(Paper.Panel(PageWidth, 12, 5, Colors.BlueColor).Beside(0, 6 - PageHeight / 2));
        return Stage.Group(name, paper);
    }

    static PageColumn Column(SceneObject page) => new(page, Edge - PageWidth / 2, 30 - PageHeight / 2, PageWidth - 2 * Edge);

    static SceneObject Contents(TextbookSection own)
    {
        var page = PageOf("Contents");
        var column = Column(page).Header(TextbookSection.Book).Header("Table of Contents");
        foreach (var section in own.Contents(4)) column.Entry(section.Title, section.Number, isNumber: false);
        return page;
    }

    static SceneObject Page(TextbookSection section, bool isTextFirst)
    {
        var (page, row) = (PageOf("Page"), section.Row);
        var column = Column(page).Title(section.Title, "title");
        if (isTextFirst) column.Heading(row["heading_1"], "heading").Paragraph(row["paragraph_1"], section.BoldWord, "bold word").Down(8);
        column.Picture(section.Picture, section.Title.Length > 26 ? 170 : 210, "picture", row["picture"]).Caption(row["caption"],
            "caption");
        if (!isTextFirst) column.Heading(row["heading_1"], "heading").Paragraph(row["paragraph_1"], section.BoldWord, "bold word");
        column.Number(section.Number, "page number", PageWidth / 2 - 50, PageHeight / 2 - 32);
        foreach (var part in page.GetAllBelow<PagePart>(withInactive: true).Where(part => part._kind is "title" or "heading"))
        {
            var dragging = Dragging.Free();
            (dragging.dropZoneBehavior, dragging.IsOn) = (DropZoneBehavior.RETURN_TO_START_POSITION, false);
            part.Object.Add(dragging);
            var size = part.Get<BoxCollider>()!.Size * Stage.PixelsPerUnit;
            var paper = Paper.Card(size.X, size.Y, 12); // as if it were cut out
            paper.IsActive = false;
            part.Object.AddBehind(paper);
            part.Object.Add(new NV.Input.HeldLook { _shadow = paper });
        }
        return page;
    }

    static SceneObject Glossary(TextbookSection own)
    {
        var page = PageOf("Glossary");
        var column = Column(page).Header("Glossary");
        foreach (var section in own.Glossary) column.Meaning(section.BoldWord, section.Row["meaning"]);
        return page;
    }
}
