namespace Vantorix.Game;

/// <summary>The player's stock for building golden ships: chests, keys, key pieces and parts.</summary>
public partial class GoldenShipStock : PersistentSingleton<GoldenShipStock>
{
    /// <summary>The number of parts that each ship has.</summary>
    [ByShip]
    public static readonly int[] PartsPerShip = [8, 8, 8, 9, 9, 10, 11, 12, 13, 14, 15, 15, 15, 15];

    const string KeyCountKey = "HTK";
    const string KeyPieceCountKey = "HTKP";

    static string ChestKey(GoldenShipKind kind) => "HTC" + kind;

    static string PartKey(int shipIndex, int partIndex, GoldenShipKind kind) => $"HTP{kind}{shipIndex}{partIndex}";

    internal static string LevelKey(int shipIndex, GoldenShipKind kind) => $"HTSLV{kind}{shipIndex}";

    public static int ChestCount(GoldenShipKind kind) => ProtectedData.Get(ChestKey(kind));

    public static int KeyCount() => ProtectedData.Get(KeyCountKey);

    public static int KeyPieceCount() => ProtectedData.Get(KeyPieceCountKey);

    public static int ShipLevel(int shipIndex, GoldenShipKind kind) => ProtectedData.Get(LevelKey(shipIndex, kind));

    public static void SetShipLevel(int shipIndex, int value, GoldenShipKind kind) =>
        ProtectedData.Set(LevelKey(shipIndex, kind), value);

    public static int OwnedPartCount(int shipIndex, int partIndex, GoldenShipKind kind) =>
        partIndex < PartsPerShip[shipIndex] ? ProtectedData.Get(PartKey(shipIndex, partIndex, kind)) : 0;

    public static void AddChests(int value, TransactionSource source, string? bindingToken, GoldenShipKind kind) =>
        AddAndReport(
            ChestKey(kind),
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
        int shipIndex,
        int partIndex,
        int value,
        TransactionSource source,
        string? bindingToken,
        GoldenShipKind kind
    ) =>
        AddAndReport(
            PartKey(shipIndex, partIndex, kind),
            value,
            (log, total) =>
                log.LogGoldenShipParts(
                    RewardOfPart(shipIndex + 1, partIndex + 1, kind),
                    value,
                    total,
                    source,
                    bindingToken
                )
        );

    /// <summary>Changes a stored number, and reports the change with the new total.</summary>
    static void AddAndReport(string key, int value, Action<ProfileChangeLog, int> report)
    {
        int total = ProtectedData.Get(key).AddSaturated(value);
        ProtectedData.Set(key, total);
        if (value != 0 && ProfileChangeLog.IsEnabled)
            report(ProfileChangeLog.Instance, total);
    }

    public static void ResetStock(GoldenShipKind kind)
    {
        foreach (string key in new[] { ChestKey(kind), KeyCountKey, KeyPieceCountKey })
            ProtectedData.Set(key, 0);
        for (int ship = 0; ship < GoldenShipWorkshop.ShipsWithParts; ship++)
        {
            for (int part = 0; part < PartsPerShip[ship]; part++)
                ProtectedData.Set(PartKey(ship, part, kind), 0);
        }
    }

    /// <summary>Returns the reward id of a part. Ship and part are counted from 1 here.</summary>
    public static RewardType RewardOfPart(int ship, int part, GoldenShipKind kind) =>
        Enum.TryParse($"HEXTECH_PART{kind}{ship}{part}", out RewardType id) ? id : RewardType.NONE;

    /// <summary>Finds out which part of which ship a reward id stands for. Returns false if it is not a part.</summary>
    public static bool TryFindPart(RewardType reward, GoldenShipKind kind, out int shipIndex, out int partIndex)
    {
        shipIndex = partIndex = 0;
        if (!reward.ToString().StartsWith("HEXTECH_PART" + kind, StringComparison.Ordinal))
            return false;
        // The ids of all parts follow each other, ship by ship.
        partIndex = reward - RewardType.HEXTECH_PARTGOLDEN11;
        while (partIndex >= PartsPerShip[shipIndex])
        {
            partIndex -= PartsPerShip[shipIndex];
            shipIndex++;
        }
        return true;
    }
}
