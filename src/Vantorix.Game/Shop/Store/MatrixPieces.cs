namespace Vantorix.Game;

/// <summary>Pieces of matrix and expert items as part of a list of rewards.</summary>
static class MatrixPieces
{
    /// <summary>Stones stand in for pieces of what is complete, as they do on the board of the matrix.</summary>
    public static void Add(MatrixItem item, int amount, RewardList rewards)
    {
        if (item.IsComplete || item.IsOwned)
        {
            rewards.Grant(ItemManager.GetTypeStoneRandom(), amount, TransactionSource.IAP_Matrix);
            return;
        }
        item.AddPieces(amount, ItemSource.Iap, rewards.BindingToken);
        rewards.ShowPieces(item, amount);
    }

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
