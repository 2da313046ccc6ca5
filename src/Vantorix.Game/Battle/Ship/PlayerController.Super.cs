using System.Collections;
using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// Super mode: all weapons fire at their highest level for some seconds. The equipped super wing decides what happens
/// at its end.
/// </summary>
public partial class PlayerController
{
    /// <summary>Seconds that super mode continues after the wings start to blink.</summary>
    const float SuperClosingSeconds = 2;
    const float DefaultSuperSeconds = 8;
    const float WingBlinkSeconds = 0.3f;
    const int WingBlinkCount = 4;

    public bool IsSuper;

    /// <summary>Seconds since super mode began.</summary>
    public float SecondsInSuper;

    /// <summary>Duration without the player's bonuses.</summary>
    public float BaseSuperSeconds = DefaultSuperSeconds;

    /// <summary>Duration with the player's bonuses.</summary>
    public float TotalSuperSeconds;

    /// <summary>
    /// Set by the first super mode of a battle and never cleared, so only that one ends with blinking wings.
    /// </summary>
    public bool HasStartedWingBlink;

    /// <summary>How often the blinking wings have been shown.</summary>
    public int WingBlinksShown;

    /// <summary>Scale of the large bullets. In super mode, all bullets are large.</summary>
    public float LargeBulletScale = 1.3f;

    /// <summary>Damage factor of the super wing during super mode.</summary>
    public float WingDamageFactorInSuper;

    /// <summary>Factor on all damage that the ship, its drones and its helpers deal.</summary>
    public float TeamDamageFactor = 1;

    Routine? phantomWingsRoutine;

    /// <summary>What the equipped super wing does when super mode ends.</summary>
    static readonly Dictionary<int, Action<PlayerController>> WingEndEffects = new()
    {
        [SuperWing.Carnival] = static controller => controller.RaisePowerByWing(),
        [SuperWing.Infinity] = static controller => controller.FreezeEnemies(),
        [SuperWing.Crossfire] = static controller => controller.BurnField(),
        [SuperWing.Chrysalis] = static controller => controller.Ship.Evolution.Start(forced: false),
        [SuperWing.Phantom] = static controller => controller.StartPhantomWings(),
        [SuperWing.Shifter] = static controller => controller.DropNextShipPickup(),
        [SuperWing.FireAndIce] = static controller =>
        {
            controller.FreezeEnemies();
            controller.BurnField();
        },
        [SuperWing.Bulwark] = static controller => controller.Ship.HawkShield.StartIfDown(),
        [SuperWing.Titan] = static controller => controller.Ship.Evolution.Start(forced: false),
    };

    /// <summary>Applies the two wings that work during super mode instead of at its end.</summary>
    internal void ApplySuperWingBonuses()
    {
        BaseSuperSeconds = BattleEquipment.Wing == SuperWing.Seraph ? 10 : DefaultSuperSeconds;
        WingDamageFactorInSuper = BattleEquipment.Wing == SuperWing.Lantern ? 1.2f : 1;
    }

    public void CalculateSuperSeconds()
    {
        TotalSuperSeconds =
            BaseSuperSeconds
            + BattleManager.Instance.SuperModeTalentBonus
            + PilotManager.Instance.SkillBonuses[(int)PilotSkill.SuperTime]
            + PlayerHangar.SuperSecondsPerWingStar * PlayerHangar.GetWingStars(BattleEquipment.Wing);
        if (BattlePilots.HasSquad(PilotSquad.SuperGirl) && BattleManager.Instance.ExtendedSuperModes == 0)
        {
            TotalSuperSeconds *= 1.5f;
            BattleManager.Instance.ExtendedSuperModes = 1;
        }
    }

    /// <summary>Ends super mode when its time is up. For the last two seconds, the wings blink as a warning.</summary>
    void UpdateSuper()
    {
        if (!IsSuper)
            return;
        SecondsInSuper += Time.Delta;
        if (SecondsInSuper >= TotalSuperSeconds && !HasStartedWingBlink)
        {
            HasStartedWingBlink = true;
            WingBlinksShown = 0;
            ShowBlinkingWings();
        }
        if (SecondsInSuper > TotalSuperSeconds + SuperClosingSeconds)
            EndSuper();
    }

    void EndSuper()
    {
        if (WingEndEffects.TryGetValue(BattleEquipment.Wing, out Action<PlayerController>? applyEffect))
            applyEffect(this);
        IsSuper = false;
        SoundManager.SharedInstance.PlayEffect("transform-end", 0.6f);
        if (CurrentShipIndex == ShipIndex.Ship5)
            Ship.ResizeShip5Laser(isSuper: false, forced: false);
        if (CurrentShipIndex == ShipIndex.Ship10)
            Ship.ResizeShip10Lasers(isSuper: false);
        PowerDisplay.Refresh();
        SecondsInSuper = 0;
        Ship.ShowWings(false);
        if (CurrentShipIndex == ShipIndex.Ship13)
            ShowAllowedBlades(isActive: false, WeaponPower);
    }

    public void ShowBlinkingWings()
    {
        WingBlinksShown++;
        Ship.ShowWings(true);
        if (WingBlinksShown < WingBlinkCount)
            CallLater(nameof(HideBlinkingWings), WingBlinkSeconds);
    }

    public void HideBlinkingWings()
    {
        Ship.ShowWings(false);
        CallLater(nameof(ShowBlinkingWings), WingBlinkSeconds);
    }

    void RaisePowerByWing()
    {
        bool isMatch = BattleManager.Instance.GetModeId() is BattleModeId.Match or BattleModeId.Survival;
        RaisePower(isMatch ? 1 : 2);
    }

    void FreezeEnemies()
    {
        const float FreezeSeconds = 6;
        Ship.ShieldPulses.IceEffect?.Play();
        foreach (Enemy enemy in Battlefield.Enemies)
            enemy.Flight?.Freeze(FreezeSeconds);
    }

    void BurnField()
    {
        if (Ship.BurningFieldTemplate != null)
            Pools.Spawn(Ship.BurningFieldTemplate);
    }

    /// <summary>Raises the damage for a while, if the ship wears skin 3 or 5.</summary>
    public void StartPhantomWings()
    {
        if (GetCurrentShipSkin() is not (3 or 5))
            return;
        StopRoutine(phantomWingsRoutine);
        phantomWingsRoutine = StartRoutine(RaiseDamageTemporarily());
    }

    public IEnumerator RaiseDamageTemporarily()
    {
        TeamDamageFactor = 1.2f;
        Ship.ShowUpgradeFlash();
        yield return Wait.Seconds(30);
        TeamDamageFactor = 1;
    }

    /// <summary>Drops the pickup that switches to the next ship.</summary>
    public void DropNextShipPickup()
    {
        if (CurrentShipIndex == ShipIndex.Ship10 || CurrentMission.IsRunning || MatchRecords.IsRandomShipMatch())
            return;
        int pickup = CurrentShipIndex + 1;
        // The next ship of a merged one is ship 9 or 10.
        if (pickup > Pickup.LastNormalShip)
            pickup = Pickup.TypeOfShip(GameRandom.Range(9, 11));
        Ship.ShieldPulses.IceEffect?.Play();
        Pools.Spawn<Pickup>("Bonus", Vector2.Zero).SetType(pickup);
    }
}
