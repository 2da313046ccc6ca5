namespace Vantorix.Game;

/// <summary>Pieces of matrix and expert items as part of a list of rewards.</summary>
static class MatrixPieces
{
    public static void Add(MatrixRank rank, int item, TypeRewardAll id, int amount, RewardList rewards)
    {
        MatrixItem.Find(rank, item)?.AddPieces(amount, ItemSource.Iap, rewards.BindingToken);
        rewards.ShowPieces(id, amount);
    }

    public static void Add(SkinMatrixSale skin, int amount, RewardList rewards)
    {
        if (MatrixItem.Find(IdOf(skin)) is { } item)
            Add(item.Rank, item.Number, item.Reward, amount, rewards);
    }

    public static TypeRewardAll IdOf(SkinMatrixSale skin) => skin == 0 ? TypeRewardAll.RANDOM_SKIN_SHIP : Enum.Parse<TypeRewardAll>("SKIN_SHIP_" + skin.ToString()[4..].Replace("_", ""));
}
