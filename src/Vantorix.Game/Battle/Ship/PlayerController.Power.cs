namespace Vantorix.Game;

/// <summary>The ship's weapon and its power level.</summary>
public partial class PlayerController
{
    static readonly int[] laserShips = [ShipIndex.Ship5, ShipIndex.Ship9, ShipIndex.Ship10];
    static readonly int[] homingShips = [ShipIndex.Ship4, ShipIndex.Ship7, ShipIndex.Ship9, ShipIndex.Ship10];

    /// <summary>The current ship: one of the constants of <see cref="ShipIndex"/>.</summary>
    public int typeBull;

    /// <summary>The ship last set by a special skin mission.</summary>
    public int currentTypeBullet;

    public const int MaxPower = 15;

    /// <summary>The collected power level. It survives a switch to a ship with a lower cap.</summary>
    public int levelBulletSave;

    public event Action<int>? onChangeLevelBull;

    int _levelBull;
    int _pvpLevelBullExtra;

    /// <summary>The power level at which the weapons fire, from 0.</summary>
    public int levelBull
    {
        get => MGDebugHotkey.instance == null ? _levelBull : MGDebugHotkey.PowerOfWave ?? _levelBull;
        set
        {
            bool changed = _levelBull != value;
            _levelBull = value;
            if (changed)
                onChangeLevelBull?.Invoke(value);
            GameManager.ExpertItem_OnConditionTriggered(ExpertItem_ConditionId.OnPowerChange, false, null);
        }
    }

    /// <summary>The power level for looking up tables. In Guardian battles, the real one exceeds their range.</summary>
    internal int tableLevel => super ? SUPER_LEVEL_BULL : Math.Clamp(levelBull, 0, SUPER_LEVEL_BULL - 1);

    /// <summary>Strength that the shots' sprites show.</summary>
    internal ShotStrength shotStrength =>
        tableLevel switch
        {
            SUPER_LEVEL_BULL => ShotStrength.Super,
            >= 9 => ShotStrength.Strong,
            >= 4 => ShotStrength.Middling,
            _ => ShotStrength.Weak,
        };

    /// <summary>Levels that ship 10 with skin 5 collects beyond its cap in PvP battles.</summary>
    public int pvpLevelBullExtra
    {
        get => _pvpLevelBullExtra;
        set
        {
            _pvpLevelBullExtra = value;
            if (PowerController.instanceExists)
                PowerController.Instance.SetExtraLevel(value);
        }
    }

    public int maxLevelBull
    {
        get
        {
            bool fixedCap =
                ItemManager.isPvpFullSkill || (ItemManager.isPVPSurvival && !GameManager.Instance.isMasterLeague);
            return fixedCap ? MaxPower : PowerCapOf(typeBull + 1);
        }
    }

    public static int PowerCapOf(int ship) => GameNumbers.START_BULLET + Ships.BattleLimit(ship);

    public bool isMaxLevelBull => levelBull >= maxLevelBull;
    public bool hasLaserWeapon => laserShips.Contains(typeBull);
    public bool hasHomingWeapon => homingShips.Contains(typeBull);

    public int GetCurrentShipSkin() => ItemManager.SkinOf(typeBull + 1);

    /// <summary>Only this combination can collect power beyond its cap, and block some attacks.</summary>
    internal bool isShip10WithSkin5 => typeBull == ShipIndex.Ship10 && GetCurrentShipSkin() == 5;

    public void LevelBullUp(int levels)
    {
        int cap = maxLevelBull;
        if (levelBulletSave < cap)
        {
            levelBull = Math.Min(levelBull + levels, cap);
            levelBulletSave = Math.Min(levelBulletSave + levels, cap);
            player.PowerUpSpecialDrone();
            return;
        }
        bool allowsExtraLevels =
            GameManager.Instance.isPvP
            || ItemManager.skinTryNow != 0
            || MGBossController.instances is [{ traps.Length: > 0 }, ..];
        if (allowsExtraLevels && isShip10WithSkin5)
            pvpLevelBullExtra += levels + Math.Min(0, levelBull - cap);
        // Daily cards can raise a ship above its cap. That level stays, but does not rise further.
        levelBull = Math.Max(levelBull, cap);
    }

    /// <summary>
    /// Sets the level after a death. The pilot squad "Air Force" prevents the first two losses in a battle.
    /// </summary>
    public void DownBull(int level)
    {
        GameManager battle = GameManager.Instance;
        if (HasSquad(PilotSquad.AirForce) && battle.countDieLostPower <= 1)
        {
            battle.countDieLostPower++;
            return;
        }
        levelBull = levelBulletSave = level;
    }

    public void UpdateLevelBull(int type)
    {
        GAMESTATE.turnDropSpaceShip[typeBull] = 0;
        typeBull = type;
        if (GameManager.Instance.survival && !GameManager.Instance.isMasterLeague)
            return;
        int cap = maxLevelBull;
        // In daily challenges, the level granted by a card also applies to the next ship.
        if (GameManager.Instance.isDailyChallenge)
            cap = Math.Max(cap, DailyChallengeMode.Power);
        levelBull = Math.Min(levelBulletSave, cap);
    }
}
