using System.Collections;
using System.Numerics;

namespace Vantorix.Game;

/// <summary>Ship 9's shield wave: the ship charges while nothing can hit it, then throws a slow fireball.</summary>
public partial class PlayerController
{
    /// <summary>Damage in percent of the target's health. World bosses lose next to nothing.</summary>
    const float WaveBossShare = 3;
    const float WaveWorldBossShare = 0.000001f;
    const float WaveEnemyShare = 10;

    public float delayBeforeFireShield = 2;
    public ParticleSystem? prepareShieldEffect;
    public CircleCollider? shieldCollider;

    /// <summary>Whether the ship has started throwing waves.</summary>
    public bool isFireShieldStart { get; set; }

    Routine? shieldWaveRoutine;

    public void Fire9_ShieldWave(bool forced)
    {
        if ((isFireShieldStart && !forced) || !GameObject.Active)
            return;
        isFireShieldStart = true;
        StopRoutine(shieldWaveRoutine);
        shieldWaveRoutine = StartRoutine(IFire9_ShieldWave());
    }

    public IEnumerator IFire9_ShieldWave()
    {
        while (isFireShieldStart && typeBull == ShipIndex.Ship9)
        {
            PrepareShieldEffect();
            yield return Wait.Seconds(delayBeforeFireShield);
            BulletController wave = ThrowFireball();
            EndShieldCharge();
            bool isEvolved = player.evolveLevel >= 1;
            wave.SetScaleFade(1, isEvolved && player.IsEvolving ? 1.5f : 1);
            if (isEvolved)
                break;
            yield return Wait.Seconds(GetNextFireShieldBomb());
        }
        EndShieldCharge();
    }

    BulletController ThrowFireball()
    {
        int skin = ItemManager.SkinOf(9);
        Vector2 position = Transform.Position + new Vector2(0, 1);
        BulletController wave = Pools.Spawn<BulletController>("BullPlayer", position);
        wave.fbp = Pools.Spawn<FireBallParticle>(
            skin is >= 1 and <= 6 ? "fireball" + (skin + 1) : "fireball",
            position,
            0,
            wave.Transform
        );
        float bossShare =
            GameManager.Instance.GetGameMode() == GamePlayMode.BossWorld ? WaveWorldBossShare : WaveBossShare;
        wave.setBull(
            BulletBox.Blade,
            (0.5f + 0.016f * EffectiveUpgrades(9)) * GetSkinDamageMult(9, skin),
            4,
            type: BulletController.NIGHT_MARE,
            dmgPercentagePerBoss: bossShare,
            dmgPercentagePerEnemy: WaveEnemyShare,
            reHitSameTarget: bull9canReHit
        );
        wave.SetSprite(MGBulletConfig.instance.ship9_bullShieldWave_sprites[skin, ShotStrength.Strong]);
        return wave;
    }

    public int GetNextFireShieldBomb() => Rng.Range(13, 22);

    public void PrepareShieldEffect()
    {
        prepareShieldEffect?.Play();
        player.ActivateShieldBomb(true);
        if (shieldCollider != null)
            shieldCollider.Enabled = true;
    }

    public void StopPrepShieldBomb() => EndShieldCharge();

    void EndShieldCharge()
    {
        prepareShieldEffect?.Stop();
        player.ActivateShieldBomb(false);
        if (shieldCollider != null)
            shieldCollider.Enabled = false;
    }
}
