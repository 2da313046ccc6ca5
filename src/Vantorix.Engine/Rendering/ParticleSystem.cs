using System.Numerics;

namespace Vantorix.Engine;

/// <summary>Plays an effect: many small pictures that live on their own.</summary>
public sealed class ParticleSystem : Renderer
{
    struct Particle
    {
        public Vector2 At, Velocity;
        public float Age, Life, Size, Angle, Spin;
        public int Emitter;
    }

    // Looks need no repeatable chance, and must not use up the game's.
    static readonly Random Chance = new(7);

    Particle[] particles = new Particle[16];
    float[] owed = [];
    int count;
    float age;

    public ParticleData? Data { get; set; }
    public bool PlayOnEnable { get; set; } = true;

    /// <summary>Multiplies how many are born.</summary>
    public float Rate { get; set; } = 1;
    public int MaxParticles { get; set; } = 200;
    public float Size { get; set; } = 1;

    public Color StartColor
    {
        get => Color;
        set => Color = value;
    }

    /// <summary>Still gives birth.</summary>
    public bool IsPlaying { get; private set; }

    public bool IsAliveAny => IsPlaying || count > 0;

    public override Bounds Bounds => Bounds.Around(Transform.Position, new Vector2(14));

    protected internal override void OnEnable()
    {
        base.OnEnable();
        count = 0;
        if (PlayOnEnable)
            Begin();
    }

    public void Play(bool children = true)
    {
        Begin();
        if (children)
            Below(static p => p.Begin());
    }

    public void Stop(bool clear = false, bool children = true)
    {
        IsPlaying = false;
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
        if (Data == null)
            return;
        IsPlaying = true;
        age = 0;
        if (owed.Length != Data.Emitters.Count)
            owed = new float[Data.Emitters.Count];
        for (int i = 0; i < owed.Length; i++)
            owed[i] = Data.Emitters[i].Burst;
    }

    protected internal override void LateUpdate()
    {
        if (Data == null || (count == 0 && !IsPlaying))
            return;
        float step = Time.Delta;
        Move(step);
        if (!IsPlaying)
            return;
        Emit(step);
        age += step;
        if (age < Data.Seconds)
            return;
        if (Data.Loops)
            age -= Data.Seconds;
        else
            IsPlaying = false;
    }

    void Emit(float step)
    {
        for (int i = 0; i < owed.Length; i++)
        {
            EmitterData emitter = Data!.Emitters[i];
            if (age < emitter.Delay && !Data.Loops)
                continue;
            owed[i] += emitter.Rate * Rate * step;
            for (; owed[i] >= 1; owed[i]--)
                Bear(emitter, i);
        }
    }

    void Bear(EmitterData emitter, int index)
    {
        if (count >= MaxParticles)
            return;
        if (count == particles.Length)
            Array.Resize(ref particles, count * 2);
        float angle = (emitter.Local ? 0 : Transform.Rotation) + 90 + emitter.Angle.Pick(Chance);
        Vector2 direction = Angles.Direction(angle);
        Vector2 from = direction * emitter.Radius * Chance.NextSingle()
            + emitter.Box * new Vector2(Chance.NextSingle() - 0.5f, Chance.NextSingle() - 0.5f);
        particles[count++] = new Particle
        {
            At = emitter.Local ? from : Transform.Position + from * Size,
            Velocity = direction * emitter.Speed.Pick(Chance) * Size,
            Life = Math.Max(0.01f, emitter.Life.Pick(Chance)),
            Size = emitter.Size.Pick(Chance) * Size,
            Angle = emitter.Turn.Pick(Chance),
            Spin = emitter.Spin.Pick(Chance),
            Emitter = index,
        };
    }

    void Move(float step)
    {
        for (int i = count - 1; i >= 0; i--)
        {
            ref Particle particle = ref particles[i];
            particle.Age += step;
            if (particle.Age >= particle.Life)
            {
                particle = particles[--count];
                continue;
            }
            EmitterData emitter = Data!.Emitters[particle.Emitter];
            particle.Velocity *= Math.Max(0, 1 - emitter.Drag * step);
            particle.Velocity.Y -= emitter.Gravity * step;
            particle.At += particle.Velocity * step;
            particle.Angle += particle.Spin * step;
        }
    }

    protected override void Emit(DrawList list, Matrix3x2 view)
    {
        for (int i = 0; i < count; i++)
        {
            ref readonly Particle particle = ref particles[i];
            EmitterData emitter = Data!.Emitters[particle.Emitter];
            float t = particle.Age / particle.Life;
            Region region = Graphics.RegionOf(emitter.Sprite ?? Sprite.White, Math.Min(1, particle.Size / (emitter.Sprite ?? Sprite.White).Size.Y));
            ref Quad quad = ref list.Add(Key + (ulong)emitter.Order, region.Page);
            Vector2 at = emitter.Local ? Transform.ToWorld(particle.At) : particle.At;
            Vector2 shape = (emitter.Sprite ?? Sprite.White).Size;
            float half = particle.Size * (1 - emitter.Shrink * t) / 2;
            float speed = particle.Velocity.Length();
            bool drawnOut = emitter.Stretch > 0 && speed > 0.01f;
            Vector2 up = drawnOut ? particle.Velocity / speed : Angles.Direction(particle.Angle + 90);
            quad.Center = Vector2.Transform(at, view);
            quad.AxisY = up * half * (drawnOut ? 1 + emitter.Stretch * speed : 1);
            quad.AxisX = new Vector2(up.Y, -up.X) * half * (shape.X / shape.Y);
            quad.Texture = region.Texture;
            quad.Tint = (Color * Shade(emitter.Colors, t)).Packed;
            quad.Flags = emitter.Additive ? 1u : 0;
        }
    }

    static Color Shade(Color[] colors, float t)
    {
        float at = t * (colors.Length - 1);
        int index = Math.Min((int)at, Math.Max(0, colors.Length - 2));
        return colors.Length == 1 ? colors[0] : Color.Lerp(colors[index], colors[index + 1], at - index);
    }
}
