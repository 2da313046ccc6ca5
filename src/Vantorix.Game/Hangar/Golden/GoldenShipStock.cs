namespace Vantorix.Game;

/// <summary>
/// The player's stock for building golden ships: chests, keys, key pieces and parts. Parts are numbered from 1.
/// </summary>
public static class GoldenShipStock
{
    /// <summary>The number of parts that each ship has.</summary>
    [ByShip]
    public static readonly ShipTable<int> PartsPerShip = [8, 8, 8, 9, 9, 10, 11, 12, 13, 14, 15, 15, 15, 15];

    // The keys are part of players' saves and must stay as they are.
    const string ChestCountKey = "HTCGOLDEN";
    const string KeyCountKey = "HTK";
    const string KeyPieceCountKey = "HTKP";

    // These two keys count ships and parts from 0.
    static string GetPartKey(int ship, int part) => $"HTPGOLDEN{ship - 1}{part - 1}";

    internal static string GetLevelKey(int ship) => $"HTSLVGOLDEN{ship - 1}";

    public static int GetChestCount() => ProtectedData.Get(ChestCountKey);

    public static int GetKeyCount() => ProtectedData.Get(KeyCountKey);

    public static int GetKeyPieceCount() => ProtectedData.Get(KeyPieceCountKey);

    /// <summary>Returns the level of the golden ship, or 0 if it has not been built yet.</summary>
    public static int GetShipLevel(int ship) => ProtectedData.Get(GetLevelKey(ship));

    public static void SetShipLevel(int ship, int value) => ProtectedData.Set(GetLevelKey(ship), value);

    public static int GetOwnedPartCount(int ship, int part) =>
        part <= PartsPerShip[ship] ? ProtectedData.Get(GetPartKey(ship, part)) : 0;

    public static void AddChests(int amount, TransactionSource source, string? bindingToken) =>
        AddAndReport(
            ChestCountKey,
            amount,
            (log, total) => log.LogGoldenShipItem(RewardType.GoldenChest, amount, total, source, bindingToken)
        );

    public static void AddKeys(int amount, TransactionSource source, string? bindingToken) =>
        AddAndReport(
            KeyCountKey,
            amount,
            (log, total) => log.LogGoldenShipItem(RewardType.GoldenKey, amount, total, source, bindingToken)
        );

    public static void AddKeyPieces(int amount, TransactionSource source, string? bindingToken) =>
        AddAndReport(
            KeyPieceCountKey,
            amount,
            (log, total) => log.LogGoldenShipItem(RewardType.GoldenKeyPiece, amount, total, source, bindingToken)
        );

    public static void AddParts(int ship, int part, int amount, TransactionSource source, string? bindingToken) =>
        AddAndReport(
            GetPartKey(ship, part),
            amount,
            (log, total) =>
                log.LogGoldenShipItem(
                    NumberedRewards.FindGoldenShipPart(ship, part),
                    amount,
                    total,
                    source,
                    bindingToken
                )
        );

    /// <summary>Changes a stored number, and reports the change with the new total.</summary>
    static void AddAndReport(string key, int amount, Action<ProfileChangeLog, int> report)
    {
        int total = ProtectedData.Get(key).AddSaturated(amount);
        ProtectedData.Set(key, total);
        if (amount != 0 && ProfileChangeLog.IsEnabled)
            report(ProfileChangeLog.Instance, total);
    }

    public static void ResetStock()
    {
        foreach (string key in new[] { ChestCountKey, KeyCountKey, KeyPieceCountKey })
            ProtectedData.Set(key, 0);
        for (int ship = 1; ship <= GoldenShipWorkshop.ShipsWithParts; ship++)
        {
            for (int part = 1; part <= PartsPerShip[ship]; part++)
                ProtectedData.Set(GetPartKey(ship, part), 0);
        }
    }

    /// <summary>Finds out which part of which ship a reward id stands for. Returns false if it is not a part.</summary>
    public static bool TryFindPart(RewardType reward, out int ship, out int part)
    {
        ship = part = 1;
        if (reward is < RewardType.GoldenShip1Part1 or > RewardType.GoldenShip13Part15)
            return false;
        // The ids of all parts follow each other, ship by ship.
        part += reward - RewardType.GoldenShip1Part1;
        while (part > PartsPerShip[ship])
        {
            part -= PartsPerShip[ship];
            ship++;
        }
        return true;
    }
}
