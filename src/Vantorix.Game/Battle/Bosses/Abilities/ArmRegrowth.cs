using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Revives two of a boss's lost arms in each later phase. The arms are the parts of its first phase. They do not break
/// off when they are destroyed.
/// </summary>
public sealed class ArmRegrowth : Component
{
    const int RevivedArmCount = 2;

    /// <summary>Seconds between the beginning of a phase and the revival.</summary>
    const float Delay = 5;
    const float RevivedHealthFraction = 0.34f;
    const float FireInterval = 2.6f;

    BossController Boss => Get<BossController>()!;

    List<BossPart> Arms => Boss.Phases[0].Parts;

    /// <summary>Keeps destroyed arms attached, because parts that break off cannot be revived.</summary>
    protected override void Start()
    {
        foreach (BossPart arm in Arms)
        {
            arm.BreaksOff = false;
            arm.ShouldBurnWhenDead = false;
        }
    }

    /// <summary>Called when the boss begins another phase than the first.</summary>
    public void OnLaterPhase() => StartRoutine(ReviveArms());

    /// <summary>Revives some arms and fires their guns until they are destroyed again.</summary>
    IEnumerator ReviveArms()
    {
        yield return Wait.Seconds(Delay);
        List<BossPart> revivedArms = [.. Arms.Where(static arm => arm.Exists() && arm.IsDead).Take(RevivedArmCount)];
        if (Boss.IsDying || revivedArms.Count == 0)
            yield break;
        SoundManager.Instance.PlayEffect("boss-laugh");
        revivedArms.ForEach(Revive);
        while (!Boss.IsDying && revivedArms.Exists(static arm => !arm.IsDead))
        {
            yield return Wait.Seconds(FireInterval);
            if (BattleManager.IsPlaying && !Boss.Stun.IsActive)
                revivedArms
                    .FindAll(static arm => !arm.IsDead)
                    .ForEach(static arm => arm.GetInChildren<BaseShot>()?.FireShot());
        }
    }

    static void Revive(BossPart arm)
    {
        BattleEffects.PlayImpact("BossHit", arm.Transform.Position);
        // PartRevival works when its object is activated.
        arm.GameObject.SetActive(false);
        arm.GameObject.GetOrAdd<PartRevival>().HealthFraction = RevivedHealthFraction;
        arm.GameObject.SetActive(true);
    }
}
