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
        WaitScene.ShowLoadingLite();
        QuesselRequestBehaviour.ValidateBeforePlay(isAllowed =>
        {
            WaitScene.HideLoading();
            if (isAllowed)
                fly();
        });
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
