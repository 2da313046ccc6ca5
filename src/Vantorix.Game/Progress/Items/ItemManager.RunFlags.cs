namespace Vantorix.Game;

public partial class ItemManager
{
    // Flags by which one screen tells another what to show next. They last until the game is closed, and are never
    // stored.
    public static bool isFromViewingTour,
        powerUp,
        superPower,
        life,
        checkDrop,
        isPause,
        isInvi,
        statusFirstGame,
        isLocalPaidSet,
        isBackSelectLV,
        isBackBoss,
        isBackMiniBoss,
        isPassCampaign,
        isHome,
        isSpinChest,
        isGoShipSale,
        isTryNowEvent,
        isUsingFusion,
        isTutorial,
        isShowFirstInapp,
        isShowRetryBooster,
        isFrozenChest,
        isShowSurvival,
        isSpecialMode,
        isSpecialSkin,
        isSpecialDrone,
        isQuestAvailable,
        isShowBonusEvolveSpin,
        isSpinEvent,
        isActivePilot,
        isActiveCoPilot1,
        isActiveCoPilot2,
        isPvpFullSkill,
        pauseAudioListener,
        isShowRate,
        isSpinningEndgame,
        isPVPSurvival,
        isCanDropReward;

    /// <summary>Whether the power booster is still due. It waits while the ship has full power.</summary>
    public static bool isPowerBoosterDue => powerUp && TheShip.Controller is not { isMaxLevelBull: true };

    /// <summary>Ends a trial, so that the next battle does not use the borrowed ship, skin or drone.</summary>
    public static void EndTrial()
    {
        skinTryNow = shipTryNow = miniShipTryNow = 0;
        isTryNowEvent = false;
    }

    /// <summary>
    /// Whether the big event is announced, running or paying prizes, so that quests and battles give its coins.
    /// </summary>
    public static bool isCurrentEvent =>
        TimeEvent.status > 0 && DecodeData.Get(GAMESTATE.LEVEL) >= TimeEvent.FirstLevel;
}
