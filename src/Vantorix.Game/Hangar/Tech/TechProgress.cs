namespace Vantorix.Game;

/// <summary>
/// The player's progress in the tech tree. Every level beyond a promotion earns a tech core. Cores pay for the steps of
/// a node, and each step makes its tech stronger.
/// </summary>
public static class TechProgress
{
    public const int MinPlayerLevel = 50;

    const int DronePromotionLevel = 10;
    const string GiftedCoresKey = "Tech_Given";

    /// <summary>
    /// The save keys of all strengths. They are built in advance, because every hit reads a strength.
    /// </summary>
    static readonly string[] StrengthKeys =
    [
        .. Enum.GetValues<TechId>().Select(static tech => SaveKeys.TechStats + StoredNames.Get(tech)),
    ];

    /// <summary>
    /// Returns the save key for the steps that are left. These are stored instead of the completed ones, so that a
    /// missing value means an untouched node.
    /// </summary>
    static string GetStepsLeftKey(TechTree.Node node) =>
        $"{SaveKeys.TechUpgradesLeft}{StoredNames.Get(node.Tech)}{node.IndexInTech}";

    static int GetStepsLeft(TechTree.Node node) =>
        Math.Clamp(SaveData.GetInt(GetStepsLeftKey(node), TechTree.StepsPerNode), 0, TechTree.StepsPerNode);

    internal static int GetStepsDone(TechTree.Node node) => TechTree.StepsPerNode - GetStepsLeft(node);

    internal static bool IsDone(TechTree.Node node) => GetStepsLeft(node) == 0;

    internal static bool IsUnlocked(TechTree.Node node) =>
        node.Needs.All(static required => IsDone(TechTree.Nodes[required]));

    /// <summary>Returns the strength of a tech in its own unit, mostly percent.</summary>
    public static float GetStrength(TechId tech) => SaveData.GetFloat(StrengthKeys[(int)tech]);

    public static int GetAvailableCores() => SaveData.GetInt(SaveKeys.TechCores);

    /// <summary>Grants cores as a gift, in addition to those earned with levels.</summary>
    internal static void GiveCores(int amount)
    {
        SaveData.AddInt(GiftedCoresKey, amount);
        SaveData.AddInt(SaveKeys.TechCores, amount);
    }

    internal static bool CanPayStep(TechTree.Node node) =>
        IsUnlocked(node) && !IsDone(node) && GetAvailableCores() >= node.Cost;

    /// <summary>Whether the player can research something now.</summary>
    public static bool HasNews => HomeEntries.HighestOpenLevel >= MinPlayerLevel && TechTree.Nodes.Any(CanPayStep);

    /// <summary>Pays for the next step of a node and completes it. Returns false if that is not possible.</summary>
    internal static bool TryPayStep(TechTree.Node node)
    {
        if (!CanPayStep(node))
            return false;
        SaveData.SetInt(SaveKeys.TechCores, GetAvailableCores() - node.Cost);
        SaveData.SetInt(GetStepsLeftKey(node), GetStepsLeft(node) - 1);
        SaveStrength(node.Tech);
        VipStatus.RefreshMaxEnergy();
        SaveData.Save();
        return true;
    }

    /// <summary>For developers: completes the whole tree. The player keeps all cores.</summary>
    internal static void CompleteAll()
    {
        // The steps are paid with these cores instead of the player's own.
        GiveCores(TechTree.Nodes.Sum(static node => GetStepsLeft(node) * node.Cost));
        SetStepsLeftEverywhere(0);
    }

    /// <summary>For developers: resets the whole tree, and returns the cores that were spent.</summary>
    internal static void ResetAll() => SetStepsLeftEverywhere(TechTree.StepsPerNode);

    static void SetStepsLeftEverywhere(int stepsLeft)
    {
        foreach (TechTree.Node node in TechTree.Nodes)
        {
            SaveData.SetInt(GetStepsLeftKey(node), stepsLeft);
            SaveStrength(node.Tech);
        }
        RecalculateCoresAndStrengths();
        VipStatus.RefreshMaxEnergy();
    }

    static void SaveStrength(TechId tech)
    {
        int steps = TechTree.Nodes.Where(node => node.Tech == tech).Sum(GetStepsDone);
        SaveData.SetFloat(SaveKeys.TechStats + StoredNames.Get(tech), TechTree.GetTechInfo(tech).Gain * steps);
    }

    /// <summary>
    /// Recalculates cores and strengths from the levels reached, the gifts and the completed steps. Call this once per
    /// session on the home screen, and whenever a level has earned a core.
    /// </summary>
    /// <remarks>
    /// Do not call it at start-up. Saves of older versions may contain fewer cores. If they change before they are
    /// synchronised, the player has to choose between two saved games.
    /// </remarks>
    public static void RecalculateCoresAndStrengths()
    {
        int received = CountReceivedCores();
        if (received == 0 && GetAvailableCores() == 0)
            return;
        int spent = TechTree.Nodes.Sum(static node => GetStepsDone(node) * node.Cost);
        SaveData.SetInt(SaveKeys.TechCores, received - spent);
        foreach (TechId tech in Enum.GetValues<TechId>())
            SaveStrength(tech);
    }

    /// <summary>Returns all cores that the player has ever got, including those that were spent.</summary>
    static int CountReceivedCores()
    {
        int cores = SaveData.GetInt(GiftedCoresKey);
        for (int ship = 1; ship <= GameNumbers.ShipCount; ship++)
        {
            cores += CountLevelsBeyond(GameNumbers.MaxShipPowerLevelBeforePromotion, Ships.GetPowerLevel(ship));
            for (int skin = 1; skin <= GameNumbers.SkinsPerShip; skin++)
                cores += CountLevelsBeyond(
                    GameNumbers.MaxSkinLevelBeforePromotion,
                    PlayerHangar.GetSkinLevel(ship, skin)
                );
        }
        for (int drone = 1; drone <= GameNumbers.DroneCount; drone++)
        {
            cores += CountLevelsBeyond(DronePromotionLevel, PlayerHangar.GetDroneLevel(drone));
            for (int skin = 1; skin <= Drones.SkinCount; skin++)
                cores += CountLevelsBeyond(DronePromotionLevel, PlayerHangar.GetDroneSkinLevel(drone, skin));
        }
        return cores;
    }

    static int CountLevelsBeyond(int promotionLevel, int level) => Math.Max(0, level - promotionLevel);
}
