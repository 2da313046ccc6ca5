using System.Numerics;

namespace Vantorix.Engine;

/// <summary>Plays a particle effect.</summary>
public sealed partial class ParticleSystem : Renderer
{
    ParticleEffect? data;
    bool waitsForData;
    float[] dueParticles = [];
    float age;
    Vector2 lastEmitPosition;

    /// <summary>
    /// Frame in which Play was called before the component was enabled, as another component may do when both are
    /// activated together.
    /// </summary>
    int playFrame = -1;

    /// <summary>If Play was called without an effect, it starts as soon as one is set.</summary>
    public ParticleEffect? Data
    {
        get => data;
        set
        {
            if (data == value)
                return;
            data = value;
            count = 0;
            if (IsEmitting || waitsForData)
                Begin();
        }
    }

    public bool PlayOnEnable { get; set; } = true;

    /// <summary>Factor for the emission rate. Bursts are not affected.</summary>
    public float EmissionFactor { get; set; } = 1;
    public int MaxParticles { get; set; } = 200;

    /// <summary>Factor for the size of the whole effect, on top of the object's scale.</summary>
    public float SizeFactor { get; set; } = 1;

    /// <summary>Factor for the lifetime of the particles.</summary>
    public float LifetimeFactor { get; set; } = 1;

    /// <summary>
    /// Colour of the object that breaks, for emitters that use it. Particles already emitted keep theirs.
    /// </summary>
    public Color DebrisColor { get; set; } = Color.White;

    /// <summary>Whether the effect keeps playing while the game is paused.</summary>
    public bool CanRunWhilePaused { get; set; }

    public Color StartColor
    {
        get => Color;
        set => Color = value;
    }

    /// <summary>Whether the effect is still emitting particles.</summary>
    public bool IsEmitting { get; private set; }

    public bool IsEmittingOrVisible => IsEmitting || count > 0;

    public int Count => count;

    public override Bounds Bounds => Bounds.Around(Transform.Position, new Vector2(14));

    protected internal override void OnEnable()
    {
        base.OnEnable();
        count = 0;
        IsEmitting = waitsForData = false;
        if (PlayOnEnable || playFrame == Time.Frame)
            Begin();
        playFrame = -1;
    }

    public void Play(bool children = true)
    {
        Begin();
        if (children)
            ForEachBelow(static p => p.Begin());
    }

    public void Stop(bool clear = false, bool children = true)
    {
        IsEmitting = waitsForData = false;
        playFrame = -1;
        if (clear)
            count = 0;
        if (children)
            ForEachBelow(clear ? static p => p.Stop(true, false) : static p => p.Stop(false, false));
    }

    public void Clear() => count = 0;

    void ForEachBelow(Action<ParticleSystem> action)
    {
        if (Transform.ChildCount == 0)
            return;
        foreach (ParticleSystem system in GetAllInChildren<ParticleSystem>())
        {
            if (system != this)
                action(system);
        }
    }

    void Begin()
    {
        if (!IsActiveAndEnabled)
            playFrame = Time.Frame;
        IsEmitting = Data != null;
        waitsForData = Data == null;
        if (Data == null)
            return;
        age = 0;
        lastEmitPosition = Transform.Position;
        if (dueParticles.Length != Data.Emitters.Count)
            dueParticles = new float[Data.Emitters.Count];
        Array.Clear(dueParticles);
        QueueBursts(-1, 0);
    }

    protected internal override void LateUpdate()
    {
        if (Data == null || (count == 0 && !IsEmitting))
            return;
        float step = CanRunWhilePaused ? Time.DeltaIncludingPauses : Time.Delta;
        Move(step);
        if (!IsEmitting)
            return;
        Emit(step);
        age += step;
        if (age < Data.Seconds)
            return;
        IsEmitting = Data.Loops;
        age -= Data.Seconds;
        if (IsEmitting)
            QueueBursts(-1, age);
    }

    /// <summary>Emits the bursts that are due between two ages of the effect.</summary>
    void QueueBursts(float after, float upTo)
    {
        for (int i = 0; i < dueParticles.Length; i++)
        {
            if (Data!.Emitters[i].Delay > after && Data.Emitters[i].Delay <= upTo)
                dueParticles[i] += Data.Emitters[i].Burst;
        }
    }

    void Emit(float step)
    {
        Vector2 position = Transform.Position;
        Vector2 previousPosition =
            Vector2.DistanceSquared(position, lastEmitPosition) < 1 ? lastEmitPosition : position;
        lastEmitPosition = position;
        QueueBursts(age, age + step);
        for (int i = 0; i < dueParticles.Length; i++)
        {
            EmitterData emitter = Data!.Emitters[i];
            if (age >= emitter.Delay)
                dueParticles[i] +=
                    (
                        emitter.ParticlesPerSecond * step
                        + emitter.ParticlesPerUnit * Vector2.Distance(previousPosition, position)
                    ) * EmissionFactor;
            for (; dueParticles[i] >= 1; dueParticles[i]--)
                AddParticle(emitter, i, previousPosition);
        }
    }
}
