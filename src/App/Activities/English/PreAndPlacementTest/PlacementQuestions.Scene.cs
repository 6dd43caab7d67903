using NV.Network.Cloud.Tests.TestSection;
using static NV.Baker.TestPaper;

namespace NV.Baker.English;

/// <summary>The sections of the sample school's tests: a placement test, one for each layout, and a long one.</summary>
static class PlacementQuestions
{
    /// <summary>The layouts, by what their answers look like.</summary>
    public static readonly string[]
        Letters = ["IdentifyAudioSingleLetter", "IdentifyAudioMultipleLetters", "IdentifyLettersFromSoundSingleLetter",
            "IdentifyLettersFromSoundMultipleLetters", "SyllableCountUnitTest"],
        Cards = ["IdentifyAudioSightWord", "AudioPictureMatch", "IdentifyWords", "YesNoGrammarAudio", "YesNoGrammarGraphic",
            "IdentifySoundLocation", "IdentifySoundLocationUnitTest"],
        Texts = ["MultipleChoiceListeningCompAudio", "MultipleChoiceReadingLevelNative"],
        Passages = ["PassageComprehension", "PassageComprehensionCompareContrast", "MultipleChoiceBeginningBook",
            "MultipleChoiceBeginningBookAudio", "MultipleChoiceLeveledBook"];

    static readonly string[] _letters = [.. "msatpindbfhg".Select(letter => $"{letter}")], _pairs = ["sh", "ch", "th", "ck"],
        _sightWords = ["the", "was", "said", "have", "come", "they", "what", "here"], _places = ["first", "middle", "last"];

    static readonly (string Right, string Wrong)[] _sentences =
    [
        ("She goes to school.", "She go to school."), ("We are happy.", "We is happy."), ("The dogs run fast.", "The dogs runs fast."),
        ("He has a red hat.", "He have a red hat."), ("I am six years old.", "I is six years old."),
    ];

    public static TestSection Placement => Section("PT_Placement", TestType.PlacementTest,
        [Question("TestIntro", "Choose an answer. Then tap the green check."), .. Of("IdentifyAudioSingleLetter", 2),
            .. Of("AudioPictureMatch", 2), .. Of("IdentifyWords", 3), .. Of("PassageComprehension", 3)]);

    /// <summary>The questions for older students, by grades.</summary>
    public static readonly (string Grades, TestSection Section)[] Older =
    [
        ("2-3", Placed("PT_Placement_2", WordsAlike(2), Of("YesNoGrammarGraphic", 2), Missing("2", 2), Missing("3", 2),
            InPassage("en-g23-04"), InPassage("en-g23-05"))),
        ("4-5", Placed("PT_Placement_4", Missing("4", 3), Missing("5", 3), InPassage("en-g45-04"), InPassage("en-g45-05"))),
        ("6-8", Placed("PT_Placement_6", Missing("5", 1), Missing("6-8", 5), InPassage("en-g612-01"), InPassage("en-g612-03"))),
        ("9-12", Placed("PT_Placement_9", Missing("6-8", 2), Missing("9-10", 2), Missing("11-12", 2), InPassage("en-g612-02"),
            InPassage("en-g612-04"))),
    ];

    /// <summary>A section of a test for each layout. The first one gives feedback.</summary>
    public static IEnumerable<TestSection> ByLayout => Letters.Concat(Cards).Concat(Texts).Concat(Passages)
        .Concat(["SelectLetters", "PassageComprehensionMultCorrect", "PassageComprehensionDragToOrder", "PassageComprehensionSelectText"])
        .Select((layout, i) => Section("PT_" + layout, i == 0 ? TestType.Pretest : TestType.UnitTest, [.. Of(layout, 4)]));

    public static TestSection Long => Section("PT_Long", TestType.GrowthTest,
        [.. Of("IdentifyAudioSingleLetter", 12), .. Of("AudioPictureMatch", 14), .. Of("IdentifyWords", 14)]);

    /// <summary>Questions that are shaped as no others are: each has to be shown, too.</summary>
    public static TestSection Odd => Section("PT_Odd", TestType.UnitTest, [.. OddOnes()]);

    public static Film[] FilmsToAsk =>
    [
        Films.Film("pt-ask", "playground", "child-2", "child-1", thing: "ball").Speaks("May I play with you?"),
        Films.Film("pt-thank", "playground", "child-1", "child-2", thing: "ball").Speaks("Thank you for the ball!"),
    ];

    static IEnumerable<TestQuestion> OddOnes()
    {
        var (word, texts) = (Words("K").First(), PassagesBeside().DistinctBy(row => row.Id).ToList());
        string[] others = [.. Words("K").Skip(3).Take(5).Select(other => other.Text)];
        yield return Question("MultipleChoiceReadingLevelNative", "What does the girl want to do?").Seen("pt-ask")
            .Options("play with the boy", "eat an apple", "go home", "read a book");
        yield return Question("AudioPictureMatch", "In which film does somebody say thank you?").Options("pt-thank", "pt-ask").AsFilms();
        yield return Question("AudioPictureMatch", "Tap the word that is in the picture.").Shown(word.Text)
            .Options(word.Text, others.Take(3))
            .AsSounds();
        yield return Question("IdentifyWords", "Tap the word that you hear.").Heard(word.Text).Options(word.Text, others);
        yield return Question("MultipleChoiceListeningCompAudio", "What do you hear?").Heard(word.Text).Options(word.Text, others.Take(3))
            .AsPictures();
        yield return ToRead("MultipleChoiceReadingLevelNative", texts[0].Question["question"]).About(texts[0].Id, texts[0].Passage)
            .Options(texts[0].Question["right"], texts[0].Question.All("wrong_").Concat(["nobody knows", "all of these"]));
        yield return Question("PassageComprehension", "Which word is in both texts?")
            .About($"{texts[0].Id}/{texts[1].Id}", $"{texts[0].Passage}|{texts[1].Passage}").Options("the", others.Take(3));
        if (PassagesBeside().First(row => row.Question["proof"].Length > 20) is var row)
            yield return ToFind("PassageComprehensionSelectText", row.Question["question"])
                .About(row.Id, row.Passage).InOrder(SentencesOf(row.Text, row.Question["proof"]), row.Question["proof"]);
        var pictures = Question("IdentifyAudioSightWord", "Tap what you hear.").Heard(word.Text).Options(word.Text, others.Take(3))
            .AsPictures();
        foreach (var option in pictures.testQuestionTestOptions) option.text = option.mediaItems[0].mediaName; // both are there
        yield return pictures;
    }

    static TestSection Placed(string name, params IEnumerable<TestQuestion>[] questions) => Section(name, TestType.PlacementTest,
        [Question("TestIntro", "Choose an answer. Then tap the green check."), .. questions.SelectMany(some => some)]);

    /// <summary>Questions with words that begin alike: whoever knows only letters can't tell which one is heard.</summary>
    static IEnumerable<TestQuestion> WordsAlike(int count) => Words("K", word => word.Text.Length < 7)
        .GroupBy(word => word.Text[0], word => word.Text).Where(words => words.Count() > 3).Take(count).Select(words =>
            Question("IdentifyWords", "Tap the word that you hear.").Heard(words.First()).Options(words.First(), words.Skip(1).Take(3)));

    /// <summary>Questions with a sentence that has a gap for a word of that grade.</summary>
    static IEnumerable<TestQuestion> Missing(string grade, int count) => Table.Of("en-vocabulary").Where(row => row["grade"] == grade)
        .InChanceOrder().Take(count).Select(row => ToRead("MultipleChoiceReadingLevelNative", row["gap_sentence"])
            .Heard("Read the sentence. Which word is missing?")
            .Options(row["word"], row.All("wrong_").Where(wrong => !wrong.Contains(' ')).Take(3)));

    static IEnumerable<TestQuestion> InPassage(string id) => AboutPassage(id, 2).Select(row =>
        Question("PassageComprehension", row.Question["question"]).About(id, row.Passage)
            .Options(row.Question["right"], row.Question.All("wrong_")));

    static IEnumerable<TestQuestion> Of(string layout, int count) => (layout switch
    {
        "IdentifyAudioSingleLetter" => _letters.Select(letter => Question(layout, "Tap the letter.").Heard("letter-" + letter)
            .Options(letter, Others(_letters, letter))),
        "IdentifyAudioMultipleLetters" => _pairs.Select(pair => Question(layout, "Tap the letters.")
            .Heard([.. pair.Select(letter => $"letter-{letter}")]).Options(pair, Others(_pairs, pair))),
        "IdentifyLettersFromSoundSingleLetter" => _letters.Select(letter => Question(layout, "Which letter makes this sound?").Heard(letter)
            .Options(letter, Others(_letters, letter))),
        "IdentifyLettersFromSoundMultipleLetters" => _pairs.Select(pair => Question(layout, "Which letters make this sound?").Heard(pair)
            .Options(pair, Others(_pairs, pair))),
        "SyllableCountUnitTest" => Words("1", word => word.HasOneForm && word.Syllables.Length < 4).Select(word =>
            Question(layout, "How many syllables are there?").Heard(word.Text).Shown(word.Text)
                .InOrder(["1", "2", "3", "4"], $"{word.Syllables.Length}")),
        "IdentifyAudioSightWord" => _sightWords.Select(word => Question(layout, "Tap the word that you hear.").Heard(word)
            .Options(word, Others(_sightWords, word))),
        "AudioPictureMatch" => Words("K").Select(word => Question(layout, "Tap the picture.").Heard(word.Text)
            .Options(word.Text, word.Unlike(3)).AsPictures()),
        "IdentifyWords" => Words("1", word => word.Onset != null && word.Text.Length < 7).Select(word =>
            Question(layout, "Tap the word that you hear.").Heard(word.Text)
                .Options(word.Text, word.Others(3, (a, b) => a.StartsUnlike(b) && b.Text.Length < 7))),
        "YesNoGrammarAudio" => SomeRight(layout).Select(said => Question(layout, "Does this sound right?")
            .Heard(said.Sentence).InOrder(["Yes", "No"], said.IsRight ? "Yes" : "No")),
        "YesNoGrammarGraphic" => SomeRight(layout).Select(written => ToRead(layout, written.Sentence)
            .Heard("Read the sentence. Is it right or wrong?").InOrder(["right", "wrong"], written.IsRight ? "right" : "wrong")),
        "IdentifySoundLocation" or "IdentifySoundLocationUnitTest" => Words("K", word => word.IsSpelledAsHeard && word.Sounds.Length == 3
            && word.Sounds.DistinctBy(sound => sound.Sound).Count() == 3).Take(count).Select((word, i) => (Word: word, Place: i % 3))
            .InChanceOrder(layout).Select(asked =>
            Question(layout, "Where in the word is this sound?").Heard(asked.Word.Sounds[asked.Place].Letters, asked.Word.Text)
                .Shown(asked.Word.Text).InOrder(_places, _places[asked.Place])),
        "SelectLetters" => Words("K", word => word.Sounds.Length == 3 && word.Text.Length == 3 && word.Text.Distinct().Count() == 3)
            .Select(word => Question(layout, "Choose all letters of the word.").Heard(word.Text).Shown(word.Text)
                .InOrder(word.Text.Concat("rselubkgm".Except(word.Text)).Take(8).Order().Select(letter => $"{letter}"),
                    [.. word.Text.Select(letter => $"{letter}")])),
        "MultipleChoiceReadingLevelNative" => Missing("2", count),
        "MultipleChoiceListeningCompAudio" => PassagesBeside().Where(row => row.Text.Length < 420)
            .Select(row => Question(layout, row.Question["question"])
            .Heard(row.Text).Options(row.Question["right"], row.Question.All("wrong_"))),
        "PassageComprehensionCompareContrast" => Comparing(layout),
        "PassageComprehensionDragToOrder" => PassagesBeside().Where(row => row.Events.Length > 0).DistinctBy(row => row.Id).Select(row =>
            Question(layout, "Put the sentences in order.").About(row.Id, row.Passage.Illustrated(row.Id))
                .InOrder(row.Events, row.Events)),
        "PassageComprehensionSelectText" => PassagesBeside().Where(row => row.Question["proof"].Length > 20).DistinctBy(row => row.Id)
            .Select(row =>
            ToFind(layout, row.Question["question"]).About(row.Id, row.Text)
                .InOrder(SentencesOf(row.Text, row.Question["proof"]), row.Question["proof"])),
        "PassageComprehensionMultCorrect" => PassagesBeside().DistinctBy(row => row.Id)
            .Zip(PassagesBeside().DistinctBy(row => row.Id).Reverse(), (row, other) =>
            Question(layout, "Which words are in the text? Choose two.").About(row.Id, row.Passage.Illustrated(row.Id))
                .Options(TwoOf(row.Text, other.Text), TwoOf(other.Text, row.Text))),
        _ => PassagesBeside().Select(row => Question(layout, row.Question["question"]).About(row.Id, row.Passage)
            .Options(row.Question["right"], row.Question.All("wrong_"))),
    }).Take(count);

    /// <summary>A question whose answer is a sentence of the passage.</summary>
    static TestQuestion ToFind(string layout, string question)
    {
        const string task = "Tap the sentence that tells you.";
        return ToRead(layout, $"{question} {task}").Heard(question, task);
    }

    /// <summary>
    /// All sentences once, in an order that tells nothing. Of the first two one is right and one wrong: a test may take only those.
    /// </summary>
    static IEnumerable<(string Sentence, bool IsRight)> SomeRight(string layout) => _sentences.Select((sentence, i) =>
        i % 2 == 0 ? (sentence.Right, true) : (sentence.Wrong, false)).Chunk(2).SelectMany(pair => pair.InChanceOrder(layout));

    /// <summary>Two words of a text that the other one doesn't have.</summary>
    static string[] TwoOf(string text, string other) =>
        [.. text.Split(' ', '.', ',', '\n', '“', '”', '?', '!').Where(word => word.Length > 4
        && char.IsLower(word[0]) && !other.Contains(word)).Distinct().Take(2)];

    /// <summary>Four sentences of a text, among them a given one.</summary>
    static IEnumerable<string> SentencesOf(string text, string given) =>
        [.. text.Split(['.', '!', '?', '\n'], StringSplitOptions.TrimEntries)
        .Where(part => part.Length > 20 && char.IsUpper(part[0]) && !part.Contains('“') && !part.Contains('”') && !given.Contains(part))
            .Select(part =>
            text.Substring(text.IndexOf(part, StringComparison.Ordinal), part.Length + 1)).Take(3), given];

    /// <summary>Questions that compare: first about both texts, then about each.</summary>
    static IEnumerable<TestQuestion> Comparing(string layout)
    {
        var texts = PassagesBeside().DistinctBy(row => row.Id).Take(2).ToList();
        yield return Question(layout, "Which text tells a story?")
            .About($"{texts[0].Id}/{texts[1].Id}", $"{texts[0].Passage}|{texts[1].Passage}")
            .InOrder(["the first", "the second", "both", "neither"], "the first");
        foreach (var text in texts)
            yield return Question("PassageComprehension", text.Question["question"]).About(text.Id, text.Passage)
                .Options(text.Question["right"], text.Question.All("wrong_"));
    }

    static IEnumerable<PictureWord> Words(string grade, Func<PictureWord, bool>? isFit = null) =>
        PictureWord.English.Where(word => word.Grade == grade && isFit?.Invoke(word) != false).InChanceOrder();

    static IEnumerable<string> Others(string[] all, string right) => all.Where(other => other != right).InChanceOrder(right).Take(3);
}
