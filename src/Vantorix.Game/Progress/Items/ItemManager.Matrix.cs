/*
 * Counts pieces and openings of matrix items and runs the weekly skin sale. SetMatrixSkinWeekly
 * compares today with the saved day and, when the sale is over, calls ResetNowDayMatrix, which
 * moves on to the next ship in targetShipMatrix, lets GetSkinReplace choose its skin and saves the
 * new day. ClaimMatrixReward turns a sale skin into its matrix item, adds the pieces and shows
 * them in the reward popup.
 */
namespace Vantorix.Game;

// Pieces of matrix items, and the skin on sale this week.
public partial class ItemManager
{
    /// <summary>
    /// The comparison is "greater than", so a sale changes when the distance reaches 7 days.
    /// </summary>
    const int DaysOfSale = 6;

    /// <summary>Ships in the order in which their skins are on sale.</summary>
    public static readonly int[] targetShipMatrix = [1, 4, 7, 9, 2, 5, 8, 10, 3, 6];

    public static int GetCountOpenMatrix(string kind) => GetEncoded(SaveKeys.COUNT_OPEN_MATRIX + kind);

    public static void CountOpenMatrix(string kind) =>
        SetEncoded(SaveKeys.COUNT_OPEN_MATRIX + kind, GetCountOpenMatrix(kind) + 1);

    /// <summary>
    /// Rank and item are joined without a separator: rank 2, item 13 ends in "213". Item numbers
    /// may have two digits, so ranks must keep to one.
    /// </summary>
    public static int GetValueItem(int rank, int item) => GetEncoded($"{SaveKeys.MATRIX_VALUE_ITEM}{rank}{item}");

    public static void AddValueItem(int rank, int item, int value) =>
        SetEncoded($"{SaveKeys.MATRIX_VALUE_ITEM}{rank}{item}", GetValueItem(rank, item).AddSaturated(value));

    public static int GetCountMatrixEndgame(int pack) => GetEncoded(SaveKeys.COUNT_MATRIX_PACK_ENDGAME + pack);

    public static void CountMatrixEndgame(int pack) =>
        SetEncoded(SaveKeys.COUNT_MATRIX_PACK_ENDGAME + pack, GetCountMatrixEndgame(pack).AddSaturated(1));

    public static void ResetCountMatrixEndgame(int pack) => SetEncoded(SaveKeys.COUNT_MATRIX_PACK_ENDGAME + pack, 0);

    public static SkinMatrixSale GetSkinMatrixOnSale() => (SkinMatrixSale)GetEncoded(SaveKeys.SKIN_MATRIX_ON_SALE);

    public static void SetSkinMatrixOnSale(SkinMatrixSale skin) => SetEncoded(SaveKeys.SKIN_MATRIX_ON_SALE, (int)skin);

    public static int GetNextMatrixOnSale() => GetEncoded(SaveKeys.SKIN_MATRIX_COUNT);

    public static void SetNextMatrixOnSale(int value) => SetEncoded(SaveKeys.SKIN_MATRIX_COUNT, value);

    public static int GetSkinMatrixBought(int pack) => GetEncoded(SaveKeys.SKIN_MATRIX_BOUGHT + pack);

    public static void SetSkinMatrixBought(int pack, int value) =>
        SetEncoded(SaveKeys.SKIN_MATRIX_BOUGHT + pack, value);

    public static int GetDayMatrix() => GetEncoded(SaveKeys.DAY_SET_MATRIX);

    /// <summary>
    /// Saves the day of the year without the year. Real days start at 1, which leaves 0 free to
    /// mean that no sale has started.
    /// </summary>
    public static void SetDayMatrix() => SetEncoded(SaveKeys.DAY_SET_MATRIX, TrustedTime.Instance.Now.DayOfYear);

    /// <summary>Adds pieces of a skin. Does nothing if the skin does not belong to the matrix.</summary>
    public static void ClaimMatrixReward(SkinMatrixSale skin, int value, string? bindingToken)
    {
        // A skin of 0 is what GetSkinReplace returns when it finds no matching name.
        if (skin != 0 && MatrixItem.Find(MatrixPieces.IdOf(skin)) is { } item)
            AddMatrixSkinPiece(item, value, bindingToken);
    }

    static void AddMatrixSkinPiece(MatrixItem item, int value, string? bindingToken)
    {
        // Returns before the popup, so that no reward of zero pieces is shown.
        if (value == 0)
            return;
        item.AddPieces(value, ItemSource.Matrix, bindingToken);
        UIRewardAll popup = UIRewardAll.instance;
        popup.isShowPiece = true;
        popup.needMorePieces = item.Pieces - item.Collected + 1;
        popup.ShowItem(new[] { (int)item.Reward }, new[] { value }, false, false, 0, "", 0, "");
    }

    /// <summary>Puts a new skin on sale every week, also across the end of a year.</summary>
    public static void SetMatrixSkinWeekly()
    {
        const int DaysOfYear = 365;
        int days = Math.Abs(TrustedTime.Instance.Now.DayOfYear - GetDayMatrix());
        // Takes the shorter way around the year. From day 362 to day 4 the difference is 358, so
        // the distance is 7 and a new sale starts; on day 3 it is 6 and the sale stays.
        if (Math.Min(days, DaysOfYear - days) > DaysOfSale || GetDayMatrix() == 0)
            ResetNowDayMatrix();
    }

    public static void ResetNowDayMatrix()
    {
        // The position counts from 1 to the length of the list and then returns to 1. A saved 0
        // also leads to 1.
        SetNextMatrixOnSale(GetNextMatrixOnSale() < targetShipMatrix.Length ? GetNextMatrixOnSale() + 1 : 1);
        for (int pack = 1; pack <= 3; pack++)
            SetSkinMatrixBought(pack, 0);
        // Reads the position again, so it must follow the step above. Position 4 is index 3, which
        // is ship 9.
        SetSkinMatrixOnSale(GetSkinReplace(targetShipMatrix[GetNextMatrixOnSale() - 1]));
        SetDayMatrix();
        // Reads back the skin just saved; called earlier, it would pass on last week's skin.
        OnlineQuestManager.SetSkinCanClaim((int)GetSkinMatrixOnSale());
    }

    /// <summary>Returns one of the ship's two skins, or its later version if the player owns that one.</summary>
    public static SkinMatrixSale GetSkinReplace(int ship)
    {
        // Ships 1 and 10 have a fixed skin; only the others draw.
        int skin = ship switch
        {
            1 => 3,
            10 => 2,
            _ => Rng.Range(2, 4),
        };
        // An owned skin 2 becomes 4 and an owned 3 becomes 5. Whether the later version is owned
        // too is not checked.
        if (GetEncoded($"{SaveKeys.SKIN}{ship}{skin}") == 1)
            skin += 2;
        // The names in SkinMatrixSale are part of the logic: ship 4, skin 2 is looked up as
        // "SKIN4_2". Renaming a member would turn its sale into 0.
        return Enum.TryParse($"SKIN{ship}_{skin}", out SkinMatrixSale sale) ? sale : 0;
    }
}
