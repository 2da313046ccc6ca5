namespace Vantorix.Engine;

/// <summary>
/// Random numbers for the look of effects. They are separate from <see cref="GameRandom"/>, so that effects do not
/// influence the battle.
/// </summary>
public static class EffectRandom
{
    const int Seed = 7;

    static EffectRandom() => World.OnReset(static () => Source = new Random(Seed));

    public static Random Source { get; private set; } = new(Seed);

    /// <summary>A new random number from 0 to 1.</summary>
    public static float Fraction => Source.NextSingle();
}
