namespace Vantorix.Game;

/// <summary>The player's stock for building golden ships: chests, keys, key pieces and parts.</summary>
public partial class GoldenShipStock : PersistentSingleton<GoldenShipStock>
{
    /// <summary>The number of parts of each ship, from ship 1.</summary>
    [ByShip]
    public static readonly int[] PartsPerShip = [8, 8, 8, 9, 9, 10, 11, 12, 13, 14, 15, 15, 15, 15];

    const string KeyCountKey = "HTK";
    const string KeyPieceCountKey = "HTKP";

    static string ChestKey(GoldenShipKind type) => "HTC" + type;

    static string PartKey(int indexShip, int indexPart, GoldenShipKind type) => $"HTP{type}{indexShip}{indexPart}";

    internal static string LevelKey(int indexShip, GoldenShipKind type) => $"HTSLV{type}{indexShip}";

    public static int ChestCount(GoldenShipKind type) => ProtectedData.Get(ChestKey(type));

    public static int KeyCount() => ProtectedData.Get(KeyCountKey);

    public static int KeyPieceCount() => ProtectedData.Get(KeyPieceCountKey);

    public static int ShipLevel(int indexShip, GoldenShipKind type) => ProtectedData.Get(LevelKey(indexShip, type));

    public static void SetShipLevel(int indexShip, int value, GoldenShipKind type) =>
        ProtectedData.Set(LevelKey(indexShip, type), value);

    public static int OwnedPartCount(int indexShip, int indexPart, GoldenShipKind type) =>
        indexPart < PartsPerShip[indexShip] ? ProtectedData.Get(PartKey(indexShip, indexPart, type)) : 0;

    public static void AddChests(int value, TransactionSource source, string? bindingToken, GoldenShipKind type) =>
        AddAndReport(
            ChestKey(type),
            value,
            (log, total) => log.LogGoldenShipChests(value, total, source, bindingToken)
        );

    public static void AddKeys(int value, TransactionSource source, string? bindingToken) =>
        AddAndReport(KeyCountKey, value, (log, total) => log.LogGoldenShipKeys(value, total, source, bindingToken));

    public static void AddKeyPieces(int value, TransactionSource source, string? bindingToken) =>
        AddAndReport(
            KeyPieceCountKey,
            value,
            (log, total) => log.LogGoldenShipKeyPieces(value, total, source, bindingToken)
        );

    public static void AddParts(
        int indexShip,
        int indexPart,
        int value,
        TransactionSource source,
        string? bindingToken,
        GoldenShipKind type
    ) =>
        AddAndReport(
            PartKey(indexShip, indexPart, type),
            value,
            (log, total) =>
                log.LogGoldenShipParts(
                    RewardOfPart(indexShip + 1, indexPart + 1, type),
                    value,
                    total,
                    source,
                    bindingToken
                )
        );

    static void AddAndReport(string key, int value, Action<ProfileChangeLog, int> report)
    {
        int total = ProtectedData.Get(key).AddSaturated(value);
        ProtectedData.Set(key, total);
        if (value != 0 && ProfileChangeLog.IsEnabled)
            report(ProfileChangeLog.Instance, total);
    }

    public static void ResetStock(GoldenShipKind type)
    {
        foreach (string key in new[] { ChestKey(type), KeyCountKey, KeyPieceCountKey })
            ProtectedData.Set(key, 0);
        for (int ship = 0; ship < GoldenShipWorkshop.ShipsWithParts; ship++)
        {
            for (int part = 0; part < PartsPerShip[ship]; part++)
                ProtectedData.Set(PartKey(ship, part, type), 0);
        }
    }

    /// <summary>Returns the reward id of a part, looked up by its name.</summary>
    public static RewardType RewardOfPart(int ship, int part, GoldenShipKind type) =>
        Enum.TryParse($"HEXTECH_PART{type}{ship}{part}", out RewardType id) ? id : RewardType.NONE;

    /// <summary>
    /// Finds the ship and the part of a reward id, both counted from 0. Returns false if it is not such a part.
    /// </summary>
    public static bool TryFindPart(RewardType reward, GoldenShipKind type, out int shipIndex, out int partIndex)
    {
        shipIndex = partIndex = 0;
        if (!reward.ToString().StartsWith("HEXTECH_PART" + type, StringComparison.Ordinal))
            return false;
        partIndex = reward - RewardType.HEXTECH_PARTGOLDEN11;
        while (partIndex >= PartsPerShip[shipIndex])
            partIndex -= PartsPerShip[shipIndex++];
        return true;
    }
}
