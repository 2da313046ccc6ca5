namespace Vantorix.Game;

/// <summary>After which battles something for sale may be shown: a letter for each, "i" for one with an offer.</summary>
public static class AdShowHandler
{
    const int FreeBattles = 2, FirstLevel = 5;
    const string CountKey = "checkAdShowFirstOpen";

    static int turn;

    static AdShowHandler() => World.OnReset(static () => turn = 0);

    /// <summary>Counts this battle. The first ones of an installation have none.</summary>
    public static bool IsTurnOfOffer()
    {
        int battles = MGEncryptedData.GetInt(CountKey);
        if (battles < FreeBattles)
        {
            MGEncryptedData.SetInt(CountKey, battles + 1);
            return false;
        }
        if (DecodeData.Get(GAMESTATE.LEVEL) < FirstLevel)
            return false;
        string turns = FBRemoteConfigManager.Instance.GetStringValue(RemoteConfigKey.show_ads_handler);
        return turns[turn++ % turns.Length] == 'i' && Rng.Range(0, 100) < ItemManager.rateInappPopupEndgame;
    }
}
