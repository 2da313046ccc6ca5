namespace Vantorix.Game;

/// <summary>
/// The power level of the ship's weapon in a battle. Power-ups raise it up to a cap, and losing a life lowers it.
/// </summary>
/// <remarks>
/// The cap depends on the ship. If the player has collected 12 levels and switches to a ship with a cap of 9, <see
/// cref="Level"/> becomes 9, while <see cref="CollectedLevel"/> stays 12 for the next switch. Modes can grant a level
/// above the cap.
/// </remarks>
public sealed class WeaponPower(PlayerController controller)
{
    /// <summary>Index of super mode in the tables by power level.</summary>
    public const int SuperLevel = 16;

    public const int MaxLevel = 15;

    /// <summary>The level that the player has reached, with this ship or another one.</summary>
    public int CollectedLevel;

    int level;
    int levelsBeyondCap;

    /// <summary>The level that the mode has granted. The level can rise to it even if the cap is lower.</summary>
    int grantedLevel;

    /// <summary>The power level at which the weapons fire, from 0.</summary>
    public int Level
    {
        get => DevPanel.Instance == null ? level : BattleStartTools.WavePower ?? level;
        set
        {
            level = value;
            BattleExpertItems.Report(ExpertItemConditionId.OnPowerChange);
        }
    }

    /// <summary>The power level for looking up tables. In Guardian battles, the real one exceeds their range.</summary>
    internal int TableLevel => controller.SuperMode.IsActive ? SuperLevel : Math.Clamp(Level, 0, SuperLevel - 1);

    /// <summary>Strength that the shots' sprites show.</summary>
    internal ShotStrength ShotStrength =>
        TableLevel switch
        {
            SuperLevel => ShotStrength.Super,
            >= 9 => ShotStrength.Strong,
            >= 4 => ShotStrength.Medium,
            _ => ShotStrength.Weak,
        };

    /// <summary>
    /// How many levels the player has collected while the weapon was at its cap. Only ship 10 with skin 5 uses them,
    /// for more damage.
    /// </summary>
    public int LevelsBeyondCap
    {
        get => levelsBeyondCap;
        set
        {
            levelsBeyondCap = value;
            if (PowerDisplay.HasInstance)
                PowerDisplay.Instance.ShowLevelsBeyondCap(value);
        }
    }

    static ShipRules Rules => BattleManager.Instance.Mode.ShipRules;

    /// <summary>The highest power level of the current ship. Some matches have the same for all ships.</summary>
    public int Cap => Rules.Upgrades == CountedUpgrades.None ? MaxLevel : GetCap(controller.CurrentShip);

    public static int GetCap(int ship) => GameNumbers.BaseWeaponPowerCap + Ships.GetBattleLimitLevel(ship);

    public bool IsAtCap => Level >= Cap;

    /// <summary>
    /// Raises the power of the weapon up to its cap. Ship 10 with skin 5 can collect further levels in some battles.
    /// </summary>
    public void Raise(int levels)
    {
        int cap = Cap;
        if (CollectedLevel < cap)
        {
            Level = Math.Min(Level + levels, cap);
            CollectedLevel = Math.Min(CollectedLevel + levels, cap);
            controller.Ship.BorrowedDrone.RaisePower();
            return;
        }
        if (CanCollectBeyondCap && controller.Weapons.Current.CanOvercharge)
        {
            // The weapon now rises to its cap in any case. The levels that it gains by that do not count here.
            int levelsGained = Math.Max(0, cap - Level);
            LevelsBeyondCap += levels - levelsGained;
        }
        // A granted level can be above the cap. It stays, but does not rise further.
        Level = Math.Max(Level, cap);
    }

    /// <summary>Whether this is a match, the trial of a skin, or a fight against a boss that sends traps.</summary>
    static bool CanCollectBeyondCap =>
        Rules.HasMatchBonus
        || CurrentTrial.Skin != 0
        || (BossController.AllBosses is [var boss, ..] && boss.Get<BossTraps>() != null);

    /// <summary>
    /// Raises the power to a level, even above the cap. Ships to which the player changes can also reach it.
    /// </summary>
    public void Grant(int level)
    {
        grantedLevel = level;
        CollectedLevel = Math.Max(Level, level);
        Level = CollectedLevel;
    }

    /// <summary>Gives full power to the ship, and to those to which the player changes.</summary>
    public void Maximise()
    {
        CollectedLevel = MaxLevel;
        LimitToCap();
    }

    /// <summary>Sets the level that was collected, as far as the cap of the current ship allows.</summary>
    public void LimitToCap() => Level = Math.Min(CollectedLevel, Math.Max(Cap, grantedLevel));

    /// <summary>
    /// Sets the level after a death. The pilot squad "Air Force" prevents the first two losses in a battle.
    /// </summary>
    public void LowerAfterDeath(int level)
    {
        if (BattleManager.Instance.Squad.TryPreventPowerLoss())
            return;
        CollectedLevel = level;
        Level = level;
    }
}
