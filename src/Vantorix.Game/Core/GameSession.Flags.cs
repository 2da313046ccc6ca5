namespace Vantorix.Game;

public static partial class GameSession
{
    // Flags by which one screen tells another what to show next. They last until the game is closed, and are never
    // stored.
    public static bool HasJustWatchedTournament;
    public static bool HasPowerBooster;
    public static bool HasSuperBooster;
    public static bool HasExtraLife;
    public static bool HasDroppedTrialShip;
    public static bool IsBattlePaused;
    public static bool IsInvincible;
    public static bool HasWonLastBattle;
    public static bool IsFirstPurchaseHandled;
    public static bool ShouldReturnToLevelMap;
    public static bool ShouldReturnToBosses;
    public static bool ShouldReturnToMiniBosses;
    public static bool HasJustPassedLevel;
    public static bool IsHomeScreenOpen;
    public static bool IsWheelPopupOpen;
    public static bool HasShownShipOnSale;
    public static bool IsEventTrial;
    public static bool IsFusingStones;
    public static bool IsTutorialRunning;
    public static bool HasShownFirstPurchaseOffer;
    public static bool IsRetryOfferOpen;
    public static bool IsFrozenGiftOpen;
    public static bool ShouldOpenSurvival;
    public static bool IsMission;
    public static bool IsSkinMission;
    public static bool IsDroneMission;
    public static bool CanDropQuestItems;
    public static bool ShouldShowEvolveBonus;
    public static bool IsSpinEventRunning;
    public static bool IsCaptainActive;
    public static bool IsCoPilot1Active;
    public static bool IsCoPilot2Active;
    public static bool IsSuperLeagueMatch;
    public static bool IsSoundPaused;
    public static bool IsRatingPopupOpen;
    public static bool IsResultWheelSpinning;
    public static bool IsSurvivalMatch;
    public static bool CanDropChallengeReward;

    /// <summary>Whether the power booster is still due. It waits while the ship has full power.</summary>
    public static bool IsPowerBoosterDue => HasPowerBooster && TheShip.Controller is not { IsAtPowerCap: true };

    /// <summary>Ends a trial, so that the next battle does not use the borrowed ship, skin or drone.</summary>
    public static void EndTrial()
    {
        TrialSkin = TrialShip = TrialDrone = 0;
        IsEventTrial = false;
    }

    /// <summary>
    /// Whether the big event is announced, running or paying prizes, so that quests and battles give its coins.
    /// </summary>
    public static bool IsBigEventActive =>
        BigEvent.Status != BigEvent.NoEvent && ProtectedData.Get(SaveKeys.CampaignLevel) >= BigEvent.UnlockLevel;
}
