using System.Collections;
using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// The fireballs of ship 9. The ship charges each of them for a while, in which nothing can hit it, and then throws it.
/// A fireball is a slow bullet, surrounded by the flames of a <see cref="ShieldWaveFireball"/>.
/// </summary>
public partial class PlayerController
{
    /// <summary>Percentage of its health that an enemy loses when a fireball hits it.</summary>
    const float WaveEnemyDamagePercent = 10;

    /// <summary>The same for a boss.</summary>
    const float WaveBossDamagePercent = 3;

    /// <summary>Next to nothing, because many players fight the same world boss.</summary>
    const float WaveWorldBossDamagePercent = 0.000001f;

    public float WaveChargeSeconds = 2;
    public ParticleSystem? WaveChargeEffect;
    public CircleCollider? WaveChargeCollider;

    /// <summary>Whether the ship has started throwing fireballs.</summary>
    public bool HasStartedShieldWaves { get; set; }

    Routine? shieldWaveRoutine;

    /// <param name="shouldRestart">Whether to start again if the ship is already throwing fireballs.</param>
    public void StartShieldWaves(bool shouldRestart)
    {
        if (HasStartedShieldWaves && !shouldRestart)
            return;
        if (!GameObject.Active)
            return;
        HasStartedShieldWaves = true;
        StopRoutine(shieldWaveRoutine);
        shieldWaveRoutine = StartRoutine(ChargeAndThrowWaves());
    }

    /// <summary>Charges and throws one fireball after another, as long as the player flies this ship.</summary>
    public IEnumerator ChargeAndThrowWaves()
    {
        while (HasStartedShieldWaves && CurrentShipIndex == ShipIndex.Ship9)
        {
            StartWaveCharge();
            yield return Wait.Seconds(WaveChargeSeconds);
            PlayerBullet fireball = ThrowWave();
            EndWaveCharge();
            bool canEvolve = Ship.EvolveLevel >= 1;
            fireball.SetAlphaAndScale(1, canEvolve && Ship.IsEvolved ? 1.5f : 1);
            // A ship that can evolve only throws one fireball when it appears, and one each time it evolves.
            if (canEvolve)
                break;
            yield return Wait.Seconds(RandomWaveInterval());
        }
        EndWaveCharge();
    }

    PlayerBullet ThrowWave()
    {
        int skin = BattleSkins.OfShip(9);
        Vector2 position = Transform.Position + new Vector2(0, 1);
        PlayerBullet fireball = Pools.Spawn<PlayerBullet>("BullPlayer", position);
        string template = skin is >= 1 and <= 6 ? "fireball" + (skin + 1) : "fireball";
        fireball.Fireball = Pools.Spawn<ShieldWaveFireball>(template, position, 0, fireball.Transform);
        float damage = (0.5f + 0.016f * EffectiveUpgrades(9)) * GetSkinDamageFactor(9, skin);
        bool isWorldBoss = BattleManager.Instance.GetGameMode() == GamePlayMode.BossWorld;
        fireball.Initialise(
            BulletHitShape.Blade,
            damage,
            4,
            type: PlayerBullet.Ship9ShieldWave,
            bossHealthPercent: isWorldBoss ? WaveWorldBossDamagePercent : WaveBossDamagePercent,
            enemyHealthPercent: WaveEnemyDamagePercent,
            canHitTargetAgain: CanShip9FireballHitAgain
        );
        fireball.SetSprite(PlayerBulletLooks.Instance.Ship9ShieldWaveSprites[skin, ShotStrength.Strong]);
        return fireball;
    }

    public int RandomWaveInterval() => GameRandom.Range(13, 22);

    public void StartWaveCharge()
    {
        WaveChargeEffect?.Play();
        Ship.SetChargingShieldWave(true);
        if (WaveChargeCollider != null)
            WaveChargeCollider.Enabled = true;
    }

    public void CancelWaveCharge() => EndWaveCharge();

    void EndWaveCharge()
    {
        WaveChargeEffect?.Stop();
        Ship.SetChargingShieldWave(false);
        if (WaveChargeCollider != null)
            WaveChargeCollider.Enabled = false;
    }
}
