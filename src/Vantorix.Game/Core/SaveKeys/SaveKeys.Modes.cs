namespace Vantorix.Game;

// Storage keys of the boss rush, the tech tree and the roguelite mode. The texts are part of players' saves and must
// stay as they are.
public static partial class SaveKeys
{
    public const string TECH_POINTS = "Tech_Points";
    public const string TECH_UPGRADE_AVAILABLE = "Tech_Upgrade_Available";
    public const string TECH_STATS = "Tech_Stats";
    public const string X_COIN = "X_COIN";
    public const string X_SAPPHIRE = "X_SAPPHIRE";
    public const string X_ENERGY = "X_ENERGY";
    public const string X_ENERGY_REGEN_CD = "X_ENERGY_REGEN_CD";
    public const string X_MAP_REWARD_IAP = "UniverseX_IAP";
    public const string X_CURRENT_SEASON = "UniverseX_Current_Season";
    public const string X_CHAPTER_HIGHEST_WAVE = "X_Chapter_Highest_Wave";
    public const string X_CHAPTER_BEST_TIME = "X_Chapter_Best_Time";
    public const string X_STATE_CHAPTER_REWARDS = "X_State_Chapter_Rewards";
    public const string X_BUY_DAILY_SAPPHIRE = "X_Buy_Daily_Sapphire";
    public const string X_WATCH_X_ENERGY_REMAIN = "X_Watch_X_Energy_Remain";
    public const string X_WATCH_X_COIN_REMAIN = "X_Watch_X_Coin_Remain";
    public const string X_WATCH_X_SAPPHIRE_REMAIN = "X_Watch_X_Sapphire_Remain";
    public const string X_WEAPON_UNLOCK = "X_Weapon_Unlock";
    public const string X_TALENT_ACTIVE_RIGHT = "X_Talent_Unlock_Right";
    public const string X_TALENT_ACTIVE_LEFT = "X_Talent_Unlock_Left";
    public const string X_TALENT_ACTIVE_MID = "X_Talent_Unlock_Mid";
    public const string X_TALENT_LOCK_RIGHT = "X_Talent_Lock_Right";
    public const string X_TALENT_LOCK_LEFT = "X_Talent_Lock_Left";
    public const string X_TALENT_LOCK_MID = "X_Talent_Lock_Mid";
    public const string X_EQUIP_WEAPON = "X_Equip_Weapon";
    public const string X_WEAPON_NOTI = "X_Weapon_Noti";
    public const string X_MAP_NOTI = "X_Map_Noti";
    public const string BOSS_RUSH_LV = "BRLV";
    public const string BOSS_RUSH_SHIP = "BRSHIP";
    public const string BOSS_RUSH_DRONE = "BRDRONE";
    public const string BOSS_RUSH_FREE_TURN = "BRFT2";
    public const string BOSS_RUSH_CRYSTAL_TURN = "BRCT2";
    public const string BOSS_RUSH_VIDEO_TURN = "BRVT2";
    public const string BOSS_RUSH_COIN = "BRCOIN";
    public const string BOSS_RUSH_SEASON = "BRSS";
}
