namespace Vantorix.Game;

/// <summary>The colours of the ordinary enemies, in battles where they differ from the usual ones.</summary>
public static class EnemyColors
{
    const int DefaultColors = -1;
    const int VariantCount = 5;

    /// <summary>The variant by kind of enemy.</summary>
    static readonly int[] Variants = [.. Enumerable.Repeat(DefaultColors, 10)];

    static EnemyColors() => World.OnSceneEnd(static () => SetAll(DefaultColors));

    /// <summary>Returns the variant for a kind of enemy; -1 for the default colours.</summary>
    public static int GetVariant(int kind) => kind < Variants.Length ? Variants[kind] : DefaultColors;

    public static void SetAll(int variant) => Array.Fill(Variants, variant);

    /// <summary>Draws a random variant for each kind.</summary>
    public static void RandomizeAll()
    {
        for (int kind = 0; kind < Variants.Length; kind++)
            Variants[kind] = GameRandom.Range(0, VariantCount);
    }
}
