/*
 * Gives names to the texts under which three game modes store their values, so that code which
 * reads a value and code which writes it use the same key. The constants hold no logic; as the
 * class is partial, they are used like its other members.
 */
namespace Vantorix.Game;

// Storage keys of the boss rush, the tech tree and the roguelite mode. The texts are part of players' saves and must stay as they are.
public partial class GAMESTATE
{
    /// <summary>
    /// The name of a constant can change without harm to saves, but its text cannot. The two often
    /// differ: X_TALENT_ACTIVE_LEFT is stored as "X_Talent_Unlock_Left", and X_MAP_REWARD_IAP as
    /// "UniverseX_IAP". So copy a text from here and do not derive it from the name. A new text
    /// must differ from the others, or two values would share one entry.
    /// </summary>
    public const string
        FIRST_TIME_TECH = "First_Time_Tech",
        TECH_POINTS = "Tech_Points",
        TECH_UNLOCK = "Tech_Unlock",
        TECH_ACTIVE = "Tech_Active",
        TECH_UPGRADE_AVAILABLE = "Tech_Upgrade_Available",
        TECH_STATS = "Tech_Stats",
        TECH_POINTS_SPENT = "Tech_Points_Spent",

        X_COIN = "X_COIN",
        X_SAPPHIRE = "X_SAPPHIRE",
        X_ENERGY = "X_ENERGY",
        X_ENERGY_REGEN_CD = "X_ENERGY_REGEN_CD",
        X_MAP_REWARD_IAP = "UniverseX_IAP",
        X_CURRENT_SEASON = "UniverseX_Current_Season",
        X_CHAPTER_HIGHEST_WAVE = "X_Chapter_Highest_Wave",
        X_CHAPTER_BEST_TIME = "X_Chapter_Best_Time",
        X_STATE_CHAPTER_REWARDS = "X_State_Chapter_Rewards",
        X_BUY_DAILY_SAPPHIRE = "X_Buy_Daily_Sapphire",
        X_WATCH_X_ENERGY_REMAIN = "X_Watch_X_Energy_Remain",
        X_WATCH_X_COIN_REMAIN = "X_Watch_X_Coin_Remain",
        X_WATCH_X_SAPPHIRE_REMAIN = "X_Watch_X_Sapphire_Remain",
        X_WATCH_X_ENERGY_CD = "X_Watch_X_Energy_Cd",
        X_WATCH_X_COIN_CD = "X_Watch_X_Coin_Cd",
        X_WATCH_X_SAPPHIRE_CD = "X_Watch_X_Sapphire_Cd",
        X_BUY_DAILY_SAPPHIRE_CD = "X_Buy_Daily_Sapphire_Cd",
        X_WEAPON_UNLOCK = "X_Weapon_Unlock",
        X_TALENT_ACTIVE_RIGHT = "X_Talent_Unlock_Right",
        X_TALENT_ACTIVE_LEFT = "X_Talent_Unlock_Left",
        X_TALENT_ACTIVE_MID = "X_Talent_Unlock_Mid",
        X_TALENT_LOCK_RIGHT = "X_Talent_Lock_Right",
        X_TALENT_LOCK_LEFT = "X_Talent_Lock_Left",
        X_TALENT_LOCK_MID = "X_Talent_Lock_Mid",
        X_EQUIP_WEAPON = "X_Equip_Weapon",
        X_WEAPON_NOTI = "X_Weapon_Noti",
        X_MAP_NOTI = "X_Map_Noti",

        BOSS_RUSH_LV = "BRLV",
        BOSS_RUSH_MAX_LV = "BRMLV",
        BOSS_RUSH_SHIP = "BRSHIP",
        BOSS_RUSH_DRONE = "BRDRONE",
        BOSS_RUSH_FREE_TURN = "BRFT2",
        BOSS_RUSH_CRYSTAL_TURN = "BRCT2",
        BOSS_RUSH_VIDEO_TURN = "BRVT2",
        BOSS_RUSH_COIN = "BRCOIN",
        BOSS_RUSH_LIMIT = "BRLM",
        BOSS_RUSH_SEASON = "BRSS";
}
