namespace Vantorix.Server;

/// <summary>
/// Skill of simulated opponents in the arena. They fly a little better with each win of the player, so that every run
/// comes to an end.
/// </summary>
static class ArenaDifficulty
{
    const double RankPerWin = 0.02;

    /// <param name="form">How well the player has flown lately, from 0 to 1.</param>
    /// <param name="wins">Number of wins in the player's current run.</param>
    public static double RankFor(double form, int wins) => form + RankPerWin * wins;
}
