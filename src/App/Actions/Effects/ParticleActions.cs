namespace NV.FSMActions.Effects;

/// <summary>Something that an object's particles are told.</summary>
public abstract class ParticleAction : OneShotAction
{
    public Var<SceneObject?>? Particle;

    protected abstract void Act(Particles particles);

    protected sealed override void Act()
    {
        if (Particle?.Value?.Get<Particles>() is { } particles) Act(particles);
    }

    protected internal override string? ErrorCheck() => Particle == null ? "You must have a Particle System" : null;
}

public class PlayParticleEffect : ParticleAction
{
    protected override void Act(Particles particles) => particles.Play();
}

public class PauseParticleEffect : ParticleAction
{
    protected override void Act(Particles particles) => particles.Pause();
}

/// <summary>Lets no new particles come.</summary>
public class StopParticleEffect : ParticleAction
{
    /// <summary>Whether those that fly go, too.</summary>
    public Var<bool> Clear = false;

    protected override void Act(Particles particles)
    {
        particles.Stop();
        if (Clear.Value) particles.Clear();
    }
}

public class SetParticleSystemStartColor : OneShotAction
{
    public Var<SceneObject?>? ParticleSystemGO;
    public Var<Color> Color = NV.Engine.Color.White;

    protected override void Act() => SetColors(ParticleSystemGO?.Value, [Color.Value]);

    protected internal override string? ErrorCheck() => ParticleSystemGO == null ? "You must have a Particle System" : null;

    internal static void SetColors(SceneObject? target, Color[] colors)
    {
        if (target == null) Log.Warning("Game Object Is Null.");
        else target.Get<Particles>()?.StartColors = colors;
    }
}

/// <summary>Gives each new particle one of the colours, all equally often.</summary>
public class SetParticleSystemStartColorRandom : OneShotAction
{
    public Var<SceneObject?>? ParticleSystemGO;
    public Var<Color[]> Colors = Array.Empty<Color>();

    protected override void Act() => SetParticleSystemStartColor.SetColors(ParticleSystemGO?.Value, Colors.Value);
}
