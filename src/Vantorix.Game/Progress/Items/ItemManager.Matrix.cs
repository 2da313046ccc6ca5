namespace Vantorix.Game;

// Pieces of matrix items, and the skin that is on sale this week.
public partial class ItemManager
{
    const int DaysOfSale = 6;

    /// <summary>The ships in the order in which their skins come on sale.</summary>
    public static readonly int[] targetShipMatrix = [1, 4, 7, 9, 2, 5, 8, 10, 3, 6];

    /// <summary>The rank and the item by which each skin is collected.</summary>
    static readonly Dictionary<SkinMatrixSale, (int Rank, int Item)> MatrixSkins = new()
    {
        [SkinMatrixSale.SKIN1_3] = (0, 0),
        [SkinMatrixSale.SKIN2_2] = (2, 2),
        [SkinMatrixSale.SKIN2_3] = (2, 0),
        [SkinMatrixSale.SKIN3_2] = (2, 3),
        [SkinMatrixSale.SKIN3_3] = (2, 1),
        [SkinMatrixSale.SKIN4_2] = (1, 5),
        [SkinMatrixSale.SKIN4_3] = (1, 0),
        [SkinMatrixSale.SKIN5_2] = (1, 6),
        [SkinMatrixSale.SKIN5_3] = (1, 1),
        [SkinMatrixSale.SKIN6_2] = (1, 7),
        [SkinMatrixSale.SKIN6_3] = (1, 2),
        [SkinMatrixSale.SKIN7_2] = (1, 8),
        [SkinMatrixSale.SKIN7_3] = (1, 3),
        [SkinMatrixSale.SKIN8_2] = (1, 9),
        [SkinMatrixSale.SKIN8_3] = (1, 4),
        [SkinMatrixSale.SKIN9_2] = (0, 2),
        [SkinMatrixSale.SKIN9_3] = (0, 1),
        [SkinMatrixSale.SKIN10_2] = (0, 3),
        [SkinMatrixSale.SKIN10_3] = (0, 8),
        [SkinMatrixSale.SKIN1_5] = (0, 9),
        [SkinMatrixSale.SKIN2_4] = (2, 13),
        [SkinMatrixSale.SKIN2_5] = (2, 11),
        [SkinMatrixSale.SKIN3_4] = (2, 14),
        [SkinMatrixSale.SKIN3_5] = (2, 12),
        [SkinMatrixSale.SKIN4_4] = (1, 21),
        [SkinMatrixSale.SKIN4_5] = (1, 16),
        [SkinMatrixSale.SKIN5_4] = (1, 22),
        [SkinMatrixSale.SKIN5_5] = (1, 17),
        [SkinMatrixSale.SKIN6_4] = (1, 23),
        [SkinMatrixSale.SKIN6_5] = (1, 18),
        [SkinMatrixSale.SKIN7_4] = (1, 24),
        [SkinMatrixSale.SKIN7_5] = (1, 19),
        [SkinMatrixSale.SKIN8_4] = (1, 25),
        [SkinMatrixSale.SKIN8_5] = (1, 20),
        [SkinMatrixSale.SKIN9_4] = (0, 11),
        [SkinMatrixSale.SKIN9_5] = (0, 10),
        [SkinMatrixSale.SKIN10_4] = (0, 12),
        [SkinMatrixSale.SKIN10_5] = (0, 13),
    };

    public static int GetCountOpenMatrix(string kind) => Coded(GAMESTATE.COUNT_OPEN_MATRIX + kind);
    public static void SetCountOpenMatrix(string kind) => Code(GAMESTATE.COUNT_OPEN_MATRIX + kind, GetCountOpenMatrix(kind) + 1);
    public static int GetValueItem(int rank, int item) => Coded($"{GAMESTATE.MATRIX_VALUE_ITEM}{rank}{item}");
    public static void SetValueItem(int rank, int item, int value) => Code($"{GAMESTATE.MATRIX_VALUE_ITEM}{rank}{item}", Added(GetValueItem(rank, item), value));
    public static int GetCountMatrixEndgame(int pack) => Coded(GAMESTATE.COUNT_MATRIX_PACK_ENDGAME + pack);
    public static void SetCountMatrixEndgame(int pack, int value) => Code(GAMESTATE.COUNT_MATRIX_PACK_ENDGAME + pack, Stepped(GetCountMatrixEndgame(pack), value));
    public static SkinMatrixSale GetSkinMatrixSaling() => (SkinMatrixSale)Coded(GAMESTATE.SKIN_MATRIX_SALING);
    public static void SetSkinMatrixSaling(SkinMatrixSale skin) => Code(GAMESTATE.SKIN_MATRIX_SALING, (int)skin);
    public static int GetNextMatrixSaling() => Coded(GAMESTATE.SKIN_MATRIX_COUNT);
    public static void SetNextMatrixSaling(int value) => Code(GAMESTATE.SKIN_MATRIX_COUNT, Stepped(GetNextMatrixSaling(), value, 1));
    public static int GetSkinMatrixBuyed(int pack) => Coded(GAMESTATE.SKIN_MATRIX_BUYED + pack);
    public static void SetSkinMatrixBuyed(int pack, int value) => Code(GAMESTATE.SKIN_MATRIX_BUYED + pack, value);
    public static int GetDayMatrix() => Coded(GAMESTATE.DAY_SET_MATRIX);
    public static void SetDayMatrix() => Code(GAMESTATE.DAY_SET_MATRIX, TimeFromToGoogle.Instance.Now.DayOfYear);

    public static (int Rank, int Item)? PlaceOfSkin(SkinMatrixSale skin) => MatrixSkins.TryGetValue(skin, out (int, int) place) ? place : null;

    /// <summary>Pieces of a skin that the matrix gives. Other numbers do nothing.</summary>
    public static void ClaimMatrixReward(SkinMatrixSale skin, int value, string? bindingToken)
    {
        if (MatrixSkins.TryGetValue(skin, out (int Rank, int Item) place))
            AddMatrixSkinPiece(place.Rank, place.Item, MatrixPieces.IdOf(skin), value, bindingToken);
    }

    public static void AddMatrixSkinPiece(int rank, int item, TypeRewardAll id, int value, string? bindingToken)
    {
        if (value == 0)
            return;
        SetValueItem(rank, item, value);
        int[] required = rank switch { 0 => Inventory.requireValueS, 1 => Inventory.requireValueA, _ => Inventory.requireValueB };
        UIRewardAll popup = UIRewardAll.instance;
        popup.isShowPiece = true;
        popup.needMorePeace = required[item] - GetValueItem(rank, item) + 1;
        popup.ShowItem(new[] { (int)id }, new[] { value }, false, false, 0, "", 0, "");
        if (Inventory.CheckUnlockItem(rank, item, 0))
            Inventory.SetUnlock(rank, item, 0, ItemSource.Matrix, bindingToken);
    }

    /// <summary>A new skin every week.</summary>
    public static void SetMatrixSkinWeekly()
    {
        if (Math.Abs(TimeFromToGoogle.Instance.Now.DayOfYear - GetDayMatrix()) > DaysOfSale)
            ResetNowDayMatrix();
    }

    public static void ResetNowDayMatrix()
    {
        SetNextMatrixSaling(GetNextMatrixSaling() < targetShipMatrix.Length ? 1 : 0);
        for (int pack = 1; pack <= 3; pack++)
            SetSkinMatrixBuyed(pack, 0);
        SetSkinMatrixSaling(GetSkinReplace(targetShipMatrix[GetNextMatrixSaling() - 1]));
        SetDayMatrix();
        OnlineQuestManager.SetSkinCanClaim((int)GetSkinMatrixSaling());
    }

    /// <summary>One of the ship's two skins, or its later version for who owns that one.</summary>
    public static SkinMatrixSale GetSkinReplace(int ship)
    {
        int skin = ship switch { 1 => 3, 10 => 2, _ => Rng.Range(2, 4) };
        if (Coded($"{GAMESTATE.SKIN}{ship}{skin}") == 1)
            skin += 2;
        return Enum.TryParse($"SKIN{ship}_{skin}", out SkinMatrixSale sale) ? sale : 0;
    }
}
