namespace NV.Network.Cloud.Artifacts;

/// <summary>Names recordings that are about to be sent.</summary>
public class StoreRecordingsMetaData
{
    public string Product = "", Activity = "";
    public int DataSetNum;
    public RecordingMetaData[] RecordingDatas = [];
}

public class RecordingMetaData
{
    public string Id = "", Name = "";
}

public class StoreRecordingsMetaDataResponse
{
    public string[] recordingIds = [];
}

public enum ArtifactTypes { Certificate, Recording, Writing }

public class WritingArtifact
{
    public string artifactType = "", title = "", description = "", text = "", activity = "", dataset = "", product = "";
    public int review;
}
