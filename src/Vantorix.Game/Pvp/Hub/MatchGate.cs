namespace Vantorix.Game;

/// <summary>Checks that apply before any match, wherever it is opened. If one fails, the player is told why.</summary>
public static class MatchGate
{
    const string PlayedKey = "PvP1Played";

    /// <summary>Whether the player has completed at least one match against an opponent.</summary>
    public static bool HasPlayed => MGEncryptedData.GetInt(PlayedKey) == 1;

    public static void MarkPlayed() => MGEncryptedData.SetInt(PlayedKey, 1);

    /// <summary>Starts a match after all checks. The server makes the final decision.</summary>
    public static void Enter(Action start)
    {
        if (!CanPlay())
            return;
        UIInputName.EnsureName(() =>
        {
            WaitScene.ShowLoadingLite();
            GameRequests.ValidateBeforePlay(isAllowed =>
            {
                WaitScene.HideLoading();
                if (isAllowed)
                    start();
            });
        });
    }

    /// <summary>
    /// Checks the terms again before each further match, because an offer may have closed in the meantime and the money
    /// may be spent.
    /// </summary>
    public static bool CanPlay(MatchTerms terms)
    {
        if (MatchOffer.MissingFor(terms) is not { Length: > 0 } missing)
            return BetWinnings.MayBet(terms) && CanPlay();
        ToastManager.instance.Show(missing);
        return false;
    }

    static bool CanPlay()
    {
        if (!EnergyTimeManager.CheckEnoughEnergy(ItemManager.costEnergyPVP))
        {
            PopupBonusEnergy.Show();
            return false;
        }
        if (!ServerLink.MayAnswer)
        {
            ToastManager.instance.Show(Localize("txt_msg_server_error"));
            return false;
        }
        return true;
    }
}
