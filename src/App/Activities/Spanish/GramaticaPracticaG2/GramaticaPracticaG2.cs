using System.Text.RegularExpressions;
using AssetBundles;

namespace NV.Activities.GramaticaPracticaG2;

/// <summary>A passage with a question for each of its gaps. The words to choose from are handed on as links.</summary>
public partial class GramaticaPracticaG2 : DatasetScript<GramaticaPracticaG2QuestionData>
{
    /// <summary>The machine's lists of clips, by question: of the target and both distractors.</summary>
    static readonly string[] _audioArrays = ["QuestionOneAudio", "QuestionTwoAudio", "QuestionThreeAudio", "QuestionFourAudio"];

    [GeneratedRegex(" (?=<link=)")]
    private static partial Regex _beforeLink { get; }

    [GeneratedRegex(@"(?:#|__+)(\d*)")]
    private static partial Regex _gap { get; }

    /// <summary>Loads what says the answers.</summary>
    public IEnumerator<Wait> LoadAudio()
    {
        foreach (var (question, name) in _datasetData.Zip(_audioArrays))
        {
            var clips = AssetBundleManager.Instance!.LoadAssetsAsync<AudioClip>(AnswersOf(question));
            while (!clips.IsComplete()) yield return Wait.Frame;
            _gameplayFSM.Set<AudioClip?[]>(name, clips.Result);
        }
    }

    /// <param name="questionIndex">From 0, unlike elsewhere.</param>
    public string[] GetQuestionAnswers(int questionIndex) =>
        _beforeLink.Split(_gameplayFSM.Get<string[]>("ClozePassageQuestionInformation")![questionIndex])[1..];

    /// <summary>What the answer to a question counts for.</summary>
    /// <param name="questionIndex">From 0.</param>
    public string SkillOf(int questionIndex) => _datasetData[questionIndex].SkillName;

    /// <param name="answerText">The word, also in brackets or as a link.</param>
    public AudioClip? GetAudioForAnswer(string answerText, int questionIndex)
    {
        var clips = GetAudioArrayForQuestion(questionIndex);
        var answer = (answerText.GetLinks() is [var link, ..] ? link.LinkValue : answerText).TrimStart('[').TrimEnd(']');
        return clips?.ElementAtOrDefault(Array.IndexOf(AnswersOf(_datasetData[questionIndex]), answer));
    }

    public AudioClip?[]? GetAudioArrayForQuestion(int questionIndex)
    {
        if (_audioArrays.ElementAtOrDefault(questionIndex) is { } name) return _gameplayFSM.Get<AudioClip?[]>(name);
        Log.Error("We don't support more than four questions at the moment.");
        return null;
    }

    /// <summary>
    /// Questions that have a gap, and gaps that have a question: any other gap is a line on the page, which has all passages.
    /// </summary>
    protected override IEnumerable<GramaticaPracticaG2QuestionData> Read(int dataset)
    {
        var questions = base.Read(dataset).ToList();
        if (questions.Find(question => question.PassageText != "") is not { } page) return [];
        var text = string.Join('\n', questions.Select(question => question.PassageText).Where(text => text != "").Distinct());
        var count = 0;
        List<int> gaps = [.. _gap.Matches(text).Select(gap => NumberOf(gap))];
        List<int> asked = [.. gaps.Intersect(Enumerable.Range(1, questions.Count)).Where(number => questions[number - 1] is
            { Target: not "" } question && question.Distractor1 + question.Distractor2 != "")]; // as they stand in the text
        foreach (var number in Enumerable.Range(1, questions.Count).Except(asked))
            Log.Warning($"'{_json.Name}', dataset {dataset}, question {number} is left out: it has no gap in the passage, or no answers.");
        if (asked.Count == 0) return [];
        count = 0;
        var first = questions[asked[0] - 1];
        (first.PassageTitle, first.Title, first.PassageText) = (page.PassageTitle, page.Title,
            _gap.Replace(text, gap => asked.IndexOf(NumberOf(gap)) is >= 0 and var place ? $"#{place + 1}" : "____"));
        return asked.Select(number => questions[number - 1]);

        int NumberOf(Match gap) => int.TryParse(gap.Groups[1].ValueSpan, out var number) ? number : ++count;
    }

    protected override void Carry(GramaticaPracticaG2QuestionData question, int questionNumber)
    {
        base.Carry(question, questionNumber);
        _gameplayFSM.Set("NumQuestions", _datasetData.Length);
        var passage = question.PassageText.Replace("#", "@#", StringComparison.Ordinal);
        _gameplayFSM.Set("PassageText", passage);
        if (passage.IndexOf("@#", StringComparison.Ordinal) > 0) _gameplayFSM.Set("IsSubstringQuestion", true);
        _gameplayFSM.Set<string[]>("ClozePassageQuestionInformation", [.. _datasetData.Select((other, i) =>
        {
            string[] links = [$"<link=\"target\">[{other.Target}]</link>", .. AnswersOf(other).Index().DistinctBy(answer => answer.Item, Wording.Comparer).Skip(1)
                .Where(wrong => wrong.Item != "").Select(wrong => $"<link=\"distractor{wrong.Index}\">{wrong.Item}</link>")];
            links.Shuffle();
            return $"{i} {string.Join(' ', links)}";
        })]);
    }

    protected override bool MayLack(string field) => true; // only the first question has the passage

    static string[] AnswersOf(GramaticaPracticaG2QuestionData question) => [question.Target, question.Distractor1, question.Distractor2];
}

public class GramaticaPracticaG2QuestionData
{
    public int QuestionNumber;

    /// <summary>The passage, with "#1", "#2" and so on where words are missing.</summary>
    public string PassageText = "";
    public string SkillName = "", PassageTitle = "", Target = "", Distractor1 = "", Distractor2 = "";

    /// <summary>What to look at in the words.</summary>
    public string Title = "";
}
