namespace Vantorix.Game;

/// <summary>
/// Draws random kinds of evolve stones. If the player cannot use a kind, another one is drawn.
/// </summary>
public static class StoneLottery
{
    /// <summary>
    /// Drop chances in percent by stone kind. The rows are for the highest ship owned, from 3 to 10. With the bonus for
    /// the kind of the ship in use, a row adds up to 100.
    /// </summary>
    static readonly int[][] StoneDropPercents =
    [
        [19, 19, 19, 13, 10, 6, 4, 0, 0, 0],
        [17, 17, 17, 13, 10, 7, 5, 3, 1, 0],
        [16, 16, 15, 12, 10, 8, 6, 4, 2, 1],
        [14, 14, 13, 12, 11, 9, 7, 5, 3, 2],
        [13, 13, 12, 11, 11, 10, 8, 6, 4, 2],
        [13, 12, 12, 11, 10, 9, 8, 7, 5, 3],
        [12, 11, 11, 11, 10, 9, 8, 8, 6, 4],
        [12, 11, 11, 11, 10, 9, 8, 7, 6, 5],
    ];

    /// <summary>
    /// Chances of a random stone outside a battle. A number from 0 to 99 is drawn, and the first limit above it decides
    /// the kind.
    /// </summary>
    static readonly int[] StoneRollLimits = [15, 29, 42, 54, 65, 74, 82, 89, 95, 100];

    /// <summary>Returns a random stone for a gift. It does not depend on the ship in use.</summary>
    public static RewardType PickRandom()
    {
        int kind = PickUseful(static () =>
        {
            int roll = GameRandom.Range(0, 100);
            return 1 + Array.FindIndex(StoneRollLimits, limit => roll < limit);
        });
        return StoneStock.GetReward(kind);
    }

    /// <summary>
    /// Whether an owned ship uses this stone, or the stone event still needs it. Any other stone would be useless to
    /// the player.
    /// </summary>
    public static bool IsUseful(int kind) => IsUsedByOwnedShip(kind) || StoneEvent.NeedsStones(kind);

    internal static bool IsUsedByOwnedShip(int kind) =>
        Enumerable
            .Range(1, GameNumbers.ShipCount)
            .Any(ship => Ships.IsOwned(ship) && ShipPrices.GetStoneKind(ship) == kind);

    /// <summary>Draws a kind of stone. If it is useless to the player, draws again, but not for ever.</summary>
    static int PickUseful(Func<int> pickKind)
    {
        const int MaxRerolls = 40;
        int kind = pickKind();
        for (int rerolls = 0; rerolls < MaxRerolls && !IsUseful(kind); rerolls++)
            kind = pickKind();
        return kind;
    }

    /// <summary>
    /// Returns the kind of stone, from 1 to 10, that drops in a battle with the given ship. If the ship's own kind has
    /// dropped often enough, its bonus is spread over all kinds.
    /// </summary>
    public static int PickForBattle(int ship)
    {
        const int EnoughStones = 50;
        int ownKind = Math.Clamp(ship, 1, StoneStock.KindCount);
        bool hasDroppedEnough =
            PlayerValues.GetPlain(SaveKeys.StonesCollectedInBattles + ownKind) >= EnoughStones
            || StoneStock.GetDroppedToday(ownKind) > 0;
        int[] percents = StoneDropPercents[PlayerHangar.GetBestUnmergedShip() - PlayerHangar.LastStarterShip];
        return PickUseful(() => PickStoneKind(percents, ownKind, hasOwnBonus: !hasDroppedEnough));
    }

    /// <param name="percents">The chance of each kind before the bonus.</param>
    /// <param name="hasOwnBonus">
    /// Whether the whole bonus goes to the ship's own kind, instead of a part to each.
    /// </param>
    static int PickStoneKind(int[] percents, int ownKind, bool hasOwnBonus)
    {
        const int BonusPercent = 10;
        int roll = GameRandom.Range(0, 100);
        int end = 0;
        for (int kind = 1; kind <= StoneStock.KindCount; kind++)
        {
            end += percents[kind - 1];
            if (!hasOwnBonus)
                end += BonusPercent / StoneStock.KindCount;
            else if (kind == ownKind)
                end += BonusPercent;
            if (roll < end)
                return kind;
        }
        return StoneStock.KindCount;
    }
}
