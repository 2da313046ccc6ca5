namespace Vantorix.Game;

/// <summary>
/// Whether an offer that nobody asked for may open now: one at a time, never over a battle, and never two within five minutes.
/// </summary>
public static class Offers
{
    const double Gap = 300;

    static double last = double.NegativeInfinity;

    static Offers() => World.OnReset(static () => last = double.NegativeInfinity);

    public static bool MayBegin => Time.UnscaledNow - last >= Gap && !UIGameplay.instance.IsAlive() && !ItemManager.isTutorial;

    /// <summary>Whoever gets a yes shows the offer.</summary>
    public static bool TryBegin()
    {
        if (!MayBegin)
            return false;
        last = Time.UnscaledNow;
        return true;
    }
}
