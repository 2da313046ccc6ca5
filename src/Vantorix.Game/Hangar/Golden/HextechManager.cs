/*
 * Keeps the saved counts behind golden ships, each stored in DecodeData under its own text key.
 * Changes to chests, keys, pieces and parts run through Add, which also reports them, while
 * SetRawShipLv and ResetStock write directly. HextechWorkshop checks the stock and then calls
 * these methods to pay and grant. Ships and parts are counted from 0 here, except in
 * GetShipPartEnum, which counts both from 1 to match the names of the reward ids.
 */
namespace Vantorix.Game;

/// <summary>The player's stock for building golden ships: chests, keys, key pieces and parts.</summary>
public partial class HextechManager : PersistentSingleton<HextechManager>
{
    /// <summary>The number of parts of each ship, from ship 1.</summary>
    [ByShip]
    public static readonly int[] totalPart = [8, 8, 8, 9, 9, 10, 11, 12, 13, 14, 15, 15, 15, 15];

    const string KeyCountKey = "HTK";
    const string KeyPieceCountKey = "HTKP";

    static string ChestKey(TypeHextechShip type) => "HTC" + type;

    /// <summary>
    /// The two indexes are joined without a separator, so the part counts keep the keys distinct:
    /// ship 11 with part 1 ends in 111, which ship 1 could only reach with a part 11, but it has
    /// just 8 parts.
    /// </summary>
    static string PartKey(int indexShip, int indexPart, TypeHextechShip type) => $"HTP{type}{indexShip}{indexPart}";

    internal static string LevelKey(int indexShip, TypeHextechShip type) => $"HTSLV{type}{indexShip}";

    public static int GetHextechChest(TypeHextechShip type) => DecodeData.Get(ChestKey(type));

    public static int GetHextechKey() => DecodeData.Get(KeyCountKey);

    public static int GetHextechKeyPiece() => DecodeData.Get(KeyPieceCountKey);

    public static int GetHextechShipLv(int indexShip, TypeHextechShip type) =>
        DecodeData.Get(LevelKey(indexShip, type));

    public static void SetRawShipLv(int indexShip, int value, TypeHextechShip type) =>
        DecodeData.Set(LevelKey(indexShip, type), value);

    /// <summary>
    /// An index past the ship's last part counts as 0 owned, without reading the store.
    /// </summary>
    public static int GetHextechPart(int indexShip, int indexPart, TypeHextechShip type) =>
        indexPart < totalPart[indexShip] ? DecodeData.Get(PartKey(indexShip, indexPart, type)) : 0;

    public static void AddHextechChest(
        int value,
        TransactionSource source,
        string? bindingToken,
        TypeHextechShip type
    ) => Add(ChestKey(type), value, (log, total) => log.OnHextechAddChest(value, total, source, bindingToken));

    public static void AddHextechKey(int value, TransactionSource source, string? bindingToken) =>
        Add(KeyCountKey, value, (log, total) => log.OnHextechAddKey(value, total, source, bindingToken));

    public static void AddHextechKeyPiece(int value, TransactionSource source, string? bindingToken) =>
        Add(KeyPieceCountKey, value, (log, total) => log.OnHextechAddKeyPiece(value, total, source, bindingToken));

    public static void AddHextechPart(
        int indexShip,
        int indexPart,
        int value,
        TransactionSource source,
        string? bindingToken,
        TypeHextechShip type
    ) =>
        Add(
            PartKey(indexShip, indexPart, type),
            value,
            (log, total) =>
                log.OnHextechAddPart(
                    GetShipPartEnum(indexShip + 1, indexPart + 1, type),
                    value,
                    total,
                    source,
                    bindingToken
                )
        );

    /// <summary>
    /// A negative value takes from the stock; HextechWorkshop checks beforehand that there is
    /// enough. The new total is stored before it is reported, and a change of 0 is not reported.
    /// </summary>
    static void Add(string key, int value, Action<UpdateProfileBehaviour, int> report)
    {
        int total = DecodeData.Get(key).AddSaturated(value);
        DecodeData.Set(key, total);
        if (value != 0 && UpdateProfileBehaviour.ENABLED)
            report(UpdateProfileBehaviour.instance, total);
    }

    /// <summary>
    /// Keys and key pieces are stored without a type, so they are cleared whichever type is given.
    /// Ship levels stay as they are.
    /// </summary>
    public static void ResetStock(TypeHextechShip type)
    {
        foreach (string key in new[] { ChestKey(type), KeyCountKey, KeyPieceCountKey })
            DecodeData.Set(key, 0);
        for (int ship = 0; ship < HextechWorkshop.ShipsWithParts; ship++)
        {
            for (int part = 0; part < totalPart[ship]; part++)
                DecodeData.Set(PartKey(ship, part, type), 0);
        }
    }

    /// <summary>Returns the reward id of a part, looked up by its name.</summary>
    public static TypeRewardAll GetShipPartEnum(int ship, int part, TypeHextechShip type) =>
        Enum.TryParse($"HEXTECH_PART{type}{ship}{part}", out TypeRewardAll id) ? id : TypeRewardAll.NONE;

    /// <summary>
    /// Finds the ship and the part of a reward id, both counted from 0. Returns false if it is not such a part.
    /// </summary>
    public static bool GetShipPartIndex(
        TypeRewardAll reward,
        TypeHextechShip type,
        out int shipIndex,
        out int partIndex
    )
    {
        shipIndex = partIndex = 0;
        if (!reward.ToString().StartsWith("HEXTECH_PART" + type, StringComparison.Ordinal))
            return false;
        // Part ids run on from ship to ship, so each ship's part count is taken off the offset
        // until the rest fits. Offset 17 becomes 9 after ship 0 and 1 after ship 1: ship 2, part
        // 1.
        partIndex = reward - TypeRewardAll.HEXTECH_PARTGOLDEN11;
        while (partIndex >= totalPart[shipIndex])
            partIndex -= totalPart[shipIndex++];
        return true;
    }
}
