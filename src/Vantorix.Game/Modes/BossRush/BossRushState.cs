namespace Vantorix.Game;

public enum BossKind
{
    BigBoss = 0,
    MiniBoss = 1,
}

/// <summary>One boss of the boss rush.</summary>
public sealed class BossInfo
{
    public BossKind Kind;
    public int Number;

    public string Name => Kind == BossKind.MiniBoss ? MiniBossCatalog.GetName(Number) : BossCatalog.GetName(Number);

    public Sprite Portrait =>
        Kind == BossKind.MiniBoss ? MiniBossCatalog.GetPortrait(Number) : BossCatalog.GetPortrait(Number);
}

/// <summary>The player's state in the boss rush: level, ship and drones, turns, coins and orbs.</summary>
public static class BossRushState
{
    public const int DroneSlots = 2;

    // The turns of a day. Each fight uses up one of them. There are free ones, others that cost crystals, and extra
    // free ones behind a second button, which count as free rewards.
    const int FreeTurnsPerDay = 2;
    const int CrystalTurnsPerDay = 10;
    internal const int ExtraFreeTurnsPerDay = 2;

    /// <summary>The level of the current or last fight.</summary>
    public static int Level = 1;

    /// <summary>The boss of that level.</summary>
    public static BossInfo Boss => BossRushCatalog.GetBoss(Level);

    /// <summary>Whether the fight waits for a tap before its clock starts.</summary>
    public static bool ShouldWaitForClick;

    /// <summary>The league table as last received.</summary>
    public static readonly List<BossRushScore> LeagueTable = [];

    /// <summary>The player's place in <see cref="LeagueTable"/>.</summary>
    public static int PlayerPlace;

    public static int GetUnlockedLevel() =>
        Math.Clamp(ProtectedData.Get(SaveKeys.BossRushLevel, 1), 1, BossRushRules.LevelCount);

    /// <summary>
    /// The selected ship, or 0 before the first visit. When a rented ship expires, the player's best one takes its
    /// place.
    /// </summary>
    public static int ShipNumber
    {
        get
        {
            int chosen = ProtectedData.Get(SaveKeys.BossRushShip);
            return chosen == 0 || Ships.IsAvailable(chosen) ? chosen : Math.Max(1, ShipRecommender.GetBestOwnedShip());
        }
        set => ProtectedData.Set(SaveKeys.BossRushShip, value);
    }

    /// <summary>Returns the drone in a slot, or 0 if the slot is empty. The slots count from 1.</summary>
    public static int GetDrone(int slot) => ProtectedData.Get(GetDroneKey(slot));

    public static void SetDrone(int slot, int drone) => ProtectedData.Set(GetDroneKey(slot), drone);

    /// <summary>The slots count from 1, but the keys from 0.</summary>
    static string GetDroneKey(int slot) => SaveKeys.BossRushDrone + (slot - 1);

    /// <summary>Returns how many shop renewals of a kind were used today, not how many remain.</summary>
    public static int GetUsedShopRenewals(BossRushShopRenewal kind) => ProtectedData.Get(GetRenewalKey(kind));

    public static void CountShopRenewal(BossRushShopRenewal kind) => AddToValue(GetRenewalKey(kind), 1);

    static string GetRenewalKey(BossRushShopRenewal kind) => SaveKeys.BossRushShopRenewals + (int)kind;

    public static int GetFreeTurns() => ProtectedData.Get(SaveKeys.BossRushFreeTurnsLeft, FreeTurnsPerDay);

    public static void AddFreeTurns(int value) => AddToValue(SaveKeys.BossRushFreeTurnsLeft, value, FreeTurnsPerDay);

    public static int GetCrystalTurns() => ProtectedData.Get(SaveKeys.BossRushCrystalTurnsLeft, CrystalTurnsPerDay);

    public static void AddCrystalTurns(int value) =>
        AddToValue(SaveKeys.BossRushCrystalTurnsLeft, value, CrystalTurnsPerDay);

    public static int GetExtraFreeTurns() =>
        ProtectedData.Get(SaveKeys.BossRushExtraFreeTurnsLeft, ExtraFreeTurnsPerDay);

    public static void AddExtraFreeTurns(int value) =>
        AddToValue(SaveKeys.BossRushExtraFreeTurnsLeft, value, ExtraFreeTurnsPerDay);

    /// <summary>Restores all turns and shop renewals for a new day or season.</summary>
    public static void ResetTurnsAndRenewals()
    {
        ProtectedData.Set(SaveKeys.BossRushFreeTurnsLeft, FreeTurnsPerDay);
        ProtectedData.Set(SaveKeys.BossRushCrystalTurnsLeft, CrystalTurnsPerDay);
        ProtectedData.Set(SaveKeys.BossRushExtraFreeTurnsLeft, ExtraFreeTurnsPerDay);
        ProtectedData.Set(GetRenewalKey(BossRushShopRenewal.ForCrystals), 0);
        ProtectedData.Set(GetRenewalKey(BossRushShopRenewal.ForFree), 0);
    }

    public static int GetCoins() => ProtectedData.Get(SaveKeys.BossRushCoins);

    public static void AddCoins(int value) => AddToValue(SaveKeys.BossRushCoins, value);

    public static int GetOrbs() => ProtectedData.Get(SaveKeys.BossRushOrbs);

    public static void AddOrbs(int value, string? bindingToken, TransactionSource source)
    {
        AddToValue(SaveKeys.BossRushOrbs, value);
        if (value != 0 && ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogGoldenShipItem(RewardType.OverloadOrb, value, GetOrbs(), source, bindingToken);
    }

    static void AddToValue(string key, int value, int defaultValue = 0) =>
        ProtectedData.Set(key, ProtectedData.Get(key, defaultValue).AddSaturated(value));
}
