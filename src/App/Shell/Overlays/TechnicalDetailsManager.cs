using System.Net.NetworkInformation;
using NV.Cloud;
using NV.Input;
using NV.Network.Cloud.Session;
using NV.Recording;

namespace NV.Managers;

/// <summary>
/// Helps grown-ups when something doesn't work: what works and what doesn't, all that support may ask for, and a button that sends it.
/// </summary>
public class TechnicalDetailsManager : Overlay
{
    const string Recording = "Troubleshooting";

    /// <summary>Holds the lines, and makes them.</summary>
    internal ObjectPool _technicalDetailsLayout;
    internal Clickable BgCatchall, _troubleshootingCloseButton, _troubleshootingSendButton;

    /// <summary>The bar that stands in the line of the microphone's level.</summary>
    internal SceneObject _volumeVisualizer;
    internal Slider _volume;
    internal SceneObject _note;

    /// <summary>What has become of the report, in the place of the note.</summary>
    internal ShellText _troubleshootingSentMessage;
    internal ScrollView _scrollRect;
    internal TroubleshootingCheck _internet, _sound, _microphone, _signIn, _lessons;

    TechDetails? _details;
    Routine? _telling;

    protected override SceneObject MainButton => _troubleshootingSendButton.Object;

    public void Open()
    {
        if (_details != null) return;
        Enter(Object);
        GlobalEventManager.Instance!.PushState(GameState.TechnicalDetails);
        _details = new();
        ShowChecks();
        FillTable(_details.All);
        _scrollRect.VerticalPosition = 1;
        if (RecordingManager.Instance is { MicrophonePlugin: { MicrophoneStatus: MicrophoneStatus.Ready, IsAuthorized: true } } recorder)
            Start(recorder.StartRecording(Recording));
    }

    public void Close()
    {
        if (_details == null) return;
        _details = null;
        RecordingManager.Instance.Live?.StopRecording(null, save: false);
        _telling?.Stop();
        ShowSent(false);
        GlobalEventManager.Instance!.States.Leave(GameState.TechnicalDetails);
        Leave();
    }

    public void CloseTroubleshootingDialog(object? sender, PointerEventArgs args) => Close();

    public void SendTroubleshootingInfo(object? sender, PointerEventArgs args)
    {
        ShowSent(true);
        var report = _details!.GetTroubleshootingLogString();
        Log.Info(report);
        var parcel = new SupportReport { Entries = LogHandler.Instance!.MakeBatch(new() { Message = report }) };
        Outbox.Instance.Add(parcel);
        _telling = Start(TellWhenSent(parcel));
    }

    public void ScrollTo(Rectangle target) => _scrollRect.ScrollTo(target);

    protected override void GoBack() => Close();

    protected override void Created()
    {
        BgCatchall.PointerClick += CloseTroubleshootingDialog;
        _troubleshootingCloseButton.PointerClick += CloseTroubleshootingDialog;
        _troubleshootingSendButton.PointerClick += SendTroubleshootingInfo;
    }

    protected override void Update() => _volume.Value = RecordingManager.Instance.Live?.CurrentNormalizedVolume ?? 0;

    void ShowSent(bool isSent)
    {
        _troubleshootingSendButton.Enabled = !isSent;
        (_troubleshootingSentMessage.Object.IsActive, _note.IsActive) = (isSent, !isSent);
    }

    IEnumerator<Wait> TellWhenSent(SupportReport report)
    {
        _troubleshootingSentMessage.Text = "Just a moment …";
        yield return Start(YieldableHelpers.WaitShortly(() => report.HasArrived));
        if (!report.HasArrived) _troubleshootingSentMessage.Text = "The report waits here until there is a connection.";
        while (!report.HasArrived) yield return Wait.Frame;
        _troubleshootingSentMessage.Text = "The report was sent to support. Thank you!";
    }

    void ShowChecks()
    {
        var isConnected = NetworkInterface.GetIsNetworkAvailable();
        _internet.Show(isConnected ? "Connected" : "Not connected", isConnected);
        _sound.Show(AudioMixer.HasDevice ? "Works" : "There is no speaker", AudioMixer.HasDevice);
        var microphone = RecordingManager.Instance!.MicrophonePlugin;
        var isThere = microphone.MicrophoneStatus == MicrophoneStatus.Ready;
        var mayRecord = isThere && microphone.IsAuthorized;
        _microphone.Show(mayRecord ? "Ready" : isThere ? "Not allowed" : "There is none", mayRecord);
        var session = SessionData.Instance;
        _signIn.Show(session.UserName == "" ? "Nobody" : ShellTexts.With($"{Label.Plain(session.UserName)}"), session.UserName != "");
        var failed = NetworkHandler.LastFailedWebRequest;
        _lessons.Show(failed == null ? "Working" : failed.ResponseErrorCode == 0 ? "No answer"
            : ShellTexts.With($"Server error ({failed.ResponseErrorCode})"), failed == null);
    }

    void FillTable(IReadOnlyList<TechDetail> details)
    {
        _technicalDetailsLayout.DisableObjectsInPool();
        _volumeVisualizer.IsActive = false;
        for (var i = 0; i < details.Count; i++)
        {
            var row = _technicalDetailsLayout.GetObject();
            (row.LocalPosition, row.LocalScale) = (Vector3.Zero, Vector3.One);
            row.Get<TechDetailRow>()!.Show(details[i], _volumeVisualizer);
            row.Get<ScreenReaderElement>()!.ManualPositionOrder = i;
        }
    }
}
