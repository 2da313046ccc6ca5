namespace Vantorix.Server;

/// <summary>Rivals in the arena: with each win they fly a little better, so that a run has its end.</summary>
static class ArenaRivals
{
    const double Each = 0.02;

    /// <param name="form">How well the player has flown lately.</param>
    /// <param name="wins">Of his run.</param>
    public static double RankFor(double form, int wins) => form + Each * wins;
}
