namespace Vantorix.Game;

/// <summary>The progress of the first tutorial, which is the first battle of a new player.</summary>
public static class TutorialProgress
{
    public static int PassedWaves;
    public static bool IsFirstWave = true;
    public static bool HasDroppedShip;

    // The numbers of kills after which an enemy drops a bonus, and the index of the next one.
    public static readonly int[] FirstWaveBonusKills = [4, 9, 14, 20, 35];
    public static readonly int[] SecondWaveBonusKills = [8, 11, 16, 23, 30, 39];
    public static int NextBonusIndex;

    /// <summary>Whether the battle runs in slow motion because a pickup is being explained.</summary>
    public static bool IsInSlowMotion;

    /// <summary>When the last slow motion started, in seconds of real time.</summary>
    public static double SlowMotionStartTime;
}
