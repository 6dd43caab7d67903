using NV.Input;

namespace NV.Managers;

/// <summary>What lies beside the play area. It stays clear, so that the picture goes on there, until somebody gives it a colour.</summary>
public partial class NavBarManager
{
    /// <summary>How many interface units the narrowest bar at the side has.</summary>
    const float NarrowestSideBar = 32;

    /// <summary>
    /// How much room the next button needs beside the play area, and how small it gets inside it if there is less: so it hides nothing that
    /// stands on the ground.
    /// </summary>
    const float RoomForNext = 66, SmallestNext = 0.8f;

    int _screenWidth, _screenHeight;
    float _scaleFactor;
    Color _frameColor = Color.Black;

    /// <summary>The colour of the frame. Black, as at the start, stands for none.</summary>
    public Color FrameColor { get => _frameColor; set => ChangeFrameColor(value); }

    public float CanvasScaleFactor => _canvas.ScaleFactor;
    public float NavBarHeight => _navBar.Size.Y;

    public void ChangeFrameColor(Color color)
    {
        _frameColor = color;
        foreach (var image in (Image[])[_navBarImage, _leftBarImage, _rightBarImage, _topBarImage, _centerButtonBackground])
            image.Color = color == Color.Black ? Color.Clear : color;
    }

    /// <summary>
    /// Makes a plain frame without buttons for a teacher who shows the activity. Nothing goes on and nothing can be touched, so that the
    /// arrow looks grey, whatever becomes of it meanwhile.
    /// </summary>
    void PresentationModeStart()
    {
        _centerButton.IsInteractable = false;
        ChangeFrameColor(_presentationThemeColor);
        HideNavBarInterface(false);
        _presentationModeUI.IsActive = true;
    }

    internal void PresentationModeEnd(object? sender, PointerEventArgs args)
    {
        ChangeFrameColor(Color.Black);
        ShowNavBarInterface(true);
        _presentationModeUI.IsActive = false;
        _centerButton.IsInteractable = true;
        _pauseScreenManager.PresentationModeCloseClicked(sender, args);
    }

    void FitFrame()
    {
        var scale = CanvasScaleFactor;
        if ((Screen.Width, Screen.Height, scale) == (_screenWidth, _screenHeight, _scaleFactor)) return;
        (_screenWidth, _screenHeight, _scaleFactor) = (Screen.Width, Screen.Height, scale);
        if (Camera.Main is not { } camera) return;
        var corner = camera.WorldToScreen(camera.Object.Position + new Vector3(-4 / 3f * camera.Size, camera.Size, 0)).X / scale;
        float wider = MathF.Log2(Screen.Width / _canvas.Reference.X), higher = MathF.Log2(Screen.Height / _canvas.Reference.Y);
        var side = wider >= 0 || wider > higher ? Math.Max(corner, NarrowestSideBar) : NarrowestSideBar;
        var next = float.Lerp(SmallestNext, 1, Math.Clamp(corner / RoomForNext, 0, 1));
        _centerButtonInlayParent.LocalScale = new(next, next, 1);
        _leftBar.SizeDelta = _rightBar.SizeDelta = new(side, 0);
        _leftBarImage.IsOn = _rightBarImage.IsOn = corner >= side; // a colour would hide what stands at the edge
        // The play area is in the middle, so that half of what is left lies above it.
        var above = higher >= 0 || higher > wider ? Math.Max(0, (Screen.Height - 0.75f * Screen.Width) / 2 / scale) : 0;
        _topBar.SizeDelta = new(0, above);
    }
}
