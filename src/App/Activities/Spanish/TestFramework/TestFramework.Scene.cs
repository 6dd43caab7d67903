using NV.Baker.English;
using NV.Network.Cloud.Tests.TestSection;
using static NV.Baker.TestPaper;

namespace NV.Baker.Spanish;

static class TestFrameworkScene
{
    static readonly string[] _letters = [.. "aeioumplstnd".Select(letter => $"{letter}")];

    const string FromSyllables = "Arrastra las sílabas y forma la palabra.", FromLetters = "Arrastra las letras y forma la palabra.",
        WhichSounds = "¿Qué sonidos escuchas? Arrástralos en su orden.", MissingSyllable = "¿Qué sílaba falta?",
        PictureOfWord = "Lee la palabra y toca su dibujo.", LetterOfSound = "Toca la letra que suena así.",
        SentencesInOrder = "Pon las oraciones en orden.", MissingWord = "Lee la oración. ¿Qué palabra falta?",
        WhichSyllables = "¿Qué sílabas escuchas? Arrástralas en su orden.";

    /// <summary>What students hear who learn Spanish from English. What a text is about, they are asked in Spanish alone.</summary>
    static readonly (AudioClip Said, string Text)[] _translations =
    [
        (FromSyllables, "Drag the syllables, and build the word."), (FromLetters, "Drag the letters, and build the word."),
        (WhichSounds, "Which sounds do you hear? Drag them into their order."), (MissingSyllable, "Which syllable is missing?"),
        (PictureOfWord, "Read the word, and tap its picture."), (LetterOfSound, "Tap the letter that sounds like this."),
        (SentencesInOrder, "Put the sentences in order."), (MissingWord, "Read the sentence. Which word is missing?"),
        (WhichSyllables, "Which syllables do you hear? Drag them into their order."),
    ];

    /// <summary>Tests show what a student can do in Spanish: build words from syllables and letters, read words and texts.</summary>
    [Recipe("K-12", Trains.Placement)]
    static Activity TestFramework()
    {
        var play = new StateMachine("Gameplay");
        SceneObject[] players =
        [
            TestPlayers.TestPieces("EspanolSegmenting"), TestPlayers.TestPieces("EspanolSpellWords", most: 8),
            TestPlayers.TestPieces("EspanolIdentifySoundOrder"),
            TestPlayers.TestCards("EspanolRecognizeMissingWordParts"), TestPlayers.TestCards("EspanolDecodingAndRecognition"),
            TestPlayers.TestCards("EspanolSelectLetters", most: 8, size: 84), TestPlayers.TestOrder("EspanolPassageSequence"),
            TestPlayers.TestPassage("EspanolPassageComprehension"),
        ];
        var runner = new Activities.TestFramework.TestFramework
        {
            _datasetTestSectionNameMapping = "questions", _testFormatPlayers = [.. players.Select(player => (Template)player.Name)],
        };
        TestSection[] tests =
        [
            Section("ES_Common", TestType.PlacementTest, [.. Of("EspanolSelectLetters", 2), .. Of("EspanolDecodingAndRecognition", 2),
                .. Of("EspanolRecognizeMissingWordParts", 2), .. Of("EspanolSegmenting", 2)]),
            .. players.Select(player => Section("ES_" + player.Name, TestType.UnitTest, [.. Of(player.Name, 4)])),
            Section("ES_Odd", TestType.UnitTest, [.. OddOnes()]),
            Section("ES_Common_2", TestType.PlacementTest, [.. Of("EspanolSpellWords", 2), .. Of("EspanolRecognizeMissingWordParts", 2),
                .. Missing("2", 2), .. InPassage("es-g23-04"), .. InPassage("es-g23-05")]),
            Section("ES_Common_4", TestType.PlacementTest, [.. Missing("4", 3), .. Missing("5", 3), .. InPassage("es-g45-04"),
                .. InPassage("es-g45-05")]),
            Section("ES_Common_6", TestType.PlacementTest, [.. Missing("6-8", 6), .. InPassage("es-g612-01"), .. InPassage("es-g612-03")]),
        ];
        tests[0].testSectionName = "Español Common Test"; // by which its parts are known
        var activity = new Activity("TestFramework", datasets: $"1-{tests.Length}", templates: players)
        {
            TestPlayers.Test(play, runner, r => r.SetupTest(), question => r => r.SetupNextQuestion(question)),
        };
        activity.Tests = tests;
        activity.Questions!.For(["K-1", .. Enumerable.Repeat("K-12", tests.Length - 4), "2-3", "4-5", "6-12"]);
        return activity.HelpsIn(SpokenLanguage.English, _translations);
    }

    static IEnumerable<TestQuestion> Of(string layout, int count) => (layout switch
    {
        "EspanolSegmenting" => Words(word => word is { Syllables.Length: 3, MayBeParted: true } && word.Syllables.Distinct().Count() == 3)
            .Select(word =>
            Build(layout, FromSyllables, word, word.Syllables, ["ta", "lo", "mi", "pe"])),
        "EspanolSpellWords" => Words(word => word.IsSpelledAsHeard && word.Sounds.Length is 4 or 5).Select(word =>
            Build(layout, FromLetters, word, [.. word.Sounds.Select(sound => sound.Letters)], _letters)),
        "EspanolIdentifySoundOrder" => Words(word => word.IsSpelledAsHeard && word.Sounds.Length is 3 or 4).Select(word =>
            Build(layout, WhichSounds, word, [.. word.Sounds.Select(sound => sound.Letters)], [])),
        "EspanolRecognizeMissingWordParts" => Words(word => word is { Syllables: [_, { Length: 2 }], MayBeParted: true })
            .Select(word =>
            ToRead(layout, word.Syllables[0] + "___").Heard(MissingSyllable, word.Text).Shown(word.Text)
                .Options(word.Syllables[1], Others(["ta", "lo", "mi", "pe", "su"], word.Syllables))),
        "EspanolDecodingAndRecognition" => Words(word => word.Syllables.Length == 2).Select(word =>
            ToRead(layout, word.Text).Heard(PictureOfWord)
                .Options(word.Text, word.Unlike(3)).AsPictures()),
        "EspanolSelectLetters" => _letters.Select(letter => Question(layout, LetterOfSound).Heard(letter)
            .Options(letter, _letters.Where(other => other != letter).InChanceOrder(letter).Take(7))),
        "EspanolPassageSequence" => PassagesBeside().Where(row => row.Events.Length > 0).DistinctBy(row => row.Id).Select(row =>
            Question(layout, SentencesInOrder).About(row.Id.Replace('-', '_'), row.Passage.Illustrated(row.Id))
                .InOrder(row.Events, row.Events)),
        _ => PassagesBeside().Select(row => Question(layout, row.Question["question"]).About(row.Id.Replace('-', '_'), row.Passage)
            .Options(row.Question["right"], row.Question.All("wrong_"))),
    }).Take(count);

    /// <summary>Questions with a sentence that has a gap for a word of that grade.</summary>
    static IEnumerable<TestQuestion> Missing(string grade, int count) => Table.Of("es-vocabulary").Where(row => row["grade"] == grade)
        .InChanceOrder().Take(count).Select(row => ToRead("EspanolPassageComprehension", "¿Qué palabra falta?")
            .Heard(MissingWord).About(row["word"], row["gap_sentence"])
            .Options(row["word"], row.All("wrong_").Where(wrong => !wrong.Contains(' ')).Take(3)));

    static IEnumerable<TestQuestion> InPassage(string id) => AboutPassage(id, 2).Select(row =>
        Question("EspanolPassageComprehension", row.Question["question"]).About(id.Replace('-', '_'), row.Passage)
            .Options(row.Question["right"], row.Question.All("wrong_")));

    /// <summary>Questions that are shaped as no others are: each has to be shown, too.</summary>
    static IEnumerable<TestQuestion> OddOnes()
    {
        var (word, texts) = (Words(word => word.Text == "elefante").First(), PassagesBeside().DistinctBy(row => row.Id).ToList());
        string[] syllables = ["e", "lec", "tro", "do", "més", "ti", "cos"],
            letters = [.. "electrodomésticos".Select(letter => $"{letter}")];
        yield return Question("EspanolSegmenting", FromSyllables).Heard("electrodomésticos")
            .InOrder(syllables.Concat(["lo", "mi"]), syllables);
        yield return Question("EspanolSpellWords", FromLetters).Heard("electrodomésticos")
            .InOrder(letters.Append("u"), letters);
        yield return Question("EspanolIdentifySoundOrder", WhichSyllables).Heard(word.Text)
            .Shown(word.Text)
            .InOrder(word.Syllables, word.Syllables).AsSounds();
        yield return ToRead("EspanolDecodingAndRecognition", texts[0].Question["question"])
            .About(texts[0].Id.Replace('-', '_') + "/" + texts[1].Id.Replace('-', '_'), $"{texts[0].Passage}|{texts[1].Passage}")
            .Options(texts[0].Question["right"], texts[0].Question.All("wrong_"));
    }

    /// <summary>The parts of a word, and two that it doesn't have.</summary>
    static TestQuestion Build(string layout, string text, PictureWord word, string[] parts, string[] others) =>
        Question(layout, text).Heard(word.Text).Shown(word.Text).InOrder(parts.Concat(Others(others, parts).Take(2)), parts);

    static IEnumerable<string> Others(string[] all, string[] parts) => all.Where(other => !parts.Contains(other)).Take(3);

    static IEnumerable<PictureWord> Words(Func<PictureWord, bool> isFit) =>
        PictureWord.Spanish.Where(word => word.Grade is "K" or "1" && isFit(word)).InChanceOrder();
}
