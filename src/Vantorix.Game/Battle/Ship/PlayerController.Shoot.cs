using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// The shot timer. It fires at most one shot per update, so real fire rates are whole numbers of updates.
/// </summary>
public partial class PlayerController
{
    public float shootDelay = 0.12f;

    /// <summary>Seconds since the last shot. It keeps running while the weapon is disabled.</summary>
    public float sec;
    public float acidShootDelayMult = 1;

    // Seconds since the last shots of the secondary weapons of ships 5, 7 and 9.
    public float secBullet9;
    public float secSubAimBullet9;
    public float secSubBullet9;
    public float secSubBullet7;
    public float secSubBullet5;

    /// <summary>Ship 7's side guns fire while this is 0 or less.</summary>
    public float secCD = -0.07f;

    /// <summary>Seconds between two lightning chains of the electro bomb, and until the next one.</summary>
    public float ebombInterval = 2;
    float _ebombInterval;
    public float bull7evolve_shotInterval = 1.5f;
    public float bull7evolve_timeTillNextShot;

    /// <summary>The same for the evolved ship 12, whose chains depend on the evolve level.</summary>
    public float[] thunderInterval12 = [1.1f, 0.9f, 0.7f];
    float _thunderInterval12;

    /// <summary>
    /// Seconds between two shots by ship and power level. All other ships use 0.115, or 0.12 in super mode.
    /// </summary>
    static readonly Dictionary<int, (Func<int, float> Normal, float Super)> Delays = new()
    {
        [ShipIndex.Ship1] = (static _ => 0.108f, 0.108f),
        [ShipIndex.Ship3] = (static level => level <= 4 ? 0.115f : 0.12f - 0.0075f * (level - 4), 0.05f),
        [ShipIndex.Ship4] = (static _ => 0.08f, 0.12f),
        [ShipIndex.Ship5] = (static _ => 0.07f, 0.033333f),
        [ShipIndex.Ship6] = (static level => 0.15f - 0.005f * level, 0.050000012f),
        [ShipIndex.Ship7] = (static _ => 0.08f, 0.08f),
        [ShipIndex.Ship8] = (static _ => 0.08f, 0.08f),
        [ShipIndex.Ship9] = (static _ => 0.07f, 0.07f),
        [ShipIndex.Ship10] = (static level => 0.45f - 0.015f * level, 0.225f),
        [ShipIndex.Ship13] = (static level => 0.15f - 0.003f * level, 0.1f),
    };

    /// <summary>Whether the ship is evolved at a level that changes its weapon.</summary>
    public bool isEvolved => player.IsEvolving && player.evolveLevel > 1;

    public void Shoot()
    {
        if (GameManager.Instance.GetGameMode() == GamePlayMode.UniverseX || CheckShootBanned())
            return;
        UpdateSideWeapons();
        acidShootDelayMult = HasDebuff(PlayerDebuff.Corroded) ? 1 + player.gooAmount * 4 : 1;
        shootDelay = ShotDelay();
        if (player.tempState == TemperatureState.burned && !player.isElementalShieldOn)
            shootDelay /=
                shieldType == ShieldType.Fire ? Player.TEMP_BURNED_ATKSPDMULT_SHIELD : Player.TEMP_BURNED_ATKSPDMULT;
        if (sec < shootDelay * acidShootDelayMult)
            return;
        Fire(super);
        sec = 0;
    }

    float ShotDelay()
    {
        if (isEvolved && typeBull is ShipIndex.Ship1 or ShipIndex.Ship2)
            return typeBull == ShipIndex.Ship1 ? 0.0918f : 0.08f;
        if (!Delays.TryGetValue(typeBull, out (Func<int, float> Normal, float Super) delay))
            return super ? 0.12f : 0.115f;
        return super ? delay.Super : delay.Normal(tableLevel);
    }

    void UpdateSideWeapons()
    {
        if (typeBull == ShipIndex.Ship7 && isEvolved)
        {
            if (bull7evolve_timeTillNextShot > 0)
                bull7evolve_timeTillNextShot -= Time.Delta;
            else if (FireBull7Evolve())
                bull7evolve_timeTillNextShot = bull7evolve_shotInterval;
        }
        if (bombType == BombType.Electro && ItemManager.activeBoom && IsDue(ref _ebombInterval, ebombInterval))
            FireChain(Transform.Position, 0, 0.5f);
        if (
            typeBull == ShipIndex.Ship12
            && player.evolveLevel > 0
            && player.isEvolve12
            && IsDue(ref _thunderInterval12, thunderInterval12[player.evolveLevel - 1])
        )
            Fire12_Chain();
    }

    /// <summary>Counts a timer down. Returns true and restarts it when it has run out.</summary>
    static bool IsDue(ref float timer, float interval)
    {
        if (timer > 0)
        {
            timer -= Time.Delta;
            return false;
        }
        timer = interval;
        return true;
    }

    void UpdateShotTimers()
    {
        float delta = Time.Delta;
        sec += delta;
        secBullet9 += delta;
        secSubAimBullet9 += delta;
        secSubBullet9 += delta;
        secSubBullet7 += delta;
        secSubBullet5 += delta;
    }

    /// <summary>Ship 7's side guns fire for 0.07 s at a time, more often at higher power levels.</summary>
    void UpdateSideGunWindow()
    {
        secCD += Time.Delta;
        int level = super || player.IsEvolving ? MaxPower : tableLevel;
        float step = ItemManager.SkinOf(7) == 2 && typeBull == ShipIndex.Ship7 ? 0.075f : 0.15f;
        if (secCD > (16 - level) * step)
            secCD = -0.07f;
    }
}
