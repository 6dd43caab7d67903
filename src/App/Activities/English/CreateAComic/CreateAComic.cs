namespace NV.Activities.CreateAComic;

/// <summary>A comic for which the student chooses figures, props, and what the second figure says.</summary>
public class CreateAComic : Component
{
    const int NeutralCharacters = 20, Each = 3;

    /// <summary>How much lower than their tray the props are, in pixels of pictures in their own size.</summary>
    const int TrayEdge = 6;

    const float PixelsPerUnit = 100;

    internal TextAsset _json = null!;
    internal SceneObject _propTrayPanel = null!, _prop1 = null!, _prop2 = null!, _prop3 = null!;
    internal SmartText _leftText = null!, _correctText = null!, _distractorText1 = null!, _distractorText2 = null!;

    readonly List<int> _neutralCharactersAlreadyUsed = [];

    public void Setup(int dataset)
    {
        var data = JSONHelper.GetDatasetRecord<CreateAComicDatasetData>(_json.Text, dataset);
        if (data.SecondText == "" || Array.TrueForAll(data.DistractorTexts, text => text == ""))
            throw new InvalidDataException($"'{_json.Name}', dataset {dataset} has no right answer, or no wrong one.");
        _leftText.SetText(data.FirstText, true);
        _correctText.SetText(data.SecondText, true);
        _distractorText1.SetText(data.DistractorTexts.ElementAtOrDefault(0) ?? "", true);
        _distractorText2.SetText(data.DistractorTexts.ElementAtOrDefault(1) ?? "", true);
    }

    /// <summary>
    /// How many datasets make a comic: this one, and each <paramref name="step"/>th one after it, as long as there are any.
    /// </summary>
    public int CountFrom(int dataset, int step, int most) => Enumerable.Range(0, most)
        .TakeWhile(i => JSONHelper.GetDatasetRecord(_json.Text, dataset + i * step) != null).Count();

    /// <summary>The numbers of three figures to choose from. The second time there are others; there is no third time.</summary>
    public int[] GetNeutralCharactersToUse()
    {
        if (_neutralCharactersAlreadyUsed.Count >= 2 * Each)
            throw new InvalidOperationException("Cannot call GetNeutralCharactersToUse more than twice.");
        int[] left = [.. Enumerable.Range(0, NeutralCharacters).Except(_neutralCharactersAlreadyUsed)];
        int[] ends = left.Length == NeutralCharacters ? [7, 14, 20] : [6, 12, 17];
        int[] chosen = [.. ends.Select((end, i) => left[(i == 0 ? 0 : ends[i - 1])..end].GetRandomObject())];
        _neutralCharactersAlreadyUsed.AddRange(chosen);
        return chosen;
    }

    /// <summary>Makes props lower that are too high for their tray.</summary>
    public void ScaleProps()
    {
        var height = PixelsOf(_propTrayPanel) - TrayEdge;
        if (height <= 0) return;
        foreach (var prop in (SceneObject[])[_prop1, _prop2, _prop3])
            if (PixelsOf(prop) is > 0 and var own && height <= own) prop.LocalScale = new(1, height / own, 1);
    }

    static float PixelsOf(SceneObject thing) => thing.Get<Sprite>() is { } look ? look.Size.Y * PixelsPerUnit : 0;
}

public class CreateAComicDatasetData
{
    /// <summary>What the left figure says, and what answers it.</summary>
    public string FirstText = "", SecondText = "";

    /// <summary>The other texts, of which the first two are offered.</summary>
    public string[] DistractorTexts = [];

    public Vector3 FirstPoint, SecondPointPoint, LeftTextPoint;
}
