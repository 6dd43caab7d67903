namespace NVEAutomation;

/// <summary>Shows where the auto-player clicks, if that is wanted.</summary>
public partial class AutomationManager
{
    /// <summary>What marks a click; the scene keeps it switched off.</summary>
    internal Sprite? _marker;

    /// <summary>How many seconds a marker is seen.</summary>
    internal float _markerDuration = 1;

    readonly List<PointVisualization> _markers = [];

    /// <summary>A marker that shrinks and fades away.</summary>
    class PointVisualization(Sprite sprite, float duration)
    {
        readonly Vector3 _scale = sprite.Object.LocalScale;
        float _passed;

        /// <summary>Shrinks the marker. Answers whether it still has time.</summary>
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

    /// <summary>Marks a place in the world that is clicked.</summary>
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
