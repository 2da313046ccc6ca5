namespace Vantorix.Game;

/// <summary>The daily challenge that the player has chosen, and the rewards collected in it.</summary>
public static class CurrentChallenge
{
    /// <summary>Whether enemies of this wave of the daily challenge can drop its reward.</summary>
    public static bool CanDropReward;
    public static int Difficulty = Difficulties.Normal;
    public static ChallengePrize Prize;
    public static int RewardAmount;
    public static int RewardGold;

    /// <summary>
    /// Identifies the rewards that the daily challenge pays in this battle, in reports and transactions. Empty before
    /// the first one.
    /// </summary>
    public static string RewardToken = "";

    /// <summary>The waves of the daily challenge in which a reward can drop.</summary>
    public static readonly List<int> LuckyWaves = [];
}
