namespace Vantorix.Game;

/// <summary>
/// The player's stock for building golden ships: chests, keys, key pieces and parts. Ships and parts are given by their
/// index, unless a comment says otherwise.
/// </summary>
public partial class GoldenShipStock : PersistentSingleton<GoldenShipStock>
{
    /// <summary>The number of parts that each ship has.</summary>
    [ByShip]
    public static readonly int[] PartsPerShip = [8, 8, 8, 9, 9, 10, 11, 12, 13, 14, 15, 15, 15, 15];

    const string ChestCountKey = "HTCGOLDEN";
    const string KeyCountKey = "HTK";
    const string KeyPieceCountKey = "HTKP";

    static string GetPartKey(int shipIndex, int partIndex) => $"HTPGOLDEN{shipIndex}{partIndex}";

    internal static string GetLevelKey(int shipIndex) => $"HTSLVGOLDEN{shipIndex}";

    public static int GetChestCount() => ProtectedData.Get(ChestCountKey);

    public static int GetKeyCount() => ProtectedData.Get(KeyCountKey);

    public static int GetKeyPieceCount() => ProtectedData.Get(KeyPieceCountKey);

    /// <summary>Returns the level of the golden ship, or 0 if it has not been built yet.</summary>
    public static int GetShipLevel(int shipIndex) => ProtectedData.Get(GetLevelKey(shipIndex));

    public static void SetShipLevel(int shipIndex, int value) => ProtectedData.Set(GetLevelKey(shipIndex), value);

    public static int GetOwnedPartCount(int shipIndex, int partIndex) =>
        partIndex < PartsPerShip[shipIndex] ? ProtectedData.Get(GetPartKey(shipIndex, partIndex)) : 0;

    public static void AddChests(int amount, TransactionSource source, string? bindingToken) =>
        AddAndReport(
            ChestCountKey,
            amount,
            (log, total) => log.LogGoldenShipChests(amount, total, source, bindingToken)
        );

    public static void AddKeys(int amount, TransactionSource source, string? bindingToken) =>
        AddAndReport(KeyCountKey, amount, (log, total) => log.LogGoldenShipKeys(amount, total, source, bindingToken));

    public static void AddKeyPieces(int amount, TransactionSource source, string? bindingToken) =>
        AddAndReport(
            KeyPieceCountKey,
            amount,
            (log, total) => log.LogGoldenShipKeyPieces(amount, total, source, bindingToken)
        );

    public static void AddParts(
        int shipIndex,
        int partIndex,
        int amount,
        TransactionSource source,
        string? bindingToken
    ) =>
        AddAndReport(
            GetPartKey(shipIndex, partIndex),
            amount,
            (log, total) =>
                log.LogGoldenShipParts(
                    NumberedRewards.FindGoldenShipPart(shipIndex + 1, partIndex + 1),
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
        for (int ship = 0; ship < GoldenShipWorkshop.ShipsWithParts; ship++)
        {
            for (int part = 0; part < PartsPerShip[ship]; part++)
                ProtectedData.Set(GetPartKey(ship, part), 0);
        }
    }

    /// <summary>Finds out which part of which ship a reward id stands for. Returns false if it is not a part.</summary>
    public static bool TryFindPart(RewardType reward, out int shipIndex, out int partIndex)
    {
        shipIndex = partIndex = 0;
        if (reward is < RewardType.GoldenShip1Part1 or > RewardType.GoldenShip13Part15)
            return false;
        // The ids of all parts follow each other, ship by ship.
        partIndex = reward - RewardType.GoldenShip1Part1;
        while (partIndex >= PartsPerShip[shipIndex])
        {
            partIndex -= PartsPerShip[shipIndex];
            shipIndex++;
        }
        return true;
    }
}
