using System.Numerics;

namespace Vantorix.Game;

/// <summary>A continuous laser, which ends at the first target or, if it pierces, passes through all of them.</summary>
public sealed class ShipBeam : Component
{
    const int ArcPoints = 90;
    const float FlowSpeed = 9;
    const float WidthFlicker = 0.07f;
    const float ArcFrequency = 2.4f;

    /// <summary>
    /// Distance and relative width. The beam widens from its muzzle, and narrows to a point where it hits nothing.
    /// </summary>
    static readonly (float Distance, float Width)[] Taper =
    [
        (0, 0.1f),
        (0.06f, 0.4f),
        (0.16f, 0.68f),
        (0.35f, 0.88f),
        (0.7f, 1),
    ];

    public float reach = 13;
    public bool pierces;

    /// <summary>Visual width only. The hit area is set by the weapon that fires.</summary>
    public float width = 0.3f;
    public float muzzleSize = 0.3f;
    public float impactSize = 0.3f;

    /// <summary>Width factor of the glow around the beam.</summary>
    public float glow = 1;

    /// <summary>How far the arcs wind out from the beam; 0 hides them.</summary>
    public float arcRadius;

    /// <summary>Colour of the glow. It turns golden while damage bonuses are active.</summary>
    public Color light;

    public LineRenderer? core;
    public LineRenderer? halo;
    public LineRenderer[] arcs = [];
    public SpriteRenderer? muzzle;
    public SpriteRenderer? impact;
    public ParticleSystem? sparks;

    float age;

    /// <summary>The target at which the beam ends, if any, and the length of the beam.</summary>
    public GameObject? HitTarget { get; private set; }
    public float Length { get; private set; }

    protected override void OnEnable()
    {
        Draw();
        if (GameManager.isPlaying)
            SoundManager.Instance.PlaySoundFx("beam-start", 0.7f, 0.4f);
    }

    protected override void LateUpdate()
    {
        if (GameManager.isPlaying)
            SoundManager.Instance.Sustain("beam-loop");
        age += Time.Delta;
        Draw();
    }

    void Draw()
    {
        FindEnd();
        bool hitsTarget = HitTarget != null;
        float length = Length;
        float flicker = 1 + WidthFlicker * MathF.Sin(age * 70);
        bool isBoosted = IsDamageBoosted;
        Stretch(core, length, width * flicker, hitsTarget);
        Stretch(halo, length, width * (isBoosted ? 2.8f : 2) * glow * (2 - flicker), hitsTarget);
        if (halo != null)
        {
            Color haloColor = isBoosted ? MGBulletConfig.instance.colorBurned.WithAlpha(light.A) : light;
            halo.StartColor = halo.EndColor = haloColor;
        }
        if (core != null)
            core.TextureOffset = -age * FlowSpeed;
        for (int i = 0; i < arcs.Length; i++)
            DrawArc(arcs[i], length, i * MathF.PI);
        Place(muzzle, 0, muzzleSize * flicker);
        Place(impact, length, hitsTarget ? impactSize * flicker : 0);
        if (sparks == null)
            return;
        sparks.Transform.LocalPosition = new Vector2(0, length);
        PlayerController.Play(sparks, hitsTarget);
    }

    static bool IsDamageBoosted =>
        GameManager.hasInstance
        && GameManager.Instance is { } battle
        && battle.mod_DamageBeam.total + battle.mod_Damage.total + battle.mod_DamageMultWave.total > 0;

    void FindEnd()
    {
        HitTarget = null;
        Length = reach;
        if (pierces || !PlayerController.instanceExists)
            return;
        if (HitScan.First(Transform.Position, 0.15f, Transform.Up, reach) is not { } hit)
            return;
        HitTarget = hit.Object;
        Length = Math.Max(0.1f, Vector2.Dot(hit.Point - Transform.Position, Transform.Up));
    }

    static void Stretch(LineRenderer? line, float length, float width, bool hitsTarget)
    {
        if (line == null)
            return;
        line.StartWidth = line.EndWidth = width;
        line.Points.Clear();
        line.Widths.Clear();
        float scale = Math.Min(1, length / 2);
        foreach ((float distance, float relativeWidth) in Taper)
            AddPoint(line, distance * scale, relativeWidth);
        for (int i = Taper.Length - 1; i >= 0; i--)
            AddPoint(line, length - Taper[i].Distance * scale, hitsTarget ? 1 : Taper[i].Width);
    }

    static void AddPoint(LineRenderer line, float y, float width)
    {
        line.Points.Add(new Vector2(0, y));
        line.Widths.Add(width);
    }

    void DrawArc(LineRenderer line, float length, float phase)
    {
        line.Enabled = arcRadius > 0;
        line.Points.Clear();
        for (int i = 0; i < ArcPoints; i++)
        {
            float y = length * i / (ArcPoints - 1);
            float radiusFactor = Math.Min(1, y * 1.5f);
            line.Points.Add(new Vector2(arcRadius * radiusFactor * MathF.Sin(y * ArcFrequency - age * 24 + phase), y));
        }
    }

    static void Place(SpriteRenderer? light, float y, float size)
    {
        if (light == null)
            return;
        light.Enabled = size > 0;
        light.Transform.LocalPosition = new Vector2(0, y);
        light.Transform.LocalScale = new Vector2(size);
    }
}
