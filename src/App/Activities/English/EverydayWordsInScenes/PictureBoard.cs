using AssetBundles;
using NV.Input;

namespace NV.Activities.EverydayWordsInScenes;

/// <summary>Things that belong into a picture, each where its shadow is. One of them is asked for at a time.</summary>
public class PictureBoard : Component
{
    static readonly Color _shadow = "#2A3D5C70";

    /// <summary>How many icons stand below each other; where there are more, they are smaller.</summary>
    const int Most = 4;

    /// <summary>How large an icon is beside the scene, and how large one that isn't drawn for the scene is in it.</summary>
    const float IconSize = 0.76f, ThingSize = 1.2f;

    /// <summary>The objects that hold icons and places; each has the first one of its kind.</summary>
    internal SceneObject _icons = null!, _places = null!;

    /// <summary>What belongs into the picture, and where, in the same order.</summary>
    Dragable[] _things = [];
    SceneObject[] _spots = [];

    /// <summary>The marks that are shown where something has been dropped.</summary>
    internal Verdict _verdict = null!;

    int[] _order = [];
    int _asked;

    /// <summary>The thing that is asked for now, and its place.</summary>
    public SceneObject Thing => _things[_asked].Object;
    public SceneObject Spot => _spots[_asked];

    public SceneObject[] Icons => Array.ConvertAll(_things, thing => thing.Object);
    public SceneObject[] Spots => _spots;

    /// <summary>The clips that say what the things are called.</summary>
    public AudioClip?[] Clips => Array.ConvertAll(_things, thing => thing.Get<PlayAudioOnClick>()!.AudioClip);

    /// <summary>Whether what is asked for now can be seen, and has a place.</summary>
    public bool IsThere => IsPlaced(_asked);

    /// <summary>Brings the thing of each name, and its shadow.</summary>
    public IEnumerator<Wait> Draw(string[] names)
    {
        var bundles = AssetBundleManager.Instance!;
        _things = Array.ConvertAll([.. _icons.Children], icon => icon.Get<Dragable>()!).Grown(names.Length);
        _spots = ((SceneObject[])[.. _places.Children]).Grown(names.Length);
        var size = IconSize * Math.Min(1, (float)Most / names.Length);
        foreach (var (name, thing, spot) in names.Zip(_things, _spots))
        {
            var own = bundles.LoadAssetAsync<Picture>("icon " + name, supressFileNotFound: true); // as it is in the scene
            var other = bundles.LoadAssetAsync<Picture>(name, supressFileNotFound: true);
            var clip = bundles.LoadAssetAsync<AudioClip>(name);
            while (!own.IsComplete() || !other.IsComplete() || !clip.IsComplete()) yield return Wait.Frame;
            foreach (var sprite in (Sprite[])[thing.Get<Sprite>()!, spot.Get<Sprite>()!])
            {
                sprite.Picture = own.Success ? own.Result : other.Result;
                if (!own.Success) sprite.Size = new(ThingSize);
            }
            thing.Get<PlayAudioOnClick>()!.AudioClip = clip.Result;
            thing.Object.Add(new ScaleToSizeByLocation { StartSize = new(size), EndtAt = -2.2f });
        }
    }

    /// <summary>Begins a dataset, in which only the shadows of the things are seen at first.</summary>
    /// <param name="names">What the things are called: touching them says it, too.</param>
    public void Begin(string[] names)
    {
        foreach (var (name, thing, spot) in names.Zip(_things, _spots))
            thing.Get<ScreenReaderElement>()!.Text = spot.Get<ScreenReaderElement>()!.Text = name;
        foreach (var (i, thing) in _things.Index())
        {
            if (_things.Length > Most) thing.Object.LocalPosition -= new Vector3(0, i * ((Most - 1f) / (_things.Length - 1) - 1), 0);
            thing.Object.IsActive = IsPlaced(i);
        }
        _order = [.. Enumerable.Range(0, names.Length)];
        _order.Shuffle();
        foreach (var spot in _spots) spot.Get<Sprite>()!.Color = _shadow;
    }

    /// <summary>Asks for one of the things, in any order.</summary>
    /// <returns>Its number.</returns>
    public int Ask(int question)
    {
        _asked = _order[question];
        for (var i = 0; i < _things.Length; i++)
        {
            var id = i.ToString(System.Globalization.CultureInfo.InvariantCulture);
            CorrectAnswer.Mark(_things[i].Object, i == _asked, id);
            CorrectAnswer.Mark(_spots[i], i == _asked, id);
        }
        return _asked;
    }

    /// <summary>The number of the thing that is asked for next, from 1 on.</summary>
    public int NumberAt(int question) => _order[question] + 1;

    public void Forget() => _verdict.Forget();

    public void LetTake(bool areFree)
    {
        foreach (var thing in _things) thing.Clickable.Enabled = areFree;
    }

    public int NumberOf(SceneObject? thing) => Array.FindIndex(_things, known => known.Object == thing);

    /// <summary>Whether it is the right thing at the right place.</summary>
    public bool IsRight(SceneObject? thing, SceneObject? spot) => thing == Thing && spot == Spot;

    /// <summary>The names of the things that still lie beside the picture.</summary>
    public string[] Left(string[] names) => [.. names.Where((_, i) => i < _things.Length && _things[i].Object.IsActive)];

    /// <summary>What has been dropped, for the records, and where, unless that is its own place.</summary>
    public string Describe(SceneObject? thing, SceneObject? spot, string[] names)
    {
        var (number, place) = (NumberOf(thing), Array.IndexOf(_spots, spot));
        return number == place ? Name(number) : $"{Name(number)} ({Name(place)})";

        string Name(int index) => names.ElementAtOrDefault(index) ?? "";
    }

    public IEnumerator<Wait> ShowWrong(SceneObject? thing, SceneObject? spot)
    {
        thing.Live?.Get<Dragable>()?.ReturnToStartPosition(true, true);
        PlaceVerdict(spot);
        return _verdict.ShowWrong();
    }

    /// <summary>Shows the thing where it belongs, for good.</summary>
    public void ShowRight()
    {
        Thing.IsActive = false;
        Spot.Get<ScreenReaderElement>()!.Prefix = "";
        Spot.Get<Sprite>()!.Color = Color.White;
        Spot.Jump(0.2f);
        PlaceVerdict(Spot);
        _verdict.ShowRight();
    }

    bool IsPlaced(int thing) => _things[thing].Get<Sprite>()!.Picture != null && _spots[thing].Get<Sprite>()!.IsOn;

    void PlaceVerdict(SceneObject? spot)
    {
        const float Aside = 0.5f; // so that it covers no more than a corner
        if (spot is not null)
            _verdict.Object.Position = new(spot.Position.X + Aside, spot.Position.Y + Aside, _verdict.Object.Position.Z);
    }
}
