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

    public float stunDur;
    public string? acStun;

    /// <summary>Seconds until the weapon works again; -1 when it is not frozen.</summary>
    public float curWeaponFrozenDur = -1;
    public bool isFrozen;
    public GameObject? fxBeFrozen;
    MeltingIce? ice;

    public float destroyEbullDur;
    public float destroyEbullRadius;
    public int maskEbull = Layers.Mask("EnemyBullet");

    readonly Hit[] sweepHits = new Hit[128];

    /// <summary>Stuns the ship, unless a longer stun is running.</summary>
    public void ApplyStun(float dur)
    {
        if (dur < stunDur)
            return;
        if (acStun != null)
            SoundManager.instance.PlaySoundFx(acStun);
        stunDur = dur;
        FreezeWeapon(dur);
    }

    public void FreezeWeapon(float dur)
    {
        if (GameManager.Instance.GetGameMode() == GamePlayMode.UniverseX || dur <= curWeaponFrozenDur)
            return;
        if (curWeaponFrozenDur <= 0)
            SoundManager.instance.PlaySoundFx(Sounds.SOUND_BROKEN_GUN);
        curWeaponFrozenDur = dur;
        fxBeFrozen?.SetActive(true);
        isFrozen = true;
        player.RefreshFrozenStatus();
    }

    /// <summary>Freezes the weapon, and shows ice that melts as the freeze runs out.</summary>
    public void FreezeInIce(float dur)
    {
        FreezeWeapon(dur);
        if (isFrozen)
            (ice ??= MeltingIce.Around(GameObject)).Begin(dur);
    }

    public void BreakFrozen()
    {
        if (!isFrozen)
            return;
        curWeaponFrozenDur = -1;
        Thaw();
    }

    public IEnumerator WaitHideFrozen(float dur)
    {
        yield return Wait.Seconds(dur);
        Thaw();
    }

    void Thaw()
    {
        isFrozen = false;
        player.RefreshFrozenStatus();
        fxBeFrozen?.SetActive(false);
        ice?.GameObject.SetActive(false);
    }

    void UpdateStunAndFreeze()
    {
        if (stunDur > 0)
            stunDur -= Time.Delta;
        if (curWeaponFrozenDur > 0)
            curWeaponFrozenDur -= Time.Delta;
        else if (curWeaponFrozenDur > -1)
            BreakFrozen();
        if (destroyEbullDur > 0)
        {
            destroyEbullDur -= Time.Delta;
            DestroyEbullByRaycast();
        }
    }

    public void SetDestroyEbullByRaycast(float dur, float radius)
    {
        destroyEbullDur = dur;
        destroyEbullRadius = radius;
    }

    public void StopDestroyEbullByRaycast() => destroyEbullDur = 0;

    public void DestroyEbullByRaycast()
    {
        int count = Physics.CircleCastAll(
            Transform.Position,
            destroyEbullRadius,
            Vector2.UnitY,
            BulletSweepLength,
            sweepHits,
            maskEbull
        );
        for (int i = 0; i < count; i++)
        {
            if (sweepHits[i].Object.Get<EBull>() is { canIgnoreDestroyers: false } bullet)
                bullet.DestroyByDestroyer();
        }
        PatternField.DestroyAlong(Transform.Position, destroyEbullRadius, new Vector2(0, BulletSweepLength));
    }
}
