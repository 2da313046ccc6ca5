/*
 * Decides what drone 10 does whenever its shot timer runs out. Shoot calls RandomSkillDrone10 just
 * before Fire, and typeSkill10 carries the result between them: Fire starts a dive only on ATTACK,
 * because an upgrade or a call for support has already run by then. A dive hides the drone until
 * ShowImageMini10 is called.
 */
using System.Collections;

namespace Vantorix.Game;

public enum TypeSkillDrone10
{
    BUFF = 0,
    ATTACK = 1,
    SUPPORT = 2,
}

/// <summary>Drone 10 dives through the enemies, upgrades the ship's weapon, or calls another drone.</summary>
public partial class MiniShipController
{
    const int MinBuffRoll = 60;
    const int MinSupportRoll = 80;
    const int CallableDroneCount = 9;

    public TypeSkillDrone10 typeSkill10 = TypeSkillDrone10.ATTACK;

    public void RandomSkillDrone10()
    {
        int roll = Rng.Range(0, 100);
        // Attack is the fallback. A roll of 85 with both places beside the ship taken, or of 70
        // with the weapon at its cap, leaves it in force, so the drone dives.
        typeSkill10 = TypeSkillDrone10.ATTACK;
        if (roll >= MinSupportRoll && (Battle.miniLeft == 0 || Battle.miniRight == 0))
            CallSupport();
        else if (roll is >= MinBuffRoll and < MinSupportRoll)
            UpgradeShipWeapon();
    }

    void UpgradeShipWeapon()
    {
        PlayerController ship = PlayerController.Instance;
        if (ship.levelBull >= PlayerController.PowerCapOf(ship.typeBull + 1))
            return;
        typeSkill10 = TypeSkillDrone10.BUFF;
        PlaySound(Sounds.SOUND_COIN, 1);
        Player.Instance.ShowUpgradeFlash();
        ship.LevelBullUp(1);
        PlayerController.RefreshPowerDisplay();
        look.Signal();
    }

    void CallSupport()
    {
        typeSkill10 = TypeSkillDrone10.SUPPORT;
        PlaySound(Sounds.SOUND_CALL_DRONE10, 1);
        look.Signal();
        StartRoutine(WaitCallSupport());
    }

    static IEnumerator WaitCallSupport()
    {
        // OnDisable stops the drone's routines, so no bonus appears if the drone is disabled
        // during this second.
        yield return Wait.Seconds(1);
        Pools
            .Spawn<BonusMiniController>("BonusMini", Player.Instance.Transform.Position)
            .SetType(Rng.Range(0, CallableDroneCount));
    }

    void FireMiniShip10()
    {
        PlaySound(Sounds.SOUND_FIRE_DRONE10);
        look.Hide(true);
        // Rolled once, so that both dives of a fully upgraded drone get the same height.
        float height = Rng.Range(5f, 6f);
        if (isFullyUpgraded)
        {
            Dive(1.5f, height);
            Dive(-1.5f, height);
        }
        else
        {
            Dive(0, height);
        }
    }

    void Dive(float offsetX, float height)
    {
        BulletDrone10 dive = Pools.Spawn<BulletDrone10>("BulletDrone10", Transform.Position);
        dive.SetInfo(damage, this);
        dive.Shoot(offsetX, height);
    }

    /// <summary>Shows the drone again after its dive.</summary>
    public void ShowImageMini10() => look.Hide(false);
}
