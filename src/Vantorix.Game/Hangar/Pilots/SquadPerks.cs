namespace Vantorix.Game;

/// <summary>What a complete squad of pilots brings to a battle, apart from pickups.</summary>
public sealed class SquadPerks
{
    const int PowerLossesToPrevent = 2;

    int preventedPowerLosses;
    bool hasExtendedSuperMode;

    /// <summary>Gives the player the booster that some squads bring to a campaign battle.</summary>
    public static void GiveBooster(BattleMode mode)
    {
        if (mode.CampaignLevel == 0)
            return;
        if (BattlePilots.HasSquad(PilotSquad.Eastern))
            Select(RewardType.Shield);
        if (BattlePilots.HasSquad(PilotSquad.Suicide))
            Select(RewardType.BombBooster);
        if (BattlePilots.HasSquad(PilotSquad.Mega))
        {
            Select(RewardType.ExtraLife);
            PlayerShip.Instance.SafeZone.ShowExtraLife();
        }
    }

    /// <summary>
    /// Selects a booster for this battle. An ordinary one that was brought along returns to the stock. A special one is
    /// better, and stays.
    /// </summary>
    static void Select(RewardType item)
    {
        LoadoutBooster booster = LoadoutBoosters.Find(item);
        bool isOrdinary = booster.SelectedVariant == 0;
        if (isOrdinary)
            booster.ReturnToStock();
        booster.SetSelected(true);
    }

    /// <summary>Called when a death would lower the power level. Returns whether the squad prevents it.</summary>
    public bool TryPreventPowerLoss()
    {
        if (!BattlePilots.HasSquad(PilotSquad.AirForce) || preventedPowerLosses >= PowerLossesToPrevent)
            return false;
        preventedPowerLosses++;
        return true;
    }

    /// <summary>Returns whether the squad extends this super mode, which it does once in a battle.</summary>
    public bool TryExtendSuperMode()
    {
        if (!BattlePilots.HasSquad(PilotSquad.SuperGirl) || hasExtendedSuperMode)
            return false;
        hasExtendedSuperMode = true;
        return true;
    }
}
