using NV.Network.Cloud;

namespace NV.Common;

/// <summary>Opens the support page in the browser when the link "support" of the text beside it is clicked, or used by keys.</summary>
public class RichTextLinkHandler : Component, IPointerClick, IFocusable
{
    const string SupportLink = "support";

    /// <summary>The site's own support page if it is empty.</summary>
    public string supportURL = "";

    /// <summary>What is shown while keys would open the link.</summary>
    internal SceneObject? _focus;

    bool IFocusable.CanFocus => IsWorking && Get<Label>() is { } label && label.Layout.Links.Any(link => link.Id == SupportLink);

    public void PointerClick(PointerEvent e)
    {
        if (Get<Label>() is not { } label || label.LinkAt(e.Position, Object.GetAbove<Canvas>()?.Camera) is not (>= 0 and var link)) return;
        if (label.Layout.Links[link].Id != SupportLink) return;
        e.Use();
        Open();
    }

    void IFocusable.FocusChanged(bool isFocused) => _focus.Live?.IsActive = isFocused && Focus.IsShown;
    void IFocusable.Activate() => Open();

    void Open() => SystemBrowser.Open(supportURL != "" ? supportURL : CloudUrlProvider.Instance.GetSupportUri());
}
