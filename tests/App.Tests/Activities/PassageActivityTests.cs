/*
 * Runs the scripts of several activities on small JSON texts and checks what comes out: passages
 * with link tags, variables of a state machine, typed letters. Typically a test declares variables
 * on _play, builds a script with its JSON, adds it to the scene, calls its setup methods (dataset
 * before question) and reads the variables back. Add, Text, Field and Figures build the scene
 * objects, which go into the scene of _test. xUnit makes a new instance for each case, so _play
 * and _test are shared only by the steps of one case.
 */
using System.Text.Json.Nodes;
using NV.Activities.EvidenceNeeded;
using NV.Activities.ExcellentEditor;
using NV.Activities.FigurativeFinds;
using NV.Activities.GramaticaIntroduccionG2;
using NV.Common;
using NV.Engine;
using NV.Input;
using Xunit;

namespace NV.App.Tests;

/// <summary>The scripts of activities in which students search a passage.</summary>
public sealed class PassageActivityTests : IDisposable
{
    readonly ActionFixture _test = new();
    readonly StateMachine _play = new("Gameplay");

    public void Dispose() => _test.Dispose();

    [Fact]
    public void Causes_and_effects_are_taken_only_by_their_own_boxes_and_can_be_taken_again_in_the_next_question()
    {
        foreach (var name in (string[])["Passages", "LinkedPassages", "LinkedSignalWords"]) _play.Declare<string[]>(name, []);
        _play.Int("ProgressCount");
        var number = _play.Int("QuestionNum");
        var force = _play.Bool("ForceCorrect");
        var (cause, effect) = (Box("cause"), Box("effect"));
        _play.Declare<SceneObject?[]>("CauseBoxes", [cause]);
        _play.Declare<SceneObject?[]>("EffectBoxes", [effect]);
        // Entries of the lists are parted by bars and belong together by position: the second
        // choice, "he slept", becomes "He slept." once corrected, and that is the form Effects
        // uses. The second and third choices differ only in the case of one letter, so linking has
        // to heed case.
        const string question = """
            { "Passage": "Also, it rained, so he slept. He slept.", "Selectables": "it rained | he slept | He slept",
              "CorrectedSelectables": "It rained. | He slept. | Again.", "Causes": "It rained.", "Effects": "He slept.",
              "SelectableSignals": "Also | so", "CorrectSignals": "so" }
            """;
        var script = Add(new LostCause { _json = new() { Text = $$"""{ "7": { "Questions": [ {{question}}, {{question}} ] } }""" },
            _activityFsm = _play });
        script.Setup(7);
        // Link ids count from 1, so id 2 leads to the second corrected choice. The marks around a
        // phrase stay outside its link.
        Assert.Equal("""Also, <link="1">it rained</link>, so <link="2">he slept</link>. <link="3">He slept</link>.""",
            _play.Get<string[]>("LinkedPassages")![1]);
        Assert.Equal("""<link="1">Also</link>, it rained, <link="2">so</link> he slept. He slept.""", _play.Get<string[]>("LinkedSignalWords")![0]);
        Assert.Equal(0, _play.Get<int>("ProgressCount"));

        script.PrepareDropZones(effect: true);
        script.PrepareDropZones(effect: true); // twice is as good as once
        Drop("It rained.", effect);
        Assert.False(script.IsDropRight);
        Drop("He slept.", effect);
        Assert.True(script.IsDropRight);
        // "It rained." is a cause, so the effect box refused it and link 1 keeps its text. "He
        // slept." was accepted, which leaves link 2 without text. An id that is no number gives an
        // empty text, not an exception.
        Assert.Equal(("", "It rained.", ""), (script.GetLinkedText("2"), script.GetLinkedText("1"), script.GetLinkedText("wrong")));
        Assert.Equal("He slept.", effect.Children[0].Get<SmartText>()!.Text);

        var paragraph = Text("paragraph");
        // The second question has the same data, so link 2 must have its words back here: what was
        // taken in one question may not count as taken in the next.
        number.Value = 1;
        script.SetupAutomation(paragraph.Object, 0);
        Assert.Equal("He slept.", script.GetLinkedText("2"));
        Assert.False(script.IsInvalidWord("Also"));
        // A signal word outside CorrectSignals is invalid only while ForceCorrect is on; "so" is
        // in that list and stays valid.
        force.Value = true;
        Assert.Equal((true, false), (script.IsInvalidWord("Also"), script.IsInvalidWord("so")));

        void Drop(string words, SceneObject box)
        {
            // Text gives the tile its words both as name and as label. The event of the zone is
            // raised directly, so the test needs no pointer input to drag the tile.
            var tile = Text(words).Object;
            box.Get<DropZone>()!.RaiseOnDropOnZone(this, new() { GameObject = tile, Triggered = box });
        }

        // The text object has to stay the first child, since the test reads the accepted words
        // from Children[0].
        SceneObject Box(string name) => _test.Scene.Add(new SceneObject(name) { new SceneObject("text") { new Label(""), new SmartText() },
            new DropZone { IsOn = false } });
    }

    /// <summary>
    /// Each choice is a trap for plain search and replace: "link" occurs in the tags themselves,
    /// "1" in a link id, and "$0" stands for the whole match in a .NET regex replacement. Ids are
    /// zero-based places in Choices, not in the text, so they appear in the passage as 0, 2, 1.
    /// </summary>
    [Fact]
    public void A_choice_that_looks_like_markup_is_linked_where_it_stands()
    {
        foreach (var name in (string[])["passage", "correctChoice", "correctLinkId", "firstSkillName", "secondSkillName", "correctReason",
            "distractor1", "distractor2", "distractor3"]) _play.Text(name);
        _play.Int("numQuestions");
        var script = Add(new ProveThePoint { GameplayFsm = _play, Json = new() { Text = """
            [ { "Data": [] }, { "Data": [ { "Text": "A link costs $0.50 (or 1 < 2).", "Choices": [ "link", "1", "$0.50" ],
              "CorrectChoice": "$0.50", "Reasons": [ "a", "b" ] } ] } ]
            """ } });
        // Setup counts datasets from 1, SetupQuestion counts questions from 0: this is the second
        // entry of the outer array and the first question in it.
        script.Setup(2);
        script.SetupQuestion(0);
        Assert.Equal("A <link=0>link</link> costs <link=2>$0.50</link> (or <link=1>1</link> < 2).", _play.Get<string>("passage"));
        // The first of the Reasons is the correct one and the others become distractors. With one
        // wrong reason only distractor1 has text, and distractor3 is empty.
        Assert.Equal(("2", "a", "b", "", "1"), (_play.Get<string>("correctLinkId"), _play.Get<string>("correctReason"),
            _play.Get<string>("distractor1"), _play.Get<string>("distractor3"), script.GetLinkPassage(1)));
    }

    [Fact]
    public void Texts_take_the_size_of_the_smallest()
    {
        var script = Add(new ProveThePoint());
        SceneObject[] Sized(params float[] sizes) =>
            [.. sizes.Select(size => _test.Scene.Add(new SceneObject("text") { new Label("a") { Size = size } }))];
        // The common size has a ceiling of 2: the smallest of the first group is 2.4, which gives
        // 2, while the 1.8 of the second group lies below it and is kept. A call matches only the
        // texts handed to it, so the groups do not affect each other.
        SceneObject[] large = Sized(3.5f, 2.4f), small = Sized(1.8f, 2.4f);
        script.MatchFontSize(large, wait: false);
        script.MatchFontSize(small, wait: false);
        Assert.Equal([2, 2, 1.8f, 1.8f], large.Concat(small).Select(thing => thing.Get<Label>()!.Size));
    }

    /// <summary>
    /// The count is one more than the number of solutions with text: "b" and "c" give 3, "b" alone
    /// gives 2. An empty Solution3 counts like a missing one.
    /// </summary>
    [Theory, InlineData(""" "Solution2": "c", "Solution3": "", "ExtraLineBreaks": null """, 3), InlineData("", 2)]
    public void A_passage_may_have_fewer_solutions(string rest, int questions)
    {
        var intro = new StateMachine("Introduction");
        foreach (var machine in (StateMachine[])[_play, intro])
        {
            machine.Int("Questions");
            machine.Text("PassageText");
        }
        // The variables start as "old" so that a value left standing would show: ExtraLineBreaks
        // has to be emptied both when the JSON has null for it and when it is missing.
        foreach (var name in (string[])["ExtraLineBreaks", "Skill", "ProblemLine", "Solution1Line", "Solution2Line", "Solution3Line",
            "SimpleProblem",
            "SimpleSolution1", "SimpleSolution2", "SimpleSolution3"]) _play.Text(name, "old");
        var lines = _play.Declare<string[]>("SolutionLines", []);
        // The comma is written only if more properties follow, since JSON allows none before a
        // closing brace.
        var script = Add(new SolveIt { _fsm = _play, _introFsm = intro, _title = Text("title"), _caption = Text("caption"),
            _json = new() { Text =
            $$"""{ "Datasets": { "1": [ { "Question": { "Problem": "a", "Solution1": "b"{{(rest == "" ? "" : ",")}} {{rest}} } } ] } }""" } });
        script.Setup(1);
        Assert.Equal((questions, questions, "", ""), (_play.Get<int>("Questions"), intro.Get<int>("Questions"), lines.Value[2],
            _play.Get<string>("ExtraLineBreaks")));
    }

    [Fact]
    public void Words_of_a_rule_are_told_apart_by_their_occurrence()
    {
        var words = _play.Declare<string[]>("TargetWords", []);
        var selected = _play.Declare<string[]>("SelectedWords", []);
        var automated = _play.Declare<string[]>("AutomationTargetWords", []);
        var occurrences = _play.Declare<int[]>("AutomationTargetWordOccurrences", []);
        var script = new GramaticaIntroduccionG2 { _gameplayFSM = _play, _json = new() { Text = """
            { "Datasets": { "1": [ { "Question": { "Paragraph": "El perro y el <link=\"2\">gato</link>.", "TargetWords": [ "EL" ] } } ] } }
            """ } };
        // The names are taken from the script's own string fields, so a field added there gets its
        // variable here without a change to the test.
        foreach (var field in script.QuestionFields.Where(field => field.FieldType == typeof(string))) _play.Text(field.Name);
        _play.Int("QuestionNumber");
        _play.Int("TotalQuestions");
        Add(script).SetupDataset(1);
        script.SetupQuestion(1);
        // An entry is a word and the number of times it came before, regardless of case: "El" has
        // 0 and "el" has 1, though the target is spelled "EL". A linked word is entered by its
        // link id, so "gato" becomes "2,0".
        Assert.Equal(["El,0", "el,1", "2,0"], words.Value);
        // "el,0" marks the first "El" as selected in spite of its capital, so the list begins with
        // occurrence 1. The entry "2,0" is turned back into the word inside that link, "gato".
        selected.Value = ["el,0"];
        script.CreateAutomationWordList(0, 2);
        Assert.Equal(["el", "gato"], automated.Value);
        Assert.Equal([1, 0], occurrences.Value);
    }

    /// <summary>Whatever a text says, activities link it without losing a letter, and nothing but whole phrases.</summary>
    [Theory, MemberData(nameof(PassageTests.Nasty), MemberType = typeof(PassageTests))]
    public void Nasty_texts_go_through_every_activity(string text, string[] phrases, string _)
    {
        // The text as it reads without its tags, which the results below are measured against.
        var plain = new TaggedText(text).Text;
        // At least one phrase has to be left after this, since phrases[0] is used further down.
        phrases = [.. phrases.Where(phrase => phrase != "")];
        foreach (var name in (string[])["Passages", "LinkedPassages", "LinkedSignalWords"]) _play.Declare<string[]>(name, []);
        _play.Int("ProgressCount");
        var list = string.Join(" | ", phrases);
        var causes =
            Add(new LostCause { _activityFsm = _play, _json = Json(new JsonObject { ["1"] = new JsonObject { ["Questions"] = new JsonArray(
            new JsonObject { ["Passage"] = text, ["Selectables"] = list, ["SelectableSignals"] = list }) } }) });
        causes.Setup(1);
        Check(_play.Get<string[]>("LinkedPassages")![0]);
        Check(_play.Get<string[]>("LinkedSignalWords")![0]);

        // The sentences are cut from the plain text and joined with the bar that BuildArticle
        // splits at, so both bodies must read like the plain text again once their tags are
        // stripped.
        var article =
            new EvidenceNeededArticle { IntroParagraph = string.Join(" | ", plain.Sentences().Select(sentence => plain[sentence])) };
        article.BuildArticle();
        Assert.Equal(plain, new TaggedText(article.FrontArticleBody).Text);
        Assert.Equal(plain, new TaggedText(article.BackArticleBody).Text);

        var passage = new LinkedPassage { _looks = [new(), new(), new(), new()] };
        var label = new Label { Size = 24 };
        _test.Scene.Add(new SceneObject("Page") { new Rectangle(700, 300), label, new SmartText(), passage });
        // The four ways to offer phrases run one after another on the same passage, so each must
        // replace the text that the one before it put into the label.
        foreach (var offer in (Action[])[() => passage.Offer(text, phrases, []), () => passage.OfferAll(text, phrases),
            () => passage.OfferSentences(text, phrases), () => passage.OfferWords(text, phrases)])
        {
            offer();
            // An accented letter may be one character or a letter with a combining mark.
            // Normalizing both sides keeps that difference from counting as a lost letter.
            Assert.Equal(plain.Normalize(), label.Layout.Text.Normalize());
            Assert.All(passage.Phrases, phrase => Assert.NotNull(plain.Normalize().PlaceOf(phrase.Object.Name.Normalize())));
        }

        var linkedPassage = _play.Text("passage");
        var proof = Add(new ProveThePoint { GameplayFsm = _play, Json = Json(new JsonArray(new JsonObject { ["Data"] = new JsonArray(
            new JsonObject { ["Text"] = text, ["Choices"] = Texts(phrases), ["CorrectChoice"] = "" }) })) });
        proof.Setup(1);
        proof.SetupQuestion(0);
        Check(linkedPassage.Value);

        var figures = Figures(new JsonObject { ["Passage"] = text, ["Choices"] = Texts(phrases), ["TheLines"] = Texts(phrases) });
        figures.SetData(0);
        Check(figures.Passage.HtmlEncodedText);

        var bugs = new StopTheTimeBugs { _gameplay = _play,
            _json = Json(new JsonObject { ["Datasets"] = new JsonObject { ["1"] = new JsonArray(
            new JsonObject { ["Question"] = new JsonObject { ["Question"] = text, ["CorrectAnswer"] = "x",
                ["PartOfQuestion"] = phrases[0] } }) } }) };
        bugs.SetupDataset(1);
        bugs.SetupQuestion(0);
        Assert.Equal(plain.Normalize(), new TaggedText(bugs.MarkedQuestion).Text);

        // Blanking keeps the length: a character is either an underscore or the one at the same
        // index of the plain text, so a place in one text is the same place in the other.
        var blanked = SpecialEffectsScript.ReplaceWithBlanks(plain, [.. phrases]);
        Assert.Equal(plain.Length, blanked.Length);
        Assert.All(blanked.Index(), letter => Assert.Contains(letter.Item, (char[])['_', plain[letter.Index]]));

        // Lays the linked text out as a label does, then checks that no letter is lost and that a
        // link covers a whole phrase, as Wording.Comparer compares them. It stores its new Label
        // in the variable that the page test above uses too, so that loop has to be done before
        // Check is called again.
        void Check(string linked)
        {
            label = new Label { Text = linked };
            Assert.Equal(plain.Normalize(), label.Layout.Text); // content is read with accents on their letters
            Assert.All(label.Layout.Links, link => Assert.Contains(link.Text, phrases, Wording.Comparer));
        }

        static TextAsset Json(JsonNode data) => new() { Text = data.ToJsonString() };
        static JsonArray Texts(string[] texts) => [.. texts.Select(text => JsonValue.Create(text))];
    }

    [Fact]
    public void An_article_has_links_for_its_sections_and_its_sentences()
    {
        // The first section has no text, so it gets no link and no number, and its Quote does not
        // appear among the evidence. Bars at the ends or in pairs make no empty sentences: "| C.
        // || D. |" gives just C. and D.
        var article = new EvidenceNeededArticle
        {
            IntroParagraph = "A. | B.",
                ArticleSections = [[new("", "", EvidenceNeededType.Quote), new("| C. || D. |", "D.", EvidenceNeededType.Fact)]],
        };
        article.BuildArticle();
        Assert.Equal("<link=SECTION_0>A. B.</link>\n\n<link=SECTION_1>C. D.</link>", article.BackArticleBody);
        Assert.Equal("<link=SENTENCE_0>A.</link> <link=SENTENCE_1>B.</link>\n\n<link=SENTENCE_2>C.</link> <link=SENTENCE_3>D.</link>",
            article.FrontArticleBody);
        // An offset adds up the characters of the tags that come before the section's text in the
        // back body: 16 for "<link=SECTION_0>", then 16 + 7 for "</link>" + 16 for the next
        // opening tag = 39. Texts and line breaks are left out of the sum.
        Assert.Equal([16, 39], article.SectionTagIndexOffsets);
        // Evidence is entered twice, under its section and under the sentence with the same words.
        // D. is the fourth sentence of the whole article, hence SENTENCE_3.
        Assert.Equal([("SECTION_1", EvidenceNeededType.Fact), ("SENTENCE_3", EvidenceNeededType.Fact)],
            article.EvidenceTypes.Select(entry => (entry.Key, entry.Value)));
        Assert.Equal([0, 0, 1, 1], article.SentenceSections.Values);
    }

    [Fact]
    public void Only_new_sentences_of_the_open_section_are_selected_and_a_repeated_one_where_it_was_tapped()
    {
        foreach (var name in (string[])["totalEvidence", "totalSections", "sentenceIndex", "sentenceLength", "sentenceSection"])
            _play.Int(name);
        _play.Text("sentence");
        _play.Float("sentenceY");
        var type = _play.Declare("sentenceType", EvidenceNeededType.None);
        var found = _play.Declare<int[]>("evidenceFoundSentences", []);
        _play.Declare<int[]>("incorrectSentenceIndicies", []);
        var script = Add(new EvidenceNeeded
        {
            _findEvidenceFsm = _play, TitleText = Text("t"), AuthorText = Text("a"), BackHighlightText = Text("b"),
                FrontColoredText = Text("f"),
            WebTitleText = Text("wt"), WebAuthorText = Text("wa"), WebArticleText = Text("w"), Json = new() { Text = """
                { "Datasets": { "1": [ { "Question": { "Paragraph1": "Yes.", "Paragraph2Section1": "Maybe.", "Paragraph2Section2": "No. | Yes. | No.",
                  "Paragraph2Section2EvidenceText": "Yes.", "Paragraph2Section2EvidenceType": "Quote" } } ] } }
                """ },
        });
        script.SetUpArticle(1);
        // Paragraph1 is the introduction and has section number 0. It is not part of
        // totalSections, which counts the two sections of Paragraph2.
        Assert.Equal((1, 2), (_play.Get<int>("totalEvidence"), _play.Get<int>("totalSections")));
        Assert.Equal((2, 2), (script.Steps, script.SectionOf(1))); // nothing is asked about a section without evidence
        Assert.False(script.SelectSentence(0)); // no section is open
        script.SetUpSectionClicking(2);
        // "Yes." stands in the introduction and again in section 2, so its words do not tell which
        // one was tapped; LastIndexOf gives the place of the later one.
        var second = script.FrontColoredText.Text.LastIndexOf("Yes.", StringComparison.Ordinal);
        // The place just after the four characters of "Yes." still belongs to that sentence.
        // sentenceIndex gets the start of the sentence, not the place of the tap.
        Assert.True(script.SelectSentence(second + 4));
        Assert.Equal((second, 2, EvidenceNeededType.Quote), (_play.Get<int>("sentenceIndex"), _play.Get<int>("sentenceSection"),
            type.Value));
        // Found sentences are remembered by their start, so a tap elsewhere in the same sentence,
        // here on its second character, is refused as well.
        found.Value = [second];
        Assert.False(script.SelectSentence(second + 1));
    }

    [Fact]
    public void Missing_words_are_left_out_once_and_mistakes_are_counted_by_their_brackets()
    {
        foreach (var name in (string[])["signalWords/sentence1Blanks", "signalWords/sentences", "signalWords/blankedSentences",
            "signalWords/soccerballTexts", "funFacts"]) _play.Declare<string[]>(name, []);
        var effects = Add(new SpecialEffectsScript { _gameplayFsm = _play, _json = new() { Text = """
            { "Datasets": { "1": { "SignalWords": [ { "Text": "Soon it rained, so we left.", "Blanks": [ "so ", "gone" ] } ] } } }
            """ } });
        effects.Setup(1);
        // Only the whole word is blanked, with one underscore for each letter: "Soon" stays
        // intact, the space that ends "so " in the list is kept in the sentence, and "gone", which
        // the text does not have, changes nothing.
        Assert.Equal(["Soon it rained, __ we left."], _play.Get<string[]>("signalWords/blankedSentences")!);
        // PartsOf gives the text before and after the gap without the spaces next to it. If there
        // is no gap, the first part is the entire text and the second is empty.
        Assert.Equal(["", "it rained, so we left."], SpecialEffectsScript.PartsOf("__ it rained, so we left."));
        Assert.Equal(["It rained.", ""], SpecialEffectsScript.PartsOf("It rained."));

        foreach (var name in (string[])["dateString", "funFact", "m1Fix", "m2Fix", "m1Skill", "m2Skill", "m1Type", "m2Type", "m1Word",
            "m2Word"])
            _play.Text(name);
        foreach (var name in (string[])["totalProgressDots", "totalMistakes"]) _play.Int(name);
        foreach (var name in (string[])["playVideoM1", "playVideoM2"]) _play.Bool(name);
        var editor = new ExcellentEditor { _gameplayFSM = _play, _json = new() { Text = """
            { "Datasets": { "1": [ { "Question": { "FunFact": "A the| [the] ant [eets].", "Mistake1Fix": "this" } },
              { "Question": { "FunFact": "[Wun] ant.", "Mistake1Fix": "One", "Mistake2Fix": "" } } ] } }
            """ } };
        _test.Scene.Add(new SceneObject("editor") { editor });
        editor.Setup(1);
        editor.SetupQuestion(0);
        // Brackets and the bar are taken out of the text, yet the place of a mistake has to
        // survive that: "the,1" means the second "the", counted from 0.
        Assert.Equal(["A the the ant eets.", "Wun ant."], _play.Get<string[]>("funFacts")!);
        Assert.Equal(["the,1"], editor.MistakeEntries);
        // The second bracket of this question has no Mistake2Fix. Its word still goes to m2Word,
        // but it has no place in MistakeEntries and stays as it is in Corrected.
        Assert.Equal((3, 1, "the", "eets"), (_play.Get<int>("totalProgressDots"), _play.Get<int>("totalMistakes"),
            _play.Get<string>("m1Word"),
            _play.Get<string>("m2Word")));
        Assert.Equal([("A the <link=\"1\">the</link> ant eets.", "the"), ("A the <link=\"1\">this</link> ant eets.", "this")],
            [editor.Edited(0, isFixed: false), editor.Edited(0, isFixed: true)]);
        Assert.Equal("A the this ant eets.", editor.Corrected);
        editor.SetupQuestion(1);
        Assert.Equal(2, _play.Get<int>("totalMistakes"));
    }

    [Fact]
    public void A_typed_word_takes_its_letters_whatever_their_case_and_goes_on_after_a_wrong_one()
    {
        var typed = Field();
        typed.Begin("don’t");
        Assert.Equal([false, false, true, false], ((string[])["D", "o", "m", "n"]).Select(typed.Take)); // only a wrong one is an answer yet
        // The apostrophe comes along with the n, without being typed. The wrong m leaves nothing
        // in Typed, so t is still the letter to come.
        Assert.Equal(("don’", "t"), (typed.Typed, typed.Next));
        // The tuple is evaluated from left to right, so Take has run when IsRight and Next are
        // read. IsRight tells of the last answer, and the wrong m before it does not spoil that.
        Assert.Equal((true, true, ""), (typed.Take("t"), typed.IsRight, typed.Next));
        typed.Begin("a lot");
        // Unlike the apostrophe, a space has to be typed, and it arrives under the name of its
        // key. No call returns true, since the letters are right and the word is not yet complete.
        Assert.Equal([false, false, false], ((string[])["a", "Space", "l"]).Select(typed.Take));
    }

    [Fact]
    public void Who_deletes_the_letters_of_a_word_types_it_anew_without_a_mistake()
    {
        // The manager has to be in the scene first, because the test sends Backspace through its
        // Instance.
        Add(new KeyboardInputManager());
        var typed = Field();
        Add(new PhoneKeys { _word = typed }).SlideUp();
        typed.Begin("don’t");
        typed.Await();
        foreach (var letter in (string[])["d", "o", "n", "m"]) typed.Take(letter);
        // The first Backspace takes away only the wrong m. The second removes n together with the
        // apostrophe that came with it, so "do" is left and not "don". On an empty word Backspace
        // changes nothing.
        foreach (var left in (string[])["don’", "do", "d", "", ""])
        {
            KeyboardInputManager.Instance!.SendKeyPressedEvent("Backspace");
            Assert.Equal(left, typed.Typed);
        }
        Assert.DoesNotContain(true, "don".Select(letter => typed.Take($"{letter}")));
        Assert.True(typed.Take("t") && typed.IsRight);
        KeyboardInputManager.Instance!.SendKeyPressedEvent("Backspace"); // it is handed in
        Assert.Equal("don’t", typed.Typed);
    }

    /// <summary>Whoever has seen nothing of them types them once more.</summary>
    [Fact]
    public void Letters_that_come_before_their_word_is_asked_for_count_once()
    {
        var typed = Field();
        Add(new PhoneKeys { _word = typed }).SlideUp();
        typed.Begin("triangle");
        Clickable.HandsOffUntil = Clock.Now + 1;
        // Two keys go down in each frame, so a frame has to deliver both of them, in their order,
        // for the count below to be right.
        foreach (var keys in (Key[][])[[Key.T, Key.R], [Key.I, Key.A]]) // in one frame each
        {
            foreach (var key in keys)
            {
                PointerInput.ReportKey(key, isDown: true);
                PointerInput.ReportText($"{key}");
            }
            _test.Step();
        }
        Assert.Equal("n", typed.Await());
        Assert.DoesNotContain(true, "triangl".Select(letter => typed.Take($"{letter}")));
        Assert.Equal("e", typed.Next);
    }

    [Fact]
    public void A_figurative_phrase_is_told_from_the_same_words_elsewhere()
    {
        var script = Figures(JsonNode.Parse("""
            { "Title": "One", "Skill": "meaning; finding", "Passage": "An egg.\nAn egg.\nLike an egg.", "Choices": [ "Like an egg", "An egg" ],
              "TheLines": [ "An egg.", "An egg." ] }
            """)!);
        script.SetData(1);
        // Skill holds two names parted by a semicolon: the first goes to meaningSkill, the second
        // to identifySkill.
        Assert.Equal(("Continue", "finding", "meaning", false), (_play.Get<string>("PassageState"), _play.Get<string>("identifySkill"),
            _play.Get<string>("meaningSkill"), script.HasShortStory()));
        // "egg" occurs three times, and the one within choice 0, "Like an egg", is the third,
        // hence 2 when counted from 0. A word that does not occur gives -1.
        Assert.Equal((2, -1), (script.DetermineWordOccurrence("egg", 0), script.DetermineWordOccurrence("cat", 0)));
        // The first line has 7 characters and a line break, so the next one starts at 8. A search
        // for the words of the line alone would stop at 0.
        script.GetLineSubString(1);
        Assert.Equal(8, _play.Get<int>("StartIndex")); // the second of two equal lines
        script.MarkChoiceWrong("1");
        // Choice 1 is linked in both places where it stands, and both links change their id. The
        // "an egg" inside "Like an egg" belongs to choice 0 and has no link of its own.
        Assert.Equal(["wrong", "wrong", "0"], script.Passage.ForcedTextInfo.Links.Select(link => link.Id));
        Assert.Equal((false, true), (script.GetClickedPhrase("wrong"), script.GetClickedPhrase("0")));
    }

    [Fact]
    public void All_stories_are_read_again_each_page_under_its_own_title()
    {
        var outro = new StateMachine("Outro");
        outro.Text("title");
        outro.Text("author");
        outro.Int("totalPages");
        var pages = outro.Declare<string[]>("pages", []);
        var script = Add(new FigurativeFinds { GameplayFsm = _play, OutroFsm = outro, Title = Text("t"), Author = Text("a"), _json = new()
        {
            Text = """
            { "ThePassages": [ { "Title": "One", "Author": "Ana", "PassageType": "Short Story", "Passage": "a" },
              { "Title": "Rain", "PassageType": "Poem", "Passage": "b" },
              { "Title": "Two", "Author": "Eli", "PassageType": "Short Story", "Passage": "c" } ] }
            """,
        } });
        script.Setup(1);
        Assert.Equal(["a", "c"], pages.Value);
        // totalPages holds the index of the last page, so two stories give 1.
        Assert.Equal(("One", "By Ana", 1), (outro.Get<string>("title"), outro.Get<string>("author"), outro.Get<int>("totalPages")));
        // Pages count the short stories, not the passages: page 1 is the third passage, because
        // the poem between the two is left out.
        script.SetPage(1);
        Assert.Equal(("Two", "By Eli"), (script.Title.Text, script.Author.Text));
    }

    /// <summary>With the same passage three times, in the second dataset.</summary>
    FigurativeFinds Figures(JsonNode passage)
    {
        foreach (var name in (string[])["PassageState", "compareWord1", "compareWord2", "correctPhrase", "identifySkill", "meaningSkill"])
            _play.Text(name);
        foreach (var name in (string[])["totalLines", "StartIndex", "Length", "correctAudioIndex"]) _play.Int(name);
        foreach (var name in (string[])["titleAudio", "authorAudio", "compareAudio", "comparisonAudio", "clickedAudio", "SentenceAudio"])
            _play.Declare<AudioClip?>(name);
        _play.Declare<TextAsset?>("comparisonJSON");
        _play.Declare<string[]>("choicesArray", []);
        _play.Declare<AudioClip?[]>("meaningsAudioArray", []);
        var data = passage.ToJsonString();
        // A dataset is three passages in a row, so the three empty ones fill the first dataset and
        // Setup(2) begins with the fourth entry. SetData(0) to SetData(2) then find the same data.
        var script = Add(new FigurativeFinds { GameplayFsm = _play, OutroFsm = new("Outro"), Title = Text("t"), Author = Text("a"),
            Passage = Text("p"), _json = new() { Text = $$"""{ "ThePassages": [ {}, {}, {}, {{data}}, {{data}}, {{data}} ] }""" } });
        script.Setup(2);
        return script;
    }

    TypedWord Field()
    {
        var (letters, caret) = (new Label(""), new SceneObject("Caret") { new Sprite() });
        var typed = Add(new TypedWord { _letters = letters, _caret = caret });
        // typed has an Object only once Add has put it into one, so its letters can be attached
        // only after that.
        typed.Object.Add(new SceneObject("Letters") { letters });
        return typed;
    }

    T Add<T>(T script) where T : Component
    {
        var thing = new SceneObject("script") { script };
        // The machine goes into the scene with the first script added. From then on its Object is
        // set, and later calls in the same test leave it where it is.
        if (_play.Object == null) thing.Add(_play);
        _test.Scene.Add(thing);
        return script;
    }

    /// <summary>
    /// The words serve as name of the object and as its label. A caller that needs the object
    /// itself takes it from the Object of the returned text.
    /// </summary>
    SmartText Text(string words)
    {
        var text = new SmartText();
        _test.Scene.Add(new SceneObject(words) { new Label(words), text });
        return text;
    }
}
