namespace Vantorix.Game;

/// <summary>
/// Offers shown next to the result of a lost battle, for the player to open. Each running offer appears there once per run of the game.
/// </summary>
public static class ResultOffers
{
    const int LastLevelWithout = 12;
    const char Turn = 'i';

    static readonly HashSet<string> seen = [];
    static int battles;

    static ResultOffers() => World.OnReset(static () =>
    {
        seen.Clear();
        battles = 0;
    });

    public static BookedOffer? Next()
    {
        if (HomeWays.Level <= LastLevelWithout || !IsTurn() || Rng.Range(0, 100) >= ItemManager.rateInappPopupEndgame)
            return null;
        BookedOffer? offer = OfferBook.Running.FirstOrDefault(static offer => !seen.Contains(offer.Text));
        if (offer != null)
            seen.Add(offer.Text);
        return offer;
    }

    /// <summary>Returns whether this battle shows an offer. The remote setting has one letter per battle and repeats.</summary>
    static bool IsTurn()
    {
        string rhythm = RemoteConfigManager.Instance.GetStringValue(RemoteConfigKey.show_ads_handler);
        return rhythm != "" && rhythm[battles++ % rhythm.Length] == Turn;
    }
}
