using System.Text.RegularExpressions;
using NV.Network.Cloud.Tests.TestSection;

namespace NV.Activities.PreAndPlacementTest;

/// <summary>What players ask of the present question.</summary>
public partial class PreAndPlacementTestManager
{
    public string GetQuestionText() => _currentTestQuestion.Text;
    public List<string> GetQuestionMediaNames() => NamesOf(_currentTestQuestion.MediaItems);
    public List<string> GetPassageQuestionAudioNames() => GetQuestionMediaNames().FindAll(name => name.Contains("_audio"));
    public List<string> GetPassageQuestionIconNames() => GetQuestionMediaNames().FindAll(name => name.Contains("_icon"));
    public string? GetQuestionMediaName(int mediaItemIndex) => GetQuestionMediaNames().ElementAtOrDefault(mediaItemIndex);
    public string? GetQuestionVideoName(int mediaItemIndex) =>
        _currentTestQuestion.MediaItems.GetVideoNames().ElementAtOrDefault(mediaItemIndex);
    public string? GetQuestionSpriteName(int mediaItemIndex) =>
        _currentTestQuestion.MediaItems.GetGraphicNames().ElementAtOrDefault(mediaItemIndex);
    public string? GetQuestionAudioName(int mediaItemIndex) =>
        _currentTestQuestion.MediaItems.GetAudioNames().ElementAtOrDefault(mediaItemIndex);

    public int GetNumOptions() => Options.Count;
    public string GetOptionId(int index) => Options[index].TestOptionId;
    public List<string> GetOptionIds() => [.. Options.Select(option => option.TestOptionId)];
    public List<string> GetOptionTexts() => [.. Options.Select(option => option.Text)];
    public string GetOptionText(string testOptionId) => OptionOf(testOptionId).Text;
    public List<string> GetOptionMediaNames() => [.. Options.SelectMany(option => NamesOf(option.MediaItems))];
    public List<string> GetOptionMediaNames(int index) =>
        [.. Options.Select(option => option.MediaItems.ElementAtOrDefault(index)?.MediaName).OfType<string>()];
    public List<bool> GetOptionsCorrectState() => [.. Options.Select(option => option.Target)];
    public int GetNumCorrectOptions() => Targets.Count();
    public string GetCorrectOptionId() => Targets.Single().TestOptionId;
    public string GetCorrectOptionText() => Targets.Single().Text;
    public bool IsCorrectAnswer(int index) => Options[index].Target;
    public bool IsCorrectOptionId(string optionId) => OptionOf(optionId).Target;

    /// <summary>The sentence with a word in its gap.</summary>
    public string? SwapUnderlineWithUnderlinedWord(string sourceText, string word)
    {
        if (Gap.Match(sourceText) is { Success: true } gap) return sourceText.Replace(gap.Value, $"<u>{word}</u>");
        Log.Error("Could not find underline in source text.");
        return null;
    }

    TestQuestionTestOption OptionOf(string id) => Options.Single(option => option.TestOptionId == id);

    static List<string> NamesOf(IEnumerable<TestMedia>? media) => [.. (media ?? []).Select(item => item.MediaName)];

    [GeneratedRegex("_+")]
    private static partial Regex Gap { get; }
}
