namespace NV.Common;

/// <summary>A description for whoever builds activity scenes.</summary>
public class ActivityTemplate : Component
{
    public string ActivityTemplateDescription = "";
}

/// <summary>A description for whoever builds activity scenes.</summary>
public class InteractionLayout : Component
{
    public string LayoutDescription = "";
}
