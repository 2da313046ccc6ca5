using System.Numerics;

namespace Vantorix.Engine;

/// <summary>
/// Plays a particle effect at its object. Particles already emitted live on when the effect is stopped.
/// </summary>
public sealed partial class ParticleSystem : Renderer
{
    /// <summary>
    /// Size that counts as visible, whatever the effect. Particles can fly far, so it is larger than the view.
    /// </summary>
    const float BoundsSize = 14;

    static readonly List<ParticleSystem> NoSystems = [];

    ParticleEffect? playedEffect;

    /// <summary>Whether Play has been called without an effect.</summary>
    bool waitsForEffect;

    /// <summary>
    /// For each emitter, the number of particles that it still has to emit. The fraction is kept for the next frame.
    /// </summary>
    float[] dueParticles = [];

    /// <summary>Seconds since the effect, or its current loop, has begun.</summary>
    float age;
    Vector2 lastEmitPosition;

    /// <summary>
    /// Frame in which Play was last called while the component was disabled, or -1. If the component is enabled in the
    /// same frame, the effect begins: another component may call Play while both are being activated.
    /// </summary>
    int playFrame = -1;

    /// <summary>If Play was called without an effect, it starts as soon as one is set.</summary>
    public ParticleEffect? PlayedEffect
    {
        get => playedEffect;
        set
        {
            if (playedEffect == value)
                return;
            playedEffect = value;
            particleCount = 0;
            if (IsEmitting || waitsForEffect)
                Begin();
        }
    }

    public bool PlayOnEnable { get; set; } = true;

    /// <summary>Factor for the emission rate. Bursts are not affected.</summary>
    public float EmissionFactor { get; set; } = 1;

    public int MaxParticles { get; set; } = 200;

    /// <summary>Factor for the size of the whole effect, on top of the object's scale.</summary>
    public float SizeFactor { get; set; } = 1;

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

    public bool IsEmittingOrVisible => IsEmitting || particleCount > 0;

    public int ParticleCount => particleCount;

    public override Bounds Bounds => Bounds.Around(Transform.Position, new Vector2(BoundsSize));

    protected internal override void OnEnable()
    {
        base.OnEnable();
        particleCount = 0;
        IsEmitting = waitsForEffect = false;
        if (PlayOnEnable || playFrame == Time.Frame)
            Begin();
        playFrame = -1;
    }

    /// <param name="children">Whether the effects of the objects below this one are played too.</param>
    public void Play(bool children = true)
    {
        Begin();
        if (!children)
            return;
        foreach (ParticleSystem system in FindChildSystems())
            system.Begin();
    }

    /// <summary>Emits no more particles.</summary>
    /// <param name="clear">Whether the particles already emitted disappear at once.</param>
    /// <param name="children">Whether the effects of the objects below this one are stopped too.</param>
    public void Stop(bool clear = false, bool children = true)
    {
        IsEmitting = waitsForEffect = false;
        playFrame = -1;
        if (clear)
            particleCount = 0;
        if (!children)
            return;
        foreach (ParticleSystem system in FindChildSystems())
            system.Stop(clear, children: false);
    }

    public void Clear() => particleCount = 0;

    List<ParticleSystem> FindChildSystems()
    {
        if (Transform.ChildCount == 0)
            return NoSystems;
        List<ParticleSystem> systems = GetAllInChildren<ParticleSystem>();
        systems.Remove(this);
        return systems;
    }

    void Begin()
    {
        if (!IsActiveAndEnabled)
            playFrame = Time.Frame;
        IsEmitting = PlayedEffect != null;
        waitsForEffect = PlayedEffect == null;
        if (PlayedEffect == null)
            return;
        age = 0;
        lastEmitPosition = Transform.Position;
        if (dueParticles.Length != PlayedEffect.Emitters.Count)
            dueParticles = new float[PlayedEffect.Emitters.Count];
        Array.Clear(dueParticles);
        QueueFirstBursts();
    }

    protected internal override void LateUpdate()
    {
        if (PlayedEffect == null || (particleCount == 0 && !IsEmitting))
            return;
        float seconds = FrameSeconds;
        Move(seconds);
        if (!IsEmitting)
            return;
        Emit(seconds);
        age += seconds;
        if (age >= PlayedEffect.Seconds)
            EndLoop(PlayedEffect);
    }

    /// <summary>Begins the next loop of the effect. One that does not loop emits no more particles.</summary>
    void EndLoop(ParticleEffect effect)
    {
        IsEmitting = effect.Loops;
        age -= effect.Seconds;
        if (IsEmitting)
            QueueFirstBursts();
    }

    /// <summary>Queues all bursts up to the present age of the effect, also those without a delay.</summary>
    void QueueFirstBursts() => QueueBursts(-1, age);

    /// <summary>Queues the bursts whose delay lies between two ages of the effect.</summary>
    void QueueBursts(float after, float upTo)
    {
        for (int i = 0; i < dueParticles.Length; i++)
        {
            ParticleEmitter emitter = PlayedEffect!.Emitters[i];
            if (emitter.Delay > after && emitter.Delay <= upTo)
                dueParticles[i] += emitter.BurstCount;
        }
    }

    void Emit(float seconds)
    {
        Vector2 position = Transform.Position;
        // If the object has jumped to another place, there are no particles in between.
        bool movedSteadily = Vector2.DistanceSquared(position, lastEmitPosition) < 1;
        Vector2 previousPosition = movedSteadily ? lastEmitPosition : position;
        lastEmitPosition = position;
        float distance = Vector2.Distance(previousPosition, position);
        QueueBursts(age, age + seconds);
        for (int i = 0; i < dueParticles.Length; i++)
        {
            ParticleEmitter emitter = PlayedEffect!.Emitters[i];
            if (age >= emitter.Delay)
            {
                float emitted = emitter.ParticlesPerSecond * seconds + emitter.ParticlesPerUnit * distance;
                dueParticles[i] += emitted * EmissionFactor;
            }
            for (; dueParticles[i] >= 1; dueParticles[i]--)
                AddParticle(emitter, i, previousPosition);
        }
    }
}
