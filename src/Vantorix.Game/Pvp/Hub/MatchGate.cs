namespace Vantorix.Game;

/// <summary>Checks that apply before any match, wherever it is opened. If one fails, the player is told why.</summary>
public static class MatchGate
{
    /// <summary>Starts a match after all checks. The server makes the final decision.</summary>
    public static void StartIfAllowed(Action start)
    {
        if (!CheckEnergyAndServer())
            return;
        PlayerNamePopup.EnsureName(() =>
        {
            LoadingOverlay.ShowSpinner();
            MatchRequests.CheckPermissionAndNotify(isAllowed =>
            {
                LoadingOverlay.Close();
                if (isAllowed)
                    start();
            });
        });
    }

    /// <summary>
    /// Checks the terms again before each further match, because an offer may have closed in the meantime and the money
    /// may be spent.
    /// </summary>
    public static bool CheckCanPlay(MatchTerms terms)
    {
        string closedReason = MatchOffer.GetClosedReason(terms);
        if (closedReason != "")
        {
            ToastManager.Instance.Show(closedReason);
            return false;
        }
        return StakeWinnings.CheckStakeAndNotify(terms) && CheckEnergyAndServer();
    }

    static bool CheckEnergyAndServer()
    {
        if (!EnergyRegeneration.RegenerateAndCheckEnergy(PlayerEnergy.PvpCost))
        {
            EnergyOfferPopup.Show();
            return false;
        }
        if (!ServerLink.MayAnswer)
        {
            ToastManager.Instance.Show(Localize("server_no_answer"));
            return false;
        }
        return true;
    }
}
