namespace NV.Services;

/// <summary>Takes in what clients tell about themselves.</summary>
sealed class Telemetry(Arrivals arrivals)
{
    public IResult Logs(Call call)
    {
        arrivals.Add(ArrivalKind.Log, null, call.JsonItems());
        return Answer.Done;
    }

    /// <summary>Takes ratings in. One that is sent again says the same moment, and isn't kept twice.</summary>
    public IResult Ratings(Call call)
    {
        var known = arrivals.Last(ArrivalKind.Rating, 100).Select(rating => rating.Json);
        arrivals.Add(ArrivalKind.Rating, null, call.JsonItems().Except(known));
        return Answer.Done;
    }

    public IResult Tracking(Call call)
    {
        arrivals.AddOnce(ArrivalKind.Tracking, call, [call.JsonText()]);
        return Answer.Done;
    }
}
