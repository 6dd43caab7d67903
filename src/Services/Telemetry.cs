namespace NV.Services;

/// <summary>Takes in what clients tell about themselves.</summary>
sealed class Telemetry(Arrivals arrivals)
{
    public IResult Logs(Call call) => Keep(ArrivalKind.Log, call);

    public IResult Ratings(Call call) => Keep(ArrivalKind.Rating, call);

    public IResult Tracking(Call call)
    {
        arrivals.AddOnce(ArrivalKind.Tracking, call, [call.JsonText()]);
        return Answer.Done;
    }

    IResult Keep(ArrivalKind kind, Call call)
    {
        arrivals.Add(kind, null, call.JsonItems());
        return Answer.Done;
    }
}
