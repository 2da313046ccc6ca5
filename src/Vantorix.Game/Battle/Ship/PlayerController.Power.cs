namespace Vantorix.Game;

/// <summary>The ship's weapon and its power level.</summary>
public partial class PlayerController
{
    public const int MaxPower = 15;

    static readonly int[] LaserShips = [ShipIndex.Ship5, ShipIndex.Ship9, ShipIndex.Ship10];
    static readonly int[] HomingShips = [ShipIndex.Ship4, ShipIndex.Ship7, ShipIndex.Ship9, ShipIndex.Ship10];

    /// <summary>The current ship: one of the constants of <see cref="ShipIndex"/>.</summary>
    public int CurrentShipIndex;

    /// <summary>The ship last set by a special skin mission.</summary>
    public int MissionShipIndex;

    /// <summary>The collected power level. It survives a switch to a ship with a lower cap.</summary>
    public int CollectedPower;

    int weaponPower;
    int extraPower;

    /// <summary>The power level at which the weapons fire, from 0.</summary>
    public int WeaponPower
    {
        get => DevPanel.Instance == null ? weaponPower : DevPanel.PowerOfWave ?? weaponPower;
        set
        {
            weaponPower = value;
            BattleManager.ReportExpertEvent(ExpertItemConditionId.OnPowerChange);
        }
    }

    /// <summary>The power level for looking up tables. In Guardian battles, the real one exceeds their range.</summary>
    internal int TablePower => IsSuper ? SuperModePower : Math.Clamp(WeaponPower, 0, SuperModePower - 1);

    /// <summary>Strength that the shots' sprites show.</summary>
    internal ShotStrength ShotStrength =>
        TablePower switch
        {
            SuperModePower => ShotStrength.Super,
            >= 9 => ShotStrength.Strong,
            >= 4 => ShotStrength.Medium,
            _ => ShotStrength.Weak,
        };

    /// <summary>Levels that ship 10 with skin 5 collects beyond its cap in PvP battles.</summary>
    public int ExtraPower
    {
        get => extraPower;
        set
        {
            extraPower = value;
            if (PowerDisplay.HasInstance)
                PowerDisplay.Instance.ShowExtraPower(value);
        }
    }

    /// <summary>The highest power level of the current ship. Some matches have the same for all ships.</summary>
    public int PowerCap
    {
        get
        {
            bool isSameForAllShips =
                CurrentBattle.IsSuperLeagueMatch
                || (CurrentBattle.IsSurvivalMatch && !BattleManager.Instance.IsMasterLeague);
            return isSameForAllShips ? MaxPower : PowerCapOf(CurrentShipIndex + 1);
        }
    }

    public static int PowerCapOf(int ship) => GameNumbers.BaseWeaponPowerCap + Ships.BattleLimitLevel(ship);

    public bool IsAtPowerCap => WeaponPower >= PowerCap;
    public bool HasLaserWeapon => LaserShips.Contains(CurrentShipIndex);
    public bool HasHomingWeapon => HomingShips.Contains(CurrentShipIndex);

    public int GetCurrentShipSkin() => BattleSkins.OfShip(CurrentShipIndex + 1);

    /// <summary>Only this combination can collect power beyond its cap, and block some attacks.</summary>
    internal bool IsShip10WithSkin5 => CurrentShipIndex == ShipIndex.Ship10 && GetCurrentShipSkin() == 5;

    /// <summary>
    /// Raises the power of the weapon up to its cap. Ship 10 with skin 5 can collect further levels in some battles.
    /// </summary>
    public void RaisePower(int levels)
    {
        int cap = PowerCap;
        if (CollectedPower < cap)
        {
            WeaponPower = Math.Min(WeaponPower + levels, cap);
            CollectedPower = Math.Min(CollectedPower + levels, cap);
            Ship.LentDrone.RaisePower();
            return;
        }
        bool allowsExtraLevels =
            BattleManager.Instance.Mode.IsMatch
            || CurrentTrial.Skin != 0
            || (BossController.AllBosses is [var boss, ..] && boss.Get<BossTraps>() != null);
        if (allowsExtraLevels && IsShip10WithSkin5)
        {
            // Levels that the weapon lacks to its cap fill that gap first.
            int missingLevels = Math.Max(0, cap - WeaponPower);
            ExtraPower += levels - missingLevels;
        }
        // Daily cards can raise a ship above its cap. That level stays, but does not rise further.
        WeaponPower = Math.Max(WeaponPower, cap);
    }

    /// <summary>
    /// Sets the level after a death. The pilot squad "Air Force" prevents the first two losses in a battle.
    /// </summary>
    public void LowerPowerAfterDeath(int level)
    {
        BattleManager battle = BattleManager.Instance;
        if (BattlePilots.HasSquad(PilotSquad.AirForce) && battle.PreventedPowerLosses <= 1)
        {
            battle.PreventedPowerLosses++;
            return;
        }
        CollectedPower = level;
        WeaponPower = level;
    }

    public void SetShipAndLimitPower(int shipIndex)
    {
        DropCounters.ShipDropCounts[CurrentShipIndex] = 0;
        CurrentShipIndex = shipIndex;
        if (BattleManager.Instance.Mode.IsSurvival && !BattleManager.Instance.IsMasterLeague)
            return;
        int cap = PowerCap;
        // In daily challenges, the level granted by a card also applies to the next ship.
        if (BattleManager.Instance.Mode.IsDailyChallenge)
            cap = Math.Max(cap, DailyChallengeMode.StartingPower);
        WeaponPower = Math.Min(CollectedPower, cap);
    }
}
