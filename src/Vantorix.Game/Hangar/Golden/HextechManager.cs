namespace Vantorix.Game;

/// <summary>What golden ships are made of: chests, keys, pieces of keys and parts.</summary>
public partial class HextechManager : TSingleton<HextechManager>
{
    /// <summary>Parts of each ship, ship 1 first.</summary>
    [ByShip]
    public static readonly int[] totalPart = [8, 8, 8, 9, 9, 10, 11, 12, 13, 14, 15, 15, 15, 15];

    static string ChestKey(TypeHextechShip type) => "HTC" + type;
    static string PartKey(int indexShip, int indexPart, TypeHextechShip type) => $"HTP{type}{indexShip}{indexPart}";
    static string LevelKey(int indexShip, TypeHextechShip type) => $"HTSLV{type}{indexShip}";

    public static int GetHextechChest(TypeHextechShip type) => DecodeData.Get(ChestKey(type));
    public static int GetHextechKey() => DecodeData.Get("HTK");
    public static int GetHextechKeyPiece() => DecodeData.Get("HTKP");
    public static int GetHextechShipLv(int indexShip, TypeHextechShip type) => DecodeData.Get(LevelKey(indexShip, type));
    public static void SetRawShipLv(int indexShip, int value, TypeHextechShip type) => DecodeData.Set(LevelKey(indexShip, type), value);

    public static int GetHextechPart(int indexShip, int indexPart, TypeHextechShip type) =>
        indexPart < totalPart[indexShip] ? DecodeData.Get(PartKey(indexShip, indexPart, type)) : 0;

    public static void AddHextechChest(int value, TransactionSource source, string? bindingToken, TypeHextechShip type) =>
        Add(ChestKey(type), value, (log, total) => log.OnHextechAddChest(value, total, source, bindingToken));

    public static void AddHextechKey(int value, TransactionSource source, string? bindingToken) =>
        Add("HTK", value, (log, total) => log.OnHextechAddKey(value, total, source, bindingToken));

    public static void AddHextechKeyPiece(int value, TransactionSource source, string? bindingToken) =>
        Add("HTKP", value, (log, total) => log.OnHextechAddKeyPiece(value, total, source, bindingToken));

    public static void AddHextechPart(int indexShip, int indexPart, int value, TransactionSource source, string? bindingToken, TypeHextechShip type) =>
        Add(PartKey(indexShip, indexPart, type), value,
            (log, total) => log.OnHextechAddPart(GetShipPartEnum(indexShip + 1, indexPart + 1, type), value, total, source, bindingToken));

    static void Add(string key, int value, Action<UpdateProfileBehaviour, int> report)
    {
        int total = DecodeData.Get(key).AddSaturated(value);
        DecodeData.Set(key, total);
        if (value != 0 && UpdateProfileBehaviour.ENABLED)
            report(UpdateProfileBehaviour.instance, total);
    }

    public static void ResetStock(TypeHextechShip type)
    {
        foreach (string key in new[] { ChestKey(type), "HTK", "HTKP" })
            DecodeData.Set(key, 0);
        for (int ship = 0; ship < HextechWorkshop.ShipsWithParts; ship++)
        {
            for (int part = 0; part < totalPart[ship]; part++)
                DecodeData.Set(PartKey(ship, part, type), 0);
        }
    }

    /// <summary>The grantable id of a part, found by its name.</summary>
    public static TypeRewardAll GetShipPartEnum(int ship, int part, TypeHextechShip type) =>
        Enum.TryParse($"HEXTECH_PART{type}{ship}{part}", out TypeRewardAll id) ? id : TypeRewardAll.NONE;

    /// <summary>The other way round, counted from 0. False for what is no part of that kind.</summary>
    public static bool GetShipPartIndex(TypeRewardAll reward, TypeHextechShip type, out int shipIndex, out int partIndex)
    {
        shipIndex = partIndex = 0;
        if (!reward.ToString().StartsWith("HEXTECH_PART" + type, StringComparison.Ordinal))
            return false;
        partIndex = reward - TypeRewardAll.HEXTECH_PARTGOLDEN11;
        while (partIndex >= totalPart[shipIndex])
            partIndex -= totalPart[shipIndex++];
        return true;
    }
}
