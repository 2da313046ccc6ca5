namespace Vantorix.Game;

/// <summary>What the shop lays beside the result of a lost battle, for who wants to press it: each offer that runs once, until the game is started anew.</summary>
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

    /// <summary>The cloud's settings hold the rhythm, a letter a battle.</summary>
    static bool IsTurn()
    {
        string rhythm = RemoteConfigManager.Instance.GetStringValue(RemoteConfigKey.show_ads_handler);
        return rhythm != "" && rhythm[battles++ % rhythm.Length] == Turn;
    }
}
