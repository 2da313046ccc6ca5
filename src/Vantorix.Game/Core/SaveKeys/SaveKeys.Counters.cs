namespace Vantorix.Game;

// Storage keys of other counters and settings. The texts are part of players' saves and must stay as they are.
public static partial class SaveKeys
{
    public const string COMBAT_POWER = "CombatPower";
    public const string COUNT_VIDEO_CLICKED = "CountClickRewardedVideo";
    public const string COUNT_VIDEO_OPENED = "CountOpenRewardedVideo";
    public const string COUNT_VIDEO_WATCHED = "CountViewRewardedVideo";
    public const string COUNT_SUBSCRIPTION_SHOWN = "CountShowSub";
    public const string COUNT_SPIN_ENDGAME_SHOWN = "CountSpinEndgameShow";
    public const string COUNT_SPIN_ENDGAME_SUCCESS = "CountSpinEndgameSuccess";
    public const string CRYSTAL_DROP_SURVIVAL = "CrystalDropSurvival";
    public const string CRYSTAL_EARNED_TODAY = "CrystalEarnedTodayNew";
    public const string CURRENT_SALE_ITEM = "CurrentSaleItem";
    public const string CURRENT_WEEK = "CurrentWeek";
    public const string CURRENT_WEEKLY_QUEST = "CurrentWeekyQuestNew";
    public const string COUNT_DAY_TOP_1 = "DayTop1";
    public const string COUNT_DAY_PLAYED = "DayTotalPlay";
    public const string DOCK_ITEMS = "DockItems";
    public const string EVENT_COIN_TODAY = "Ecoin";
    public const string EVENT_LUCKY_COLLECTED = "Elucy";
    public const string FIRST_WIN_LEVEL = "FirstWinLevel";
    public const string GOLD_EARNED_TODAY = "GoldEarnedTodayNew";
    public const string ITEM_USED_ENDLESS = "ItemUsedEndless";
    public const string ITEM_WEEKLY_QUEST = "ItemWeekyQuest";

    /// <summary>A copy of <see cref="LEVEL"/> that is not encoded.</summary>
    public const string LEVEL_COPY = "Level";
    public const string LEVEL_BOSS_BEATEN = "LevelBoss";
    public const string MORE_INFO = "MoreInfo";
    public const string EVENT_PACK_BOUGHT = "NumEventPack";
    public const string SHIP_STOCK = "NumSpaceship";
    public const string PACK_SHIP_SHOWN = "PackShipShowed";
    public const string PASS_SHIP_MISSION = "PassLevelSpecial";
    public const string PASS_SKIN_MISSION = "PassSkinSpecial";
    public const string SPIN_PROGRESS = "ProgressSpinEnd";
    public const string FREE_SPIN_SECONDS = "SecFreeSpinNew3";
    public const string SEEN_NEW_DRONE = "SeenNewMini";
    public const string SEEN_NEW_SHIP = "SeenNewShip";
    public const string MUTE_FRIENDS = "ReceiveNotiSocket";
    public const string MUTE_MATCH_INVITATIONS = "ReceiveNotiSocketPvP";
    public const string SHOW_CHAT = "ShowChat";
    public const string SKIN_ACTIVE = "SkinActive";
    public const string REWARD_SURVIVAL = "StateRewardTopS";
    public const string REWARD_SURVIVAL_1VS100 = "StateRewardTopS1vs100";
    public const string REWARD_SURVIVAL_SQUAD = "StateRewardTopSquad";
    public const string STONE_EARNED_TODAY = "StoneEarnedToday";
    public const string SUB_BIG_EVENT = "SubBigEvent";
    public const string CRYSTAL_BONUS_TODAY = "TimeReceiveCrystal";
    public const string TOP_SURVIVAL = "TopS";
    public const string TOP_SURVIVAL_1VS100 = "TopS1vs100";
    public const string TOP_SURVIVAL_SQUAD = "TopSSquad";
    public const string IGNORED_VIDEO_OFFERS = "TurnDontWatchVideo";
}
