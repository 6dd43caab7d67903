using NV.Network.Cloud.Session;

/// <summary>Three words, each of which an animal does.</summary>
public class SillyAnimals : Component
{
    /// <summary>How wide a picture behind a mask is, and one without.</summary>
    const float MaskWidth = 1.35f, PictureWidth = 148;

    internal TextAsset _json = null!;
    internal SmartText _targetWordBoxText = null!;
    internal StateMachine _gamePlayFSM = null!;

    internal Herd _herd = null!;

    SillyAnimalsQuestionData _question = new();
    List<string> _targetWords = [];
    Vector2 _size;

    public void Setup(int dataset)
    {
        _question = JSONHelper.GetDatasetRecord<SillyAnimalsQuestionData>(_json.Text, dataset);
        _targetWords = [_question.TargetWord1, _question.TargetWord2, _question.TargetWord3];
        _herd.Gather([.. _targetWords], moving: IsTarget2Animated(dataset) ? 1 : -1);
    }

    /// <param name="questionNum">From 0.</param>
    public void SetupTargetWord(int questionNum)
    {
        if (_targetWords[questionNum] == "") Log.Warning($"'{_json.Name}': 'TargetWord{questionNum + 1}' is missing.");
        _targetWordBoxText.SetText(_targetWords[questionNum], true);
    }

    public bool IsTarget2Animated(int dataset) => _question.TargetWord2Type == 1;

    public void ResizeAnimations() => ResizeAll("animatorPrefabs");
    public void ResizeOptions() => ResizeAll("options");

    /// <summary>Brings the picture of an animal to the width that all have.</summary>
    public void Resize(SceneObject go)
    {
        if (go.Get<SpriteMask>() is { } mask)
        {
            _size = mask.Size;
            mask.IsOn = true;
            if (_size != new Vector2(MaskWidth)) Scale(MaskWidth / _size.X);
        }
        else if (go.Get<Sprite>()?.Picture is { } picture)
        {
            _size = picture.Area.Size;
            if (_size != new Vector2(PictureWidth)) Scale(PictureWidth / _size.X);
        }

        void Scale(float scale) => go.LocalScale = new(scale, scale, go.LocalScale.Z);
    }

    /// <summary>Students who have lost the translation by now can have the instruction in their own language again.</summary>
    public void ForceTurnOnFlagButton()
    {
        if (!SessionData.Instance.ProductLanguageIsSupportLanguage && ResetTranslateInstructionButton.HasFaded)
            NavBarManager.Instance.Live?.NavbarTranslateInstructionButton.Enabled = true;
    }

    void ResizeAll(string list)
    {
        foreach (var thing in _gamePlayFSM.Get<SceneObject[]>(list)!) Resize(thing);
    }
}

public class SillyAnimalsQuestionData
{
    public string TargetWord1 = "", TargetWord2 = "", TargetWord3 = "";

    /// <summary>How the pictures of the animals are shown: the second one's is 1 where that moves.</summary>
    public int TargetWord1Type, TargetWord2Type, TargetWord3Type;
}
