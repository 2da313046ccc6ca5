namespace Vantorix.Game;

/// <summary>Names of sounds and music tracks.</summary>
public static class Sounds
{
    public const string SOUND_UNLOCK = "Unlock";
    public const string SOUND_UPGRADE = "Upgrade";
    public const string SOUND_CLOSEFORM = "PanelSlide4";
    public const string SOUND_OPENFORM = "PanelSlide3";
    public const string SOUND_SHIPSWITCH = "ShotSwitch";
    public const string SOUND_CLICK = "ClickButtonMachine";
    public const string SOUND_DAILY_START = "dailygift_start";
    public const string SOUND_DAILY_SUCCESS = "daily_gift_success";
    public const string SOUND_DAILYTASK_START = "daily_task_start";
    public const string SOUND_DAILYTASK_SUCCESS = "daily_task_success";
    public const string SOUND_ENEMY_DIE = "Enemy_Die";
    public const string SOUND_STONE_EXPLOSE = "Stone_Explose";
    public const string SOUND_EXPLOSE1 = "Grenade_explosion";
    public const string SOUND_COIN = "smb_coin";
    public const string SOUND_SPIN = "quaythuong1";
    public const string SOUND_BOMB = "Bomb+1";
    public const string SOUND_BULLET10 = "Bullet10";
    public const string SOUND_TRANSFORM10 = "Transform10";
    public const string SOUND_BOSS_WORLD = "SoundBoss";
    public const string SOUND_MINI_4 = "BulletLaser4";
    public const string SOUND_MINI_5 = "BulletThunder";
    public const string SOUND_MINI_3 = "BulletRocket3";
    public const string SOUND_MINI_FLY = "MiniShipFly";
    public const string SOUND_MINI_1_2 = "YellowShot";
    public const string SOUND_MINI_7 = "BossShot";
    public const string SOUND_TELEPORT = "Teleport";
    public const string SOUND_BROKEN_GUN = "BrokenGun";
    public const string SOUND_DANGER = "Danger";
    public const string SOUND_FIRE_DRONE9 = "ShortMissileLaunch";
    public const string SOUND_FIRE_DRONE10 = "MissileLaunch1";
    public const string SOUND_CALL_DRONE10 = "WarningBeep1";
    public const string SOUND_DRONE_SPAWN = "DroneSpawn1";
    public const string SOUND_OPEN_CHEST = "OpenChest";
    public const string SOUND_SHIP11_FIRE = "fire11";
    public const string SOUND_SHIP11_FROST = "frost11";
    public const string MUSIC_MENU1 = "Home 1";
    public const string MUSIC_MENU2 = "Home 2";
    public const string MUSIC_VICTORY2 = "victory2";
    public const string MUSIC_DEFEAT = "Defeat 2";
    public const string MUSIC_BOSS_WORLD = "BgBossWorld";
    public const string MUSIC_CLAN = "BgmClan";
    public const string MUSIC_ARENA = "BgmArena";
    public const string SOUND_CLICK_GETCOINDAILY = "daily_gift";
}
