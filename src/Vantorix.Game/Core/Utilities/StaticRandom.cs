namespace Vantorix.Game;

/// <summary>Chance for any thread, apart from the game's own random source.</summary>
public static class StaticRandom
{
    public static int Rand() => Random.Shared.Next();

    public static int Rand(int minValue, int maxValue) => Random.Shared.Next(minValue, maxValue);
}
