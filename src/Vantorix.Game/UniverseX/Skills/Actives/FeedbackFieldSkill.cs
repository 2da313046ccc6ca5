/*
 * Alternates between two phases, told apart by whether the shield field is set. While it is set,
 * Update keeps the shield on the ship and OnBulletHit adds to the stored shots. Break clears the
 * field, and from then on Update fires the store empty at a fixed interval. A new activation
 * interrupts the firing but keeps the remaining shots, whereas Stop discards them.
 */
namespace Vantorix.Game;

/// <summary>
/// A shield that counts the bullets it absorbs. When it has broken, the ship fires two bullets for each of them.
/// </summary>
sealed class FeedbackFieldSkill : ActiveSkill
{
    /// <summary>A smaller shield would absorb hardly any bullets, because the player dodges them.</summary>
    const float ShieldSize = 2.4f;
    const float WarnSeconds = 2.1f;
    const int ShotsPerBullet = 2;

    SkillSteps? steps;
    SkillShot? shield;
    SpriteRenderer? shieldRenderer;
    int storedShots;
    /// <summary>
    /// Counts down only while stored shots are being fired. The very first shot therefore comes at
    /// once, and a later volley begins with the interval left from the one before.
    /// </summary>
    float secondsUntilShot;

    public override int Id => 6;

    int MaxStoredShots => SkillLevel < MaxLevel ? 40 : 120;

    protected override void ApplyLevel()
    {
        steps ??= new SkillSteps();
        steps.Clear();
        steps.AddStep(Data.Lifetime, Warn).AddStep(Data.Lifetime + WarnSeconds, Break);
    }

    protected override void Activate()
    {
        shield?.End();
        shield = PlaceShot("UniverseX/Shots/FeedbackShield", ShipPosition, size: ShieldSize);
        shieldRenderer = shield.GetInChildren<SpriteRenderer>();
        shieldRenderer!.Color = Color.FromHex("#4FC3FF");
        // Lasts exactly as long as the shield: Break comes at the same sum of times.
        PlayerShip.Instance.Protection.ExtendInvulnerability(Data.Lifetime + WarnSeconds);
        steps!.Run();
        PlaySound("shield-on");
    }

    /// <summary>The shield turns red before it breaks.</summary>
    void Warn() => shieldRenderer!.TweenColor(Color.FromHex("#FF4A3A"), WarnSeconds - 0.1f);

    void Break()
    {
        shield!.End();
        // This is what lets Update start firing.
        shield = null;
        ImpactEffects.Spawn("ShieldBreak", ShipPosition, scale: ShieldSize);
        PlaySound("shield-off");
    }

    public override void OnBulletHit(SkillShot shot, IEnemyProjectile bullet)
    {
        // The cap is tested before adding. If firing was interrupted at an odd count, 39 can
        // become 41.
        if (storedShots < MaxStoredShots)
            storedShots += ShotsPerBullet;
    }

    protected override void Update()
    {
        if (shield != null)
            shield.Transform.Position = ShipPosition;
        else if (storedShots > 0)
            FireStoredShots();
    }

    void FireStoredShots()
    {
        secondsUntilShot -= Time.Delta;
        if (secondsUntilShot > 0)
            return;
        secondsUntilShot = Data.HitInterval;
        storedShots--;
        FireBullet(
            ShipPosition + Vector2.UnitY,
            GameRandom.Range(-10, 10),
            SkillLevel == MaxLevel ? PlayerBulletType.PiercingUniverseBullet : PlayerBulletType.OrdinaryBullet
        );
    }

    public override void Stop()
    {
        base.Stop();
        steps?.Stop();
        shield?.End();
        shield = null;
        storedShots = 0;
    }
}
