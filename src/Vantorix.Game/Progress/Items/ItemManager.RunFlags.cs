namespace Vantorix.Game;

public partial class ItemManager
{
    // By these one screen tells another what to show next. They live for the whole run and are never stored.
    public static bool
        isTournamentInited, backWhileJoiningArena, isJoiningArena, testReplay, createOrJoinRoomWithCode,
        createOrJoinRoom, isFromViewingTour, powerUp, superPower, life, checkDrop,
        isPause, isHomeKey, isInvi, isRedTeam, isPvP22Invite, isPeerLoading, statusFirstGame,
        isLocalPaidSet, isLoginFBInvite, isBackSelectLV, isBackSelectLVHero, isInUpgrade,
        isSaleInappShow, isSubcriptionShow, isStarterPackShow, isDialogInappShow, isPVPInappShow,
        isSubEventShow, isBackBoss, isBackMiniBoss, isPassCampaign, isHome, isSpinChest, isVipShow,
        isBestSaleShow, isBestSaleShowed, isShowedSub, isGoShipSale, isClickTabBestSale, isReplayPvP,
        enableShowRandomShip, isTryNowEvent, isUsingFusion, isTutorial, isShowFirstInapp,
        isShowRetryBooster, isNewChest, isFrozenChest, isShowSurvival, isBestSaleOffline, isOpenChestIAP,
        isNotiPVPRanking, isSpecialMode, isSpecialSkin, isSpecialDrone, fromChat,
        isQuestAvaiable, isShowUIDronePopup, isShowUIShipPopup, isShowBonusEvolveSpin, isGoHeroMode,
        isGetPVPPoint, isGetSeasonHistory, isShowUIEventDrone, isSpinEvent, isPVPSeasonClaimable,
        isActivePilot, isActiveCoPilot1, isActiveCoPilot2, isPvpFullSkill, pausAudioListener,
        isShowBoosterPopup, isShowChooseShip, isShowRate, isShowX2InappPVP,
        isShowSaleSession, isShowSubscription, isShowDailyQuest, isSpiningEndgame,
        isWatchedSpin, isShowProfile, isPvPRandom, isOneTimeOffer, isNotiMainStage,
        superPVP, isIphoneX, isSamsung, isIpad, clickSaleNoti, clickVideoRecordNoti,
        isPVPSurvival, isChatScene, pwmPublicChannel, isCanDropReward, isBestSaleTicket, isAllowQuest;

    /// <summary>What is lent for a trial flight is not lent to the battle after it.</summary>
    public static void ForgetTrial()
    {
        skinTryNow = shipTryNow = miniShipTryNow = 0;
        isTryNowEvent = false;
    }

    /// <summary>The big event is announced, runs or pays: quests and battles give its coins.</summary>
    public static bool isCurrentEvent => TimeEvent.status > 0 && DecodeData.Get(GAMESTATE.LEVEL) >= SyncDataUtil.LEVEL_EVENT;

    /// <summary>The holiday's gift boxes are about.</summary>
    public static bool isEasterEggEvent => GiftBoxes.IsRunning;
}
