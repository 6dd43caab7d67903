using NV.Cloud;
using NV.Cloud.DTO;
using NV.Network.Cloud.Session;
using NV.Settings;
using Xunit;

namespace NV.App.Tests;

public class OperationsTests
{
    [Fact]
    public void A_student_signs_in_and_is_dealt_an_activity()
    {
        using var cloud = new CloudFixture();
        EnginePreferencesProvider.Instance.SetString(PreferenceKeys.CloudSiteCode, "SCHOOL1");

        var refused = cloud.Await(CloudCommunication.Authenticate("emma", "wrong"));
        Assert.False(refused.Success);
        Assert.Equal("invalid_grant", refused.Result!.error);
        Assert.Equal("", TokenData.Instance.access_token);

        Assert.True(cloud.Await(CloudCommunication.Authenticate("emma", "sun")).Success);
        Assert.Equal("Student", TokenData.Instance.role);
        Assert.True(cloud.Await(CloudCommunication.GetStudent()).Success);
        Assert.Equal("Emma", SessionData.Instance.StudentName);
        Assert.Single(cloud.Await(CloudCommunication.GetProducts(TokenData.Instance.id)).Result!.products);

        Assert.True(cloud.Await(CloudCommunication.GetNextActivity()).Success);
        Assert.Equal(("One", 1), (SessionData.Instance.Activity, SessionData.Instance.DataSetNum));
        Assert.Equal("Rhymes", SessionData.Instance.ExpectedSkills.Single().skillId);

        Assert.True(cloud.Await(CloudCommunication.SetStudentDataJson("AvatarData", """{"a":1}""")).Success);
        Assert.Equal("""{"a":1}""", cloud.Await(CloudCommunication.GetStudentDataValue<string>("AvatarData")).Result);
    }
}
