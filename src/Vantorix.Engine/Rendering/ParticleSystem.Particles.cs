using System.Numerics;

namespace Vantorix.Engine;

public sealed partial class ParticleSystem
{
    struct Particle
    {
        public Vector2 Position;
        public Vector2 Velocity;
        public float Age;
        public float Life;
        public float Size;
        public float Angle;
        public float Spin;
        public int Emitter;
        public Color OwnColor;
    }

    /// <summary>Separate from the game's random numbers, which must not depend on whether effects are drawn.</summary>
    static readonly Random EffectRandom = new(7);

    Particle[] particles = new Particle[16];
    int count;

    float EffectScale
    {
        get
        {
            Vector2 scale = Transform.WorldScale;
            return SizeFactor * MathF.Max(MathF.Abs(scale.X), MathF.Abs(scale.Y));
        }
    }

    /// <summary>
    /// Unless they move with the object, particles start anywhere on its way since the last frame. Otherwise a fast
    /// emitter would leave clusters.
    /// </summary>
    void AddParticle(EmitterData emitter, int index, Vector2 previousPosition)
    {
        if (count >= MaxParticles)
            return;
        if (count == particles.Length)
            Array.Resize(ref particles, count * 2);
        float up = (emitter.IsAttachedToObject ? 0 : Transform.Rotation) + 90;
        Vector2 direction = Angles.Direction(up + emitter.DirectionAngle.Pick(EffectRandom));
        Vector2 offset =
            direction * emitter.StartRadius * EffectRandom.NextSingle()
            + emitter.StartArea * new Vector2(EffectRandom.NextSingle() - 0.5f, EffectRandom.NextSingle() - 0.5f);
        float size = emitter.IsAttachedToObject ? SizeFactor : EffectScale;
        Vector2 start = emitter.IsAttachedToObject
            ? Vector2.Zero
            : Vector2.Lerp(previousPosition, Transform.Position, EffectRandom.NextSingle());
        particles[count++] = new Particle
        {
            Position = start + offset * size,
            Velocity = direction * emitter.Speed.Pick(EffectRandom) * size,
            Life = Math.Max(0.01f, emitter.Life.Pick(EffectRandom) * LifetimeFactor),
            Size = emitter.Size.Pick(EffectRandom) * size,
            Angle = emitter.StartAngle.Pick(EffectRandom),
            Spin = emitter.Spin.Pick(EffectRandom),
            Emitter = index,
            OwnColor = emitter.UsesDebrisColor ? DebrisColor : Color.White,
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
            particle.Position += particle.Velocity * step;
            particle.Angle += particle.Spin * step;
        }
    }

    protected override bool MovesAsOne => false;

    protected override void AddQuads(DrawList list, Matrix3x2 view)
    {
        if (count == 0)
            return;
        Matrix3x2 local = Transform.Matrix * view;
        float step = CanRunWhilePaused ? Time.DeltaIncludingPauses : Time.Delta;
        for (int i = 0; i < count; i++)
        {
            ref readonly Particle particle = ref particles[i];
            EmitterData emitter = Data!.Emitters[particle.Emitter];
            Sprite sprite = emitter.Sprite ?? Sprite.White;
            float t = particle.Age / particle.Life;
            TextureRegion region = Graphics.RegionOf(sprite, Math.Min(1, particle.Size / sprite.Size.Y));
            ref Quad quad = ref list.Add(SortKey + (ulong)emitter.Order, region.Page);
            float halfSize = particle.Size * (1 - emitter.Shrink * t) / 2;
            float speed = particle.Velocity.Length();
            bool isStretched = emitter.Stretch > 0 && speed > 0.01f;
            Vector2 up = isStretched ? particle.Velocity / speed : Angles.Direction(particle.Angle + 90);
            Matrix3x2 matrix = emitter.IsAttachedToObject ? local : view;
            quad.Center = Vector2.Transform(particle.Position, matrix);
            float stretch = isStretched ? 1 + emitter.Stretch * speed : 1;
            quad.AxisY = Vector2.TransformNormal(up * halfSize * stretch, matrix);
            Vector2 right = new(up.Y, -up.X);
            quad.AxisX = Vector2.TransformNormal(right * halfSize * (sprite.Size.X / sprite.Size.Y), matrix);
            quad.Motion = Vector2.TransformNormal(particle.Velocity * step, matrix);
            quad.Texture = region.Texture;
            quad.Tint = (Color * particle.OwnColor * ColorAt(emitter.Colors, t)).Packed;
            quad.Flags = emitter.Additive ? Quad.Additive : 0;
        }
    }

    static Color ColorAt(Color[] colors, float t)
    {
        if (colors.Length == 1)
            return colors[0];
        float position = t * (colors.Length - 1);
        int index = Math.Min((int)position, colors.Length - 2);
        return Color.Blend(colors[index], colors[index + 1], position - index);
    }
}
