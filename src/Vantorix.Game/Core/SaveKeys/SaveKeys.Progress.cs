namespace Vantorix.Game;

// Storage keys of progress, the wallet and everything owned. The texts are part of players' saves and must stay as they
// are.
//
// Where a comment such as "+ ship" follows, the code appends the number or name of that thing.
public static partial class SaveKeys
{
    // The wallet and items.
    public const string Gold = "GoldDC";
    public const string Crystals = "TotalCrystalDC";
    public const string ShipPieces = "Piece";
    public const string DroneTickets = "TicketMiniship";
    public const string EvolveStones = "EStone"; // + kind of stone
    public const string StonesCollectedInBattles = "IStoneCollectGameplay"; // + kind of stone
    public const string ThunderBombs = "ItemBombThunder";
    public const string IceShields = "ItemShieldIce";
    public const string FireShields = "ItemShieldFire";
    public const string NormalChests = "NormalChest";
    public const string EpicChests = "EpicChest";
    public const string MythicalChests = "MythicalChest";
    public const string BossChestClaimed = "ClaimChestBoss"; // + boss

    // The campaign and other modes.
    public const string CampaignLevel = "LevelDC";
    public const string LevelStars = "PassCampaignDC"; // + level
    public const string CampaignTries = "levelTriesCampaign";
    public const string HighestBossLevelSeen = "LevelBossSeeDC";
    public const string PlanetLevel = "LHero";
    public const string DroneMissionSteps = "PassDroneSpecial"; // + mission
    public const string SavedShip10GunState = "StateGun10Endless";
    public const string PvpPoints = "RankPointDC";
    public const string PvpStageRewardClaimed = "ClaimStagePVPReward"; // + stage

    // Modes and pages that the player has already seen.
    public const string HasPlayedPvp = "FirstPlayPVP";
    public const string HasPlayedWorldBoss = "FirstPlayBossWorld";
    public const string HasPlayedEvent = "FirstPlayEvent";
    public const string HasPlayedUniverse = "FirstPlayUniverse";
    public const string HasPlayedTournament = "FirstPlayTournament";
    public const string HasVisitedClans = "FirstPlayClan";
    public const string HasVisitedTalentCards = "FirstPlayCard";

    // Whether the player has played these modes, or has been told about them.
    public const string KnowsBossMode = "FirstPlayBoss";
    public const string KnowsEndlessMode = "FirstPlayEndless";

    // Ships, drones and wings. Older versions of the game read the old levels.
    public const string ShipPowerLevel = "PowerUpShipDC2"; // + ship
    public const string OldShipPowerLevel = "PowerUpShipDC"; // + ship
    public const string ShipLimitLevel = "LimitPowerDC2"; // + ship
    public const string OldShipLimitLevel = "LimitPowerDC"; // + ship
    public const string ShipEvolveStage = "EShip"; // + ship
    public const string ShipSkinOwned = "SkinDC"; // + ship and skin
    public const string FavouriteShip = "FavouriteShip";
    public const string FavouriteSkin = "FavouriteShin";
    public const string DroneOwned = "MiniShipDC"; // + drone
    public const string DroneLevel = "PowerMiniShipDC"; // + drone
    public const string DroneEvolveStage = "EDrone"; // + drone
    public const string WingsOwned = "SuperWing"; // + wings
    public const string WingStars = "SuperWingStar"; // + wings
    public const string EquippedWings = "SuperWingUsing";

    // Levels of the talent cards. Each card grants some levels of its talent.
    public const string CardSuperTime = "CardTimeSuperDC";
    public const string CardDamage = "CardDamageDC";
    public const string CardPower = "CardPowerDC";
    public const string CardSlowBullet = "CardSlowBulletDC";
    public const string CardSlowEnemy = "CardSlowEnemyDC";
    public const string CardShieldTime = "CardSheildTimeDC";
    public const string CardBombDamage = "CardBombDamageDC";
    public const string CardDroneTime = "CardDroneTimeDC";
    public const string CardQuestDrop = "CardQuestDropDC";
    public const string CardLuckyShip = "CardLuckyShipDC";
    public const string CardDroneDamage = "CardDroneDamageDC";
    public const string CardEvolveTime = "CardEvolveTimeDC";

    // Purchases and the VIP level.
    public const string VipPoints = "PointVipDC";
    public const string VipLevel = "VipDC";
    public const string FirstPurchaseState = "FirstBuyInapp";

    // Counters of this day, and cooldowns.
    public const string SessionsOnDay = "SessionOnDay"; // + day
    public const string ResultWheelSpinsToday = "ISpinEndSuccess";
    public const string HasUsedResultWheelToday = "FirstSpinEndgame";
    public const string EndlessWheelSpinsToday = "ISpinEndLessSuccess";
    public const string EndlessWheelCooldownEnd = "CountDownSpinEndless";
    public const string MatrixCooldownEnd = "CDM";
    public const string GoldBonusesToday = "IBonusVideoSuccess";
    public const string BattleBonusesToday = "ICountBonusVideoSuccess";
    public const string StonesDroppedToday = "TSDToday"; // + kind of stone
    public const string RemindersShownToday = "CountNotiPopup"; // + day
    public const string DailyFreeRewardsTaken = "DailyVideoWatched";
}
