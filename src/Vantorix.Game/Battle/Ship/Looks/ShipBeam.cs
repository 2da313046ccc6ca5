using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// Draws a continuous laser. It ends at the first target or, if it pierces, passes through all of them. The damage is
/// dealt by the weapon.
/// </summary>
public sealed class ShipBeam : Component
{
    const int ArcPoints = 90;
    const float FlowSpeed = 9;

    // The beam flickers: its width changes by this fraction, at this speed.
    const float WidthFlicker = 0.07f;
    const float FlickerSpeed = 70;

    // Width of the halo, relative to the beam.
    const float HaloWidthFactor = 2;
    const float BoostedHaloWidthFactor = 2.8f;

    const float ArcFrequency = 2.4f;
    const float ArcTurnSpeed = 24;

    /// <summary>How fast the arcs move away from the beam after the muzzle.</summary>
    const float ArcWidening = 1.5f;

    /// <summary>
    /// How the beam widens: its relative width at several distances from the muzzle. If it hits nothing, its end
    /// narrows in the same way.
    /// </summary>
    static readonly (float Distance, float Width)[] Taper =
    [
        (0, 0.1f),
        (0.06f, 0.4f),
        (0.16f, 0.68f),
        (0.35f, 0.88f),
        (0.7f, 1),
    ];

    public float Reach = 13;
    public bool CanPierce;

    /// <summary>Visual width only. The hit area is set by the weapon that fires.</summary>
    public float Width = 0.3f;
    public float MuzzleSize = 0.3f;
    public float ImpactSize = 0.3f;

    /// <summary>Width factor of the glow around the beam.</summary>
    public float GlowWidthFactor = 1;

    /// <summary>How far the arcs wind out from the beam; 0 hides them.</summary>
    public float ArcRadius;

    public Color GlowColor;

    public LineRenderer? Core;
    public LineRenderer? Halo;
    public LineRenderer[] Arcs = [];
    public SpriteRenderer? Muzzle;
    public SpriteRenderer? Impact;
    public ParticleSystem? Sparks;

    float age;

    /// <summary>The target at which the beam ends, if any.</summary>
    public GameObject? HitTarget { get; private set; }
    public float Length { get; private set; }

    protected override void OnEnable()
    {
        Draw();
        if (BattleManager.IsPlaying)
            SoundManager.Instance.PlayEffect("beam-start", 0.7f, 0.4f);
    }

    protected override void LateUpdate()
    {
        if (BattleManager.IsPlaying)
            SoundManager.Instance.SustainLoop("beam-loop");
        age += Time.Delta;
        Draw();
    }

    void Draw()
    {
        FindEnd();
        bool hitsTarget = HitTarget != null;
        float flicker = 1 + WidthFlicker * MathF.Sin(age * FlickerSpeed);
        DrawLine(Core, Length, Width * flicker, hitsTarget);
        Core?.TextureOffset = -age * FlowSpeed;
        // The halo is widest while the core is narrowest.
        DrawHalo(2 - flicker, hitsTarget);
        for (int i = 0; i < Arcs.Length; i++)
            DrawArc(Arcs[i], phase: i * MathF.PI);
        PlaceLight(Muzzle, 0, MuzzleSize * flicker);
        PlaceLight(Impact, Length, hitsTarget ? ImpactSize * flicker : 0);
        if (Sparks == null)
            return;
        Sparks.Transform.LocalPosition = new Vector2(0, Length);
        BattleEffects.SetPlaying(Sparks, hitsTarget);
    }

    /// <summary>Draws the glow around the beam, which is larger and golden while the damage is boosted.</summary>
    void DrawHalo(float widthFactor, bool hitsTarget)
    {
        bool isBoosted = IsDamageBoosted;
        float width = Width * (isBoosted ? BoostedHaloWidthFactor : HaloWidthFactor) * GlowWidthFactor;
        DrawLine(Halo, Length, width * widthFactor, hitsTarget);
        Color color = isBoosted ? PlayerBulletLooks.Instance.BurnedGlow.WithAlpha(GlowColor.A) : GlowColor;
        Halo?.StartColor = Halo.EndColor = color;
    }

    static bool IsDamageBoosted =>
        BattleManager.HasInstance
        && BattleManager.Instance is { } battle
        && battle.Stats.LaserDamageBonus.Total + battle.Stats.DamageBonus.Total + battle.Stats.DamageBonusPerWave.Total
            > 0;

    /// <summary>Finds out what the laser hits, and how long it therefore is.</summary>
    void FindEnd()
    {
        HitTarget = null;
        Length = Reach;
        if (CanPierce || !PlayerController.HasInstance)
            return;
        if (ShotTargets.FindFirst(Transform.Position, radius: 0.15f, Transform.Up, Reach) is not { } hit)
            return;
        HitTarget = hit.Object;
        Length = Math.Max(0.1f, Vector2.Dot(hit.Point - Transform.Position, Transform.Up));
    }

    static void DrawLine(LineRenderer? line, float length, float width, bool hitsTarget)
    {
        if (line == null)
            return;
        line.StartWidth = line.EndWidth = width;
        line.Points.Clear();
        line.PointWidthFactors.Clear();
        // A short beam has to widen faster.
        float taperScale = Math.Min(1, length / 2);
        foreach ((float distance, float relativeWidth) in Taper)
            AddPoint(line, distance * taperScale, relativeWidth);
        for (int i = Taper.Length - 1; i >= 0; i--)
            AddPoint(line, length - Taper[i].Distance * taperScale, hitsTarget ? 1 : Taper[i].Width);
    }

    static void AddPoint(LineRenderer line, float y, float width)
    {
        line.Points.Add(new Vector2(0, y));
        line.PointWidthFactors.Add(width);
    }

    /// <summary>Draws an arc that winds around the beam, starting at the muzzle.</summary>
    void DrawArc(LineRenderer line, float phase)
    {
        line.Enabled = ArcRadius > 0;
        line.Points.Clear();
        for (int i = 0; i < ArcPoints; i++)
        {
            float y = Length * i / (ArcPoints - 1);
            float radius = ArcRadius * Math.Min(1, y * ArcWidening);
            line.Points.Add(new Vector2(radius * MathF.Sin(y * ArcFrequency - age * ArcTurnSpeed + phase), y));
        }
    }

    static void PlaceLight(SpriteRenderer? light, float y, float size)
    {
        if (light == null)
            return;
        light.Enabled = size > 0;
        light.Transform.LocalPosition = new Vector2(0, y);
        light.Transform.LocalScale = new Vector2(size);
    }
}
