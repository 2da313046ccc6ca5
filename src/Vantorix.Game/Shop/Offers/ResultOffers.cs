namespace Vantorix.Game;

/// <summary>
/// Offers shown next to the result of a lost battle, for the player to open. Each running offer appears there once per
/// run of the game.
/// </summary>
public static class ResultOffers
{
    const int LastLevelWithoutOffers = 12;

    /// <summary>Stands for a battle with an offer in the remote setting, which has a letter for each battle.</summary>
    const char OfferLetter = 'i';

    static readonly HashSet<string> shownOffers = [];
    static int battleCount;

    static ResultOffers() =>
        World.OnReset(static () =>
        {
            shownOffers.Clear();
            battleCount = 0;
        });

    public static ListedOffer? RollNextOffer()
    {
        if (
            HomeEntries.HighestOpenLevel <= LastLevelWithoutOffers
            || !CountBattleAndCheckOffer()
            || GameRandom.Range(0, 100) >= OperatorSettings.ResultOfferPercent
        )
            return null;
        ListedOffer? offer = OfferCatalog.Running.FirstOrDefault(static offer => !shownOffers.Contains(offer.TextKey));
        if (offer != null)
            shownOffers.Add(offer.TextKey);
        return offer;
    }

    /// <summary>Counts this battle, and returns whether it shows an offer.</summary>
    static bool CountBattleAndCheckOffer()
    {
        string rhythm = RemoteSettings.Instance.GetString(RemoteSettingKey.show_ads_handler);
        if (rhythm == "")
            return false;
        char letter = rhythm[battleCount % rhythm.Length];
        battleCount++;
        return letter == OfferLetter;
    }
}
