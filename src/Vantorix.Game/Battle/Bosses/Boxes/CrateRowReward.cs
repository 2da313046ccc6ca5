namespace Vantorix.Game;

/// <summary>A reward, and the sprites that a row must contain to earn it.</summary>
public sealed class CrateRowReward
{
    public RequiredSymbol[] RequiredSymbols = [];

    /// <summary>Minimum and maximum number of tokens.</summary>
    public int[] TokenCountRange = [1, 1];
    public Sprite? TokenSprite;

    /// <summary>Decides which effect and sound announce the reward.</summary>
    public int Tier;
    public int GoldPerToken;
    public int CrystalsPerToken;

    /// <param name="spriteCounts">How many crates of the row show each sprite.</param>
    public bool IsEarnedBy(Dictionary<Sprite, int> spriteCounts) =>
        Array.TrueForAll(RequiredSymbols, wanted => spriteCounts.GetValueOrDefault(wanted.Sprite) >= wanted.CrateCount);
}

/// <summary>A sprite, and how many crates of a row must show it.</summary>
public sealed class RequiredSymbol
{
    public Sprite Sprite = null!;
    public int CrateCount;
}
