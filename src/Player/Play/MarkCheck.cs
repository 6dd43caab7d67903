using NV.Activities;
using NV.Common;
using NV.Engine;
using NV.Input;
using NV.Managers;

namespace NV.Player;

/// <summary>
/// Looks whether anything is left over from the question before. A new question must have no marks, a ticked answer must keep its words,
/// and a gap must keep the word that was put there.
/// </summary>
sealed class MarkCheck
{
    /// <summary>The words that each answer had when it got its tick.</summary>
    readonly Dictionary<ChoiceCard, string> _ticked = [];

    /// <summary>The question that was asked last. Its marks are there already if the check begins in the middle of it.</summary>
    string? _question = TrackingManager.Instance?.QuestionIdentifier;

    /// <summary>Looks for marks that are left over. Called in every frame: a fault may be gone in the next one.</summary>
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
        if (!int.TryParse(question, out var number) || number > 100) return null; // the question is over, or another part of it begins
        return cards.Find(card => card._wrong.IsActive || (card.IsFound && card.Get<Clickable>() is { Enabled: true })) is { } marked
            ? $"'{marked.Word}' is marked already when question {question} is asked" : null;
    }

    static string Plain(string word) => SmartText.StripTags(word);
}
