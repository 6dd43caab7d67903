using System.Globalization;
using System.Text.RegularExpressions;
using NV.FSMActions.Gameplay;

namespace NV.Common;

/// <summary>
/// A passage with numbered gaps. Each is a link on a mark: first with an invisible placeholder, then with the word that was chosen. The
/// machine knows which of them are filled.
/// </summary>
public abstract class GappedText : Component
{
    /// <summary>Stands for a gap among the parts of a passage.</summary>
    public const string Gap = "_";

    /// <summary>An invisible letter of any width, which fills the room beside a word that is shorter than its gap.</summary>
    const string Space = "(?:<mspace=[^>]*>\u00A0</mspace>)?";

    internal StateMachine _activityFsm = null!;
    internal SmartText _titleText = null!, _passageSmartText = null!;

    Answers _answers = null!;
    float _gapWidth;

    /// <summary>What an empty gap is made of.</summary>
    string _emptyColor = "", _placeholder = "";

    /// <summary>A gap as it stands in the text, with what it holds now.</summary>
    protected readonly record struct Box(int Index, string Id, string Text, bool IsRight);

    /// <summary>The colours of the marks below chosen words. A word that is filled in gets the first one.</summary>
    protected abstract string[] FilledColors { get; }

    /// <summary>The machine's variable that tells for each gap whether it is filled. The first entry stands for none.</summary>
    protected abstract string FilledVariable { get; }

    /// <summary>The right word for each gap, and the skills for which it counts.</summary>
    protected abstract IReadOnlyList<(string Target, string[] Skills)> Gaps { get; }

    public int BoxCount => Gaps.Count;

    /// <summary>What a gap counts for, the most precise id first.</summary>
    public string SkillOf(string boxNumber) => Gaps[NumberOf(boxNumber) - 1].Skills.FirstOrDefault() ?? "";

    /// <summary>What is heard of a passage: for each line, the words around its gaps, and the gaps themselves.</summary>
    public static string[] PartsOf(string passage) =>
        [.. Regex.Replace(SmartText.StripTags(Regex.Replace(passage, "<link=.*?</link>", "#0")), @"#\d+", $"\n{Gap}\n").Split('\n')
            .Select(part => part.TrimStart(' ', '\u00A0', '.', ',', ';', ':').TrimEnd())
            .Where(part => part == Gap || part.Any(char.IsLetter))];

    /// <param name="boxNumber">The gap's number, or the id of its link.</param>
    public abstract string[] GetOptions(string boxNumber);

    public abstract string GetCorrectAnswer(string boxNumber);

    /// <summary>Whether a word is the right one. Where another option differs in its capitals alone, these are what is asked.</summary>
    public bool IsRight(string boxNumber, string word) => IsRight(boxNumber, word, GetCorrectAnswer(boxNumber));

    public bool AllBoxesFilled()
    {
        if (_activityFsm.Get<bool[]>(FilledVariable) is not { Length: > 0 } filled) return false;
        filled[0] = true;
        _activityFsm.Set(FilledVariable, filled);
        return Array.TrueForAll(filled, isFilled => isFilled);
    }

    /// <summary>Whether a gap holds the right word.</summary>
    public bool IsBoxCorrect(string linkId) => Boxes().FirstOrDefault(box => box.Id == linkId).IsRight;

    /// <summary>What a gap holds; empty when there is no such gap.</summary>
    public string GetClickedBoxText(string linkId) => Boxes().FirstOrDefault(box => box.Id == linkId).Text ?? "";

    /// <summary>The sentence around a gap, which is "_" in it.</summary>
    public string SentenceOf(string linkId)
    {
        const char here = '\uFFFC';
        var text = Regex.Replace(_passageSmartText.HtmlEncodedText, $"<link=\"?{linkId}\"?>.*?</link>", $"{here}")
            .Replace(_placeholder, Gap, StringComparison.Ordinal);
        return SmartText.StripTags(text).Split('\n').SelectMany(line => line.Sentences().Select(sentence => line[sentence]))
            .FirstOrDefault(sentence => sentence.Contains(here), Gap).Replace($"{here}", Gap, StringComparison.Ordinal);
    }

    /// <summary>Counts and records what the gaps hold.</summary>
    public virtual int GetNumberOfCorrect()
    {
        var (boxes, gaps) = (Boxes(), Gaps);
        foreach (var box in boxes)
            foreach (var skill in gaps[box.Index].Skills)
                _answers.SetQuestionAnswered(skill, box.IsRight, Array.IndexOf(GetOptions(box.Id), box.Text) + 1, box.Index + 1, 1);
        return boxes.Count(box => box.IsRight);
    }

    /// <summary>Shows for each filled gap whether it is right.</summary>
    public abstract void MarkIncorrectBoxes();

    /// <summary>Writes a word into a gap, which stays as wide as it was.</summary>
    public virtual void Fill(string linkId, string word)
    {
        Write("");
        var layout = _passageSmartText.TextComponent.Layout;
        var link = Array.Find(layout.Links, link => link.Id == linkId);
        var free = (_gapWidth - layout.BoxOf(link.First, link.Count).Width) / 2;
        if (free > 0) Write(string.Create(CultureInfo.InvariantCulture, $"<mspace={free:0.##}>\u00A0</mspace>"));
        var filled = _activityFsm.Get<bool[]>(FilledVariable) ?? [];
        if (NumberOf(linkId) is var number && number < filled.Length) filled[number] = true;
        _activityFsm.Set(FilledVariable, filled);

        void Write(string space) => Rewrite(linkId,
            $"{space}<mark=#{FilledColors[0]}><alpha=#FF><link={linkId}>{word}</link><alpha=#FF></mark>{space}");
    }

    /// <summary>Takes the word out of a gap.</summary>
    public void Empty(string linkId)
    {
        Rewrite(linkId, EmptyGap(linkId));
        var filled = _activityFsm.Get<bool[]>(FilledVariable) ?? [];
        if (NumberOf(linkId) is var number && number < filled.Length) filled[number] = false;
        _activityFsm.Set(FilledVariable, filled);
    }

    string EmptyGap(string id) => $"<mark=#{_emptyColor}><alpha=#00><link={id}>{_placeholder}</link><alpha=#FF></mark>";

    /// <summary>Writes a gap anew. Its marks may be missing, because reading the passage aloud takes them away.</summary>
    void Rewrite(string linkId, string gap) => Replace(
        $"{Space}(?:<mark=#\\w*>)?<alpha=#\\w\\w><link={Regex.Escape(linkId)}>.*?</link><alpha=#FF>(?:</mark>)?{Space}", gap);

    protected override void Created()
    {
        _answers = Answers.Instance;
        _answers.Reset();
    }

    /// <summary>Shows a passage in which a pattern's first group is the id of each gap.</summary>
    /// <returns>With its gaps.</returns>
    protected string ShowGaps(string passage, string pattern, string color, string placeholder)
    {
        (_emptyColor, _placeholder) = (color, placeholder);
        passage = Regex.Replace(passage, pattern, gap => EmptyGap(gap.Groups[1].Value));
        _passageSmartText.Text = passage;
        var layout = _passageSmartText.TextComponent.Layout;
        _gapWidth = layout.Links is [var first, ..] ? layout.BoxOf(first.First, first.Count).Width : 0;
        return passage;
    }

    protected static int NumberOf(string boxNumber) =>
        int.Parse(boxNumber.Replace("#", "", StringComparison.Ordinal), CultureInfo.InvariantCulture);

    protected List<Box> Boxes()
    {
        var gaps = Gaps;
        return [.. _passageSmartText.ForcedTextInfo.Links.Index().Take(gaps.Count).Where(link => link.Item.Text != "")
            .Select(link => new Box(link.Index, link.Item.Id, link.Item.Text,
                IsRight(link.Item.Id, link.Item.Text, gaps[link.Index].Target)))];
    }

    bool IsRight(string boxNumber, string word, string right) =>
        GetOptions(boxNumber).Contains(right) ? word == right : word.Says(right);

    /// <summary>Gives a filled gap another mark, and perhaps other words.</summary>
    protected void Recolor(Box box, string color, string words) => Replace(
        $"<mark=#(?:{string.Join('|', FilledColors)})><alpha=#FF><link={Regex.Escape(box.Id)}>.*?</link>",
        $"<mark=#{color}><alpha=#FF><link={box.Id}>{words}</link>");

    /// <summary>What is written is no pattern: "$0.50" stays as it is.</summary>
    void Replace(string pattern, string text) => _passageSmartText.Replace(pattern, text.Replace("$", "$$", StringComparison.Ordinal), 1);
}
