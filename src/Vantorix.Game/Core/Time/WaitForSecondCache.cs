namespace Vantorix.Game;

/// <summary>One shared wait for each length of time.</summary>
public static class WaitForSecondCache
{
    static readonly Dictionary<float, Wait> Waits = [];

    public static Wait Get(float time) => Waits.TryGetValue(time, out Wait? wait) ? wait : Waits[time] = Wait.Seconds(time);
}
