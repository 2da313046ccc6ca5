using System.Collections;
using System.Numerics;

namespace Vantorix.Game;

/// <summary>The stun stops steering and firing; the weapon freeze only firing. And a sweep that clears enemy bullets ahead.</summary>
public partial class PlayerController
{
    const float SweepDistance = 14;

    public float stunDur;
    public string? acStun;

    /// <summary>-1 when not frozen.</summary>
    public float curWeaponFrozenDur = -1;
    public bool isFrozen;
    public GameObject? fxBeFrozen;
    MeltingIce? ice;

    public float destroyEbullDur;
    public float destroyEbullRadius;
    public int maskEbull = Layers.Mask("EnemyBullet");

    readonly Hit[] sweepHits = new Hit[128];

    /// <summary>A shorter stun never cuts a longer one.</summary>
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
            SoundManager.instance.PlaySoundFx(GAMESTATE.SOUND_BROKEN_GUN);
        curWeaponFrozenDur = dur;
        fxBeFrozen?.SetActive(true);
        isFrozen = true;
        player.RefreshFrozenStatus();
    }

    /// <summary>Frost that one sees, and sees melt.</summary>
    public void FreezeOver(float dur)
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

    void StepStunAndFreeze()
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
        int count = Physics.CircleCastAll(Transform.Position, destroyEbullRadius, Vector2.UnitY, SweepDistance, sweepHits, maskEbull);
        for (int i = 0; i < count; i++)
        {
            if (sweepHits[i].Object.Get<EBull>() is { canIgnoreDestroyers: false } bullet)
                bullet.DestroyByDestroyer();
        }
        PatternField.DestroyAlong(Transform.Position, destroyEbullRadius, new Vector2(0, SweepDistance));
    }
}
