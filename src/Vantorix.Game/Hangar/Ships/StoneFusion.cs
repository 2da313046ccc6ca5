namespace Vantorix.Game;

/// <summary>Three evolve stones of a kind become one of a higher kind. Luck makes the best outcomes more likely.</summary>
public static class StoneFusion
{
    public const int LastKind = 9, Stones = 3;

    /// <summary>What each can add: a stored ship, a drone ticket, a piece.</summary>
    public static readonly int[] Luck = [6, 12, 24];

    /// <summary>What one of ships 2 to 7 costs; the others are found.</summary>
    static readonly int[] ShipGold = [500, 1000, 1500, 2000, 3000, 4000];

    /// <summary>The kinds that can come, each with its weight.</summary>
    public static (int Kind, int Weight)[] Outcomes(int kind, int luck) => kind switch
    {
        < 8 => [(kind + 1, 50), (kind + 2, 35 + luck / 3), (kind + 3, 15 + luck - luck / 3)],
        8 => [(9, 75 + luck / 3), (10, 25 + luck - luck / 3)],
        _ => [(10, 100)],
    };

    public static Price Cost(int kind, bool ticket, bool piece) =>
        new((kind + 1) * 1000, Stones: Stones, StoneKind: kind, Tickets: ticket ? 1 : 0, Pieces: piece ? 1 : 0);

    /// <summary>The ship of the kind helps those for free who may also take it into a battle for free.</summary>
    public static bool IsShipFree(int kind) => kind == 1 || ItemManager.vip >= ExtraShips.VipOf(kind);

    /// <summary>None for a ship that is not sold.</summary>
    public static Price? PriceOfShip(int kind) => ShipGold.ElementAtOrDefault(kind - ExtraShips.First) is > 0 and var gold ? new Price(gold) : null;

    /// <summary>Pays and grants in one go. Returns the kind of the new stone, or 0 when something is missing.</summary>
    public static int Fuse(int kind, bool ship, bool ticket, bool piece)
    {
        string stock = "NumSpaceship" + kind;
        bool paysShip = ship && !IsShipFree(kind);
        if (paysShip && MGEncryptedData.GetInt(stock) < 1)
            return 0;
        if (Purchase.TryPay(Cost(kind, ticket, piece), Spending.Fusion) is not { } bindingToken)
            return 0;
        if (paysShip)
            ItemManager.AddNumSpaceShip(kind, -1);
        int luck = (ship ? Luck[0] : 0) + (ticket ? Luck[1] : 0) + (piece ? Luck[2] : 0);
        (int Kind, int Weight)[] outcomes = Outcomes(kind, luck);
        int made = outcomes[MGUtils.RollChance([.. outcomes.Select(static o => (float)o.Weight)])].Kind;
        ItemManager.AddEvolveStone(made, 1, bindingToken, TransactionSource.Fusion);
        AnalyticsManager.Instance.Evolve_Fusion(kind);
        if (UpdateProfileBehaviour.ENABLED)
            UpdateProfileBehaviour.instance.OnFusionStone(kind, bindingToken);
        MGEncryptedData.Save(false);
        return made;
    }
}
