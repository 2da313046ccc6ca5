namespace Vantorix.Game;

/// <summary>A price in one or more currencies, all paid at once.</summary>
/// <param name="StoneKind">The kind of the evolve stones, from 1. It matters only if there are any.</param>
public readonly record struct Price(
    int Gold = 0,
    int Crystals = 0,
    int Pieces = 0,
    int Orbs = 0,
    int Stones = 0,
    int StoneKind = 0,
    int Tickets = 0
)
{
    /// <summary>Adds two prices. If both contain stones, these must be of the same kind.</summary>
    public static Price operator +(Price left, Price right) =>
        new(
            left.Gold + right.Gold,
            left.Crystals + right.Crystals,
            left.Pieces + right.Pieces,
            left.Orbs + right.Orbs,
            left.Stones + right.Stones,
            Math.Max(left.StoneKind, right.StoneKind),
            left.Tickets + right.Tickets
        );

    /// <summary>The price as text, for a confirmation question.</summary>
    public string Text =>
        string.Join(
            ", ",
            new (RewardType Id, int Amount)[]
            {
                (RewardType.Gold, Gold),
                (RewardType.Crystal, Crystals),
                (RewardType.ShipPiece, Pieces),
                (RewardType.OverloadOrb, Orbs),
                (StoneStock.GetReward(StoneKind), Stones),
                (RewardType.DroneTicket, Tickets),
            }
                .Where(static part => part.Amount > 0)
                .Select(static part => $"{ItemInfo.Of(part.Id).Name} {Rewards.FormatAmount(part.Id, part.Amount, "")}")
        );
}
