using System.Numerics;

namespace Vantorix.Engine;

/// <summary>Plays a particle effect.</summary>
public sealed partial class ParticleSystem : Renderer
{
    ParticleData? data;
    bool waits;
    float[] owed = [];
    float age;
    Vector2 emittedAt;

    /// <summary>
    /// Frame in which Play was called before the component was enabled, as another component may do when both are activated together.
    /// </summary>
    int toldAt = -1;

    /// <summary>If Play was called without an effect, it starts as soon as one is set.</summary>
    public ParticleData? Data
    {
        get => data;
        set
        {
            if (data == value)
                return;
            data = value;
            count = 0;
            if (IsPlaying || waits)
                Begin();
        }
    }

    public bool PlayOnEnable { get; set; } = true;

    /// <summary>Factor for the emission rate. Bursts are not affected.</summary>
    public float Rate { get; set; } = 1;
    public int MaxParticles { get; set; } = 200;

    /// <summary>Factor for the size of the whole effect, on top of the object's scale.</summary>
    public float Size { get; set; } = 1;

    /// <summary>Factor for the lifetime of the particles.</summary>
    public float Life { get; set; } = 1;

    /// <summary>Colour of the object that breaks, for emitters that use it. Particles already emitted keep theirs.</summary>
    public Color Own { get; set; } = Color.White;

    /// <summary>Whether the effect keeps playing while the game is paused.</summary>
    public bool IsUnscaled { get; set; }

    public Color StartColor
    {
        get => Color;
        set => Color = value;
    }

    /// <summary>Whether the effect is still emitting particles.</summary>
    public bool IsPlaying { get; private set; }

    public bool IsAliveAny => IsPlaying || count > 0;

    public int Count => count;

    public override Bounds Bounds => Bounds.Around(Transform.Position, new Vector2(14));

    protected internal override void OnEnable()
    {
        base.OnEnable();
        count = 0;
        IsPlaying = waits = false;
        if (PlayOnEnable || toldAt == Time.Frame)
            Begin();
        toldAt = -1;
    }

    public void Play(bool children = true)
    {
        Begin();
        if (children)
            Below(static p => p.Begin());
    }

    public void Stop(bool clear = false, bool children = true)
    {
        IsPlaying = waits = false;
        toldAt = -1;
        if (clear)
            count = 0;
        if (children)
            Below(clear ? static p => p.Stop(true, false) : static p => p.Stop(false, false));
    }

    public void Clear() => count = 0;

    void Below(Action<ParticleSystem> action)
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
            toldAt = Time.Frame;
        IsPlaying = Data != null;
        waits = Data == null;
        if (Data == null)
            return;
        age = 0;
        emittedAt = Transform.Position;
        if (owed.Length != Data.Emitters.Count)
            owed = new float[Data.Emitters.Count];
        Array.Clear(owed);
        Burst(-1, 0);
    }

    protected internal override void LateUpdate()
    {
        if (Data == null || (count == 0 && !IsPlaying))
            return;
        float step = IsUnscaled ? Time.UnscaledDelta : Time.Delta;
        Move(step);
        if (!IsPlaying)
            return;
        Emit(step);
        age += step;
        if (age < Data.Seconds)
            return;
        IsPlaying = Data.Loops;
        age -= Data.Seconds;
        if (IsPlaying)
            Burst(-1, age);
    }

    /// <summary>Emits the bursts that are due between two ages of the effect.</summary>
    void Burst(float after, float upTo)
    {
        for (int i = 0; i < owed.Length; i++)
        {
            if (Data!.Emitters[i].Delay > after && Data.Emitters[i].Delay <= upTo)
                owed[i] += Data.Emitters[i].Burst;
        }
    }

    void Emit(float step)
    {
        Vector2 here = Transform.Position, before = Vector2.DistanceSquared(here, emittedAt) < 1 ? emittedAt : here;
        emittedAt = here;
        Burst(age, age + step);
        for (int i = 0; i < owed.Length; i++)
        {
            EmitterData emitter = Data!.Emitters[i];
            if (age >= emitter.Delay)
                owed[i] += (emitter.Rate * step + emitter.PerUnit * Vector2.Distance(before, here)) * Rate;
            for (; owed[i] >= 1; owed[i]--)
                Bear(emitter, i, before);
        }
    }
}
