namespace Vantorix.Game;

/// <summary>
/// Opens the hangar as a player with many expert items, and with gold and crystals for more: --scene ExpertRoom.
/// </summary>
static class ExpertRoom
{
    static readonly int[] PieceCounts = [15, 9, 5, 2, 1, 0];

    public static void Register() =>
        Scenes.Register(
            "ExpertRoom",
            static () =>
            {
                ProtectedData.Set(SaveKeys.CampaignLevel, 40);
                ProtectedData.Set(SaveKeys.Crystals, 2000);
                ProtectedData.Set(SaveKeys.Gold, 500_000);
                foreach ((int i, ExpertItemId kind) in ExpertDraws.ExpertItems.Index())
                {
                    MatrixItem item = MatrixItem.OfExpert(kind);
                    int pieces = PieceCounts[i % PieceCounts.Length];
                    if (pieces > 0 && item.CollectedPieces == 0)
                        item.AddPieces(pieces, ItemSource.None, null);
                }
                Inventory.AddBattleExperience(1, 12000);
                StoneStock.Add(1, 500, null, TransactionSource.None);
                Inventory.RaiseExpertRank(1);
                Scenes.Load("Upgrade");
            }
        );
}
