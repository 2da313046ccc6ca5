namespace Vantorix.Game;

// Storage keys of the tech tree, Universe X and the boss rush. The texts are part of players' saves and must stay as
// they are.
//
// Where a comment such as "+ ship" follows, the code appends the number or name of that thing.
public static partial class SaveKeys
{
    // Technologies.
    public const string TechCores = "Tech_Points";
    public const string TechUpgradesLeft = "Tech_Upgrade_Available"; // + tech and node
    public const string TechStats = "Tech_Stats"; // + tech

    // Universe X, the roguelite mode.
    public const string UniverseCoins = "X_COIN";
    public const string UniverseSapphires = "X_SAPPHIRE";
    public const string UniverseEnergy = "X_ENERGY";
    public const string UniverseEnergyRegenerationTime = "X_ENERGY_REGEN_CD";
    public const string UniversePassBought = "UniverseX_IAP";
    public const string UniverseSeason = "UniverseX_Current_Season";
    public const string UniverseChapterHighestWave = "X_Chapter_Highest_Wave"; // + chapter
    public const string UniverseChapterBestTime = "X_Chapter_Best_Time"; // + chapter
    public const string UniverseChapterRewardState = "X_State_Chapter_Rewards"; // + chapter and reward
    public const string UniverseSapphirePurchasesLeft = "X_Buy_Daily_Sapphire";
    public const string UniverseEnergyGiftsLeft = "X_Watch_X_Energy_Remain";
    public const string UniverseCoinGiftsLeft = "X_Watch_X_Coin_Remain";
    public const string UniverseSapphireGiftsLeft = "X_Watch_X_Sapphire_Remain";
    public const string UniverseWeaponUnlocked = "X_Weapon_Unlock"; // + weapon
    public const string UniverseEquippedWeapon = "X_Equip_Weapon";
    public const string UniverseShipHelpRead = "X_Weapon_Noti";
    public const string UniverseChapterHelpRead = "X_Map_Noti";
    public const string UniverseLeftTalentLearned = "X_Talent_Unlock_Left";
    public const string UniverseMiddleTalentLearned = "X_Talent_Unlock_Mid";
    public const string UniverseRightTalentLearned = "X_Talent_Unlock_Right";
    public const string UniverseLeftTalentCanBeLearned = "X_Talent_Lock_Left";
    public const string UniverseMiddleTalentCanBeLearned = "X_Talent_Lock_Mid";
    public const string UniverseRightTalentCanBeLearned = "X_Talent_Lock_Right";

    // The boss rush.
    public const string BossRushLevel = "BRLV";
    public const string BossRushSeason = "BRSS";
    public const string BossRushShip = "BRSHIP";
    public const string BossRushDrone = "BRDRONE"; // + slot
    public const string BossRushFreeTurnsLeft = "BRFT2";
    public const string BossRushCrystalTurnsLeft = "BRCT2";
    public const string BossRushExtraFreeTurnsLeft = "BRVT2";
    public const string BossRushCoins = "BRCOIN";
}
