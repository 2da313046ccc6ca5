using System.Runtime.CompilerServices;

namespace Vantorix.Game;

/// <summary>Lifetime counters of the player. Changing one does not save it; call <see cref="UpdateData"/> if that should happen soon.</summary>
public static partial class AchievementManager
{
    static int Stored([CallerMemberName] string counter = "") => MGEncryptedData.GetInt(counter);

    static void Store(int value, [CallerMemberName] string counter = "") => MGEncryptedData.SetInt(counter, value, save: false);

    /// <summary>Number of campaign levels won. The next one is unlocked.</summary>
    public static int levelPassCampaignMode
    {
        get => CampaignEnd.IsReached ? GameNumbers.MAX_LEVEL : DecodeData.Get(GAMESTATE.LEVEL, 1) - 1;
        set => DecodeData.Set(GAMESTATE.LEVEL, value + 1);
    }

    public static int timesVictoryCampaign { get => Stored(); set => Store(value); }
    public static int timesPassWaveCampaign { get => Stored(); set => Store(value); }
    public static int timesPlayEndless { get => Stored(); set => Store(value); }
    public static int maxStagePassEndless { get => Stored(); set => Store(value); }
    public static int timesPlayPVP { get => Stored(); set => Store(value); }

    /// <summary>Matches won in a row.</summary>
    public static int timeWinPVPConsecutive { get => Stored(); set => Store(value); }

    /// <summary>Number of destroyed enemies and special rocks.</summary>
    public static int coutPluvetKill { get => Stored(); set => Store(value); }
    public static int timesKillboss { get => Stored(); set => Store(value); }
    public static int coutBoosterUse { get => Stored(); set => Store(value); }
    public static int timesUpgradeSpaceship { get => Stored(); set => Store(value); }
    public static int timesRollLuckySpin { get => Stored(); set => Store(value); }
    public static int timeJoinTournament { get => Stored(); set => Store(value); }
    public static int timeJoinEvent { get => Stored(); set => Store(value); }
    public static int collectQuestItem { get => Stored(); set => Store(value); }
    public static int playWorldBoss { get => Stored(); set => Store(value); }
    public static int getFBFriend { get => Stored(); set => Store(value); }
    public static int getClanPoint { get => Stored(); set => Store(value); }
    public static int donateToClan { get => Stored(); set => Store(value); }
    public static int rewardCrystalArena { get => Stored(); set => Store(value); }
    public static int playPVPSurvival { get => Stored(); set => Store(value); }

    /// <summary>Highest level won in the hero mode.</summary>
    public static int passLevelHero { get => Stored(); set => Store(Math.Min(30, value)); }

    public static void UpdateData() => MGEncryptedData.Save(checkLimit: true);
}
