namespace Vantorix.Game;

/// <summary>Whoever lacks evolve stones of a kind hears where they come from, with a way there.</summary>
static class StoneGuide
{
    static int Owned(int kind) => ItemManager.GetEvolveStone(kind);

    /// <summary>A lower kind of which three can be spared, and that can become the wanted one.</summary>
    static int Spare(int wanted) =>
        Enumerable.Range(1, StoneFusion.LastKind).LastOrDefault(kind => kind < wanted && Owned(kind) >= StoneFusion.Stones && StoneFusion.Outcomes(kind, 0).Any(outcome => outcome.Kind == wanted));

    public static void Tell(Price price)
    {
        int kind = price.StoneKind, missing = price.Stones - Owned(kind);
        Planet planet = Planet.All[Math.Clamp((kind - 1) / 2, 0, Planet.All.Length - 1)];
        (string way, Action go) = Spare(kind) is > 0 and var spare ? (Say("stones_by_fusion"), () => UIDialogFusion.Instance.Show(spare))
            : DecodeData.Get(GAMESTATE.LEVEL) >= planet.Level && HomeWays.Planets.IsOpen ? (Say("stones_on_planet", Say(planet.Name)), (Action)HomeWays.Planets.Go)
            : (Say("stones_from_bosses", UIUpgradeShip.NameOf(kind, 0)), static () => WaitScene.LoadScene("ChoseLevel"));
        DialogConfirm.Instance.Show(Say("stones_missing", missing) + "\n" + way, go, () => FlashSaleManager.ShowStoneFlashSale(kind, false));
    }
}
