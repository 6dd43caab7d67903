using System.Globalization;

namespace NV.Input;

/// <summary>Deals the answers to objects that a <see cref="Spawner"/> keeps making: each once, in random order, then all anew.</summary>
public class MovingObjectsManager : TemplateManager
{
    /// <summary>The most wrong answers in a row; 0 or less for any number.</summary>
    public int MaxDistractorsBetweenCorrects = -1;

    List<int> _randomOrder = [], _removedIndices = [];
    int _distractorsSinceCorrect;

    /// <summary>Makes an object the next choice.</summary>
    public void IntializeSpawnedObject(SceneObject spawnedObject)
    {
        if (_randomOrder.Count == 0) SetupRandomOrder();
        var index = _randomOrder.FirstOrDefault();
        if (MaxDistractorsBetweenCorrects > 0 && !_corrects[index] && _distractorsSinceCorrect >= MaxDistractorsBetweenCorrects
            && Enumerable.Range(0, _corrects.Count(isCorrect => isCorrect)).Except(_removedIndices).ToList() is { Count: > 0 } corrects)
            index = corrects.GetRandomObject();
        _randomOrder.Remove(index);

        spawnedObject.Child("Icon")?.Get<Sprite>()?.Picture = _sprites.ElementAtOrDefault(index);
        spawnedObject.GetBelow<SmartText>(withInactive: true)?.SetText(_texts.ElementAtOrDefault(index) ?? "", true);
        spawnedObject.SayOnly(_clips.ElementAtOrDefault(index));
        CorrectAnswer.Mark(spawnedObject, _corrects[index], index.ToString(CultureInfo.InvariantCulture));
        _distractorsSinceCorrect = _corrects[index] ? 0 : _distractorsSinceCorrect + 1;
    }

    /// <param name="id">A skill, or the number of a choice.</param>
    public void RemoveChoiceFromCirculation(string id)
    {
        var index = _skillIds.IndexOf(id);
        if (index >= 0 || (int.TryParse(id, CultureInfo.InvariantCulture, out index) && index >= 0)) _removedIndices.Add(index);
        else Log.Warning("Moving objects: tried to remove choice from circulation with invalid id: " + id);
    }

    public void SetupRandomOrder()
    {
        _randomOrder = [.. Enumerable.Range(0, _corrects.Count).Except(_removedIndices)];
        _randomOrder.Shuffle();
    }

    public void Reset() => (_distractorsSinceCorrect, _randomOrder, _removedIndices) = (0, [], []);
}
