namespace NV.Recording;

/// <summary>A level meter: 0 is the quietest that it has heard so far, 1 the loudest.</summary>
public class SampleAggregator
{
    float _minAggregateValue, _maxAggregateValue = 0.2f;

    public float NormalizedVolume { get; private set; }

    public void Add(float value)
    {
        (_minAggregateValue, _maxAggregateValue) = (Math.Min(_minAggregateValue, value), Math.Max(_maxAggregateValue, value));
        NormalizedVolume = (value - _minAggregateValue) / (_maxAggregateValue - _minAggregateValue);
    }
}
