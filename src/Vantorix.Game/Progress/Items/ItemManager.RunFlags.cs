namespace Vantorix.Game;

public partial class ItemManager
{
    // Flags by which one screen tells another what to show next. They last until the game is closed, and are never
    // stored.
    public static bool isFromViewingTour;
    public static bool powerUp;
    public static bool superPower;
    public static bool life;
    public static bool checkDrop;
    public static bool isPause;
    public static bool isInvi;
    public static bool statusFirstGame;
    public static bool isLocalPaidSet;
    public static bool isBackSelectLV;
    public static bool isBackBoss;
    public static bool isBackMiniBoss;
    public static bool isPassCampaign;
    public static bool isHome;
    public static bool isSpinChest;
    public static bool isGoShipSale;
    public static bool isTryNowEvent;
    public static bool isUsingFusion;
    public static bool isTutorial;
    public static bool isShowFirstInapp;
    public static bool isShowRetryBooster;
    public static bool isFrozenChest;
    public static bool isShowSurvival;
    public static bool isSpecialMode;
    public static bool isSpecialSkin;
    public static bool isSpecialDrone;
    public static bool isQuestAvailable;
    public static bool isShowBonusEvolveSpin;
    public static bool isSpinEvent;
    public static bool isActivePilot;
    public static bool isActiveCoPilot1;
    public static bool isActiveCoPilot2;
    public static bool isPvpFullSkill;
    public static bool pauseAudioListener;
    public static bool isShowRate;
    public static bool isSpinningEndgame;
    public static bool isPVPSurvival;
    public static bool isCanDropReward;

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
        TimeEvent.status != TimeEvent.None && DecodeData.Get(SaveKeys.LEVEL) >= TimeEvent.FirstLevel;
}
