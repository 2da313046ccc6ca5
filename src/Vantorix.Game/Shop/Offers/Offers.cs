namespace Vantorix.Game;

/// <summary>
/// Whether an offer that nobody asked for may open now: one at a time, never over a battle, and never two within five minutes.
/// </summary>
public static class Offers
{
    /// <summary>The free gold for a video follows a shortfall; it has a clock of its own.</summary>
    public const string FreeGold = "free gold";

    const double Gap = 300;

    static readonly Dictionary<string, double> Last = [];

    static Offers() => World.OnReset(Last.Clear);

    /// <summary>Whoever gets a yes shows the offer.</summary>
    public static bool TryBegin(string clock = "")
    {
        if (UIGameplay.instance.IsAlive() || ItemManager.isTutorial || (Last.TryGetValue(clock, out double last) && Time.UnscaledNow - last < Gap))
            return false;
        Last[clock] = Time.UnscaledNow;
        return true;
    }
}
