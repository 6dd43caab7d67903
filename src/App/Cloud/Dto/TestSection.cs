using System.Globalization;

namespace NV.Network.Cloud.Tests.TestSection;

public enum TestType { PlacementTest, Pretest, OnDemandTest, PostTest, RetentionTest, ReadingLevelTest, GrowthTest, UnitTest }

public enum TestMediaType { Clip = 1, Animation, Image, Audio, Text }

/// <summary>A test as the sequencer sends it: questions, each with the name of the player that shows it.</summary>
public class TestSection
{
    const string CommonSpanishTest = "Español Common Test";

    static readonly string[]
        ShuffleOnlyOptionOrderPlayers =
        [
            "IdentifyAudioSingleLetter", "IdentifyAudioMultipleLetters", "IdentifyAudioSightWord", "IdentifyLettersFromSoundSingleLetter",
            "IdentifyLettersFromSoundMultipleLetters", "AudioPictureMatch", "IdentifyWords", "MultipleChoiceListeningCompAudio",
            "PassageComprehension", "PassageComprehensionCompareContrast", "PassageComprehensionMultCorrect",
        ],
        ShuffleOnlyQuestionOrderPlayers =
            ["EspanolSpellWords", "EspanolSegmenting", "EspanolIdentifySoundOrder", "YesNoGrammarAudio", "YesNoGrammarGraphic"],
        DoNotShuffleThesePlayers =
        [
            "SelectLetters", "IdentifySoundLocationUnitTest", "SyllableCountUnitTest", "PassageComprehensionSelectText",
            "PassageComprehensionDragToOrder", "IdentifySoundLocation", "EspanolPassageSequence", "EspanolSelectLetters",
            "EspanolPassageComprehension",
        ],
        _bookPlayers = ["MultipleChoiceBeginningBook", "MultipleChoiceBeginningBookAudio", "MultipleChoiceLeveledBook"];

    public string testSectionInstanceId = "", testType = "", serverDateTime = "", testSectionId = "";

    /// <summary>The share of right answers that counts as mastery.</summary>
    public double minimumPortion;
    public string testSectionName = "";
    public List<TestMedia> mediaItems = [];
    public List<TestQuestion> testQuestions = [];
    public string text = "";

    public string TestSectionInstanceId => testSectionInstanceId;
    public string TestType => testType;
    public DateTime ServerDateTime => DateTime.Parse(serverDateTime, CultureInfo.InvariantCulture);
    public string TestSectionId => testSectionId;
    public double MinimumPortion => minimumPortion;
    public string TestSectionName => testSectionName;
    public string Text => text.AsSeen();
    public List<TestMedia> MediaItems => mediaItems;
    public List<TestQuestion> TestQuestions { get => testQuestions; set => testQuestions = value; }

    /// <summary>
    /// Sorts questions and options into the order that the student will see. The layout of a single question decides for all. Texts that
    /// come before the first question stay there.
    /// </summary>
    public void Shuffle()
    {
        var introduction = testQuestions.TakeWhile(static question => question.testQuestionTestOptions.Count == 0).ToList();
        testQuestions = testQuestions[introduction.Count..];
        ShuffleQuestions();
        testQuestions = [.. introduction, .. testQuestions];
    }

    void ShuffleQuestions()
    {
        if (testSectionName == CommonSpanishTest)
            testQuestions = GroupByLayout([
                .. Shuffled("EspanolSelectLetters"),
                .. Shuffled("EspanolRecognizeMissingWordParts", "EspanolDecodingAndRecognition"),
                .. Shuffled("EspanolIdentifySoundOrder", "EspanolSegmenting")]);
        else if (Has("EspanolSelectLetters"))
        {
            foreach (var question in testQuestions)
                if (question.layout == "EspanolSelectLetters") question.testQuestionTestOptions =
                    [.. question.testQuestionTestOptions.Order()];
                else question.testQuestionTestOptions.Shuffle();
            testQuestions = GroupByLayout(testQuestions);
        }
        else if (Has(DoNotShuffleThesePlayers)) { }
        else if (Has(ShuffleOnlyQuestionOrderPlayers))
        {
            testQuestions.Shuffle();
            testQuestions = GroupByLayout(testQuestions);
        }
        else if (Has(ShuffleOnlyOptionOrderPlayers)) testQuestions.ForEach(question => question.testQuestionTestOptions.Shuffle());
        else if (Has("MultipleChoiceReadingLevelNative"))
            testQuestions = [.. ShuffleWithin(testQuestions.Chunk(4)).OrderBy(question => question.PassageId != "")];
        else if (Has(_bookPlayers))
            testQuestions = [.. ShuffleWithin(testQuestions.GroupBy(question => question.PassageId))
                .OrderBy(question => question.PassageId == "")];
        else testQuestions = GroupByLayout(ShuffleWithin([testQuestions]));
    }

    bool Has(params string[] layouts) => testQuestions.Exists(question => layouts.Contains(question.layout));

    List<TestQuestion> Shuffled(params string[] layouts)
    {
        var part = new TestSection { testQuestions = [.. testQuestions.Where(question => layouts.Contains(question.layout))] };
        part.ShuffleQuestions();
        return part.testQuestions;
    }

    static List<TestQuestion> GroupByLayout(List<TestQuestion> questions) =>
        [.. questions.GroupBy(question => question.layout).SelectMany(group => group)];

    static List<TestQuestion> ShuffleWithin(IEnumerable<IEnumerable<TestQuestion>> groups)
    {
        var all = new List<TestQuestion>();
        foreach (var group in groups)
        {
            var questions = group.ToList();
            questions.Shuffle();
            questions.ForEach(question => question.testQuestionTestOptions.Shuffle());
            all.AddRange(questions);
        }
        return all;
    }
}

public class TestQuestion
{
    public string testQuestionID = "", layout = "", text = "";
    public List<TestMedia> mediaItems = [];
    public TestPassage? testPassage;
    public List<TestQuestionTestOption> testQuestionTestOptions = [];

    public string TestQuestionId => testQuestionID;
    public string Layout => layout;
    public string Text => text.AsSeen();
    public List<TestMedia> MediaItems => mediaItems;
    public TestPassage? TestPassage => testPassage;
    public List<TestQuestionTestOption> TestQuestionTestOptions => testQuestionTestOptions;

    internal string PassageId => testPassage?.passageId ?? "";
}

public class TestPassage
{
    public string passageId = "", text = "";
    public List<TestMedia> mediaItems = [];

    public string PassageId => passageId;
    public string Text => text.AsSeen();
    public List<TestMedia> MediaItems => mediaItems;
}

public class TestQuestionTestOption : IComparable<TestQuestionTestOption>
{
    public string testOptionId = "";

    /// <summary>Whether the answer is right.</summary>
    public bool target;
    public string text = "";
    public List<TestMedia> mediaItems = [];

    public string TestOptionId => testOptionId;
    public bool Target => target;
    public string Text => text.AsSeen();
    public List<TestMedia> MediaItems => mediaItems;

    public int CompareTo(TestQuestionTestOption? other) => string.Compare(text, other?.text, StringComparison.CurrentCulture);
}

public class TestMedia
{
    public string mediaName = "", mediaType = "";

    public string MediaName => mediaName;
    public string MediaType => mediaType;
}

public static class TestMediaExtensions
{
    public static List<string> GetAudioNames(this IEnumerable<TestMedia>? media) => media.GetNamesByType(TestMediaType.Audio);
    public static List<string> GetGraphicNames(this IEnumerable<TestMedia>? media) => media.GetNamesByType(TestMediaType.Image);
    public static List<string> GetVideoNames(this IEnumerable<TestMedia>? media) => media.GetNamesByType(TestMediaType.Clip);

    static List<string> GetNamesByType(this IEnumerable<TestMedia>? media, TestMediaType type) =>
        [.. (media ?? []).Where(item => item.mediaType == type.ToString()).Select(item => item.mediaName)];
}
