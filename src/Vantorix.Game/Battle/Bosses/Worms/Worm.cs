namespace Vantorix.Game;

/// <summary>
/// A worm that crawls down the field. Near the ship it drains energy and swells. Once it is far enough down, it heals
/// the boss by what it has collected.
/// </summary>
public class Worm : Component
{
    public WormSpawner? Spawner;
    public Enemy Enemy = null!;
    public Enemy? HealTarget;
    public SineWaveMove Movement = null!;
    public ShipSlower ShipSlower = null!;
    public Collider HitCollider = null!;

    /// <summary>Shown at the ship while the worm drains it.</summary>
    public GameObject DrainEffect = null!;
    public string HealEffectTemplate = "Bosses/Common/WormHealing";

    /// <summary>
    /// Percentage of the target's health that the worm collects in <see cref="ChargeSeconds"/> near the ship. If it
    /// stays there for twice that time, it collects twice as much.
    /// </summary>
    public float HealPercentPerCharge = 5;
    public float ChargeSeconds = 3;
    public float CollectedHealPercent;
    public float ThinScale = 0.7f;
    public float ExtraScaleWhenCharged = 0.55f;

    /// <summary>Fraction of the lower half of the screen that the worm has to cross before it heals the boss.</summary>
    public float FinishHeightFraction = 0.7f;
    public float FadeSeconds = 1;

    /// <summary>Segments of the body, from the head.</summary>
    public List<Transform> Segments = [];
    public string SegmentTemplate = "Bosses/Common/WormNode";
    public int SegmentCount = 6;
    public float HeadGap = 0.03f;
    public float SegmentGap = 0.2f;
    public float MaxBendAngle = 45;
    public float SegmentMoveRate = 7;
    public float SegmentTurnRate = 7;
    public float PulseSeconds = 1;

    (Vector2 Position, float Rotation)[] segmentPoses = [];
    bool isFinished;

    public float ChargeProgress => CollectedHealPercent / HealPercentPerCharge;

    protected override void Wake()
    {
        while (Segments.Count < SegmentCount)
        {
            GameObject segment = Templates.Create(SegmentTemplate);
            segment.Transform.SetParent(Transform);
            // Each segment is drawn behind the one in front of it.
            foreach (SpriteRenderer renderer in segment.GetAllInChildren<SpriteRenderer>())
                renderer.Order -= Segments.Count;
            Segments.Add(segment.Transform);
        }
        segmentPoses = new (Vector2, float)[Segments.Count];
    }

    protected override void OnEnable()
    {
        CollectedHealPercent = 0;
        isFinished = false;
        HitCollider.Enabled = true;
        Movement.Enabled = true;
        ShipSlower.Enabled = true;
        SetFade(0);
        for (int i = 0; i < Segments.Count; i++)
            segmentPoses[i] = (i == 0 ? Transform.Position : GetPositionBehind(i - 1), Transform.Rotation);
    }

    protected override void OnDisable() => Spawner?.Worms.Remove(this);

    protected override void LateUpdate()
    {
        MoveSegments();
        PulseSegments();
        bool isDrainingShip = ShipSlower.IsSlowingShip && !isFinished;
        DrainEffect.SetActive(isDrainingShip);
        if (isDrainingShip)
        {
            CollectedHealPercent += HealPercentPerCharge / ChargeSeconds * Time.Delta;
            DrainEffect.Transform.Position = TheShip.Transform!.Position;
        }
        if (!isFinished && Transform.Position.Y <= -FinishHeightFraction * Battlefield.HalfHeight)
            HealBossAndFade();
    }

    /// <summary>Moves each segment behind the one in front of it.</summary>
    void MoveSegments()
    {
        segmentPoses[0] = (Transform.Position, Segments[0].Rotation);
        for (int i = 1; i < Segments.Count; i++)
        {
            (Vector2 position, float rotation) = segmentPoses[i];
            Vector2 targetPosition = GetPositionBehind(i - 1);
            float targetRotation = GetRotationBehind(i - 1, position - targetPosition);
            rotation += Angles.GetShortestTurn(rotation, targetRotation) * Math.Min(1, SegmentTurnRate * Time.Delta);
            position += (targetPosition - position) * Math.Min(1, SegmentMoveRate * Time.Delta);
            segmentPoses[i] = (position, rotation);
            Segments[i].Position = position;
            Segments[i].Rotation = rotation;
        }
    }

    /// <summary>
    /// Returns the rotation of a segment that follows the given one. It turns to where it comes from, but the body only
    /// bends a little between two segments.
    /// </summary>
    /// <param name="lag">From where the segment should be to where it is.</param>
    float GetRotationBehind(int segment, Vector2 lag)
    {
        float rotationAhead = segmentPoses[segment].Rotation;
        float lagRotation = lag.LengthSquared() < 1e-6f ? rotationAhead : Angles.FromDirection(lag) - 90;
        float bend = Angles.GetShortestTurn(rotationAhead, lagRotation);
        return rotationAhead + Math.Clamp(bend, -MaxBendAngle, MaxBendAngle);
    }

    /// <summary>Returns where a segment is drawn if it follows the given one.</summary>
    Vector2 GetPositionBehind(int segment)
    {
        (Vector2 position, float rotation) = segmentPoses[segment];
        float gap = segment == 0 ? HeadGap : SegmentGap;
        return position + Angles.ToDirection(rotation + 90) * gap;
    }

    /// <summary>
    /// Sends a pulse down the body, which gets thinner towards its end and swells with the drained energy.
    /// </summary>
    void PulseSegments()
    {
        for (int i = 0; i < Segments.Count; i++)
        {
            double pulse = 1.1 - 0.1 * Math.Cos((Time.Now / PulseSeconds - (double)i / Segments.Count) * Math.PI);
            float taper = 1 - 0.4f * i / Segments.Count;
            float thickness = ThinScale + ChargeProgress * ExtraScaleWhenCharged;
            Segments[i].LocalScale = new Vector2((float)pulse * taper * thickness);
        }
    }

    public void HealBossAndFade()
    {
        isFinished = true;
        HitCollider.Enabled = false;
        ShipSlower.Enabled = false;
        if (CollectedHealPercent > 0 && HealTarget is { Health: > 0 } target && target.Exists())
            SendHealingTo(target);
        Tween.Value(0, 1, FadeSeconds, SetFade, this).OnComplete(() => BattlePool.Despawn(Transform));
    }

    void SendHealingTo(Enemy target)
    {
        // A weak ship does little damage, so the worm must not undo more than that.
        float healFactor = target is BossPart { OwningBoss.Endurance: { } endurance }
            ? Math.Min(1, endurance.DamageDivisor)
            : 1;
        float healing = CollectedHealPercent * target.MaxHealth * 0.01f * healFactor;
        Transform light = Pools.Spawn(HealEffectTemplate, Transform.Position).Transform;
        light
            .TweenPosition(target.Transform.Position, 0.7f)
            .Ease(Ease.InQuad)
            .OnComplete(() =>
            {
                if (target.Exists())
                    target.HealGradually((target as BossPart)?.AcceptRepair(healing) ?? healing);
            });
    }

    void SetFade(float progress)
    {
        foreach (Transform segment in Segments)
        {
            foreach (SpriteRenderer renderer in segment.GameObject.GetAllInChildren<SpriteRenderer>())
                renderer.Effects.Dissolve = progress;
        }
    }
}
