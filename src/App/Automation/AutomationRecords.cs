namespace NV.Network.Cloud.DTO;

public class GetClientAssignmentRequest
{
    public string[] Products = [];
    public string Platform = "", DeviceName = "", DeviceId = "";
}

public class ClientAssignmentUpdateRequest
{
    public string Product = "", Platform = "", DeviceId = "";
    public double Progress;
    public string Message = "";
    public Data data = new();
    public string UpdateType = "";

    public class Data
    {
        public List<LogEntry> logs = [];
    }
}

public class ClientAutomationAssignment
{
    public string jobId = "", product = "", jobType = "", instructions = "";
}
