using System.Collections;

namespace Vantorix.Game;

// Revives some of the boss's arms. Those that were shot off stay attached to it, dead, until then.
public partial class MGBossController
{
    const int RevivedArmCount = 2;
    const float RegrowDelay = 5;
    const float RevivedHealthFraction = 0.34f;
    const float RevivedArmFireInterval = 2.6f;

    /// <summary>
    /// Whether each later phase revives two destroyed parts of the first one, with a third of their health.
    /// </summary>
    public bool regrows;

    /// <summary>Keeps destroyed arms attached, because parts that break off cannot be revived.</summary>
    void KeepLostArms()
    {
        if (!regrows)
            return;
        foreach (MGBaseModule arm in phase0Objs)
        {
            arm.breaksOff = false;
            arm.burnOnDes = false;
        }
    }

    IEnumerator Regrow()
    {
        yield return Wait.Seconds(RegrowDelay);
        List<MGBaseModule> revivedArms =
        [
            .. phase0Objs.Where(static arm => arm.IsAlive() && arm.isDead).Take(RevivedArmCount),
        ];
        if (isPlayingDieAnim || isBossDestroyed || revivedArms.Count == 0)
            yield break;
        SoundManager.Instance.PlaySoundFx("boss-laugh");
        foreach (MGBaseModule arm in revivedArms)
        {
            BattleEffects.Impact("EffBossHit", arm.Transform.Position);
            arm.GameObject.SetActive(false);
            arm.GameObject.GetOrAdd<MGSetHealthOnEnable>().targetHealthPerc = RevivedHealthFraction;
            arm.GameObject.SetActive(true);
        }
        while (!isPlayingDieAnim && !isBossDestroyed && revivedArms.Exists(static arm => !arm.isDead))
        {
            yield return Wait.Seconds(RevivedArmFireInterval);
            if (GameManager.isPlaying && stateBeforeStun == null)
                revivedArms
                    .FindAll(static arm => !arm.isDead)
                    .ForEach(static arm => arm.GetInChildren<SkarvelBaseShot>()?.Shot());
        }
    }
}
