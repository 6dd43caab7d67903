namespace NV.Network.Response;

/// <summary>Silver coins that a teacher has granted for an activity.</summary>
public class TeacherAssignedBoosterBits
{
    public int amount;
    public string activity = "";

    public override bool Equals(object? other) => other is TeacherAssignedBoosterBits grant && grant.amount == amount
        && grant.activity == activity;
    public override int GetHashCode() => activity.GetHashCode() * 17 + amount;
}
