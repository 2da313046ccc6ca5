namespace Vantorix.Game;

/// <summary>
/// Lifetime counters of the player, and the keys under which they are saved. Changing one does not save it; call <see cref="UpdateData"/> if that should happen
/// soon.
/// </summary>
public static partial class AchievementManager
{
    static int GetCounter(string counter) => MGEncryptedData.GetInt(counter);

    static void SetCounter(string counter, int value) => MGEncryptedData.SetInt(counter, value, save: false);

    /// <summary>Number of campaign levels won. The next one is unlocked.</summary>
    public static int levelPassCampaignMode
    {
        get => CampaignEnd.IsReached ? GameNumbers.MAX_LEVEL : DecodeData.Get(SaveKeys.LEVEL, 1) - 1;
        set => DecodeData.Set(SaveKeys.LEVEL, value + 1);
    }

    public static int timesVictoryCampaign
    {
        get => GetCounter("timesVictoryCampaign");
        set => SetCounter("timesVictoryCampaign", value);
    }
    public static int timesPassWaveCampaign
    {
        get => GetCounter("timesPassWaveCampaign");
        set => SetCounter("timesPassWaveCampaign", value);
    }
    public static int timesPlayEndless
    {
        get => GetCounter("timesPlayEndless");
        set => SetCounter("timesPlayEndless", value);
    }
    public static int maxStagePassEndless
    {
        get => GetCounter("maxStagePassEndless");
        set => SetCounter("maxStagePassEndless", value);
    }
    public static int timesPlayPVP
    {
        get => GetCounter("timesPlayPVP");
        set => SetCounter("timesPlayPVP", value);
    }

    /// <summary>Matches won in a row.</summary>
    public static int timeWinPVPConsecutive
    {
        get => GetCounter("timeWinPVPConsecutive");
        set => SetCounter("timeWinPVPConsecutive", value);
    }

    /// <summary>Number of destroyed enemies and special rocks.</summary>
    public static int coutPluvetKill
    {
        get => GetCounter("coutPluvetKill");
        set => SetCounter("coutPluvetKill", value);
    }
    public static int timesKillboss
    {
        get => GetCounter("timesKillboss");
        set => SetCounter("timesKillboss", value);
    }
    public static int coutBoosterUse
    {
        get => GetCounter("coutBoosterUse");
        set => SetCounter("coutBoosterUse", value);
    }
    public static int timesUpgradeSpaceship
    {
        get => GetCounter("timesUpgradeSpaceship");
        set => SetCounter("timesUpgradeSpaceship", value);
    }
    public static int timesRollLuckySpin
    {
        get => GetCounter("timesRollLuckySpin");
        set => SetCounter("timesRollLuckySpin", value);
    }
    public static int timeJoinTournament
    {
        get => GetCounter("timeJoinTournament");
        set => SetCounter("timeJoinTournament", value);
    }
    public static int timeJoinEvent
    {
        get => GetCounter("timeJoinEvent");
        set => SetCounter("timeJoinEvent", value);
    }
    public static int collectQuestItem
    {
        get => GetCounter("collectQuestItem");
        set => SetCounter("collectQuestItem", value);
    }
    public static int playWorldBoss
    {
        get => GetCounter("playWorldBoss");
        set => SetCounter("playWorldBoss", value);
    }
    public static int getFBFriend
    {
        get => GetCounter("getFBFriend");
        set => SetCounter("getFBFriend", value);
    }
    public static int getClanPoint
    {
        get => GetCounter("getClanPoint");
        set => SetCounter("getClanPoint", value);
    }
    public static int donateToClan
    {
        get => GetCounter("donateToClan");
        set => SetCounter("donateToClan", value);
    }
    public static int rewardCrystalArena
    {
        get => GetCounter("rewardCrystalArena");
        set => SetCounter("rewardCrystalArena", value);
    }
    public static int playPVPSurvival
    {
        get => GetCounter("playPVPSurvival");
        set => SetCounter("playPVPSurvival", value);
    }

    /// <summary>Highest level won in the hero mode.</summary>
    public static int passLevelHero
    {
        get => GetCounter("passLevelHero");
        set => SetCounter("passLevelHero", Math.Min(30, value));
    }

    public static void UpdateData() => MGEncryptedData.Save(checkLimit: true);
}
