using System.Collections;
using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// The fireballs of ship 9. The ship charges each of them for a while, in which nothing can hit it, and then throws it.
/// A fireball is a slow bullet, surrounded by the flames of a <see cref="FireballFlames"/>.
/// </summary>
public sealed class Ship9Fireballs(PlayerController controller)
{
    /// <summary>Percentage of its health that an enemy loses when a fireball hits it.</summary>
    const float EnemyDamagePercent = 10;

    const float ChargeSeconds = 2;

    public ParticleSystem? ChargeEffect;

    /// <summary>Protects the ship while it charges a fireball.</summary>
    public CircleCollider? ChargeCollider;

    /// <summary>Whether a fireball hits the same target repeatedly while passing it.</summary>
    public bool CanHitAgain = true;

    /// <summary>Whether the ship has started throwing fireballs.</summary>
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
        routine = controller.StartRoutine(ChargeAndThrow());
    }

    public void Stop()
    {
        routine?.Stop();
        CancelCharge();
        hasStarted = false;
    }

    /// <summary>Charges and throws one fireball after another, as long as the player flies this ship.</summary>
    IEnumerator ChargeAndThrow()
    {
        while (hasStarted && controller.CurrentShip == 9)
        {
            StartCharge();
            yield return Wait.Seconds(ChargeSeconds);
            PlayerBullet fireball = Throw();
            CancelCharge();
            bool canEvolve = Ship.EvolveStage >= 1;
            fireball.SetAlphaAndScale(1, canEvolve && Ship.IsEvolved ? 1.5f : 1);
            // A ship that can evolve only throws one fireball when it appears, and one each time it evolves.
            if (canEvolve)
                break;
            yield return Wait.Seconds(GameRandom.Range(13, 22));
        }
        CancelCharge();
    }

    PlayerBullet Throw()
    {
        int skin = BattleSkins.GetSkinRef(9);
        Vector2 position = controller.Transform.Position + new Vector2(0, 1);
        PlayerBullet fireball = Pools.Spawn<PlayerBullet>("BullPlayer", position);
        string template = skin > 0 ? "fireball" + (skin + 1) : "fireball";
        fireball.FireballFlames = Pools.Spawn<FireballFlames>(template, position, 0, fireball.Transform);
        float damage =
            (0.5f + 0.016f * controller.Damage.GetEffectiveUpgrades(9)) * controller.Damage.GetSkinFactor(9, skin);
        fireball.Initialise(
            BulletHitShape.Blade,
            damage,
            4,
            type: PlayerBulletType.Ship9Fireball,
            bossHealthPercent: BattleManager.Instance.Mode.Bosses.FireballPercent,
            enemyHealthPercent: EnemyDamagePercent,
            canHitTargetAgain: CanHitAgain
        );
        fireball.SetSprite(PlayerBulletLooks.Instance.Ship9FireballSprites[skin, ShotStrength.Strong]);
        return fireball;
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
