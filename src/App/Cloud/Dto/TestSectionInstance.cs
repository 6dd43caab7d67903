namespace NV.Network.Cloud.Tests.TestInstance;

/// <summary>What the student answered in a test.</summary>
public class TestSectionInstance
{
    public string TestSectionInstanceId = "";
    public List<TestQuestionInstance> TestQuestionInstances = [];
}

public class TestQuestionInstance
{
    public string TestQuestionId = "", TimeStarted = "", TimeCompleted = "";
    public List<TestOptionInstance> TestOptionInstances = [];
}

public class TestOptionInstance
{
    public string TestOptionId = "";
    public int ClickCount;
    public bool IsSelected;

    /// <summary>How many milliseconds the answer took.</summary>
    public int ResponseLatency;
}
