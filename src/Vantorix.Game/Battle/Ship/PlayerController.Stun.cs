using System.Collections;
using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// A stun disables steering and firing, a weapon freeze only firing. Also a timed sweep that destroys enemy bullets
/// ahead of the ship.
/// </summary>
public partial class PlayerController
{
    const float BulletSweepLength = 14;

    public float StunSecondsLeft;
    public string? StunSound;

    /// <summary>Seconds until the weapon works again; -1 when it is not frozen.</summary>
    public float WeaponFreezeSecondsLeft = -1;
    public bool IsWeaponFrozen;
    public GameObject? WeaponFreezeEffect;
    MeltingIce? ice;

    public float BulletSweepSecondsLeft;
    public float BulletSweepRadius;
    public int EnemyBulletMask = CollisionLayers.Mask("EnemyBullet");

    readonly CastHit[] sweepHits = new CastHit[128];

    /// <summary>Stuns the ship, unless a longer stun is running.</summary>
    public void ApplyStun(float dur)
    {
        if (dur < StunSecondsLeft)
            return;
        if (StunSound != null)
            SoundManager.SharedInstance.PlayEffect(StunSound);
        StunSecondsLeft = dur;
        FreezeWeapon(dur);
    }

    public void FreezeWeapon(float dur)
    {
        if (BattleManager.Instance.GetGameMode() == GamePlayMode.UniverseX || dur <= WeaponFreezeSecondsLeft)
            return;
        if (WeaponFreezeSecondsLeft <= 0)
            SoundManager.SharedInstance.PlayEffect(Sounds.BrokenGun);
        WeaponFreezeSecondsLeft = dur;
        WeaponFreezeEffect?.SetActive(true);
        IsWeaponFrozen = true;
        Ship.StopAnimationsWhileFrozen();
    }

    /// <summary>Freezes the weapon, and shows ice that melts as the freeze runs out.</summary>
    public void FreezeWeaponInIce(float dur)
    {
        FreezeWeapon(dur);
        if (IsWeaponFrozen)
            (ice ??= MeltingIce.CreateAround(GameObject)).StartMelting(dur);
    }

    public void EndWeaponFreeze()
    {
        if (!IsWeaponFrozen)
            return;
        WeaponFreezeSecondsLeft = -1;
        Thaw();
    }

    public IEnumerator ThawAfterDelay(float dur)
    {
        yield return Wait.Seconds(dur);
        Thaw();
    }

    void Thaw()
    {
        IsWeaponFrozen = false;
        Ship.StopAnimationsWhileFrozen();
        WeaponFreezeEffect?.SetActive(false);
        ice?.GameObject.SetActive(false);
    }

    void UpdateStunAndFreeze()
    {
        if (StunSecondsLeft > 0)
            StunSecondsLeft -= Time.Delta;
        if (WeaponFreezeSecondsLeft > 0)
            WeaponFreezeSecondsLeft -= Time.Delta;
        else if (WeaponFreezeSecondsLeft > -1)
            EndWeaponFreeze();
        if (BulletSweepSecondsLeft > 0)
        {
            BulletSweepSecondsLeft -= Time.Delta;
            SweepBulletsAhead();
        }
    }

    public void StartBulletSweep(float dur, float radius)
    {
        BulletSweepSecondsLeft = dur;
        BulletSweepRadius = radius;
    }

    public void StopBulletSweep() => BulletSweepSecondsLeft = 0;

    public void SweepBulletsAhead()
    {
        int count = Physics.CircleCastAll(
            Transform.Position,
            BulletSweepRadius,
            Vector2.UnitY,
            BulletSweepLength,
            sweepHits,
            EnemyBulletMask
        );
        for (int i = 0; i < count; i++)
        {
            if (sweepHits[i].Object.Get<EnemyBullet>() is { CanResistClearers: false } bullet)
                bullet.ClearWithEffect();
        }
        PatternField.DestroyAlong(Transform.Position, BulletSweepRadius, new Vector2(0, BulletSweepLength));
    }
}
