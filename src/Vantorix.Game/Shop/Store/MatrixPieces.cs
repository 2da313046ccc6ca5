namespace Vantorix.Game;

/// <summary>
/// Grants pieces of items from the matrix: skins and expert items that the player collects piece by piece.
/// </summary>
static class MatrixPieces
{
    /// <summary>
    /// Grants the pieces that the item still needs, and an evolve stone for each of the others. Adds them to the
    /// rewards.
    /// </summary>
    public static void GrantPieces(MatrixItem item, int amount, RewardList rewards)
    {
        int missing = GetNeededPieces(item, amount);
        if (missing > 0)
        {
            item.AddPieces(missing, ItemSource.Iap, rewards.BindingToken);
            rewards.AddGrantedPieces(item, missing);
        }
        rewards.Grant(StoneLottery.PickRandom(), amount - missing, TransactionSource.IAP_Matrix);
    }

    /// <summary>Returns how many of the pieces the item still needs.</summary>
    public static int GetNeededPieces(MatrixItem item, int amount) =>
        item.HasPiecesForNextUnlock || item.IsFullyUnlocked
            ? 0
            : Math.Min(amount, item.TotalPieces - item.CollectedPieces);

    /// <summary>Does the same for pieces of a skin.</summary>
    public static void GrantPieces(WeeklySaleSkin skin, int amount, RewardList rewards)
    {
        if (MatrixItem.Find(GetSkinReward(skin)) is { } item)
            GrantPieces(item, amount, rewards);
    }

    /// <summary>Returns what <see cref="GrantPieces(WeeklySaleSkin, int, RewardList)"/> will grant.</summary>
    public static Prize GetPrize(WeeklySaleSkin skin, int amount = 1) =>
        MatrixItem.Find(GetSkinReward(skin)) is { IsFullyUnlocked: true }
            ? new(RewardType.RandomEvolveStone, amount)
            : Prize.CreatePiece(GetSkinReward(skin), amount);

    /// <summary>Returns the reward for a skin, which has the same name.</summary>
    public static RewardType GetSkinReward(WeeklySaleSkin skin) =>
        skin == 0 ? RewardType.RandomShipSkin : Enum.Parse<RewardType>(skin.ToString());
}
