namespace Vantorix.Game;

/// <summary>Tells players who lack evolve stones where to get them, and takes them there.</summary>
static class StoneGuide
{
    /// <summary>
    /// The fusion that the red dot suggests: a ship that needs its result, and the kind of stones to fuse. Both are 0
    /// if there is none. The player's own ship comes first.
    /// </summary>
    public static (int Ship, int Kind) SuggestedFusion =>
        Enumerable
            .Range(1, StoneFusion.LastKind)
            .Where(Ships.IsOwned)
            .OrderByDescending(static ship => ship == FavouriteShip.Shown.Ship)
            .Select(static ship => (Ship: ship, Kind: FindKindToFuse(ship)))
            .FirstOrDefault(static fusion => fusion.Kind > 0);

    /// <summary>
    /// Returns the kind to fuse for a ship whose next upgrade lacks only stones, or 0. The player must be able to pay
    /// for both the fusion and the upgrade.
    /// </summary>
    static int FindKindToFuse(int ship)
    {
        int bestKind = 0;
        foreach (Price price in ShipUpgradeCard.GetNextPrices(ship))
        {
            if (Purchase.HasStones(price))
                continue;
            int kind = FindSpareKind(price.StoneKind);
            if (kind == 0)
                continue;
            Price total = price + StoneFusion.GetPrice(kind, withTicket: false, withPiece: false);
            if (SavingsGoal.CanPayWithoutSavings(total with { Stones = 0 }))
                bestKind = Math.Max(bestKind, kind);
        }
        return bestKind;
    }

    /// <summary>
    /// Returns a lower kind with at least three spare stones that can be fused into the wanted kind, or 0.
    /// </summary>
    static int FindSpareKind(int wantedKind) =>
        Enumerable
            .Range(1, StoneFusion.LastKind)
            .LastOrDefault(kind =>
                kind < wantedKind
                && CountSpareStones(kind) >= StoneFusion.StonesPerFusion
                && StoneFusion.GetOutcomes(kind, 0).Any(outcome => outcome.Kind == wantedKind)
            );

    /// <summary>Returns how many stones are left if the player keeps enough for any next upgrade.</summary>
    static int CountSpareStones(int kind)
    {
        int neededCount = Enumerable
            .Range(1, GameNumbers.ShipCount)
            .Where(ship => Ships.IsOwned(ship) && ShipPrices.GetStoneKind(ship) == kind)
            .SelectMany(ShipUpgradeCard.GetNextPrices)
            .Where(static price => !SavingsGoal.IsTouchedBy(price))
            .Select(static price => price.Stones)
            .DefaultIfEmpty()
            .Max();
        return CountOwnedStones(kind) - neededCount;
    }

    static int CountOwnedStones(int kind) => StoneStock.GetCount(kind);

    /// <summary>Tells the player where to get the stones that are missing for this price.</summary>
    public static void ShowSources(Price price)
    {
        int kind = price.StoneKind;
        int missing = price.Stones - CountOwnedStones(kind);
        // Each planet has two kinds of stones.
        Planet planet = Planet.All[Math.Clamp((kind - 1) / 2, 0, Planet.All.Length - 1)];
        int spareKind = FindSpareKind(kind);
        string source;
        Action goThere;
        if (spareKind > 0)
        {
            source = Localize("stones_by_fusion");
            goThere = () => StoneFusionPopup.Instance.Show(spareKind);
        }
        else if (planet.Obstacle == null && HomeEntries.Planets.IsUnlocked)
        {
            source = Localize("stones_on_planet", planet.Title);
            goThere = HomeEntries.Planets.Open;
        }
        else
        {
            source = Localize("stones_from_bosses", ShipDetailsPanel.GetShipName(kind, 0));
            goThere = static () => LoadingOverlay.LoadScene("ChoseLevel");
        }
        ConfirmPopup.Instance.Show(
            Localize("stones_missing", missing) + "\n" + source,
            goThere,
            () => FlashSales.OfferStones(kind)
        );
    }
}
