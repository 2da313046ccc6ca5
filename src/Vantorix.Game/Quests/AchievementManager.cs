using System.Runtime.CompilerServices;

namespace Vantorix.Game;

/// <summary>
/// Lifetime counters of the player. Changing one does not save it; call <see cref="UpdateData"/> if that should happen
/// soon.
/// </summary>
public static partial class AchievementManager
{
    static int GetCounter([CallerMemberName] string counter = "") => MGEncryptedData.GetInt(counter);

    static void SetCounter(int value, [CallerMemberName] string counter = "") =>
        MGEncryptedData.SetInt(counter, value, save: false);

    /// <summary>Number of campaign levels won. The next one is unlocked.</summary>
    public static int levelPassCampaignMode
    {
        get => CampaignEnd.IsReached ? GameNumbers.MAX_LEVEL : DecodeData.Get(SaveKeys.LEVEL, 1) - 1;
        set => DecodeData.Set(SaveKeys.LEVEL, value + 1);
    }

    public static int timesVictoryCampaign
    {
        get => GetCounter();
        set => SetCounter(value);
    }
    public static int timesPassWaveCampaign
    {
        get => GetCounter();
        set => SetCounter(value);
    }
    public static int timesPlayEndless
    {
        get => GetCounter();
        set => SetCounter(value);
    }
    public static int maxStagePassEndless
    {
        get => GetCounter();
        set => SetCounter(value);
    }
    public static int timesPlayPVP
    {
        get => GetCounter();
        set => SetCounter(value);
    }

    /// <summary>Matches won in a row.</summary>
    public static int timeWinPVPConsecutive
    {
        get => GetCounter();
        set => SetCounter(value);
    }

    /// <summary>Number of destroyed enemies and special rocks.</summary>
    public static int coutPluvetKill
    {
        get => GetCounter();
        set => SetCounter(value);
    }
    public static int timesKillboss
    {
        get => GetCounter();
        set => SetCounter(value);
    }
    public static int coutBoosterUse
    {
        get => GetCounter();
        set => SetCounter(value);
    }
    public static int timesUpgradeSpaceship
    {
        get => GetCounter();
        set => SetCounter(value);
    }
    public static int timesRollLuckySpin
    {
        get => GetCounter();
        set => SetCounter(value);
    }
    public static int timeJoinTournament
    {
        get => GetCounter();
        set => SetCounter(value);
    }
    public static int timeJoinEvent
    {
        get => GetCounter();
        set => SetCounter(value);
    }
    public static int collectQuestItem
    {
        get => GetCounter();
        set => SetCounter(value);
    }
    public static int playWorldBoss
    {
        get => GetCounter();
        set => SetCounter(value);
    }
    public static int getFBFriend
    {
        get => GetCounter();
        set => SetCounter(value);
    }
    public static int getClanPoint
    {
        get => GetCounter();
        set => SetCounter(value);
    }
    public static int donateToClan
    {
        get => GetCounter();
        set => SetCounter(value);
    }
    public static int rewardCrystalArena
    {
        get => GetCounter();
        set => SetCounter(value);
    }
    public static int playPVPSurvival
    {
        get => GetCounter();
        set => SetCounter(value);
    }

    /// <summary>Highest level won in the hero mode.</summary>
    public static int passLevelHero
    {
        get => GetCounter();
        set => SetCounter(Math.Min(30, value));
    }

    public static void UpdateData() => MGEncryptedData.Save(checkLimit: true);
}
