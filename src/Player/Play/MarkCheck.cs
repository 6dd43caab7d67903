using NV.Activities;
using NV.Common;
using NV.Engine;
using NV.Input;
using NV.Managers;

namespace NV.Player;

/// <summary>
/// Looks whether anything is left over from the question before: a new one has no marks, an answer keeps its words as long as it has its
/// tick, and what fills a gap is what got that.
/// </summary>
sealed class MarkCheck
{
    /// <summary>What stood on each answer when it got its tick.</summary>
    readonly Dictionary<ChoiceCard, string> _ticked = [];

    /// <summary>The question that was asked last. Whoever takes over in the middle of one finds its marks.</summary>
    string? _question = TrackingManager.Instance?.QuestionIdentifier;

    /// <summary>In every frame: what is wrong may be gone in the next one.</summary>
    /// <returns>What is wrong.</returns>
    public string? Look()
    {
        var cards = Scenes.FindAll<ChoiceCard>().FindAll(card => card.Object.Scene == Scenes.Active && card.Object.Scale.X > 0.5f);
        foreach (var card in _ticked.Keys.Where(card => !cards.Contains(card) || !card.IsFound).ToList()) _ticked.Remove(card);
        foreach (var card in cards.Where(card => card.IsFound))
            if (!_ticked.TryGetValue(card, out var word)) _ticked[card] = Plain(card.Word);
            else if (!word.Contains('…') && !word.Says(Plain(card.Word))) return $"'{word}' got the tick that '{card.Word}' has";
        if (_ticked.Count > 0 && Scenes.FindAll<GappedSentence>().Find(sentence => sentence.Filling != "") is { Filling: var filling }
            && !_ticked.Values.Any(Plain(filling).Says))
            return $"'{filling}' fills the gap, and '{string.Join("', '", _ticked.Values)}' got the tick";
        if (TrackingManager.Instance?.QuestionIdentifier is not { } question || question == _question) return null;
        _question = question;
        if (!int.TryParse(question, out var number) || number > 100) return null; // the last one is over, or another part of this one begins
        return cards.Find(card => card._wrong.IsActive || (card.IsFound && card.Get<Clickable>() is { Enabled: true })) is { } marked
            ? $"'{marked.Word}' is marked already when question {question} is asked" : null;
    }

    static string Plain(string word) => SmartText.StripTags(word);
}
