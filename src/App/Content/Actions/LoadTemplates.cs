namespace NV.FSMActions.AssetBundle;

/// <summary>Places a copy of a template below an object, at a place in the world.</summary>
public class LoadGameObjectFromAssetBundle : AssetBundleLoader<Template>
{
    public Var<string> PrefabName = "";
    public Var<SceneObject?>? Parent;
    public Var<Vector3> SpawnPosition = Vector3.Zero;
    [Output] public Var? ResultObject;

    protected override void Enter() => Load(LoadAsset(PrefabName.Value, Place, SupressFileNotFound.Value));

    void Place(Template? template)
    {
        if (ParentOf(Parent) is not { } parent) Finish();
        else Store(ResultObject, template == null ? null : GameObjectHelpers.Instantiate(template, parent, SpawnPosition.Value));
    }
}

/// <summary>Places a copy of each template below an object, in the middle of the world.</summary>
public class LoadGameObjectsFromAssetBundle : AssetBundleLoader<Template>
{
    public Var<string[]>? PrefabNames;
    public Var<SceneObject?>? Parent;
    [Output] public Var? ResultObjects;

    protected override void Enter() => Load(LoadAssets(PrefabNames?.Value, Place, SupressFileNotFound.Value));

    void Place(Template?[] templates)
    {
        if (ParentOf(Parent) is not { } parent) Finish();
        else Store(ResultObjects, templates.Select(template => template == null ? null : GameObjectHelpers.Instantiate(template, parent))
            .ToArray());
    }
}

/// <summary>Loads a template for older scenes, which give no parent: new ones use <see cref="LoadGameObjectFromAssetBundle"/>.</summary>
public class LoadPrefabFromAssetBundle : AssetBundleLoader<Template>
{
    public Var<string> PrefabName = "";
    public Var<Vector3> SpawnPosition = Vector3.Zero;
    [Output] public Var? ResultObject;

    protected override void Enter() => Load(LoadAsset(PrefabName.Value,
        template => Store(ResultObject, template == null ? null : GameObjectHelpers.Instantiate(template, null, SpawnPosition.Value)),
        SupressFileNotFound.Value));
}

/// <summary>Loads templates for older scenes, which give no parent: new ones use <see cref="LoadGameObjectsFromAssetBundle"/>.</summary>
public class LoadPrefabsFromAssetBundle : AssetBundleLoader<Template>
{
    public Var<string[]>? PrefabNames;
    public Var<Vector3> InstantiationPoint = Vector3.Zero;
    [Output] public Var? ResultObjects;

    protected override void Enter()
    {
        var point = InstantiationPoint.Value;
        Load(LoadAssets(PrefabNames?.Value,
            templates =>
                Store(ResultObjects,
                templates.Select(template => template == null ? null : GameObjectHelpers.Instantiate(template, null, point)).ToArray()),
            SupressFileNotFound.Value));
    }
}
