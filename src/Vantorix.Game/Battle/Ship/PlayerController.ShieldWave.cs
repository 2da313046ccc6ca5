using System.Collections;
using System.Numerics;

namespace Vantorix.Game;

/// <summary>Ship 9's shield wave: the ship charges while nothing can hit it, then throws a slow fireball.</summary>
public partial class PlayerController
{
    /// <summary>Damage in percent of the target's health. World bosses lose next to nothing.</summary>
    const float WaveBossDamagePercent = 3;
    const float WaveWorldBossDamagePercent = 0.000001f;
    const float WaveEnemyDamagePercent = 10;

    public float WaveChargeSeconds = 2;
    public ParticleSystem? WaveChargeEffect;
    public CircleCollider? WaveChargeCollider;

    /// <summary>Whether the ship has started throwing waves.</summary>
    public bool HasStartedShieldWaves { get; set; }

    Routine? shieldWaveRoutine;

    public void StartShieldWaves(bool forced)
    {
        if ((HasStartedShieldWaves && !forced) || !GameObject.Active)
            return;
        HasStartedShieldWaves = true;
        StopRoutine(shieldWaveRoutine);
        shieldWaveRoutine = StartRoutine(ThrowShieldWaves());
    }

    public IEnumerator ThrowShieldWaves()
    {
        while (HasStartedShieldWaves && CurrentShipIndex == ShipIndex.Ship9)
        {
            StartWaveCharge();
            yield return Wait.Seconds(WaveChargeSeconds);
            PlayerBullet wave = ThrowFireball();
            EndWaveCharge();
            bool isEvolved = Ship.EvolveLevel >= 1;
            wave.SetAlphaAndScale(1, isEvolved && Ship.IsEvolved ? 1.5f : 1);
            if (isEvolved)
                break;
            yield return Wait.Seconds(RandomWaveInterval());
        }
        EndWaveCharge();
    }

    PlayerBullet ThrowFireball()
    {
        int skin = PlayerState.SkinOf(9);
        Vector2 position = Transform.Position + new Vector2(0, 1);
        PlayerBullet wave = Pools.Spawn<PlayerBullet>("BullPlayer", position);
        wave.Fireball = Pools.Spawn<ShieldWaveFireball>(
            skin is >= 1 and <= 6 ? "fireball" + (skin + 1) : "fireball",
            position,
            0,
            wave.Transform
        );
        float bossShare =
            BattleManager.Instance.GetGameMode() == GamePlayMode.BossWorld
                ? WaveWorldBossDamagePercent
                : WaveBossDamagePercent;
        wave.Initialise(
            BulletHitShape.Blade,
            (0.5f + 0.016f * EffectiveUpgrades(9)) * GetSkinDamageFactor(9, skin),
            4,
            type: PlayerBullet.ShieldWave9,
            dmgPercentagePerBoss: bossShare,
            dmgPercentagePerEnemy: WaveEnemyDamagePercent,
            reHitSameTarget: CanShip9FireballHitAgain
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
