using System.Numerics;

namespace Vantorix.Engine;

public sealed partial class ParticleSystem
{
    struct Particle
    {
        /// <summary>In the object's coordinates if the particle is attached to it, otherwise in the world.</summary>
        public Vector2 Position;
        public Vector2 Velocity;
        public float Age;
        public float LifeSeconds;
        public float Size;
        public float Angle;
        public float Spin;

        /// <summary>Index of its emitter in the effect.</summary>
        public int Emitter;

        /// <summary>The debris colour at its birth, or white if its emitter does not use it.</summary>
        public Color DebrisTint;
    }

    /// <summary>Only the first <see cref="particleCount"/> particles are live.</summary>
    Particle[] particles = new Particle[16];
    int particleCount;

    float FrameSeconds => CanRunWhilePaused ? Time.UnscaledDelta : Time.Delta;

    float EffectScale
    {
        get
        {
            Vector2 scale = Transform.WorldScale;
            return SizeFactor * MathF.Max(MathF.Abs(scale.X), MathF.Abs(scale.Y));
        }
    }

    /// <summary>
    /// Emits a particle, unless there are too many. One that is not attached to the object starts anywhere on the
    /// object's way since the last frame, because a fast object would otherwise leave clusters.
    /// </summary>
    void AddParticle(ParticleEmitter emitter, int emitterIndex, Vector2 previousPosition)
    {
        if (particleCount >= MaxParticles)
            return;
        if (particleCount == particles.Length)
            Array.Resize(ref particles, particleCount * 2);
        float upAngle = (emitter.IsAttachedToObject ? 0 : Transform.Rotation) + 90;
        Vector2 direction = Angles.ToDirection(upAngle + emitter.DirectionAngle.Pick(EffectRandom.Source));
        Vector2 offset =
            direction * emitter.StartRadius * EffectRandom.Fraction
            + emitter.StartArea * new Vector2(EffectRandom.Fraction - 0.5f, EffectRandom.Fraction - 0.5f);
        float scale = emitter.IsAttachedToObject ? SizeFactor : EffectScale;
        Vector2 start = emitter.IsAttachedToObject
            ? Vector2.Zero
            : Vector2.Lerp(previousPosition, Transform.Position, EffectRandom.Fraction);
        particles[particleCount++] = new Particle
        {
            Position = start + offset * scale,
            Velocity = direction * emitter.Speed.Pick(EffectRandom.Source) * scale,
            LifeSeconds = Math.Max(0.01f, emitter.LifeSeconds.Pick(EffectRandom.Source) * LifetimeFactor),
            Size = emitter.Size.Pick(EffectRandom.Source) * scale,
            Angle = emitter.StartAngle.Pick(EffectRandom.Source),
            Spin = emitter.Spin.Pick(EffectRandom.Source),
            Emitter = emitterIndex,
            DebrisTint = emitter.UsesDebrisColor ? DebrisColor : Color.White,
        };
    }

    void Move(float seconds)
    {
        for (int i = particleCount - 1; i >= 0; i--)
        {
            ref Particle particle = ref particles[i];
            particle.Age += seconds;
            if (particle.Age >= particle.LifeSeconds)
            {
                // The last particle takes its place.
                particle = particles[--particleCount];
                continue;
            }
            ParticleEmitter emitter = PlayedEffect!.Emitters[particle.Emitter];
            particle.Velocity *= Math.Max(0, 1 - emitter.Drag * seconds);
            particle.Velocity.Y -= emitter.Gravity * seconds;
            particle.Position += particle.Velocity * seconds;
            particle.Angle += particle.Spin * seconds;
        }
    }

    protected override bool MovesAsOne => false;

    protected override void AddQuads(DrawList list, Matrix3x2 view)
    {
        if (particleCount == 0)
            return;
        Matrix3x2 objectView = Transform.Matrix * view;
        float seconds = FrameSeconds;
        for (int i = 0; i < particleCount; i++)
        {
            ref readonly Particle particle = ref particles[i];
            ParticleEmitter emitter = PlayedEffect!.Emitters[particle.Emitter];
            float progress = particle.Age / particle.LifeSeconds;
            Sprite sprite = emitter.Sprite ?? Sprite.WhitePixel;
            TextureRegion region = Graphics.GetRegion(sprite, Math.Min(1, particle.Size / sprite.Size.Y));
            ref Quad quad = ref list.Add(SortKey + (ulong)emitter.Order, region.Page);
            quad.TextureArea = region.TextureArea;
            quad.Tint = (Color * particle.DebrisTint * GetColor(emitter.Colors, progress)).Packed;
            quad.Flags = emitter.Additive ? Quad.Additive : 0;

            Matrix3x2 matrix = emitter.IsAttachedToObject ? objectView : view;
            float height = particle.Size * (1 - emitter.Shrink * progress);
            float aspectRatio = sprite.Size.X / sprite.Size.Y;
            SetAxes(ref quad, particle, height, aspectRatio, emitter.Stretch, matrix);
            quad.Center = Vector2.Transform(particle.Position, matrix);
            quad.Motion = Vector2.TransformNormal(particle.Velocity * seconds, matrix);
        }
    }

    /// <summary>
    /// Sets the size and direction of a particle. A stretched one points in the direction in which it moves, any other
    /// has its own angle.
    /// </summary>
    /// <param name="stretch">How much longer it becomes per unit of speed.</param>
    static void SetAxes(
        ref Quad quad,
        in Particle particle,
        float height,
        float aspectRatio,
        float stretch,
        in Matrix3x2 matrix
    )
    {
        float speed = particle.Velocity.Length();
        bool isStretched = stretch > 0 && speed > 0.01f;
        float stretchFactor = isStretched ? 1 + stretch * speed : 1;
        Vector2 up = isStretched ? particle.Velocity / speed : Angles.ToDirection(particle.Angle + 90);
        Vector2 right = new(up.Y, -up.X);
        float halfHeight = height / 2;
        quad.AxisX = Vector2.TransformNormal(right * halfHeight * aspectRatio, matrix);
        quad.AxisY = Vector2.TransformNormal(up * halfHeight * stretchFactor, matrix);
    }

    static Color GetColor(Color[] colors, float progress)
    {
        if (colors.Length == 1)
            return colors[0];
        float position = progress * (colors.Length - 1);
        int index = Math.Min((int)position, colors.Length - 2);
        return Color.Lerp(colors[index], colors[index + 1], position - index);
    }
}
