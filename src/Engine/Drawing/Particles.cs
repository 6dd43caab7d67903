using System.Runtime.InteropServices;
using SkiaSharp;

namespace NV.Engine;

/// <summary>
/// Throws out many small pictures that fly, fall and fade. Values given as a vector vary by chance between its x and its y.
/// </summary>
public sealed class Particles : Visual
{
    struct Particle
    {
        public Vector2 Position, Speed;
        public float Age, Life, Size;
        public Color Color;
    }

    internal Picture? _picture;
    internal Color[] _startColors = [Color.White];
    internal Vector2 _life = new(1), _speed = new(1, 2), _size = new(0.2f), _directions = new(0, 360);
    internal float _rate = 10, _duration = 1, _radius, _gravity, _endSize = 1;
    internal int _burst;
    internal bool _repeats = true, _playsAtStart = true;

    readonly List<Particle> _particles = [];
    float _time, _owed;
    long _changes;

    public Picture? Picture { get => _picture.Live; set => _picture = value; }

    /// <summary>The colours of new particles: each takes one of them, and keeps it.</summary>
    public Color[] StartColors { get => _startColors; set => _startColors = value; }

    /// <summary>How many particles come in a second.</summary>
    public float Rate { get => _rate; set => _rate = value; }

    /// <summary>How many particles come at once, whenever it begins.</summary>
    public int Burst { get => _burst; set => _burst = value; }

    /// <summary>How many seconds it takes until it ends or begins again.</summary>
    public float Duration { get => _duration; set => _duration = value; }
    public bool Repeats { get => _repeats; set => _repeats = value; }
    public bool PlaysAtStart { get => _playsAtStart; set => _playsAtStart = value; }

    public Vector2 Life { get => _life; set => _life = value; }
    public Vector2 Speed { get => _speed; set => _speed = value; }
    public Vector2 Size { get => _size; set => _size = value; }

    /// <summary>The range of directions in which they fly: degrees, counter-clockwise from the right.</summary>
    public Vector2 Directions { get => _directions; set => _directions = value; }

    /// <summary>How large the disc is in which they begin.</summary>
    public float Radius { get => _radius; set => _radius = value; }

    /// <summary>How much faster they fall with each second.</summary>
    public float Gravity { get => _gravity; set => _gravity = value; }

    /// <summary>The part of its size that a particle has left at its end. Its opacity is 0 then.</summary>
    public float EndSize { get => _endSize; set => _endSize = value; }

    public bool IsPlaying { get; private set; }
    public bool IsPaused { get; private set; }

    /// <summary>How many particles there are now.</summary>
    public int Count => _particles.Count;

    public override Rect Extent
    {
        get
        {
            if (_particles.Count == 0 || Picture is null) return default;
            Vector2 min = new(float.MaxValue), max = new(float.MinValue);
            foreach (ref readonly var particle in CollectionsMarshal.AsSpan(_particles))
            {
                var reach = new Vector2(Reach(particle));
                (min, max) = (Vector2.Min(min, particle.Position - reach), Vector2.Max(max, particle.Position + reach));
            }
            return Rect.FromEdges(min.X, min.Y, max.X, max.Y);
        }
    }

    /// <summary>Begins, or goes on after a pause.</summary>
    public void Play()
    {
        if (!IsPlaying) Begin();
        (IsPlaying, IsPaused) = (true, false);
    }

    /// <summary>Lets all particles stand still.</summary>
    public void Pause() => IsPaused = true;

    /// <summary>Lets no new particles come; those that fly live on.</summary>
    public void Stop() => (IsPlaying, IsPaused) = (false, false);

    public void Clear()
    {
        _particles.Clear();
        _changes++;
    }

    public void Emit(int count)
    {
        for (; count > 0; count--)
        {
            var direction = Vary(_directions) * MathF.PI / 180;
            var (place, distance) = (Chance.Float(0, MathF.Tau), MathF.Sqrt(Chance.Float()) * _radius);
            _particles.Add(new()
            {
                Position = new(MathF.Cos(place) * distance, MathF.Sin(place) * distance),
                Speed = new Vector2(MathF.Cos(direction), MathF.Sin(direction)) * Vary(_speed),
                Life = Math.Max(0.01f, Vary(_life)), Size = Vary(_size),
                Color = _startColors.Length == 0 ? Color.White : _startColors[Chance.Int(0, _startColors.Length)],
            });
        }
    }

    protected internal override bool IsTinted => true;

    protected internal override void Describe(ref DrawItem item) => (item.Content, item.Version) = (_picture, _changes);

    protected internal override void Paint(SKCanvas canvas, in DrawItem item)
    {
        var picture = _picture!;
        var unit = canvas.TotalMatrix;
        canvas.Scale(1, -1); // pictures count from the top
        var image = picture.Texture.Reduced(_size.Y * new Vector2(unit.ScaleX, unit.SkewY).Length() / picture.Area.Width);
        var scale = (float)image.Width / picture.Texture.Width;
        var area = picture.ImageArea;
        area = new(area.Left * scale, area.Top * scale, area.Right * scale, area.Bottom * scale);
        var areas = new SKRect[_particles.Count];
        var places = new SKRotationScaleMatrix[_particles.Count];
        var colors = new SKColor[_particles.Count];
        for (var i = 0; i < _particles.Count; i++)
        {
            var particle = _particles[i];
            areas[i] = area;
            places[i] = SKRotationScaleMatrix.Create(2 * Reach(particle) / Math.Max(area.Width, area.Height), 0, particle.Position.X,
                -particle.Position.Y, area.Width / 2, area.Height / 2);
            colors[i] = particle.Color with { A = particle.Color.A * (1 - particle.Age / particle.Life) };
        }
        canvas.DrawAtlas(image, areas, places, colors, SKBlendMode.Modulate, new SKSamplingOptions(SKFilterMode.Linear), null);
    }

    protected override void SwitchedOn()
    {
        if (_playsAtStart) Play();
    }

    protected override void SwitchedOff()
    {
        Stop();
        Clear();
    }

    protected override void Update()
    {
        if (IsPaused || (!IsPlaying && _particles.Count == 0)) return;
        var seconds = Clock.Delta;
        Move(seconds);
        if (IsPlaying) Emit(seconds);
        _changes++;
    }

    void Begin()
    {
        (_time, _owed) = (0, 0);
        Emit(_burst);
    }

    void Emit(float seconds)
    {
        _owed += _rate * seconds;
        Emit((int)_owed);
        _owed -= (int)_owed;
        _time += seconds;
        if (_time < _duration) return;
        if (_repeats) Begin();
        else Stop();
    }

    void Move(float seconds)
    {
        var left = 0;
        foreach (ref var particle in CollectionsMarshal.AsSpan(_particles))
        {
            particle.Age += seconds;
            if (particle.Age >= particle.Life) continue;
            particle.Speed.Y -= _gravity * seconds;
            particle.Position += particle.Speed * seconds;
            _particles[left++] = particle;
        }
        _particles.RemoveRange(left, _particles.Count - left);
    }

    /// <summary>Half the size that a particle has now.</summary>
    float Reach(in Particle particle) => particle.Size / 2 * (1 + (_endSize - 1) * particle.Age / particle.Life);

    static float Vary(Vector2 range) => Chance.Float(range.X, range.Y);
}
