namespace Vantorix.Game;

/// <summary>What is asked before any match, from wherever it is opened. Who may not fly is told why.</summary>
public static class MatchGate
{
    const string Flown = "PvP1Played";

    /// <summary>At least one match against somebody.</summary>
    public static bool HasFlown => MGEncryptedData.GetInt(Flown) == 1;

    public static void MarkFlown() => MGEncryptedData.SetInt(Flown, 1);

    /// <summary>The server has the last word.</summary>
    public static void Enter(Action fly)
    {
        if (!MayFly())
            return;
        UIInputName.Before(() =>
        {
            WaitScene.ShowLoadingLite();
            GameRequests.ValidateBeforePlay(isAllowed =>
            {
                WaitScene.HideLoading();
                if (isAllowed)
                    fly();
            });
        });
    }

    /// <summary>What was open an hour ago may be closed by now, and the purse empty: asked again before each further match.</summary>
    public static bool MayFly(MatchTerms terms)
    {
        if (MatchOffer.MissingFor(terms) is not { Length: > 0 } missing)
            return MatchPurse.MayBet(terms) && MayFly();
        ToastManager.instance.Show(missing);
        return false;
    }

    static bool MayFly()
    {
        if (!EnergyTimeManager.CheckEnoughEnergy(ItemManager.costEnergyPVP))
        {
            PopupBonusEnergy.Show();
            return false;
        }
        if (!ServerLink.MayAnswer)
        {
            ToastManager.instance.Show(Say("txt_msg_server_error"));
            return false;
        }
        return true;
    }
}
