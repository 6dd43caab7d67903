using NV.Network.Cloud;

namespace NV.Common;

/// <summary>Opens the support page in the browser when the link "support" of the text beside it is clicked.</summary>
public class RichTextLinkHandler : Component, IPointerClick
{
    /// <summary>The site's own support page if it is empty.</summary>
    public string supportURL = "";

    public void PointerClick(PointerEvent e)
    {
        if (Get<Label>() is not { } label || label.LinkAt(e.Position, Object.GetAbove<Canvas>()?.Camera) is not (>= 0 and var link)) return;
        if (label.Layout.Links[link].Id != "support") return;
        e.Use();
        SystemBrowser.Open(supportURL != "" ? supportURL : CloudUrlProvider.Instance.GetSupportUri());
    }
}
