using System.Numerics;

namespace Vantorix.Engine;

/// <summary>Plays an effect: many small pictures that live on their own.</summary>
public sealed partial class ParticleSystem : Renderer
{
    ParticleData? data;
    bool waits;
    float[] owed = [];
    float age;
    Vector2 emittedAt;

    /// <summary>The frame in which it was told to play before it was switched on: whoever wakes with it may be first.</summary>
    int toldAt = -1;

    /// <summary>What was started without any begins as soon as there is one.</summary>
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

    /// <summary>Multiplies how many are born.</summary>
    public float Rate { get; set; } = 1;
    public int MaxParticles { get; set; } = 200;

    /// <summary>Multiplies how large all of it is, beside the scale of its object.</summary>
    public float Size { get; set; } = 1;

    /// <summary>Multiplies how long its particles live.</summary>
    public float Life { get; set; } = 1;

    /// <summary>The colour of what breaks, for the emitters that take it on. Those that fly already keep theirs.</summary>
    public Color Own { get; set; } = Color.White;

    /// <summary>Plays on while the game is paused.</summary>
    public bool IsUnscaled { get; set; }

    public Color StartColor
    {
        get => Color;
        set => Color = value;
    }

    /// <summary>Still gives birth.</summary>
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

    /// <summary>Those whose moment lies between two ages.</summary>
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
