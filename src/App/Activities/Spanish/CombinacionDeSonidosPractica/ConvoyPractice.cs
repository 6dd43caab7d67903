namespace NV.Activities.CombinacionDeSonidosPractica;

/// <summary>A convoy with a car for each part of a word. They join into a long one that carries the whole word.</summary>
public abstract class ConvoyPractice<T> : DatasetScript<T> where T : new()
{
    /// <summary>The pictures of cars, in the colours that they may have.</summary>
    internal Picture[] _singleCarSprites = [], _doubleCarSprites = [], _tripleCarSprites = [];
    internal SceneObject[] _singleCars = [];

    /// <summary>The long car for words of two parts, and the one for words of more.</summary>
    internal SceneObject? _doubleCar, _tripleCar;

    T _question = new();

    /// <param name="spriteIndex">The colour.</param>
    public void SetCarSpritesAndText(int spriteIndex)
    {
        var (word, count, parts) = Read(_question);
        for (var i = 0; i < _singleCars.Length; i++)
        {
            var car = _singleCars[i];
            car.IsActive = i < count;
            car.GetBelow<Sprite>(withInactive: true)?.Picture = _singleCarSprites[spriteIndex];
            car.GetOrAdd<SortingGroup>().Order = 1;
            car.GetBelow<SmartText>(withInactive: true)?.SetText(parts.ElementAtOrDefault(i) ?? "", true);
        }
        _gameplayFSM.Set("SingleCarCurrentSprite", _singleCarSprites[spriteIndex]);
        foreach (var (car, looks, isUsed) in
            new[] { (_doubleCar, _doubleCarSprites, count < 3), (_tripleCar, _tripleCarSprites, count > 2) })
        {
            if (car == null) continue;
            car.GetBelow<Sprite>(withInactive: true)?.Picture = looks[spriteIndex];
            car.GetBelow<SmartText>(withInactive: true)?.SetText(word, true);
            car.IsActive = isUsed;
        }
    }

    /// <summary>What else can be chosen: the question's own wrong answers, or the words of other questions.</summary>
    public string[] Others => WrongOf(_question) is { Length: > 0 } wrong ? wrong : AllTexts("TargetWord");

    protected abstract (string Word, int Count, string[] Parts) Read(T question);

    protected virtual string[] WrongOf(T question) => [];

    protected override void Carry(T question, int questionNumber)
    {
        base.Carry(question, questionNumber);
        _question = question;
    }

    protected override bool MayLack(string field) => char.IsDigit(field[^1]);
}
