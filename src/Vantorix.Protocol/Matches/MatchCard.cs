namespace Vantorix.Protocol;

/// <summary>What the others see of a player before and during a match.</summary>
public sealed record MatchCard(string name, int face, string country, int level, int power, int points, int ship, int skin)
{
    public const string Key = "card";
}
