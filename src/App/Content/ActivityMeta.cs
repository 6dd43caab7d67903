namespace NV.Network.MediaSet;

/// <summary>The downloaded list of activities, with configuration that comes along.</summary>
public class ActivityMeta
{
    public List<ActivityDetails> activityDetailsList = [];
    public List<KeyValue> appConfig = [];
}

public class KeyValue
{
    public string Key = "", Value = "";
}

public class ActivityDetails
{
    /// <summary>The name of the activity's scene and bundles.</summary>
    public string ActivityName = "";

    /// <summary>The sequencer's name for it.</summary>
    public string SequenceName = "";
    public int[] Datasets = [];

    /// <summary>The datasets whose content is complete: the sequencer may deal only these.</summary>
    public int[] CompletedDatasets = [];

    /// <summary>The folder of its bundles on a media server.</summary>
    public string Version = "";
    public string Product = "";
    public LinkedActivityVariant[] Variants = [];
}

public class LinkedActivityVariant
{
    public string VariantActivity = "", VariantReason = "", VariantValue = "";
    public bool IsEnabled;
}

/// <summary>What the sequencer is told of this client.</summary>
public class ClientActivitiesSupported
{
    public int ClientActivitySupport;
    public SupportedActivity[] SupportedActivities = [];
    public string Product = "";
}

public class SupportedActivity
{
    public string Activity = "";
    public int[] SupportedDataSetNums = [];
}
