namespace Vantorix.Game;

/// <summary>
/// Opens the hangar as a player who has pieces of most expert items, and can pay for more: --scene ExpertRoom.
/// </summary>
static class ExpertRoom
{
    const int Ship = 1;

    /// <summary>Pieces of the first six items. The next items repeat these numbers.</summary>
    static readonly int[] PieceCounts = [15, 9, 5, 2, 1, 0];

    public static void Register() =>
        Scenes.Register(
            "ExpertRoom",
            static () =>
            {
                ProtectedData.Set(SaveKeys.CampaignLevel, 40);
                ProtectedData.Set(SaveKeys.Crystals, 2000);
                ProtectedData.Set(SaveKeys.Gold, 500_000);
                AddExpertItemPieces();
                Inventory.AddBattleExperience(Ship, 12000);
                StoneStock.Add(ShipPrices.GetStoneKind(Ship), 500, null, TransactionSource.None);
                Inventory.RaiseExpertRank(Ship);
                Scenes.Load("Hangar");
            }
        );

    static void AddExpertItemPieces()
    {
        foreach ((int i, ExpertItemId kind) in ExpertItemRewards.All.Index())
        {
            MatrixItem item = MatrixItem.FromExpertItem(kind);
            int pieces = PieceCounts[i % PieceCounts.Length];
            if (pieces > 0 && item.CollectedPieces == 0)
                item.AddPieces(pieces, ItemSource.None, null);
        }
    }
}
