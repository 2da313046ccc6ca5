using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// Stuns and weapon freezes: a stun disables steering and firing, and a weapon freeze only firing. Also the bullet
/// sweep, which destroys enemy bullets ahead of the ship for some seconds.
/// </summary>
public partial class PlayerController
{
    const float BulletSweepLength = 14;

    /// <summary>Value of <see cref="WeaponFreezeSecondsLeft"/> while the weapon works.</summary>
    const float NotFrozen = -1;

    public float StunSecondsLeft;
    public string? StunSound;

    public float WeaponFreezeSecondsLeft = NotFrozen;
    public bool IsWeaponFrozen;
    public GameObject? WeaponFreezeEffect;
    MeltingIce? ice;

    public float BulletSweepSecondsLeft;
    public float BulletSweepRadius;
    public int EnemyBulletMask = CollisionLayers.MaskOf("EnemyBullet");

    readonly CastHit[] sweepHits = new CastHit[128];

    /// <summary>Stuns the ship, unless a longer stun is running.</summary>
    public void ApplyStun(float seconds)
    {
        if (seconds < StunSecondsLeft)
            return;
        if (StunSound != null)
            SoundManager.SharedInstance.PlayEffect(StunSound);
        StunSecondsLeft = seconds;
        FreezeWeapon(seconds);
    }

    /// <summary>Stops the weapon, unless it is already frozen for longer.</summary>
    public void FreezeWeapon(float seconds)
    {
        if (BattleManager.Instance.GetModeId() == BattleModeId.UniverseX || seconds <= WeaponFreezeSecondsLeft)
            return;
        if (WeaponFreezeSecondsLeft <= 0)
            SoundManager.SharedInstance.PlayEffect(Sounds.BrokenGun);
        WeaponFreezeSecondsLeft = seconds;
        WeaponFreezeEffect?.SetActive(true);
        IsWeaponFrozen = true;
        Ship.StopAnimationsWhileFrozen();
    }

    /// <summary>Freezes the weapon, and shows ice that melts as the freeze runs out.</summary>
    public void FreezeWeaponInIce(float seconds)
    {
        FreezeWeapon(seconds);
        if (!IsWeaponFrozen)
            return;
        ice ??= MeltingIce.CreateAround(GameObject);
        ice.StartMelting(seconds);
    }

    public void EndWeaponFreeze()
    {
        if (!IsWeaponFrozen)
            return;
        WeaponFreezeSecondsLeft = NotFrozen;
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
        else if (WeaponFreezeSecondsLeft > NotFrozen)
            EndWeaponFreeze();
        if (BulletSweepSecondsLeft > 0)
        {
            BulletSweepSecondsLeft -= Time.Delta;
            SweepBulletsAhead();
        }
    }

    public void StartBulletSweep(float seconds, float radius)
    {
        BulletSweepSecondsLeft = seconds;
        BulletSweepRadius = radius;
    }

    public void StopBulletSweep() => BulletSweepSecondsLeft = 0;

    /// <summary>Destroys the enemy bullets in a wide beam ahead of the ship.</summary>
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
