namespace Vantorix.Game;

/// <summary>Tells players who lack evolve stones where to get them, and takes them there.</summary>
static class StoneGuide
{
    /// <summary>Returned instead of a kind of stones. The kinds are numbered from 1.</summary>
    const int NoKind = 0;

    /// <summary>
    /// The fusion that the red dot suggests: a ship that needs its result, and the kind of stones to fuse. Both are 0
    /// if there is none. The player's own ship comes first.
    /// </summary>
    public static (int Ship, int Kind) SuggestedFusion =>
        // Ship 1 uses stones of kind 1, and so on. Only ships whose stones can be fused have a button for this.
        Enumerable
            .Range(1, StoneFusion.LastKind)
            .Where(Ships.IsOwned)
            .OrderByDescending(static ship => ship == FavouriteShip.Shown.Ship)
            .Select(static ship => (Ship: ship, Kind: FindFusionForShip(ship)))
            .FirstOrDefault(static fusion => fusion.Kind != NoKind);

    /// <summary>
    /// Returns the kind to fuse for a ship whose next upgrade lacks only stones. The player must be able to pay for
    /// both the fusion and the upgrade.
    /// </summary>
    static int FindFusionForShip(int ship)
    {
        int highestKind = NoKind;
        foreach (Price price in ShipUpgrades.GetNextPrices(ship))
        {
            if (Purchase.HasStones(price))
                continue;
            int kind = FindKindToFuseInto(price.StoneKind);
            if (kind == NoKind)
                continue;
            Price total = price + StoneFusion.GetPrice(kind, withTicket: false, withPiece: false);
            if (SavingsGoal.CanPayWithoutSavings(total with { Stones = 0 }))
                highestKind = Math.Max(highestKind, kind);
        }
        return highestKind;
    }

    /// <summary>
    /// Returns the highest kind that can become the wanted one, and of which the player has three stones to spare.
    /// </summary>
    static int FindKindToFuseInto(int wantedKind) =>
        Enumerable
            .Range(1, StoneFusion.LastKind)
            .LastOrDefault(
                kind =>
                    kind < wantedKind
                    && CountSpareStones(kind) >= StoneFusion.StonesPerFusion
                    && StoneFusion.GetOutcomes(kind, luck: 0).Any(outcome => outcome.Kind == wantedKind),
                NoKind
            );

    /// <summary>Returns how many stones are left if the player keeps enough for any next upgrade.</summary>
    static int CountSpareStones(int kind)
    {
        int neededCount = Enumerable
            .Range(1, GameNumbers.ShipCount)
            .Where(ship => Ships.IsOwned(ship) && ShipPrices.GetStoneKind(ship) == kind)
            .SelectMany(ShipUpgrades.GetNextPrices)
            .Where(static price => !SavingsGoal.WouldTouchSavings(price))
            .Select(static price => price.Stones)
            .DefaultIfEmpty()
            .Max();
        return StoneStock.GetCount(kind) - neededCount;
    }

    /// <summary>Tells the player where to get the stones that are missing for this price.</summary>
    public static void ShowSources(Price price)
    {
        int kind = price.StoneKind;
        int missing = price.Stones - StoneStock.GetCount(kind);
        // Each planet has two kinds of stones.
        Planet planet = Planet.All[Math.Clamp((kind - 1) / 2, 0, Planet.All.Length - 1)];
        int kindToFuse = FindKindToFuseInto(kind);
        string source;
        Action goThere;
        if (kindToFuse != NoKind)
        {
            source = Localize("stones_by_fusion");
            goThere = () => StoneFusionPopup.Instance.Show(kindToFuse);
        }
        else if (planet.Obstacle == null && HomeEntries.Planets.IsUnlocked)
        {
            source = Localize("stones_on_planet", planet.Title);
            goThere = HomeEntries.Planets.Open;
        }
        else
        {
            source = Localize("stones_from_bosses", HangarDetailsPanel.GetShipName(kind, 0));
            goThere = static () => LoadingOverlay.LoadScene("CampaignMap");
        }
        ConfirmPopup.Instance.Show(
            Localize("stones_missing", missing) + "\n" + source,
            goThere,
            () => FlashSales.StartStoneSale(kind)
        );
    }
}
