namespace Vantorix.Game;

/// <summary>Boosters that the player has brought into the battle and not used yet.</summary>
public static class ActiveBoosters
{
    public static bool HasPowerBooster;
    public static bool HasSuperBooster;
    public static bool HasExtraLife;

    static bool hasBomb;
    static bool hasShield;

    public static bool HasBomb
    {
        get => hasBomb;
        set
        {
            hasBomb = value;
            RefreshButtons();
        }
    }

    public static bool HasShield
    {
        get => hasShield;
        set
        {
            hasShield = value;
            RefreshButtons();
        }
    }

    static void RefreshButtons()
    {
        if (BattleManager.HasInstance)
            BattleManager.Instance.Hud?.RefreshBoosterButtons();
    }

    /// <summary>Whether the power booster can be used now. It waits while the ship has full power.</summary>
    public static bool IsPowerBoosterDue => HasPowerBooster && TheShip.Controller is not { Power.IsAtCap: true };

    public static int BombType;
    public static int ShieldType;

    /// <summary>Seconds of slow motion at the start of the battle. 0 if the player cannot slow time down.</summary>
    public static float SlowMotionSeconds;
}
