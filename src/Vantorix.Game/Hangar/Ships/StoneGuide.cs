namespace Vantorix.Game;

/// <summary>Tells players who lack evolve stones where to get them, and takes them there.</summary>
static class StoneGuide
{
    static int OwnedCount(int kind) => PlayerState.GetEvolveStones(kind);

    /// <summary>Returns how many stones of the kind the next upgrades of the player's ships do not need.</summary>
    static int SpareCount(int kind) =>
        OwnedCount(kind)
        - Enumerable
            .Range(1, GameNumbers.ShipCount)
            .Where(ship => Ships.IsOwned(ship) && ShipPrices.StoneKind(ship) == kind)
            .SelectMany(ShipUpgradeCard.NextPrices)
            .Where(static price => !SavingGoal.IsTouchedBy(price))
            .Select(static price => price.Stones)
            .DefaultIfEmpty()
            .Max();

    /// <summary>
    /// Returns a lower kind with at least three spare stones that can be fused into the wanted kind, or 0.
    /// </summary>
    static int FindSpareKind(int wantedKind) =>
        Enumerable
            .Range(1, StoneFusion.LastKind)
            .LastOrDefault(kind =>
                kind < wantedKind
                && SpareCount(kind) >= StoneFusion.StonesPerFusion
                && StoneFusion.Outcomes(kind, 0).Any(outcome => outcome.Kind == wantedKind)
            );

    /// <summary>
    /// Returns the kind to fuse for a ship whose next upgrade lacks only stones, or 0. The player must be able to pay
    /// for both the fusion and the upgrade.
    /// </summary>
    static int FindKindToFuse(int ship) =>
        ShipUpgradeCard
            .NextPrices(ship)
            .Where(static price => !Purchase.HasStones(price))
            .Select(static price =>
                FindSpareKind(price.StoneKind) is > 0 and var kind
                && SavingGoal.CanPayWithoutSavings((price + StoneFusion.Cost(kind, false, false)) with { Stones = 0 })
                    ? kind
                    : 0
            )
            .DefaultIfEmpty()
            .Max();

    /// <summary>
    /// The ship and the kind of stones for which the red dot suggests a fusion. The player's own ship comes first.
    /// </summary>
    public static (int Ship, int Kind) SuggestedFusion =>
        Enumerable
            .Range(1, StoneFusion.LastKind)
            .Where(Ships.IsOwned)
            .OrderByDescending(static ship => ship == FavouriteShip.Shown.Ship)
            .Select(static ship => (Ship: ship, Kind: FindKindToFuse(ship)))
            .FirstOrDefault(static fusion => fusion.Kind > 0);

    public static void ShowSources(Price price)
    {
        int kind = price.StoneKind;
        int missing = price.Stones - OwnedCount(kind);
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
            goThere = HomeEntries.Planets.Go;
        }
        else
        {
            source = Localize("stones_from_bosses", ShipDetailsPanel.NameOf(kind, 0));
            goThere = static () => LoadingOverlay.LoadScene("ChoseLevel");
        }
        ConfirmPopup.Instance.Show(
            Localize("stones_missing", missing) + "\n" + source,
            goThere,
            () => FlashSales.OfferStones(kind, false)
        );
    }
}
