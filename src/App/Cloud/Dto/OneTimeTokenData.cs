namespace NV.Cloud.DTO;

/// <summary>A token with which another product takes over the sign-in, once.</summary>
public abstract class OneTimeTokenParent
{
    public abstract string OTTCode { get; }
    public abstract int OTTDuration { get; }
}

/// <summary>A token from the identity platform.</summary>
public class OneTimeTokenData : OneTimeTokenParent
{
    public string code = "";
    public int duration;

    public override string OTTCode => code;
    public override int OTTDuration => duration;
}

/// <summary>A token from the older service.</summary>
public class OneTimeTokenDataNVAuth : OneTimeTokenParent
{
    public string Code = "";
    public int Duration;

    public override string OTTCode => Code;
    public override int OTTDuration => Duration;
}
