namespace Vantorix.Game;

/// <summary>
/// Helps players who keep losing their newest level: enemies become weaker, and in some waves an early kill is sure to
/// drop power.
/// </summary>
public static class LosingStreakHelp
{
    const string Key = "loseCounter";

    /// <summary>The sure drop comes at one of the first kills of a wave, up to this one.</summary>
    const int MaxDropKill = 15;

    /// <summary>The waves that can help, counted from 1.</summary>
    static readonly int[] HelpingWaves = [1, 3, 5];

    /// <summary>
    /// How many losses in a row a player needs before each of the <see cref="HelpingWaves"/> helps. Later levels are
    /// expected to take more attempts.
    /// </summary>
    static readonly (int LastLevel, int[] Losses)[] RequiredLosses =
    [
        (5, [1, 2, 3]),
        (15, [3, 5, 7]),
        (35, [6, 9, 12]),
        (65, [10, 14, 18]),
        (105, [15, 20, 25]),
        (int.MaxValue, [21, 27, 33]),
    ];

    /// <summary>
    /// The adjustments by number of consecutive losses. Players must notice the difference that each further loss
    /// makes.
    /// </summary>
    static readonly EnemyAdjustments?[] AdjustmentsByLosses =
    [
        null,
        new()
        {
            HealthChangePercent = -15,
            FiredShotPercent = 70,
            JumpDurationChange = 0.2f,
            BossHealthPercent = 90,
            BossSpeedPercent = 90,
        },
        new()
        {
            HealthChangePercent = -24,
            FiredShotPercent = 48,
            JumpDurationChange = 0.3f,
            BossHealthPercent = 80,
            BossSpeedPercent = 83,
            BulletSpeedChange = -0.3f,
        },
        new()
        {
            HealthChangePercent = -36,
            FiredShotPercent = 32,
            JumpDurationChange = 0.4f,
            BossHealthPercent = 70,
            BossSpeedPercent = 76,
            BulletSpeedChange = -0.5f,
        },
        new()
        {
            HealthChangePercent = -46,
            FiredShotPercent = 20,
            JumpDurationChange = 0.6f,
            BossHealthPercent = 58,
            BossSpeedPercent = 70,
            BulletSpeedChange = -0.6f,
        },
        new()
        {
            HealthChangePercent = -54,
            FiredShotPercent = 13,
            JumpDurationChange = 0.8f,
            BossHealthPercent = 48,
            BossSpeedPercent = 64,
            BulletSpeedChange = -0.7f,
        },
        new()
        {
            HealthChangePercent = -62,
            FiredShotPercent = 8,
            JumpDurationChange = 1,
            BossHealthPercent = 38,
            BossSpeedPercent = 58,
            BulletSpeedChange = -0.7f,
        },
    ];

    public static int ConsecutiveLosses
    {
        get => SaveData.GetInt(Key);
        private set => SaveData.SetInt(Key, value);
    }

    /// <summary>
    /// The adjustments for this battle; null without losses, or if the battle does not affect the difficulty.
    /// </summary>
    public static EnemyAdjustments? Adjustments =>
        BattleManager.Instance != null && IsLevelCounted ? GetAdjustments(ConsecutiveLosses) : null;

    /// <summary>
    /// Whether the result of this battle counts. Only the newest campaign level at normal difficulty does.
    /// </summary>
    public static bool IsLevelCounted =>
        CurrentBattle.CampaignDifficulty == Difficulties.Normal
        && BattleManager.Instance.Mode.CampaignLevel == CampaignRecords.GetHighestOpenLevel(0);

    /// <summary>Returns the adjustments after a number of consecutive losses; null without any.</summary>
    public static EnemyAdjustments? GetAdjustments(int losses) =>
        AdjustmentsByLosses[Math.Min(losses, AdjustmentsByLosses.Length - 1)];

    /// <summary>
    /// How often enemies attack, in percent of the normal rate. This is for attacks that leave out no single shots.
    /// Their pauses get longer instead, so that they become rarer by the same share as ordinary shots.
    /// </summary>
    public static int FireRatePercent => Adjustments?.FiredShotPercent ?? BattleMode.Current.FireRatePercent;

    /// <summary>
    /// Speed factor of rocks. It is 1 if enemies fire at the normal rate, and less if they fire less.
    /// </summary>
    public static float RockSpeedFactor => 0.7f + 0.003f * FireRatePercent;

    /// <summary>
    /// Decides at random whether to leave out a hazard that is not an ordinary shot, such as a small rock, a trap or a
    /// dying enemy's last shot. These become rarer by the same share as ordinary shots.
    /// </summary>
    public static bool ShouldSkipHazard =>
        Adjustments is { } adjustments && GameRandom.Range(0, 100) >= adjustments.FiredShotPercent;

    public static void ResetLosses() => ConsecutiveLosses = 0;

    public static void CountLoss() => ConsecutiveLosses++;

    /// <summary>Returns which kill of a wave is sure to drop an item; -1 for none.</summary>
    public static int PickGuaranteedDropKill(int level, int wave, int enemyCount)
    {
        int helpingWave = Array.IndexOf(HelpingWaves, wave);
        if (level <= 0 || helpingWave < 0)
            return -1;
        int[] requiredLosses = Array.Find(RequiredLosses, levels => level <= levels.LastLevel).Losses;
        if (ConsecutiveLosses < requiredLosses[helpingWave])
            return -1;
        // In the first wave of the first levels, the very first kill already drops it.
        if (wave == 1 && level <= RequiredLosses[0].LastLevel)
            return 1;
        return GameRandom.Range(1, Math.Min(MaxDropKill, enemyCount));
    }
}
