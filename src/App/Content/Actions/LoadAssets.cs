namespace NV.FSMActions.AssetBundle;

public class LoadAudioFromAssetBundle : AssetBundleLoader<AudioClip>
{
    public Var<string> AudioName = "";
    [Output] public Var? ResultClip;

    protected override void Enter() => Load(LoadAsset(AudioName.Value, clip => Store(ResultClip, clip), SupressFileNotFound.Value));
}

public class LoadAudiosFromAssetBundle : AssetBundleLoader<AudioClip>
{
    public Var<string[]>? AudioNames;
    [Output] public Var? ResultAudioClips;

    protected override void Enter() =>
        Load(LoadAssets(AudioNames?.Value, clips => Store(ResultAudioClips, clips), SupressFileNotFound.Value));
}

public class LoadSpriteFromAssetBundle : AssetBundleLoader<Picture>
{
    public Var<string> SpriteName = "";
    [Output] public Var? ResultSprite;

    protected override void Enter() =>
        Load(LoadAsset(SpriteName.Value, picture => Store(ResultSprite, picture), SupressFileNotFound.Value));
}

public class LoadSpritesFromAssetBundle : AssetBundleLoader<Picture>
{
    public Var<string[]>? SpriteNames;
    [Output] public Var? ResultSprites;

    protected override void Enter() =>
        Load(LoadAssets(SpriteNames?.Value, pictures => Store(ResultSprites, pictures), SupressFileNotFound.Value));
}

public class LoadJsonFromAssetBundle : AssetBundleLoader<TextAsset>
{
    public Var<string>? JsonName;
    [Output] public Var? ResultJson;

    protected override void Enter() => Load(LoadAsset(JsonName?.Value ?? "", text => Store(ResultJson, text), SupressFileNotFound.Value));
}
