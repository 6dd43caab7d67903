using AssetBundles;
using NV.Actions.Input;
using NV.Common.Yieldables;
using NV.Input;

namespace NV.Activities.DecodableBooks;

/// <summary>Pictures on a page that say their word, over a picture that fills the page.</summary>
public partial class DecodableBookBase
{
    const float UnitsOnPage = 100, HalfPage = 300;

    void PlacePicture(DecodablePage page, Picture? picture)
    {
        var thing = HotspotPrefab!.Place(page.Object, new(400, 0, 0.1f), page.Object.Name);
        thing.LocalScale = new(UnitsOnPage);
        thing.Get<Sprite>()!.Picture = picture;
    }

    IEnumerator<Wait> PlaceHotSpot(DecodablePage page, HotSpotsPOCO document, int number)
    {
        var thing = HotspotPrefab!.Place(page.Object, name: document.GraphicName);
        thing.IsActive = false;
        page.HotSpots.Add(thing);
        thing.LocalScale = new(UnitsOnPage);
        var picture = AssetBundleManager.Instance!.LoadAssetAsync<Picture>(document.GraphicName);
        var clip = AssetBundleManager.Instance!.LoadAssetAsync<AudioClip>(document.AudioName);
        while (!picture.IsComplete() || !clip.IsComplete()) yield return Wait.Frame;
        if (picture.Result == null)
        {
            page.HotSpots.Remove(thing);
            thing.Destroy();
            yield break;
        }

        thing.Get<Sprite>()!.Picture = picture.Result;
        var (halfWidth, halfHeight) = ((int)picture.Result.Area.Width / 2, (int)picture.Result.Area.Height / 2);
        var place = document.Location.Position;
        thing.LocalPosition = new(place.X + halfWidth - 1, place.Y - halfHeight + HalfPage + 1, Math.Max(-0.5f * number, -5));
        thing.Add(new PolygonCollider());
        thing.Add(new Clickable());
        thing.Add(new PlayAudioOnClick
        {
            AudioClip = clip.Result, _mode = InteractionStates.PointerClick, _channel = AudioChannel.SingleSound,
            OnStart = () =>
            {
                AudioManager.Instance!.StopAll();
                HighlightWord(document.AudioName);
            },
            OnEnd = UnHighlightPage,
        });
        var look = new NVButton { _multiplyScale = false };
        look.SetAllScale(new(UnitsOnPage));
        thing.Add(look);
        look.SetAllSprites(picture.Result);
        thing.IsActive = page == CurrentPage;
    }
}
