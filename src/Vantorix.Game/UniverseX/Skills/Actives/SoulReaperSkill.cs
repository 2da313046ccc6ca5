/*
 * Drives a timed attack with a gun that replaces the ship's other weapons while it is out.
 * ApplyLevel lays out the attacks, and Activate spawns the barrel, switches the weapons off and
 * runs the steps. The barrel field marks the skill as active: kills count and the gun follows the
 * ship until PutAway clears it and switches the weapons on again. SoulBarrel animates the gun and
 * its gauge, and SoulDrop shows a collected soul flying to the ship.
 */
namespace Vantorix.Game;

/// <summary>
/// A large gun that rises from the ship and fires fans of souls, while the ship is invulnerable. Enemies that die
/// meanwhile fill a gauge, and a full gauge heals the ship.
/// </summary>
sealed class SoulReaperSkill : ActiveSkill
{
    const float RiseSeconds = 0.5f;
    const float ShotSeconds = 1;
    const float SlowAttackSeconds = 0.9f;
    const float FastAttackSeconds = 0.8f;

    /// <summary>From this level on, each attack consists of two quick volleys.</summary>
    const int FirstFastLevel = 3;

    /// <summary>By level: number of attacks, and number of souls that heal the ship.</summary>
    static readonly (int Attacks, int SoulsPerHeal)[] StatsByLevel = [(3, 180), (4, 160), (4, 140), (5, 120), (5, 100)];

    SkillSteps? steps;
    SoulBarrel? barrel;
    /// <summary>
    /// Carries over from one activation to the next, so a partly filled gauge is not lost. As a
    /// float, it also keeps the division for the gauge from being an integer one.
    /// </summary>
    float collectedSouls;

    public override int Id => 1;

    bool IsFast => SkillLevel >= FirstFastLevel;

    float AttackSeconds => IsFast ? FastAttackSeconds : SlowAttackSeconds;

    int AttackCount => StatsByLevel[Data.LevelIndex].Attacks;

    int SoulsPerHeal => StatsByLevel[Data.LevelIndex].SoulsPerHeal;

    static UniverseXSkillManager? SkillManager => UniverseXSkillManager.Instance;

    public override void Initialize()
    {
        base.Initialize();
        // The subscription lasts as long as the skill object and is undone in OnDestroy, so
        // OnEnemyKilled also runs while no barrel is out.
        Battlefield.EnemyKilled.Add(OnEnemyKilled);
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        Battlefield.EnemyKilled.Remove(OnEnemyKilled);
    }

    protected override void ApplyLevel()
    {
        steps ??= new SkillSteps();
        steps.Clear();
        for (int i = 0; i < AttackCount; i++)
        {
            float startTime = RiseSeconds + i * AttackSeconds;
            if (IsFast)
                AddFastAttack(steps, startTime);
            else
                AddSlowAttack(steps, startTime);
        }
        // At level 1, three attacks of 0.9 s end at 0.5 + 2.7 = 3.2 s, and the barrel is gone at
        // 3.7 s.
        float endTime = RiseSeconds + AttackCount * AttackSeconds;
        // The steps read the barrel field when they run, not when they are built, so one timeline
        // serves the new barrel of each activation.
        steps.AddStep(endTime, () => barrel?.Lower(RiseSeconds)).AddStep(endTime + RiseSeconds, PutAway);
    }

    void AddSlowAttack(SkillSteps steps, float time) =>
        steps.AddStep(time, Charge).AddStep(time + 0.5f, () => FireFan(0, 12, -12));

    /// <summary>The souls of the second volley fly between those of the first.</summary>
    void AddFastAttack(SkillSteps steps, float time) =>
        steps
            .AddStep(time, Charge)
            .AddStep(time + 0.3f, () => FireFan(0, 12, -12))
            .AddStep(time + 0.4f, Charge)
            .AddStep(time + 0.7f, () => FireFan(6, -6));

    protected override void Activate()
    {
        // Has to come before the weapons are switched off, because putting away an old barrel
        // switches them on.
        PutAway();
        // Covers rising, attacks and lowering, the same span as the timeline: 3 * 0.9 + 2 * 0.5 =
        // 3.7 s at level 1.
        PlayerShip.Instance.Protection.ExtendInvulnerability(AttackCount * AttackSeconds + 2 * RiseSeconds);
        SkillManager?.SetWeaponActive(this, false);
        barrel = Pools.Spawn<SoulBarrel>("UniverseX/SoulBarrel", ShipPosition);
        barrel.Raise(RiseSeconds);
        barrel.ShowSouls(collectedSouls / SoulsPerHeal);
        steps!.Run();
    }

    void Charge()
    {
        barrel!.Charge();
        PlaySound("charge", 0.5f, 1.6f);
    }

    void FireFan(params ReadOnlySpan<float> angles)
    {
        barrel!.Recoil();
        foreach (float angle in angles)
            Pools.Despawn(Shoot("UniverseX/Shots/Soul", barrel.Muzzle, angle).GameObject, ShotSeconds);
        PlaySound("shot-plasma");
    }

    protected override void LateUpdate()
    {
        if (barrel != null)
            barrel.Transform.Position = ShipPosition;
    }

    public override void OnTargetHit(SkillShot shot, IDamageable target)
    {
        // Souls hurt with the penetrating impact type. At the highest level, the wound is rolled
        // with a chance of 1.
        Hurt(target, IDamageable.HitImpactType.Penetrate);
        if (SkillLevel == MaxLevel)
            RollEffect(target, StatusEffectType.Wound, 1);
    }

    void OnEnemyKilled(Enemy enemy)
    {
        // Kills count from the spawning of the barrel until it is put away, including while it
        // rises and sinks, but not those in extra waves.
        if (barrel == null || enemy.IsInExtraWave)
            return;
        SoulDrop.Send(enemy.Transform.Position);
        collectedSouls++;
        if (collectedSouls >= SoulsPerHeal)
        {
            // Subtracts instead of resetting, because a level-up can lower the price below the
            // stored amount. With 170 souls and a new price of 160, the next kill heals and leaves
            // 11.
            collectedSouls -= SoulsPerHeal;
            UniverseXShipStats.Instance.Heal(1);
        }
        barrel.ShowSouls(collectedSouls / SoulsPerHeal);
    }

    void PutAway()
    {
        // Without a barrel there is nothing to undo, so repeated calls don't switch the weapons on
        // again.
        if (barrel == null)
            return;
        Pools.Despawn(barrel.GameObject);
        barrel = null;
        SkillManager?.SetWeaponActive(this, true);
    }

    public override void Stop()
    {
        base.Stop();
        steps?.Stop();
        PutAway();
    }
}

/// <summary>The gun on the ship, with the gauge of collected souls.</summary>
public sealed class SoulBarrel : Component
{
    const float Height = 0.55f;

    public Transform Gun = null!;
    public Transform Gauge = null!;
    public ParticleSystem Glow = null!;

    /// <summary>
    /// Derived from the gun's current position, so shots start from wherever rising or recoil has
    /// moved it.
    /// </summary>
    public Vector2 Muzzle => Gun.Position + new Vector2(0, 0.5f);

    public void Raise(float seconds)
    {
        // Starts from the ship again, since a barrel from the pool may still have the position of
        // its last use.
        Gun.LocalPosition = Vector2.Zero;
        Gun.TweenLocalY(Height, seconds).Ease(Ease.InOutSine);
    }

    public void Lower(float seconds) => Gun.TweenLocalY(0, seconds).Ease(Ease.InOutSine);

    public void Charge() => Glow.Play();

    /// <summary>
    /// Dips from 0.55 to 0.3 and back, 0.1 s each way.
    /// </summary>
    public void Recoil() => Gun.TweenLocalY(Height - 0.25f, 0.1f).Loops(2, pingPong: true);

    /// <param name="share">How full the gauge is, from 0 to 1.</param>
    public void ShowSouls(float share) => Gauge.LocalScale = new Vector2(Math.Clamp(share, 0, 1), 1);
}

/// <summary>A soul that flies from a dead enemy to the ship.</summary>
public sealed class SoulDrop : Component
{
    const float Speed = 12;

    /// <summary>
    /// Purely visual, as OnEnemyKilled counts the soul at once and does not wait for its arrival.
    /// </summary>
    public static void Send(Vector2 from) => Pools.Spawn<SoulDrop>("UniverseX/SoulDrop", from);

    protected override void Update()
    {
        if (!PlayerShip.HasInstance)
        {
            Pools.Despawn(GameObject);
            return;
        }
        // Measured anew in each frame, so the soul homes in on a moving ship.
        Vector2 toShip = PlayerShip.Instance.Transform.Position - Transform.Position;
        float step = Speed * Time.Delta;
        // Ends the flight when the next step would come within 0.2 of the ship. This avoids
        // overshooting, and normalizing a vector of length zero.
        if (toShip.Length() <= step + 0.2f)
            Pools.Despawn(GameObject);
        else
            Transform.Position += Vector2.Normalize(toShip) * step;
    }
}
