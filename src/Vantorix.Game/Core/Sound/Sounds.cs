/*
 * Gives callers constants for the clip names that SoundManager takes as plain strings. SoundCheck
 * reads the public fields by reflection, casts each raw constant to a string and reports those
 * without a clip. A public field here must therefore be a const string: a static readonly one
 * would make the check throw. SoundManager also compares names with Click and the two menu tracks,
 * which it treats differently from the rest.
 */
namespace Vantorix.Game;

/// <summary>Sounds and music tracks, by the names of their files in data/Sounds.</summary>
public static class Sounds
{
    // Buttons and popups.
    public const string Click = "click";
    public const string PanelOpen = "panel-open";
    public const string PanelClose = "panel-close";
    public const string TaskPopup = "task-start";

    // Rewards and purchases.
    public const string RewardPopup = "reward-start";
    public const string RewardClaim = "reward";
    public const string TaskReward = "star";
    /// <summary>
    /// The same clip as RewardClaim. SoundManager counts effects by clip name, so both share the
    /// limit per frame: two of each in one frame give three plays, not four.
    /// </summary>
    public const string GiftCollect = "reward";
    public const string ChestOpen = "chest";
    public const string Coin = "coin";
    public const string Spin = "spin";
    public const string Unlock = "unlock";
    public const string Upgrade = "upgrade";

    // Ships.
    public const string ShipSwitch = "switch";
    public const string ShipExplosion = "death-player";
    public const string BrokenGun = "gun-broken";
    public const string Bomb = "explosion-bomb";
    public const string Ship10Burst = "shot-plasma";
    public const string Ship10Transform = "transform";
    public const string Ship11Fire = "fire";
    public const string Ship11Frost = "frost";

    // Drones.
    public const string DroneSpawn = "drone-spawn";
    public const string DroneFlight = "ship-fly";
    public const string GunDroneShot = "shot-pulse";
    public const string CannonDroneShot = "shot-cannon";
    public const string LaserDroneShot = "laser-light";
    public const string ThunderDroneShot = "thunder";
    public const string RocketDroneShot = "shot-rocket";
    public const string Drone9Launch = "missile";
    public const string Drone10Launch = "missile-heavy";
    public const string Drone10Call = "drone-call";

    // Enemies and dangers.
    public const string EnemyDeath = "explosion-small";
    public const string RockExplosion = "explosion-rock";
    public const string WorldBoss = "boss-arrives";
    public const string Teleport = "teleport";
    public const string Danger = "trap";

    // Music.
    public const string FirstMenuMusic = "menu-1";
    /// <summary>
    /// PlayMusic clears IsPlayingMenuMusic for names other than the two menu tracks. While it stays
    /// set, PlayMenuMusic does not restart the first track.
    /// </summary>
    public const string SecondMenuMusic = "menu-2";
    public const string VictoryMusic = "victory";
    public const string DefeatMusic = "defeat";
    public const string WorldBossMusic = "world-boss";
    public const string ClanMusic = "clan";
    public const string ArenaMusic = "arena";
}
