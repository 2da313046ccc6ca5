namespace Vantorix.Game;

/// <summary>
/// How many pieces of each matrix item (<see cref="MatrixItem"/>) the player has collected, and how often each pack of
/// such pieces was offered today.
/// </summary>
public static class MatrixStock
{
    /// <param name="rank">A <see cref="MatrixRank"/>.</param>
    /// <param name="item">The number of the item in its rank.</param>
    public static int GetPieces(int rank, int item) =>
        PlayerValues.GetProtected($"{SaveKeys.MatrixItemAmount}{rank}{item}");

    /// <inheritdoc cref="GetPieces"/>
    public static void AddPieces(int rank, int item, int value) =>
        PlayerValues.SetProtected(
            $"{SaveKeys.MatrixItemAmount}{rank}{item}",
            GetPieces(rank, item).AddSaturated(value)
        );

    /// <param name="pack">A <see cref="MatrixPack"/>.</param>
    public static int GetOffersToday(int pack) => PlayerValues.GetProtected(SaveKeys.MatrixOffersToday + pack);

    /// <inheritdoc cref="GetOffersToday"/>
    public static void CountOffer(int pack) =>
        PlayerValues.SetProtected(SaveKeys.MatrixOffersToday + pack, GetOffersToday(pack).AddSaturated(1));

    /// <inheritdoc cref="GetOffersToday"/>
    public static void ResetOffersToday(int pack) => PlayerValues.SetProtected(SaveKeys.MatrixOffersToday + pack, 0);
}
