using System.Text;
using System.Text.Json;
using NV.Network.Cloud.DTO;

namespace NVEAutomation;

/// <summary>What an automation server doesn't know yet of the jobs that it gave to this device. It outlives the program.</summary>
class JobNews
{
    /// <summary>The updates that the server doesn't have yet, the oldest first.</summary>
    public List<JobUpdate> Updates = [];

    /// <summary>
    /// The last update for the running job, to be sent if the program stops in the middle; without a job it belongs to none.
    /// </summary>
    public JobUpdate IfStopped = new();

    static string File => Path.Combine(Run.Current.Options.DataFolder, "job.json");

    /// <summary>Reads what is left to tell, with the last word on a job in the middle of which the program ended.</summary>
    public static JobNews Read()
    {
        if (!System.IO.File.Exists(File)) return new();
        try
        {
            var news = JsonRecord.Read<JobNews>(System.IO.File.ReadAllText(File));
            if (news.IfStopped.JobId != "") news.Updates.Add(news.IfStopped);
            news.IfStopped = new();
            return news;
        }
        catch (Exception exception) when (exception is JsonException or IOException or UnauthorizedAccessException)
        {
            Log.Error($"What a job had to tell can't be read: {exception.Message}");
            return new();
        }
    }

    /// <summary>Stores the updates. If the disk is full they are still sent, as long as the program runs.</summary>
    public void Keep()
    {
        try
        {
            if (Updates.Count > 0 || IfStopped.JobId != "")
                SafeFile.Write(File, Encoding.UTF8.GetBytes(JsonRecord.Write(this)), survivesPowerCut: true);
            else System.IO.File.Delete(File);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Error($"What a job has to tell can't be kept on the disk: {exception.Message}");
        }
    }
}

/// <summary>An update of a job, which the server takes once however often it comes.</summary>
class JobUpdate
{
    public string JobId = "", CallId = "";
    public ClientAssignmentUpdateRequest Request = new();
}
