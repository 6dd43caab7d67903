namespace NVEAutomation;

/// <summary>Shows where it clicks, if that is wanted.</summary>
public partial class AutomationManager
{
    /// <summary>What marks a click; the scene keeps it switched off.</summary>
    internal Sprite? _marker;

    /// <summary>Seconds.</summary>
    internal float _markerDuration = 1;

    readonly List<PointVisualization> _markers = [];

    /// <summary>A marker that shrinks and fades away.</summary>
    class PointVisualization(Sprite sprite, float duration)
    {
        readonly Vector3 _scale = sprite.Object.LocalScale;
        float _passed;

        /// <summary>False when its time is over.</summary>
        public bool Update()
        {
            if (sprite.IsDestroyed) return false;
            var left = 1 - _passed / duration;
            sprite.Object.LocalScale = _scale * left;
            sprite.Color = sprite.Color with { A = left };
            _passed += Clock.Delta;
            if (_passed < duration) return true;
            Remove();
            return false;
        }

        public void Remove() => sprite.Live?.Object.Destroy();
    }

    /// <summary>Marks a place in the world.</summary>
    public void CreateNewPointVisualization(Vector2 position)
    {
        if (!Options.VisualizeClicks || _marker.Live is not { } marker) return;
        var copy = marker.Object.Copy(Object, new Vector3(position, 1));
        copy.IsActive = true;
        _markers.Add(new(copy.Get<Sprite>()!, _markerDuration));
    }

    void UpdateMarkers() => _markers.RemoveAll(static marker => !marker.Update());

    void RemoveMarkers()
    {
        foreach (var marker in _markers) marker.Remove();
        _markers.Clear();
    }
}
