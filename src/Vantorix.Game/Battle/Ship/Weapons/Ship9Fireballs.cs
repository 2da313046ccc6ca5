using System.Collections;
using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// The fireballs of ship 9. The ship charges each of them for a while, in which nothing can hit it, and then throws it.
/// A fireball is a slow bullet, surrounded by the flames of a <see cref="FireballFlames"/>.
/// </summary>
public sealed class Ship9Fireballs(PlayerController controller)
{
    const int ShipNumber = 9;

    /// <summary>Percentage of its health that an enemy loses when a fireball hits it.</summary>
    const float EnemyDamagePercent = 10;

    // Damage to everything that does not lose a percentage, such as rocks.
    const float BaseDamage = 0.5f;
    const float DamagePerUpgrade = 0.016f;

    const float FireballSpeed = 4;
    const float EvolvedScale = 1.5f;
    const float ChargeSeconds = 2;

    // The pause between two fireballs is a random number of seconds.
    const int MinPauseSeconds = 13;
    const int MaxPauseSeconds = 21;

    public ParticleSystem? ChargeEffect;

    /// <summary>Protects the ship while it charges a fireball.</summary>
    public CircleCollider? ChargeCollider;

    /// <summary>Whether a fireball hits the same target repeatedly while passing it.</summary>
    public bool CanHitAgain = true;

    /// <summary>Whether the ship has thrown a fireball, or is about to, since it appeared.</summary>
    bool hasStarted;
    Routine? routine;

    PlayerShip Ship => controller.Ship;

    /// <param name="shouldRestart">Whether to start again if the ship is already throwing fireballs.</param>
    public void Start(bool shouldRestart)
    {
        if (hasStarted && !shouldRestart)
            return;
        if (!controller.GameObject.IsActive)
            return;
        hasStarted = true;
        routine?.Stop();
        routine = controller.StartRoutine(ThrowFireballs());
    }

    public void Stop()
    {
        routine?.Stop();
        CancelCharge();
        hasStarted = false;
    }

    /// <summary>
    /// Throws one fireball after another, as long as the player flies this ship. If it can evolve, it throws only one
    /// when it appears, and one each time it evolves.
    /// </summary>
    IEnumerator ThrowFireballs()
    {
        while (hasStarted && controller.CurrentShip == ShipNumber)
        {
            StartCharge();
            yield return Wait.Seconds(ChargeSeconds);
            Throw();
            CancelCharge();
            if (Ship.EvolveStage >= 1)
                yield break;
            yield return Wait.Seconds(GameRandom.Range(MinPauseSeconds, MaxPauseSeconds + 1));
        }
        CancelCharge();
    }

    void Throw()
    {
        int skin = BattleSkins.GetSkin(ShipNumber);
        Vector2 position = controller.Transform.Position + new Vector2(0, 1);
        PlayerBullet fireball = Pools.Spawn<PlayerBullet>("PlayerBullet", position);
        fireball.FireballFlames = Pools.Spawn<FireballFlames>(
            ShipBulletTemplates.GetFireballName(skin),
            position,
            0,
            fireball.Transform
        );
        float damage =
            (BaseDamage + DamagePerUpgrade * controller.Damage.GetEffectiveUpgrades(ShipNumber))
            * controller.Damage.GetSkinFactor(ShipNumber, skin);
        fireball.Initialise(BulletHitShape.Blade, damage, FireballSpeed, type: PlayerBulletType.Ship9Fireball);
        fireball.BossHealthPercent = BattleManager.Instance.Mode.BossRules.FireballPercent;
        fireball.EnemyHealthPercent = EnemyDamagePercent;
        fireball.CanHitTargetAgain = CanHitAgain;
        fireball.SetSprite(PlayerBulletLooks.Instance.Ship9FireballSprites[skin, ShotStrength.Strong]);
        fireball.SetAlphaAndScale(1, Ship.EvolveStage >= 1 && Ship.IsEvolved ? EvolvedScale : 1);
    }

    void StartCharge()
    {
        ChargeEffect?.Play();
        Ship.Protection.IsChargingFireball = true;
        if (ChargeCollider != null)
            ChargeCollider.Enabled = true;
    }

    /// <summary>Ends the protection, but not the throw that follows.</summary>
    public void CancelCharge()
    {
        ChargeEffect?.Stop();
        Ship.Protection.IsChargingFireball = false;
        if (ChargeCollider != null)
            ChargeCollider.Enabled = false;
    }
}
