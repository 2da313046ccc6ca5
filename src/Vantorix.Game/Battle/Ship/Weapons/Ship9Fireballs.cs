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

    /// <summary>The same for a boss.</summary>
    const float BossDamagePercent = 3;

    /// <summary>Next to nothing, because many players fight the same world boss.</summary>
    const float WorldBossDamagePercent = 0.000001f;

    const float ChargeSeconds = 2;

    public ParticleSystem? ChargeEffect;
    public CircleCollider? ChargeCollider;

    /// <summary>Whether a fireball hits the same target repeatedly while passing it.</summary>
    public bool CanHitTargetAgain = true;

    bool isThrowing;
    Routine? throwingRoutine;

    /// <param name="shouldRestart">Whether to start again if the ship is already throwing fireballs.</param>
    public void Start(bool shouldRestart)
    {
        if (isThrowing && !shouldRestart)
            return;
        if (!controller.GameObject.IsActive)
            return;
        isThrowing = true;
        throwingRoutine?.Stop();
        throwingRoutine = controller.StartRoutine(ChargeAndThrow());
    }

    /// <summary>Charges and throws one fireball after another, as long as the player flies this ship.</summary>
    IEnumerator ChargeAndThrow()
    {
        while (isThrowing && controller.CurrentShipIndex == ShipIndex.Ship9)
        {
            StartCharge();
            yield return Wait.Seconds(ChargeSeconds);
            PlayerBullet fireball = Throw();
            EndCharge();
            bool canEvolve = controller.Ship.EvolveStage >= 1;
            fireball.SetAlphaAndScale(1, canEvolve && controller.Ship.IsEvolved ? 1.5f : 1);
            // A ship that can evolve only throws one fireball when it appears, and one each time it evolves.
            if (canEvolve)
                break;
            yield return Wait.Seconds(GameRandom.Range(13, 22));
        }
        EndCharge();
    }

    PlayerBullet Throw()
    {
        int skin = BattleSkins.OfShip(9);
        Vector2 position = controller.Transform.Position + new Vector2(0, 1);
        PlayerBullet fireball = Pools.Spawn<PlayerBullet>("BullPlayer", position);
        string template = skin is >= 1 and <= 6 ? "fireball" + (skin + 1) : "fireball";
        fireball.FireballFlames = Pools.Spawn<FireballFlames>(template, position, 0, fireball.Transform);
        float damage =
            (0.5f + 0.016f * controller.Damage.EffectiveUpgradesOf(9)) * controller.Damage.SkinFactor(9, skin);
        bool isWorldBoss = BattleManager.Instance.GetModeId() == BattleModeId.BossWorld;
        fireball.Initialise(
            BulletHitShape.Blade,
            damage,
            4,
            type: PlayerBullet.Ship9Fireball,
            bossHealthPercent: isWorldBoss ? WorldBossDamagePercent : BossDamagePercent,
            enemyHealthPercent: EnemyDamagePercent,
            canHitTargetAgain: CanHitTargetAgain
        );
        fireball.SetSprite(PlayerBulletLooks.Instance.Ship9FireballSprites[skin, ShotStrength.Strong]);
        return fireball;
    }

    void StartCharge()
    {
        ChargeEffect?.Play();
        controller.Ship.Protection.IsChargingFireball = true;
        if (ChargeCollider != null)
            ChargeCollider.Enabled = true;
    }

    /// <summary>Throws no more fireballs until the next start.</summary>
    internal void Stop()
    {
        throwingRoutine?.Stop();
        EndCharge();
        isThrowing = false;
    }

    internal void EndCharge()
    {
        ChargeEffect?.Stop();
        controller.Ship.Protection.IsChargingFireball = false;
        if (ChargeCollider != null)
            ChargeCollider.Enabled = false;
    }
}
