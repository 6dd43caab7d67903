using AssetBundles;
using NV.Actions.Input;
using NV.Input;

namespace NV.Activities.DecodableBooks;

/// <summary>Pictures on a page that say their word, over a picture that fills the page.</summary>
public partial class DecodableBookBase
{
    const float UnitsOnPage = 100, HalfPage = 300;

    void PlacePicture(DecodablePage page, Picture? picture)
    {
        var thing = HotspotPrefab!.Place(page.Object, name: page.Object.Name);
        (thing.LocalPosition, thing.LocalScale) = (new(400, 0, 0.1f), new(UnitsOnPage));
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
        var half = picture.Result.Size * UnitsOnPage / 2;
        var place = document.Location.Position;
        thing.LocalPosition = new(place.X + (int)half.X - 1, place.Y - (int)half.Y + HalfPage + 1, Math.Max(-0.5f * number, -5));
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
