using NV.Cloud;
using NV.Cloud.DTO;
using NV.Settings;

namespace NV.Network.Request;

/// <summary>
/// The description of one call to a service: address, headers, body, time-out and retries. It belongs to the sign-in that made it, and
/// carries the token of that sign-in, whoever is signed in when it is sent.
/// </summary>
public abstract class NetworkRequest
{
    public const string JsonContentType = "application/json", FormEncodedContentType = "application/x-www-form-urlencoded",
        OctetStream = "application/octet-stream",
        AuthorizationHeader = "Authorization", AttemptHeader = "AttemptNumber", ClientVersionHeader = "X-Client-Version";

    const float LastRetryInterval = 5, FallBackInterval = 0.5f;
    static readonly IReadOnlyDictionary<int, float> _retryIntervals =
        new Dictionary<int, float> { [1] = 0.5f, [2] = 3, [3] = LastRetryInterval };

    /// <summary>Records of students that certainly exist. The store never deletes them.</summary>
    static readonly PerRun<HashSet<string>> _knownRecords = new(() => []);

    int _signIn = SignIn.Number;
    string _student = TokenData.Instance.id;

    /// <summary>A token that has expired is renewed once.</summary>
    string _accessToken = TokenData.Instance.access_token;
    bool _isRenewed;

    /// <summary>Whether the student isn't told if it fails.</summary>
    public bool NonEssential;

    /// <summary>Whether the result is there.</summary>
    public bool Finished;

    /// <summary>How many attempts have begun so far: the first one sees 1.</summary>
    public int Attempts;

    /// <summary>How many seconds one attempt may take; 0 for any time.</summary>
    public int TimeoutTime = EnginePreferencesProvider.Instance.GetInt(PreferenceKeys.ServerTimeout);

    public string Url = "";
    public string TrackingId = Guid.NewGuid().ToString();

    /// <summary>How many attempts may follow the first.</summary>
    public int RetryLimit = 3;

    /// <summary>
    /// After how many seconds no further attempt begins: whoever sent the request tries again itself, and tells the student meanwhile.
    /// </summary>
    public double RetryTime = double.PositiveInfinity;

    /// <summary>When it left the queue; the same for all attempts.</summary>
    public DateTime StartTime;

    /// <summary>Whether the student can't go on without it.</summary>
    public bool IsCritical;

    public bool IncludeAttemptHeader;

    /// <summary>The status with which the request has no success, but isn't tried again, nor shown as a failure.</summary>
    public int? ExpectedStatus;

    /// <summary>Whether it may be refused for good: that isn't tried again, nor shown as a failure.</summary>
    public bool MayBeRefused;

    /// <summary>Whether a web page will do as the answer, and so will a redirect, which isn't followed.</summary>
    public bool MayLeadElsewhere;

    public string Method = "GET";

    /// <summary>An address on whichever media server is current.</summary>
    public string RelativeUrl = "";

    public OrderedDictionary<string, string> Headers { get; } = [];
    public bool RequiresAuthorization;

    public bool RequiresMediaServer => RelativeUrl != "";

    /// <summary>
    /// Whether anybody still waits for the answer. Left out, that is always so, but nothing more is read for a student who has left.
    /// </summary>
    public Func<bool>? IsWanted;

    /// <summary>Whether the sign-in that made the request still lasts.</summary>
    public bool IsOfThisSignIn => _signIn == SignIn.Number;

    /// <summary>The line in which it stands: sequential requests wait only for those in the same one.</summary>
    public string Line = "";

    /// <summary>
    /// Whether the request needn't be sent any more. After a sign-out, requests for data are dropped, but those that save something are
    /// still sent.
    /// </summary>
    public bool IsPointless => IsWanted is { } isWanted ? !isWanted() : RequiresAuthorization && !IsOfThisSignIn && Method == "GET";

    /// <summary>Requests of one student wait for each other, but not for those of another student.</summary>
    public bool SharesQueueWith(NetworkRequest other) => Line == other.Line
        && (_signIn == other._signIn || (_student != "" && _student == other._student));

    /// <summary>Uses the sign-in of an earlier request, because it builds on the answer to that.</summary>
    public void GoOnWith(NetworkRequest earlier) =>
        (_signIn, _student, _accessToken, _isRenewed) = (earlier._signIn, earlier._student, earlier._accessToken, earlier._isRenewed);

    /// <summary>Whether its token was refused, and no other could be had.</summary>
    public bool HasRefusedToken { get; set; }

    /// <summary>Whether the services refuse the student's token and give no new one: the student has to sign in again.</summary>
    public bool NeedsSignIn { get; set; }

    /// <summary>Replaces a refused token by the present one. False if that doesn't help.</summary>
    public bool TakeNewToken()
    {
        if (_isRenewed || !IsOfThisSignIn || TokenData.Instance.access_token == _accessToken) return false;
        (_accessToken, _isRenewed) = (TokenData.Instance.access_token, true);
        return true;
    }

    /// <summary>Whether the service says that the token has expired, and a new one may be had.</summary>
    public bool NeedsNewToken(WebExchange answer) =>
        answer.Status == 401 && RequiresAuthorization && IsOfThisSignIn && !_isRenewed && !HasRefusedToken
            && TokenData.Instance.refresh_token != "";

    /// <summary>Whether the answer "nothing is stored" can't come from the store, which has no empty records and loses none.</summary>
    protected bool IsEmptyWord(WebExchange answer)
    {
        var (text, isVersioned) = (answer.Text.Trim(), answer.ResponseHeaders.ContainsKey("ETag"));
        if (isVersioned && text is not ("" or "null")) KnowRecord();
        return text == "{}" || (text is "" or "null" && !isVersioned && _knownRecords.Value.Contains(_student + Url));
    }

    /// <summary>Notes that the record exists, even if the store gives no versions.</summary>
    internal void KnowRecord() => _knownRecords.Value.Add(_student + Url);

    public void AddHeader(string key, string value) => Headers[key] = value;

    public virtual bool IsSuccess(WebExchange webRequest) =>
        webRequest.Error == "" && webRequest.Status is var status && (status is 0 or >= 200 and < 300 || (MayLeadElsewhere && status < 400))
            && !(RequiresMediaServer ? webRequest.Status == 204 : webRequest.IsPage && !MayLeadElsewhere);

    /// <summary>Whether the request ends with this answer, perhaps without a success.</summary>
    public bool IsAnswered(WebExchange answer) =>
        IsSuccess(answer) || answer.Status == ExpectedStatus || (MayBeRefused && StaticData.IsRefusal(answer.Status));

    public IEnumerator<Wait> WaitBeforeRetrying()
    {
        var seconds = EnginePreferencesProvider.Instance.GetBoolean(PreferenceKeys.FallBackToMasterVersion)
            ? FallBackInterval : _retryIntervals.GetValueOrDefault(Attempts, LastRetryInterval);
        Log.Info($"Waiting {seconds} seconds before retrying: {Url}");
        yield return Wait.RealSeconds(seconds);
    }

    public override int GetHashCode() => TrackingId.GetHashCode();

    protected void AddHeadersToRequest(WebExchange webRequest)
    {
        if (RequiresAuthorization) AddHeader(AuthorizationHeader, "bearer " + _accessToken);
        if (IncludeAttemptHeader) AddHeader(AttemptHeader, Attempts.ToString());
        AddHeader(ClientVersionHeader, EnginePreferencesProvider.Instance.GetString(PreferenceKeys.AppVersion));
        foreach (var (key, value) in Headers) webRequest.Headers[key] = value;
    }
}
