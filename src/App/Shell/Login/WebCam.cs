using NV.Settings;
using ZXing;

namespace NV.Managers;

/// <summary>
/// The camera in the scan frame: it looks for a sign-in card in every picture, and signs in with what the card says. It films only
/// while it is shown.
/// </summary>
public class WebCam : Component
{
    const int PictureSize = 300, NUM_STALLED_FRAMES_BEFORE_DIMMING = 15;
    const float UNRECOVERABLE_STALL_LENGTH = 3; // seconds
    const string NamelessCamera = "WebCam ";

    /// <summary>How large a card is at least, against the largest: those on one sheet have about the same size.</summary>
    const float AsNear = 0.8f;

    /// <summary>How many seconds the next child has to show its card while the last one still lies there.</summary>
    const float TimeToShow = 4;

    /// <summary>How far a card moves that nobody holds, against its size.</summary>
    const float Unmoved = 0.1f;

    /// <summary>The card that was read last, as a number that doesn't tell its password, and where one of its corners was.</summary>
    static readonly PerRun<(int Card, ResultPoint Corner)?> _last = new();

    internal Image _rawimage = null!;
    internal KeepAspect _fit = null!;
    internal SceneObject _webCamDialog = null!;
    internal DropDown _cameraList = null!;
    internal LoginAdapter _loginAdapter = null!;
    internal Color _invalidCameraColor = Color.White;
    internal SceneObject _stalledCameraUI = null!, _unrecoverableStallCameraUI = null!;

    readonly BarcodeReaderGeneric _reader = new() { Options = { PossibleFormats = [BarcodeFormat.QR_CODE], TryHarder = true } };
    VideoCamera? webCamTexture;
    int _numStalledFrames;
    float _secondsStalled;
    bool processing, _isStalled;

    /// <summary>Looks for codes on another thread, which takes about as long as a frame.</summary>
    Task<Result[]>? _search;
    string _siteCode = "";
    double _openedAt;

    static EnginePreferencesProvider Preferences => EnginePreferencesProvider.Instance;

    /// <summary>Signs in with the text of a card: "username", "password" and perhaps "sitecode", each with its value after it.</summary>
    public void ProcessQRCodeString(string text)
    {
        string userName = "", password = "";
        var words = text.Split(' ');
        for (var i = 0; i < words.Length; i++)
        {
            var key = words[i].ToLowerInvariant();
            if (key.Contains("username")) userName = ValueOf(ref i);
            else if (key.Contains("password")) password = ValueOf(ref i);
            else if (key.Contains("sitecode")) _loginAdapter.SetSiteCode(ValueOf(ref i));
        }
        if (userName == "" || password == "") return;
        _loginAdapter.SetCredentials(userName, password);
        _loginAdapter.Login(LoginType.QR);

        string ValueOf(ref int at) => ++at < words.Length ? words[at]
            : throw new System.FormatException("The last word of the card has no value.");
    }

    /// <summary>Takes another camera that was chosen in the list.</summary>
    public void ChangeCamera()
    {
        if (_cameraList.Selected < VideoCamera.All.Count) Use(VideoCamera.All[_cameraList.Selected]);
    }

    protected override void Created()
    {
        var cameras = VideoCamera.All;
        var preferred = Preferences.GetString(PreferenceKeys.QrPreferredCamera);
        var camera = cameras.FirstOrDefault(camera => preferred != "" && camera.Name == preferred)
            ?? cameras.FirstOrDefault(camera => camera.IsFrontFacing) ?? cameras.FirstOrDefault();
        _cameraList.SetOptions(cameras.Select((camera, i) => camera.Name != "" ? camera.Name : NamelessCamera + (i + 1)));
        _cameraList.Object.IsActive = cameras.Count > 1;
        if (camera == null) return;
        _cameraList.Selected = cameras.ToList().IndexOf(camera);
        _cameraList.Changed += HandleCameraChosen;
        Use(camera);
    }

    protected override void SwitchedOn()
    {
        (processing, _numStalledFrames, _siteCode, _openedAt) = (false, 0, "", Clock.RealNow);
        Recover();
        webCamTexture?.Play(PictureSize, PictureSize);
    }

    protected override void SwitchedOff()
    {
        webCamTexture?.Stop();
        (_rawimage.IsOn, _search) = (false, null);
    }

    protected override void Update()
    {
        if (processing)
        {
            _webCamDialog.IsActive = processing = false;
            return;
        }
        if (_isStalled && (_secondsStalled += Clock.Delta) > UNRECOVERABLE_STALL_LENGTH)
            (_stalledCameraUI.IsActive, _unrecoverableStallCameraUI.IsActive) = (false, true);
        if (webCamTexture != null && webCamTexture.Update()) Look(webCamTexture);
        else if (++_numStalledFrames >= NUM_STALLED_FRAMES_BEFORE_DIMMING && !_isStalled)
        {
            _rawimage.Color = _invalidCameraColor;
            (_isStalled, _secondsStalled, _stalledCameraUI.IsActive) = (true, 0, true);
        }
        if (_search is not { IsCompleted: true }) return;
        var search = _search;
        _search = null;
        try { Take(search.GetAwaiter().GetResult()); }
        catch (Exception exception) when (exception is System.FormatException or ReaderException or ArgumentException)
        {
            Log.Error("The card can't be read: " + exception.Message);
        }
    }

    void HandleCameraChosen(object? sender, int index) => ChangeCamera();

    void Use(VideoCamera camera)
    {
        webCamTexture?.Stop();
        webCamTexture = camera;
        camera.Play(PictureSize, PictureSize);
        if (camera.Name != "") Preferences.SetString(PreferenceKeys.QrPreferredCamera, camera.Name);
    }

    void Look(VideoCamera camera)
    {
        if (_isStalled) Recover();
        _numStalledFrames = 0;
        var picture = camera.Picture!;
        (_rawimage.Picture, _rawimage.IsOn, _fit.Ratio) = (picture, true, picture.Size.X / picture.Size.Y);
        _search ??= Find(camera.Pixels, picture.Texture.Width, picture.Texture.Height);
    }

    Task<Result[]> Find(byte[] pixels, int width, int height)
    {
        var work = Run.Current.Work();
        return Task.Run(() =>
        {
            using (work)
                return _reader.DecodeMultiple(new RGBLuminanceSource(pixels, width, height, RGBLuminanceSource.BitmapFormat.BGRA32)) ?? [];
        });
    }

    /// <summary>
    /// Signs in with the nearest card; of several on a sheet, with the one in the middle. Other codes may be in view, too, such as a
    /// poster's; one with a site code alone only fills that in. A card that the last child has left lying there has to wait for the next
    /// one's.
    /// </summary>
    void Take(Result[] codes)
    {
        if (Clock.RealNow < _openedAt + TimeToShow) codes = [.. codes.Where(static code => !IsLeftOver(code))];
        var cards = codes.Where(static code => Has(code, "username") && Has(code, "password")).ToList();
        if (cards.Where(code => SizeOf(code) > AsNear * cards.Max(SizeOf)).MinBy(DistanceFromMiddle) is { } card)
        {
            processing = true;
            _last.Value = (NumberOf(card), card.ResultPoints[0]);
            webCamTexture!.Stop();
            ProcessQRCodeString(card.Text);
        }
        else if (codes.FirstOrDefault(static code => Has(code, "sitecode")) is { Text: var text } && text != _siteCode)
            ProcessQRCodeString(_siteCode = text);

        static bool Has(Result code, string key) =>
            code.Text.Split(' ').SkipLast(1).Any(word => word.Contains(key, StringComparison.OrdinalIgnoreCase));
        static bool IsLeftOver(Result code) => _last.Value is var (card, corner) && card == NumberOf(code)
            && ResultPoint.distance(corner, code.ResultPoints[0]) < Unmoved * SizeOf(code);
        static int NumberOf(Result code) => code.Text.GetHashCode(StringComparison.Ordinal);
        static float SizeOf(Result code) => ResultPoint.distance(code.ResultPoints[0], code.ResultPoints[1]);
        float DistanceFromMiddle(Result code)
        {
            var (corner, opposite, picture) = (code.ResultPoints[0], code.ResultPoints[2], webCamTexture!.Picture!.Texture);
            return Vector2.Distance(new(corner.X + opposite.X, corner.Y + opposite.Y), new(picture.Width, picture.Height));
        }
    }

    void Recover()
    {
        _rawimage.Color = Color.White;
        (_isStalled, _secondsStalled) = (false, 0);
        _stalledCameraUI.IsActive = _unrecoverableStallCameraUI.IsActive = false;
    }
}
