namespace Vantorix.Game;

/// <summary>
/// The player's progress in the tech tree. Every level beyond a promotion earns a tech core. Cores pay for the steps of
/// a node, and each step makes its tech stronger.
/// </summary>
public static class TechManager
{
    public const int UnlockLevel = 50;

    const int DronePromotionPower = 10;
    const string GiftedCoresKey = "Tech_Given";

    /// <summary>
    /// The save key for the steps that are left. Remaining steps are stored, so that a missing value means an untouched
    /// node.
    /// </summary>
    static string StepsLeftKey(TechTree.Node node) => $"{SaveKeys.TECH_UPGRADE_AVAILABLE}{node.Tech}{node.Stage}";

    static int StepsLeft(TechTree.Node node) =>
        Math.Clamp(MGEncryptedData.GetInt(StepsLeftKey(node), TechTree.Steps), 0, TechTree.Steps);

    internal static int StepsDone(TechTree.Node node) => TechTree.Steps - StepsLeft(node);

    internal static bool IsDone(TechTree.Node node) => StepsLeft(node) == 0;

    internal static bool IsOpen(TechTree.Node node) =>
        node.Needs.All(static required => IsDone(TechTree.Nodes[required]));

    static readonly string[] StatKeys = [.. Enum.GetValues<TechID>().Select(static tech => SaveKeys.TECH_STATS + tech)];

    /// <summary>
    /// Returns a tech's strength in its own unit, mostly percent. Called on every hit, so the keys are built in
    /// advance.
    /// </summary>
    public static float GetTechStat(TechID tech) => MGEncryptedData.GetFloat(StatKeys[(int)tech]);

    public static int GetTechPoint() => MGEncryptedData.GetInt(SaveKeys.TECH_POINTS);

    /// <summary>Grants cores as a gift, in addition to those earned with levels.</summary>
    internal static void AddCores(int amount)
    {
        MGEncryptedData.AddInt(GiftedCoresKey, amount);
        MGEncryptedData.AddInt(SaveKeys.TECH_POINTS, amount);
    }

    internal static bool CanUpgrade(TechTree.Node node) => IsOpen(node) && !IsDone(node) && GetTechPoint() >= node.Cost;

    /// <summary>Whether the player can research something now.</summary>
    public static bool HasNews => HomeEntries.Level >= UnlockLevel && TechTree.Nodes.Any(CanUpgrade);

    /// <summary>Pays for the next step of a node and completes it. Returns false if that is not possible.</summary>
    internal static bool TryUpgrade(TechTree.Node node)
    {
        if (!CanUpgrade(node))
            return false;
        MGEncryptedData.SetInt(SaveKeys.TECH_POINTS, GetTechPoint() - node.Cost);
        MGEncryptedData.SetInt(StepsLeftKey(node), StepsLeft(node) - 1);
        WriteStat(node.Tech);
        ItemManager.SetMaxEnergy();
        MGEncryptedData.Save(false);
        return true;
    }

    /// <summary>
    /// For developers: completes the whole tree at no cost, or resets it and returns the cores that were spent.
    /// </summary>
    internal static void SetAll(bool isDone)
    {
        foreach (TechTree.Node node in TechTree.Nodes)
        {
            if (isDone)
                AddCores(StepsLeft(node) * node.Cost);
            MGEncryptedData.SetInt(StepsLeftKey(node), isDone ? 0 : TechTree.Steps);
            WriteStat(node.Tech);
        }
        CheckTechPointHaving();
        ItemManager.SetMaxEnergy();
    }

    static void WriteStat(TechID tech) =>
        MGEncryptedData.SetFloat(
            SaveKeys.TECH_STATS + tech,
            TechTree.Of(tech).Gain * TechTree.Nodes.Where(node => node.Tech == tech).Sum(StepsDone)
        );

    /// <summary>
    /// Recalculates cores and tech strengths from the levels reached, the gifts and the steps taken. Runs once per
    /// session on the home screen, and whenever a level earns a core. It must not run at start-up: saves of older
    /// versions may contain fewer cores, and changing them before they are synchronised would make the player choose
    /// between two saved games.
    /// </summary>
    public static void CheckTechPointHaving()
    {
        int earned = TotalCores();
        if (earned == 0 && GetTechPoint() == 0)
            return;
        int spent = TechTree.Nodes.Sum(static node => StepsDone(node) * node.Cost);
        MGEncryptedData.SetInt(SaveKeys.TECH_POINTS, earned - spent);
        foreach (TechID tech in Enum.GetValues<TechID>())
            WriteStat(tech);
    }

    /// <summary>Returns all cores that the player has ever got, including those that were spent.</summary>
    static int TotalCores()
    {
        int cores = MGEncryptedData.GetInt(GiftedCoresKey);
        for (int ship = 1; ship <= GameNumbers.MAX_SHIP; ship++)
        {
            cores += LevelsBeyond(GameNumbers.PROMOTION_POWER, Ships.Power(ship));
            for (int skin = 1; skin <= GameNumbers.MAX_SKIN_SHIP_NEW; skin++)
                cores += LevelsBeyond(GameNumbers.PROMOTION_SKIN_POWER, ItemManager.GetPowerSkinShip(ship, skin));
        }
        for (int drone = 1; drone <= GameNumbers.MAX_DRONE; drone++)
        {
            cores += LevelsBeyond(DronePromotionPower, ItemManager.GetPowerMiniShip(drone));
            for (int skin = 1; skin <= Drones.SkinCount; skin++)
                cores += LevelsBeyond(DronePromotionPower, ItemManager.GetDroneSkinPower(drone, skin));
        }
        return cores;
    }

    static int LevelsBeyond(int promotion, int level) => Math.Max(0, level - promotion);
}
