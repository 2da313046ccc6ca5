namespace Vantorix.Game;

public static partial class GameSession
{
    // What the current battle is.

    /// <summary>Whether it is a mission of any kind: for a ship, a skin or a drone.</summary>
    public static bool IsMission;
    public static bool IsSkinMission;
    public static bool IsDroneMission;

    /// <summary>Whether it is a trial that the big event offers.</summary>
    public static bool IsEventTrial;
    public static bool IsSurvivalMatch;
    public static bool IsSuperLeagueMatch;

    // Boosters that the player has brought into the battle and not used yet.
    public static bool HasPowerBooster;
    public static bool HasSuperBooster;
    public static bool HasExtraLife;

    // Pilots whose energy has been paid for the battle.
    public static bool IsCaptainActive;
    public static bool IsCoPilot1Active;
    public static bool IsCoPilot2Active;

    // The state of the battle.
    public static bool IsBattlePaused;
    public static bool IsInvincible;
    public static bool HasDroppedTrialShip;
    public static bool CanDropQuestItems;

    /// <summary>Whether enemies of this wave of the daily challenge can drop its reward.</summary>
    public static bool CanDropChallengeReward;

    // The result of the last battle.
    public static bool HasWonLastBattle;
    public static bool HasJustPassedLevel;
    public static bool HasJustWatchedTournament;

    // What the next screen must open.
    public static bool ShouldReturnToLevelMap;
    public static bool ShouldReturnToBosses;
    public static bool ShouldReturnToMiniBosses;
    public static bool ShouldOpenSurvival;
    public static bool ShouldShowEvolveBonus;

    // What is open or running now. Other parts of the screen wait or hide meanwhile.
    public static bool IsHomeScreenOpen;
    public static bool IsTutorialRunning;
    public static bool IsWheelPopupOpen;
    public static bool IsRetryOfferOpen;
    public static bool IsFrozenGiftOpen;
    public static bool IsRatingPopupOpen;
    public static bool IsFusingStones;
    public static bool IsResultWheelTurning;
    public static bool IsSoundPaused;

    /// <summary>Whether the wheel belongs to an event now.</summary>
    public static bool IsSpinEventRunning;

    // What happens at most once until the game is closed.
    public static bool HasShownShipOnSale;
    public static bool HasShownFirstPurchaseOffer;
    public static bool IsFirstVipLevelGranted;

    /// <summary>Whether the power booster can be used now. It waits while the ship has full power.</summary>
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
        BigEvent.Status != BigEventStatus.None && ProtectedData.Get(SaveKeys.CampaignLevel) >= BigEvent.UnlockLevel;
}
