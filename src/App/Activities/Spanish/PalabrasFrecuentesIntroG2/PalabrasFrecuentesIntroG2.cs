using NV.Input;

namespace NV.Activities.PalabrasFrecuentesIntroG2;

/// <summary>Words and their sentences, for characters that hide.</summary>
public class PalabrasFrecuentesIntroG2 : DatasetScript<palabrasfrecuentesintrog2QuestionData>
{
    const int HidingPlaces = 9;

    protected internal override string? CountVariable => null;

    /// <summary>How many words are left from a question on, its own one included.</summary>
    /// <param name="question">From 0 on.</param>
    public int WordsFrom(int question) => _datasetData.Length - question;

    /// <summary>Hides each character at a place of its own.</summary>
    /// <param name="pawprints">What marks the places; those where somebody hides are right.</param>
    public void SetupMaze(Vector3[] hidingPositions, SceneObject?[] puppers, SceneObject?[] pawprints)
    {
        var places = Enumerable.Range(0, HidingPlaces).ToArray();
        places.Shuffle();
        _gameplayFSM.Set<SceneObject?[]>("activeHidingPlaces", [.. puppers.Zip(places, (pupper, place) =>
        {
            var marker = pawprints[place]!;
            marker.Get<CorrectAnswer>()!.IsOn = true;
            marker.Get<ScreenReaderElement>()?.Text = "Escondite con huellas";
            pupper!.LocalScale = new(0.3f, 0.3f, 1);
            pupper.LocalPosition = hidingPositions[place];
            pupper.MoveTo(marker.Parent);
            pupper.Children[0].Get<Animator>()?.SetTrigger("sit");
            return marker.Parent;
        })]);
    }

    /// <summary>What was wrongly chosen can't be chosen again, neither with the pointer nor with keys.</summary>
    public void Incorrect(SceneObject? hitPupper)
    {
        if (hitPupper.Live is not { } wrong) return;
        wrong.Get<CircleCollider>()?.IsOn = false;
        wrong.Get<Clickable>()?.Enabled = false;
        wrong.Get<Control>()?.IsInteractable = false;
    }
}

public class palabrasfrecuentesintrog2QuestionData
{
    public int QuestionNumber;
    [Needed, Variable("targetWords", OfAll = true)] public string TargetWord = "";
    [Variable("targetSentences", OfAll = true)] public string TargetSentence = "";
}
