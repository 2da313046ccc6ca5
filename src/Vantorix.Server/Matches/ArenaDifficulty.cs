namespace Vantorix.Server;

/// <summary>
/// How well simulated opponents fly in the arena: a little better with each win of the player, so that every run comes
/// to an end.
/// </summary>
static class ArenaDifficulty
{
    const double QualityPerWin = 0.02;

    /// <summary>
    /// Returns the wanted <see cref="RecordedFlight.Quality"/> of the flight that an opponent replays.
    /// </summary>
    /// <param name="form">How well the player has flown lately, from 0 to 1.</param>
    /// <param name="wins">Number of wins in the player's current run. Outside of the arena, it is 0.</param>
    public static double GetOpponentQuality(double form, int wins) => form + QualityPerWin * wins;
}
