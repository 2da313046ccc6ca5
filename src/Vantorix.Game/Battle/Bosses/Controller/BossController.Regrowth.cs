using System.Collections;

namespace Vantorix.Game;

// Some bosses revive two of their lost arms in each later phase. Their arms therefore do not break off when they are
// destroyed.
public partial class BossController
{
    const int RevivedArmCount = 2;

    /// <summary>Seconds between the beginning of a phase and the revival.</summary>
    const float RegrowDelay = 5;
    const float RevivedHealthFraction = 0.34f;
    const float RevivedArmFireInterval = 2.6f;

    /// <summary>Whether the boss revives lost arms. Its arms are the parts of its first phase.</summary>
    public bool RegrowsArms;

    /// <summary>Keeps destroyed arms attached, because parts that break off cannot be revived.</summary>
    void KeepLostArms()
    {
        if (!RegrowsArms)
            return;
        foreach (BossPart arm in Phase0Parts)
        {
            arm.BreaksOff = false;
            arm.ShouldBurnWhenDead = false;
        }
    }

    /// <summary>Revives some arms and fires their guns until they are destroyed again.</summary>
    IEnumerator Regrow()
    {
        yield return Wait.Seconds(RegrowDelay);
        List<BossPart> revivedArms =
        [
            .. Phase0Parts.Where(static arm => arm.Exists() && arm.IsDead).Take(RevivedArmCount),
        ];
        if (IsPlayingDeathAnimation || HasFallenApart || revivedArms.Count == 0)
            yield break;
        SoundManager.Instance.PlayEffect("boss-laugh");
        revivedArms.ForEach(ReviveArm);
        while (!IsPlayingDeathAnimation && !HasFallenApart && revivedArms.Exists(static arm => !arm.IsDead))
        {
            yield return Wait.Seconds(RevivedArmFireInterval);
            bool isStunned = stateBeforeStun != null;
            if (BattleManager.IsPlaying && !isStunned)
                revivedArms
                    .FindAll(static arm => !arm.IsDead)
                    .ForEach(static arm => arm.GetInChildren<BaseShot>()?.FireShot());
        }
    }

    static void ReviveArm(BossPart arm)
    {
        BattleEffects.PlayImpact("EffBossHit", arm.Transform.Position);
        // PartRevival works when its object is activated.
        arm.GameObject.SetActive(false);
        arm.GameObject.GetOrAdd<PartRevival>().HealthFraction = RevivedHealthFraction;
        arm.GameObject.SetActive(true);
    }
}
