using System.Collections;
using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// The fireballs of ship 9. The ship charges each of them for a while, in which nothing can hit it, and then throws it.
/// A fireball is a slow bullet, surrounded by the flames of a <see cref="FireballFlames"/>.
/// </summary>
public partial class PlayerController
{
    /// <summary>Percentage of its health that an enemy loses when a fireball hits it.</summary>
    const float FireballEnemyDamagePercent = 10;

    /// <summary>The same for a boss.</summary>
    const float FireballBossDamagePercent = 3;

    /// <summary>Next to nothing, because many players fight the same world boss.</summary>
    const float FireballWorldBossDamagePercent = 0.000001f;

    public float FireballChargeSeconds = 2;
    public ParticleSystem? FireballChargeEffect;
    public CircleCollider? FireballChargeCollider;

    /// <summary>Whether the ship has started throwing fireballs.</summary>
    public bool IsThrowingFireballs { get; set; }

    Routine? fireballRoutine;

    /// <param name="shouldRestart">Whether to start again if the ship is already throwing fireballs.</param>
    public void StartThrowingFireballs(bool shouldRestart)
    {
        if (IsThrowingFireballs && !shouldRestart)
            return;
        if (!GameObject.IsActive)
            return;
        IsThrowingFireballs = true;
        StopRoutine(fireballRoutine);
        fireballRoutine = StartRoutine(ChargeAndThrowFireballs());
    }

    /// <summary>Charges and throws one fireball after another, as long as the player flies this ship.</summary>
    public IEnumerator ChargeAndThrowFireballs()
    {
        while (IsThrowingFireballs && CurrentShipIndex == ShipIndex.Ship9)
        {
            StartFireballCharge();
            yield return Wait.Seconds(FireballChargeSeconds);
            PlayerBullet fireball = ThrowFireball();
            EndFireballCharge();
            bool canEvolve = Ship.EvolveStage >= 1;
            fireball.SetAlphaAndScale(1, canEvolve && Ship.IsEvolved ? 1.5f : 1);
            // A ship that can evolve only throws one fireball when it appears, and one each time it evolves.
            if (canEvolve)
                break;
            yield return Wait.Seconds(RandomFireballInterval());
        }
        EndFireballCharge();
    }

    PlayerBullet ThrowFireball()
    {
        int skin = BattleSkins.OfShip(9);
        Vector2 position = Transform.Position + new Vector2(0, 1);
        PlayerBullet fireball = Pools.Spawn<PlayerBullet>("BullPlayer", position);
        string template = skin is >= 1 and <= 6 ? "fireball" + (skin + 1) : "fireball";
        fireball.FireballFlames = Pools.Spawn<FireballFlames>(template, position, 0, fireball.Transform);
        float damage = (0.5f + 0.016f * Damage.EffectiveUpgradesOf(9)) * Damage.SkinFactor(9, skin);
        bool isWorldBoss = BattleManager.Instance.GetModeId() == BattleModeId.BossWorld;
        fireball.Initialise(
            BulletHitShape.Blade,
            damage,
            4,
            type: PlayerBullet.Ship9Fireball,
            bossHealthPercent: isWorldBoss ? FireballWorldBossDamagePercent : FireballBossDamagePercent,
            enemyHealthPercent: FireballEnemyDamagePercent,
            canHitTargetAgain: CanShip9FireballHitAgain
        );
        fireball.SetSprite(PlayerBulletLooks.Instance.Ship9FireballSprites[skin, ShotStrength.Strong]);
        return fireball;
    }

    public int RandomFireballInterval() => GameRandom.Range(13, 22);

    public void StartFireballCharge()
    {
        FireballChargeEffect?.Play();
        Ship.Protection.IsChargingFireball = true;
        if (FireballChargeCollider != null)
            FireballChargeCollider.Enabled = true;
    }

    public void CancelFireballCharge() => EndFireballCharge();

    void EndFireballCharge()
    {
        FireballChargeEffect?.Stop();
        Ship.Protection.IsChargingFireball = false;
        if (FireballChargeCollider != null)
            FireballChargeCollider.Enabled = false;
    }
}
