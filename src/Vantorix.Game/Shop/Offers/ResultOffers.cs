namespace Vantorix.Game;

/// <summary>
/// Offers shown next to the result of a lost battle, for the player to open. Each running offer appears there once per
/// run of the game.
/// </summary>
public static class ResultOffers
{
    const int LastLevelWithoutOffers = 12;
    const char OfferLetter = 'i';

    static readonly HashSet<string> seen = [];
    static int battles;

    static ResultOffers() =>
        World.OnReset(static () =>
        {
            seen.Clear();
            battles = 0;
        });

    public static ListedOffer? Next()
    {
        if (
            HomeEntries.Level <= LastLevelWithoutOffers
            || !IsOfferDue()
            || Rng.Range(0, 100) >= ItemManager.rateInappPopupEndgame
        )
            return null;
        ListedOffer? offer = OfferBook.Running.FirstOrDefault(static offer => !seen.Contains(offer.Text));
        if (offer != null)
            seen.Add(offer.Text);
        return offer;
    }

    /// <summary>
    /// Returns whether this battle shows an offer. The remote setting has one letter per battle and repeats.
    /// </summary>
    static bool IsOfferDue()
    {
        string rhythm = RemoteConfigManager.Instance.GetStringValue(RemoteConfigKey.show_ads_handler);
        return rhythm != "" && rhythm[battles++ % rhythm.Length] == OfferLetter;
    }
}
