namespace Vantorix.Game;

/// <summary>
/// Draws the items whose pieces are in packs and offers: expert items, skins, wings and boosters, which players can
/// also collect on the matrix (<see cref="MatrixBoard"/>).
/// </summary>
static class MatrixItemPicker
{
    const int MaxRepeatedPicks = 24;

    /// <summary>Numbers of the items that can be drawn, by rank. All are equally likely.</summary>
    static readonly Dictionary<MatrixRank, int[]> PossibleItemNumbers = new()
    {
        [MatrixRank.S] = [0, 1, 2, 3, 8],
        [MatrixRank.A] = [.. Enumerable.Range(0, 10)],
        [MatrixRank.B] = [.. Enumerable.Range(0, 11)],
    };

    public static int PickRankSItem() => GameRandom.Pick(PossibleItemNumbers[MatrixRank.S]);

    public static int PickRankAItem() => GameRandom.Pick(PossibleItemNumbers[MatrixRank.A]);

    public static int PickRankBItem() => GameRandom.Pick(PossibleItemNumbers[MatrixRank.B]);

    /// <summary>
    /// Returns a random expert item. One that already has the highest rarity is drawn again a limited number of times.
    /// </summary>
    public static ExpertItemId PickExpertItem()
    {
        ExpertItemId item = GameRandom.Pick(ExpertItemRewards.All);
        for (int repeats = 0; repeats < MaxRepeatedPicks && !CanBeUpgraded(item); repeats++)
            item = GameRandom.Pick(ExpertItemRewards.All);
        return item;
    }

    static bool CanBeUpgraded(ExpertItemId item) => Inventory.GetOwnedRarity(item) < (int)ExpertItemRarity.Mythical;

    /// <summary>
    /// Returns all items of the rank that can be drawn. A skin that the player owns is replaced by the next one of its
    /// ship.
    /// </summary>
    public static IEnumerable<MatrixItem> GetPossibleItems(MatrixRank rank) =>
        rank == MatrixRank.ExpertItem
            ? MatrixItem.GetItems(rank)
            : PossibleItemNumbers[rank].Select(number => MatrixItem.GetItems(rank)[number].ReplaceOwnedSkin());
}
