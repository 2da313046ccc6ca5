namespace Vantorix.Game;

// Matrix items: collected piece by piece, then unlocked for good.
public partial class Inventory
{
    public static Inventory? instance;

    /// <summary>Pieces needed and what they unlock, by item. Cards are no longer unlocked this way.</summary>
    static readonly (int Pieces, TypeRewardAll Unlocks)[]
        RankS = Items("40 SKIN_SHIP_13, 70 SKIN_SHIP_93, 70 SKIN_SHIP_92, 90 SKIN_SHIP_102, 30, 40, 80, 30, 90 SKIN_SHIP_103, 50 SKIN_SHIP_15, 100 SKIN_SHIP_95, "
            + "90 SKIN_SHIP_94, 110 SKIN_SHIP_104, 120 SKIN_SHIP_105, 50 SKIN_SHIP_14, 120 SKIN_SHIP_112, 120 SKIN_SHIP_113, 120 SKIN_SHIP_122, 120 SKIN_SHIP_123"),
        RankA = Items("30 SKIN_SHIP_43, 30 SKIN_SHIP_53, 40 SKIN_SHIP_63, 50 SKIN_SHIP_73, 50 SKIN_SHIP_83, 30 SKIN_SHIP_42, 30 SKIN_SHIP_52, 40 SKIN_SHIP_62, "
            + "50 SKIN_SHIP_72, 50 SKIN_SHIP_82, 15, 20, 15, 15, 25, 25, 60 SKIN_SHIP_45, 60 SKIN_SHIP_55, 70 SKIN_SHIP_65, 80 SKIN_SHIP_75, 90 SKIN_SHIP_85, "
            + "50 SKIN_SHIP_44, 50 SKIN_SHIP_54, 60 SKIN_SHIP_64, 70 SKIN_SHIP_74, 100 SKIN_SHIP_84"),
        RankB = Items("20 SKIN_SHIP_23, 20 SKIN_SHIP_33, 20 SKIN_SHIP_22, 20 SKIN_SHIP_32, 30 SUPER_WING_2, 30 SUPER_WING_3, 30 SUPER_WING_4, 30 SUPER_WING_5, "
            + "20 ITEM_SHIELD_FIRE, 20 ITEM_SHIELD_ICE, 20 ITEM_BOMB_THUNDER, 50 SKIN_SHIP_25, 50 SKIN_SHIP_35, 40 SKIN_SHIP_24, 40 SKIN_SHIP_34, "
            + "30 SUPER_WING_6, 30 SUPER_WING_7, 30 SUPER_WING_8");

    public static readonly int[] requireValueS = Pieces(RankS), requireValueA = Pieces(RankA), requireValueB = Pieces(RankB);

    /// <summary>Pieces for each tier of an expert item.</summary>
    public static readonly int[] requireExpertItem = [2, 5, 9, 15];

    static (int, TypeRewardAll)[] Items(string list) =>
        [.. list.Split(", ").Select(static item => item.Split(' ')).Select(static item => (int.Parse(item[0]), item.Length > 1 ? Enum.Parse<TypeRewardAll>(item[1]) : TypeRewardAll.NONE))];

    static int[] Pieces((int Pieces, TypeRewardAll)[] items) => [.. items.Select(static item => item.Pieces)];

    static (int Pieces, TypeRewardAll Unlocks)[] OfRank(int rank) => rank switch { 0 => RankS, 1 => RankA, 2 => RankB, _ => [] };

    public static bool CheckUnlockItem(int rankItem, int itemMatrix, int itemExpertId)
    {
        if (rankItem == (int)MatrixRank.EXPERT_ITEM)
            return ItemManager.GetValueItem(rankItem, itemExpertId) >= requireExpertItem[Math.Min(GetTypeItemOwned(itemExpertId) + 1, 3)];
        return itemMatrix < OfRank(rankItem).Length && ItemManager.GetValueItem(rankItem, itemMatrix) >= OfRank(rankItem)[itemMatrix].Pieces;
    }

    public static void SetUnlock(int rankItem, int itemMatrix, int itemExpertId, ItemSource source, string? bindingToken)
    {
        if (itemMatrix < OfRank(rankItem).Length && OfRank(rankItem)[itemMatrix].Unlocks is var unlocked and not TypeRewardAll.NONE)
        {
            if (Rewards.SkinOf(unlocked) is { } skin)
                SetUnlockShipSkin(skin, 1, UnlockTypeOf(source), bindingToken);
            else
                Rewards.Grant(unlocked, 1, TransactionSource.Matrix, bindingToken);
        }
        AnalysticManager.Instance.OwnedMatrixItem(rankItem.ToString(), itemMatrix.ToString());
    }

    static SkinUnlockType UnlockTypeOf(ItemSource source) => source switch
    {
        ItemSource.NONE => SkinUnlockType.Matrix,
        ItemSource.Compensation => SkinUnlockType.Compensation,
        _ => (SkinUnlockType)((int)source + 4),
    };

    /// <summary>The tier of an expert item that is owned, -1 for none.</summary>
    [Unbuilt("the list of owned expert items")]
    public static int GetTypeItemOwned(int id) => -1;

    /// <summary>Names the skin by the ship's number followed by its own.</summary>
    public static void SetUnlockShipSkin(string shipSkin, int unlock, SkinUnlockType unlockType, string? bindingToken)
    {
        bool isTodo = bindingToken?.StartsWith("TODO", StringComparison.Ordinal) == true;
        if (isTodo)
            bindingToken = $"{MGUtils.NewId_FromRandomLong()}_{bindingToken}";
        int before = DecodeData.Get(GAMESTATE.SKIN + shipSkin);
        DecodeData.Set(GAMESTATE.SKIN + shipSkin, unlock);
        if (before < 1 && UpdateProfileBehaviour.ENABLED)
            UpdateProfileBehaviour.instance.OnUnlockShipSkin((ShipType)int.Parse(shipSkin[..^1]), shipSkin[^1] - '0', unlockType, bindingToken, isTodo);
    }
}
