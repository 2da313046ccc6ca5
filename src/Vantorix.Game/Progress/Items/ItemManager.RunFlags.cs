namespace Vantorix.Game;

public partial class ItemManager
{
    // By these one screen tells another what to show next. They live for the whole run and are never stored.
    public static bool
        isFromViewingTour, powerUp, superPower, life, checkDrop,
        isPause, isInvi, statusFirstGame,
        isLocalPaidSet, isBackSelectLV, isBackBoss, isBackMiniBoss, isPassCampaign, isHome,
        isSpinChest, isGoShipSale, isTryNowEvent, isUsingFusion, isTutorial, isShowFirstInapp,
        isShowRetryBooster, isFrozenChest, isShowSurvival, isSpecialMode, isSpecialSkin, isSpecialDrone,
        isQuestAvailable, isShowBonusEvolveSpin, isSpinEvent,
        isActivePilot, isActiveCoPilot1, isActiveCoPilot2, isPvpFullSkill, pauseAudioListener,
        isShowRate, isSpinningEndgame,
        isPVPSurvival, isCanDropReward;

    /// <summary>The power booster is still to come. It waits while the ship has all its power.</summary>
    public static bool owesPower => powerUp && TheShip.Controls is not { isMaxLevelBull: true };

    /// <summary>What is lent for a trial flight is not lent to the battle after it.</summary>
    public static void ForgetTrial()
    {
        skinTryNow = shipTryNow = miniShipTryNow = 0;
        isTryNowEvent = false;
    }

    /// <summary>The big event is announced, runs or pays: quests and battles give its coins.</summary>
    public static bool isCurrentEvent => TimeEvent.status > 0 && DecodeData.Get(GAMESTATE.LEVEL) >= TimeEvent.FirstLevel;
}
