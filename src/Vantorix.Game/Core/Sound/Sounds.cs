namespace Vantorix.Game;

/// <summary>Names of sounds and music tracks.</summary>
public static class Sounds
{
    // Buttons and popups.
    public const string Click = "ClickButtonMachine";
    public const string PanelOpen = "PanelSlide3";
    public const string PanelClose = "PanelSlide4";
    public const string TaskPopup = "daily_task_start";

    // Rewards and purchases.
    public const string RewardPopup = "dailygift_start";
    public const string RewardClaim = "daily_gift_success";
    public const string TaskReward = "daily_task_success";
    public const string GiftCollect = "daily_gift";
    public const string ChestOpen = "OpenChest";
    public const string Coin = "smb_coin";
    public const string Spin = "quaythuong1";
    public const string Unlock = "Unlock";
    public const string Upgrade = "Upgrade";

    // Ships.
    public const string ShipSwitch = "ShotSwitch";
    public const string ShipExplosion = "Grenade_explosion";
    public const string BrokenGun = "BrokenGun";
    public const string Bomb = "Bomb+1";
    public const string Ship10Burst = "Bullet10";
    public const string Ship10Transform = "Transform10";
    public const string Ship11Fire = "fire11";
    public const string Ship11Frost = "frost11";

    // Drones.
    public const string DroneSpawn = "DroneSpawn1";
    public const string DroneFlight = "MiniShipFly";
    public const string GunDrone = "YellowShot";
    public const string CannonDrone = "BossShot";
    public const string LaserDrone = "BulletLaser4";
    public const string ThunderDrone = "BulletThunder";
    public const string RocketDrone = "BulletRocket3";
    public const string Drone9Launch = "ShortMissileLaunch";
    public const string Drone10Launch = "MissileLaunch1";
    public const string Drone10Call = "WarningBeep1";

    // Enemies and dangers.
    public const string EnemyDeath = "Enemy_Die";
    public const string RockExplosion = "Stone_Explose";
    public const string WorldBoss = "SoundBoss";
    public const string Teleport = "Teleport";
    public const string Danger = "Danger";

    // Music.
    public const string FirstMenuMusic = "Home 1";
    public const string SecondMenuMusic = "Home 2";
    public const string VictoryMusic = "victory2";
    public const string DefeatMusic = "Defeat 2";
    public const string WorldBossMusic = "BgBossWorld";
    public const string ClanMusic = "BgmClan";
    public const string ArenaMusic = "BgmArena";
}
