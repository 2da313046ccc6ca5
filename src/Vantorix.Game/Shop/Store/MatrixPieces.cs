namespace Vantorix.Game;

/// <summary>Pieces of matrix and expert items as part of a list of rewards.</summary>
static class MatrixPieces
{
    public static void Add(MatrixRank rank, int item, TypeRewardAll id, int amount, RewardList rewards)
    {
        ItemManager.SetValueItem((int)rank, item, amount);
        (int ofMatrix, int ofExpert) = rank == MatrixRank.EXPERT_ITEM ? (0, item) : (item, 0);
        if (Inventory.CheckUnlockItem((int)rank, ofMatrix, ofExpert))
            Inventory.SetUnlock((int)rank, ofMatrix, ofExpert, ItemSource.Iap, rewards.BindingToken);
        rewards.ShowPieces(id, amount);
    }

    public static void Add(SkinMatrixSale skin, int amount, RewardList rewards)
    {
        if (ItemManager.PlaceOfSkin(skin) is { } place)
            Add((MatrixRank)place.Rank, place.Item, IdOf(skin), amount, rewards);
    }

    public static TypeRewardAll IdOf(SkinMatrixSale skin) => skin == 0 ? TypeRewardAll.RANDOM_SKIN_SHIP : Enum.Parse<TypeRewardAll>("SKIN_SHIP_" + skin.ToString()[4..].Replace("_", ""));
}
