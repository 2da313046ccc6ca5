namespace Vantorix.Game;

/// <summary>
/// The achievements. This file has the counters on which most of them are based, such as the number of defeated bosses.
/// Some of their keys are misspelt, but existing saves contain them. Changing a counter does not save it. Call <see
/// cref="Save"/> if that should happen soon.
/// </summary>
public static partial class AchievementManager
{
    /// <summary>The highest planet level that counts for an achievement.</summary>
    const int LastPlanetLevel = 30;

    static int GetCounter(string key) => SaveData.GetInt(key);

    static void SetCounter(string key, int value) => SaveData.SetInt(key, value, save: false);

    /// <summary>Number of campaign levels won. The next one is unlocked.</summary>
    public static int CampaignLevelsWon
    {
        get =>
            CampaignEnd.IsReached ? GameNumbers.CampaignLevelCount : ProtectedData.Get(SaveKeys.CampaignLevel, 1) - 1;
        set => ProtectedData.Set(SaveKeys.CampaignLevel, value + 1);
    }

    public static int CampaignVictories
    {
        get => GetCounter("timesVictoryCampaign");
        set => SetCounter("timesVictoryCampaign", value);
    }
    public static int CampaignWavesPassed
    {
        get => GetCounter("timesPassWaveCampaign");
        set => SetCounter("timesPassWaveCampaign", value);
    }
    public static int EndlessRunsPlayed
    {
        get => GetCounter("timesPlayEndless");
        set => SetCounter("timesPlayEndless", value);
    }
    public static int HighestEndlessStage
    {
        get => GetCounter("maxStagePassEndless");
        set => SetCounter("maxStagePassEndless", value);
    }
    public static int MatchesPlayed
    {
        get => GetCounter("timesPlayPVP");
        set => SetCounter("timesPlayPVP", value);
    }
    public static int MatchesWonInARow
    {
        get => GetCounter("timeWinPVPConsecutive");
        set => SetCounter("timeWinPVPConsecutive", value);
    }

    /// <summary>Number of destroyed enemies and special rocks.</summary>
    public static int EnemiesDestroyed
    {
        get => GetCounter("coutPluvetKill");
        set => SetCounter("coutPluvetKill", value);
    }
    public static int BossesDefeated
    {
        get => GetCounter("timesKillboss");
        set => SetCounter("timesKillboss", value);
    }
    public static int BoostersUsed
    {
        get => GetCounter("coutBoosterUse");
        set => SetCounter("coutBoosterUse", value);
    }
    public static int ShipUpgrades
    {
        get => GetCounter("timesUpgradeSpaceship");
        set => SetCounter("timesUpgradeSpaceship", value);
    }
    public static int WheelSpins
    {
        get => GetCounter("timesRollLuckySpin");
        set => SetCounter("timesRollLuckySpin", value);
    }
    public static int TournamentsJoined
    {
        get => GetCounter("timeJoinTournament");
        set => SetCounter("timeJoinTournament", value);
    }
    public static int EventsJoined
    {
        get => GetCounter("timeJoinEvent");
        set => SetCounter("timeJoinEvent", value);
    }
    public static int QuestItemsCollected
    {
        get => GetCounter("collectQuestItem");
        set => SetCounter("collectQuestItem", value);
    }
    public static int WorldBossBattles
    {
        get => GetCounter("playWorldBoss");
        set => SetCounter("playWorldBoss", value);
    }
    public static int FriendsAdded
    {
        get => GetCounter("getFBFriend");
        set => SetCounter("getFBFriend", value);
    }
    public static int ClanPointsEarned
    {
        get => GetCounter("getClanPoint");
        set => SetCounter("getClanPoint", value);
    }
    public static int ClanDonations
    {
        get => GetCounter("donateToClan");
        set => SetCounter("donateToClan", value);
    }
    public static int ArenaCrystalsEarned
    {
        get => GetCounter("rewardCrystalArena");
        set => SetCounter("rewardCrystalArena", value);
    }
    public static int SurvivalMatchesPlayed
    {
        get => GetCounter("playPVPSurvival");
        set => SetCounter("playPVPSurvival", value);
    }

    /// <summary>The highest level won on the planets, counted across all of them.</summary>
    public static int HighestPlanetLevelWon
    {
        get => GetCounter("passLevelHero");
        set => SetCounter("passLevelHero", Math.Min(LastPlanetLevel, value));
    }

    public static void Save() => SaveData.Save(canWait: true);
}
