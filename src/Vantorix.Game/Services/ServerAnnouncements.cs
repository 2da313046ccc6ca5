namespace Vantorix.Game;

/// <summary>What the server has announced since the start of the game: open features, offers and notices.</summary>
public static class ServerAnnouncements
{
    public static CampaignDifficultySettings DifficultySettings = DifficultyDefaults.Default;
    public static bool HasClans = true;
    public static bool IsWorldBossOpen;

    /// <summary>Whether the campaign adapts its enemies to the player's skill.</summary>
    public static bool ShouldAdaptToPlayerSkill;
    public static bool IsUpdateChecked;
    public static ChampionRoomTerms ChampionRoomSettings = new();

    public static bool CanEnterChampionRoom =>
        ChampionRoomSettings.IsEnabled
        && CombatPowerCalculator.GetSavedPower() > ChampionRoomSettings.RequiredCombatPower
        && ProtectedData.Get(SaveKeys.PvpPoints) > ChampionRoomSettings.RequiredMatchPoints;

    public static BossRushSeason BossRushSeason = new();
    public static OperatorNotice OperatorNotice = new();

    /// <summary>Features that the operator has switched off for everybody.</summary>
    public static FeatureSwitches FeatureSwitches = new();

    /// <summary>Offers that the operator has scheduled. They replace the automatic ones.</summary>
    public static OperatorOffers OperatorOffers = new();

    /// <summary>Web pages on which the operator explains the game.</summary>
    public static GuidePages GuidePages = [];
}
