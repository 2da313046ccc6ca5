namespace Vantorix.Game;

/// <summary>Pieces of matrix and expert items as part of a list of rewards.</summary>
static class MatrixPieces
{
    /// <summary>Stones stand in for pieces of what is complete, as they do on the board of the matrix, and for those that the last missing ones leave over.</summary>
    public static void Add(MatrixItem item, int amount, RewardList rewards)
    {
        int missing = MissingOf(item, amount);
        if (missing > 0)
        {
            item.AddPieces(missing, ItemSource.Iap, rewards.BindingToken);
            rewards.ShowPieces(item, missing);
        }
        rewards.Grant(ItemManager.GetTypeStoneRandom(), amount - missing, TransactionSource.IAP_Matrix);
    }

    /// <summary>How many of so many it can still use.</summary>
    public static int MissingOf(MatrixItem item, int amount) => item.IsComplete || item.IsOwned ? 0 : Math.Min(amount, item.Pieces - item.Collected);

    public static void Add(SkinMatrixSale skin, int amount, RewardList rewards)
    {
        if (MatrixItem.Find(IdOf(skin)) is { } item)
            Add(item, amount, rewards);
    }

    /// <summary>What <see cref="Add(SkinMatrixSale, int, RewardList)"/> will give.</summary>
    public static Prize PrizeOf(SkinMatrixSale skin, int amount = 1) =>
        MatrixItem.Find(IdOf(skin)) is { IsOwned: true } ? new(TypeRewardAll.RANDOM_EVOLVE_STONE, amount) : Prize.PieceOf(IdOf(skin), amount);

    public static TypeRewardAll IdOf(SkinMatrixSale skin) => skin == 0 ? TypeRewardAll.RANDOM_SKIN_SHIP : Enum.Parse<TypeRewardAll>("SKIN_SHIP_" + skin.ToString()[4..].Replace("_", ""));
}
