using AssetBundles;
using NV.Cloud;
using NVEAutomation;

namespace NV.Activities;

/// <summary>The child writes an answer, then ticks a checklist, and then can send the answer.</summary>
public class WritingDesk : Component, IAutomatable
{
    /// <summary>The least number of letters that counts as an answer.</summary>
    internal int _shortest = 1;

    /// <summary>
    /// After this many seconds without a key, a child who has written too little is told so, and one who has written an answer is told
    /// about the checklist, and once more if it has ticked a part of it. Until then it may think about the next sentence.
    /// </summary>
    const float Pause = 15;

    internal List<Toggle> _checklist = [];

    /// <summary>Says that the answer is too short, and that the checklist has to be ticked.</summary>
    internal AudioClip? _aboutLength, _aboutTicking;
    internal TextField _response = null!;

    /// <summary>
    /// Place and size of the response while the drawn keyboard is open: it lies above the keyboard then, beside the question.
    /// </summary>
    internal Vector3 _typedAt;
    internal Vector2 _typedSize;

    /// <summary>Whether time may run out before there is an answer.</summary>
    internal bool _hasEnd;

    bool _isAside, _isOpen;

    /// <summary>Whether there was an answer when the child was told how to go on; null if it has yet to be told.</summary>
    bool? _told;
    string _asked = "";
    Vector3 _home;
    Vector2 _size;
    float _still;

    public string Response => _response.Text.Trim();

    /// <summary>The coin of the step: golden with an answer, else as after the most misses.</summary>
    public int Misses => IsAnswer ? 0 : 2;

    public bool IsAnswer => Response.Length >= _shortest;
    bool IsTicked => _checklist.TrueForAll(toggle => toggle.IsChecked);

    /// <summary>The student writes from now on. The teacher gets what is written, also if the student leaves before it is done.</summary>
    /// <param name="asked">What it is an answer to.</param>
    public void Open(string asked)
    {
        (_asked, _isOpen) = (asked, true);
        Look();
        TakeKeys();
        AutomationManager.Instance.Live?.Track(this, runLate: false);
    }

    /// <summary>Hands in what is written, and lets it stay as it is.</summary>
    public void Close()
    {
        HandIn();
        _response.IsInteractable = false;
        foreach (var toggle in _checklist) toggle.IsInteractable = false;
    }

    public void HandIn()
    {
        if (_isOpen) WrittenWork.HandIn(Response, SmartText.StripTags(_asked));
        _isOpen = false;
        Focus.Leave(_response.Object); // who goes on typing doesn't change it, nor write behind the next text
    }

    /// <summary>Takes a new sheet.</summary>
    public void Clear()
    {
        _response.Text = "";
        foreach (var toggle in _checklist) toggle.IsInteractable = toggle.IsChecked = false;
    }

    public void Automate(bool useCorrect)
    {
        var writes = useCorrect || !_hasEnd;
        _response.Text = writes ? "I read it twice, and this is what I think." : "?";
        foreach (var toggle in _checklist) toggle.IsChecked = writes;
    }

    public IEnumerable<HandMove> Moves(bool useCorrect)
    {
        yield return new(_response.Object, Text: "I read it twice, and this is what I think.");
        foreach (var toggle in _checklist)
            if (!toggle.IsChecked) yield return new(toggle.Object);
    }

    protected override void Update()
    {
        if (_isOpen && Response != "" && !(IsAnswer && IsTicked) && _told != IsAnswer && (_still += Clock.Delta) > Pause
            && !AudioManager.IsListenedTo)
        {
            _told = IsAnswer;
            Start(IsAnswer ? TellChecklist() : SpokenText.Read((_aboutLength, null)));
        }
        var isTyping = NavBarManager.Instance.Live?.KeyboardManager.KeyboardOpen == true;
        if (isTyping == _isAside) return;
        _isAside = isTyping;
        var paper = _response.Object;
        if (isTyping)
        {
            (_home, _size) = (paper.LocalPosition, paper.Rectangle!.Size);
            paper.Position = _typedAt;
        }
        else paper.LocalPosition = _home;
        paper.Rectangle!.Size = isTyping ? _typedSize : _size;
        _response.ShowText(); // scrolled for its new height
    }

    /// <summary>Says that the list is to be ticked, and reads it aloud.</summary>
    IEnumerator<Wait> TellChecklist()
    {
        var items = AssetBundleManager.Instance!.LoadAssetsAsync<AudioClip>(
            _checklist.Select(toggle => toggle.Object.GetBelow<Label>()!.Text), supressFileNotFound: true);
        while (!items.IsComplete()) yield return Wait.Frame;
        AudioManager.Instance.Live?.PlayLanguageAudio([], [_aboutTicking, .. items.Result], AudioChannel.SingleSound, false, null);
    }

    /// <summary>Begins to wait for the student to leave: a book may lie over the desk then.</summary>
    protected override void Created() => GlobalEventManager.Instance.Live?.OnLeave += OnLeave;

    protected override void Destroyed() => GlobalEventManager.Instance.Live?.OnLeave -= OnLeave;

    protected override void SwitchedOn()
    {
        _response.Changed += OnWritten;
        foreach (var toggle in _checklist) toggle.Changed += OnTicked;
        if (_isOpen) TakeKeys(); // a book lay over it
    }

    protected override void SwitchedOff()
    {
        _response.Changed -= OnWritten;
        foreach (var toggle in _checklist) toggle.Changed -= OnTicked;
    }

    void TakeKeys()
    {
        if (Focus.Container is not { } cover || _response.Object.IsBelow(cover)) Focus.Set(_response.Object, isShown: false);
    }

    void OnLeave(object? sender, EventArgs e) => HandIn();

    void OnWritten(object? sender, string text) => Look();

    void OnTicked(object? sender, bool isChecked)
    {
        TimerManager.Instance.Live?.RestartTimeoutTimer(false); // ticking shows that the child is still there
        _told = null;
        Look();
    }

    void Look()
    {
        _still = 0;
        if (IsAnswer)
            foreach (var toggle in _checklist) toggle.IsInteractable = true;
        if (NavBarManager.Instance.Live?.NavbarNextButton is not { } next) return;
        next.Enabled = IsAnswer && IsTicked;
        if (next.Enabled) next.Offer();
    }
}
