using System.Collections;
using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// The shield waves of ship 9. The ship charges each wave for a while, in which nothing can hit it, and then throws it.
/// A wave is a slow bullet, surrounded by the flames of a <see cref="ShieldWaveFireball"/>.
/// </summary>
public partial class PlayerController
{
    /// <summary>Percentage of its health that an enemy loses when a wave hits it.</summary>
    const float WaveEnemyDamagePercent = 10;

    /// <summary>The same for a boss.</summary>
    const float WaveBossDamagePercent = 3;

    /// <summary>Next to nothing, because many players fight the same world boss.</summary>
    const float WaveWorldBossDamagePercent = 0.000001f;

    public float WaveChargeSeconds = 2;
    public ParticleSystem? WaveChargeEffect;
    public CircleCollider? WaveChargeCollider;

    /// <summary>Whether the ship has started throwing waves.</summary>
    public bool HasStartedShieldWaves { get; set; }

    Routine? shieldWaveRoutine;

    /// <param name="shouldRestart">Whether to start again if the ship is already throwing waves.</param>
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

    /// <summary>Charges and throws one wave after another, as long as the player flies this ship.</summary>
    public IEnumerator ChargeAndThrowWaves()
    {
        while (HasStartedShieldWaves && CurrentShipIndex == ShipIndex.Ship9)
        {
            StartWaveCharge();
            yield return Wait.Seconds(WaveChargeSeconds);
            PlayerBullet wave = ThrowWave();
            EndWaveCharge();
            bool canEvolve = Ship.EvolveLevel >= 1;
            wave.SetAlphaAndScale(1, canEvolve && Ship.IsEvolved ? 1.5f : 1);
            // A ship that can evolve only throws one wave when it appears, and one each time it evolves.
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
        PlayerBullet wave = Pools.Spawn<PlayerBullet>("BullPlayer", position);
        string template = skin is >= 1 and <= 6 ? "fireball" + (skin + 1) : "fireball";
        wave.Fireball = Pools.Spawn<ShieldWaveFireball>(template, position, 0, wave.Transform);
        float damage = (0.5f + 0.016f * EffectiveUpgrades(9)) * GetSkinDamageFactor(9, skin);
        bool isWorldBoss = BattleManager.Instance.GetGameMode() == GamePlayMode.BossWorld;
        wave.Initialise(
            BulletHitShape.Blade,
            damage,
            4,
            type: PlayerBullet.Ship9ShieldWave,
            bossHealthPercent: isWorldBoss ? WaveWorldBossDamagePercent : WaveBossDamagePercent,
            enemyHealthPercent: WaveEnemyDamagePercent,
            canHitTargetAgain: CanShip9FireballHitAgain
        );
        wave.SetSprite(PlayerBulletLooks.Instance.Ship9ShieldWaveSprites[skin, ShotStrength.Strong]);
        return wave;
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
