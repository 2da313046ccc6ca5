namespace Vantorix.Game;

/// <summary>Grants pieces of matrix and expert items as part of a reward list.</summary>
static class MatrixPieces
{
    /// <summary>Grants the pieces that the item still needs, and evolve stones in place of the others.</summary>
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

    /// <summary>Returns how many of the pieces the item still needs.</summary>
    public static int MissingOf(MatrixItem item, int amount) =>
        item.IsComplete || item.IsOwned ? 0 : Math.Min(amount, item.Pieces - item.Collected);

    public static void Add(SkinMatrixSale skin, int amount, RewardList rewards)
    {
        if (MatrixItem.Find(IdOf(skin)) is { } item)
            Add(item, amount, rewards);
    }

    /// <summary>Returns what <see cref="Add(SkinMatrixSale, int, RewardList)"/> will grant.</summary>
    public static Prize PrizeOf(SkinMatrixSale skin, int amount = 1) =>
        MatrixItem.Find(IdOf(skin)) is { IsOwned: true }
            ? new(TypeRewardAll.RANDOM_EVOLVE_STONE, amount)
            : Prize.PieceOf(IdOf(skin), amount);

    public static TypeRewardAll IdOf(SkinMatrixSale skin) =>
        skin == 0
            ? TypeRewardAll.RANDOM_SKIN_SHIP
            : Enum.Parse<TypeRewardAll>("SKIN_SHIP_" + skin.ToString()[4..].Replace("_", ""));
}
