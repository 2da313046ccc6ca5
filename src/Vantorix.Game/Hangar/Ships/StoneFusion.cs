namespace Vantorix.Game;

/// <summary>
/// Fuses three evolve stones of one kind into one of a higher kind. The player can add three items for luck, which
/// makes the best results more likely: a drone ticket, a ship piece and an extra ship. An extra ship is a ship for a
/// single battle. Here it must have the same number as the kind of the stones, such as ship 4 for stones of kind 4.
/// </summary>
public static class StoneFusion
{
    public const int LastKind = 9;
    public const int StonesPerFusion = 3;

    const int ShipLuck = 6;
    const int TicketLuck = 12;
    const int PieceLuck = 24;

    /// <summary>The luck that each item adds, in the order in which the popup shows them.</summary>
    public static readonly int[] LuckPerItem = [ShipLuck, TicketLuck, PieceLuck];

    /// <summary>Gold prices of ships 2 to 7 as extra ships. Others cannot be bought for this.</summary>
    static readonly int[] ExtraShipGold = [500, 1000, 1500, 2000, 3000, 4000];

    /// <summary>
    /// Returns the possible kinds, each with its weight. Two thirds of the luck count for the best kind, and one third
    /// for the second-best.
    /// </summary>
    public static (int Kind, int Weight)[] GetOutcomes(int kind, int luck) =>
        kind switch
        {
            < 8 => [(kind + 1, 50), (kind + 2, 35 + luck / 3), (kind + 3, 15 + luck - luck / 3)],
            8 => [(9, 75 + luck / 3), (10, 25 + luck - luck / 3)],
            _ => [(10, 100)],
        };

    public static Price GetPrice(int kind, bool withTicket, bool withPiece) =>
        new(
            (kind + 1) * 1000,
            Stones: StonesPerFusion,
            StoneKind: kind,
            Tickets: withTicket ? 1 : 0,
            Pieces: withPiece ? 1 : 0
        );

    /// <summary>
    /// Whether the ship adds its luck without being used up. It does so for players who may also start any battle with
    /// it for free.
    /// </summary>
    public static bool IsShipLuckFree(int kind) => kind == 1 || VipStatus.Level >= ExtraShips.GetFreeVipLevel(kind);

    /// <summary>Returns the price of the extra ship for stones of this kind, or null if it is not for sale.</summary>
    public static Price? GetExtraShipPrice(int kind)
    {
        int gold = ExtraShipGold.ElementAtOrDefault(kind - ExtraShips.FirstShip);
        return gold > 0 ? new Price(gold) : null;
    }

    /// <summary>
    /// Pays for the fusion and grants its result at once. Returns the kind of the new stone, or 0 if something is
    /// missing.
    /// </summary>
    public static int Fuse(int kind, bool withShip, bool withTicket, bool withPiece)
    {
        bool usesUpShip = withShip && !IsShipLuckFree(kind);
        if (usesUpShip && PlayerHangar.GetExtraShipCount(kind) < 1)
            return 0;
        if (Purchase.TryPay(GetPrice(kind, withTicket, withPiece), PaymentPurpose.Fusion) is not { } bindingToken)
            return 0;
        if (usesUpShip)
            PlayerHangar.AddExtraShips(kind, -1);
        int luck = (withShip ? ShipLuck : 0) + (withTicket ? TicketLuck : 0) + (withPiece ? PieceLuck : 0);
        (int Kind, int Weight)[] outcomes = GetOutcomes(kind, luck);
        int drawn = RandomChoice.PickWeightedIndex([.. outcomes.Select(static outcome => (float)outcome.Weight)]);
        int newKind = outcomes[drawn].Kind;
        StoneStock.Add(newKind, 1, bindingToken, TransactionSource.Fusion);
        AnalyticsManager.Instance.ReportStoneFusion(kind);
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogStoneFusion(kind, bindingToken);
        SaveData.Save();
        return newKind;
    }
}
