namespace Vantorix.Game;

/// <summary>
/// Opens the hangar as a player with many expert items, and with gold and crystals for more: --scene ExpertRoom.
/// </summary>
static class ExpertRoom
{
    static readonly int[] Pieces = [15, 9, 5, 2, 1, 0];

    public static void Register() =>
        Scenes.Register(
            "ExpertRoom",
            static () =>
            {
                DecodeData.Set(SaveKeys.LEVEL, 40);
                DecodeData.Set(SaveKeys.CRYSTAl, 2000);
                DecodeData.Set(SaveKeys.GOLD, 500_000);
                foreach ((int i, ExpertItemId kind) in ItemManager.ReadyExpertItems.Index())
                {
                    MatrixItem item = MatrixItem.OfExpert(kind);
                    int pieces = Pieces[i % Pieces.Length];
                    if (pieces > 0 && item.Collected == 0)
                        item.AddPieces(pieces, ItemSource.NONE, null);
                }
                Inventory.AddExpExpert(1, 12000);
                ItemManager.AddEvolveStone(1, 500, null, TransactionSource.None);
                Inventory.AddUnlockRank(1);
                Scenes.Load("Upgrade");
            }
        );
}
