using System.Text.RegularExpressions;

namespace Vantorix.Game;

/// <summary>
/// A group of rewards whose names only differ in their numbers. <see cref="RewardType.Ship4Skin3"/>, for example,
/// belongs to the family "ShipSkin" and has the numbers 4 and 3.
/// </summary>
/// <param name="Number">The number of the ship, drone, wings, pilot or stone; 0 if there is none.</param>
/// <param name="SecondNumber">The number of the skin or the part; 0 if there is none.</param>
readonly partial record struct RewardFamily(string Name, int Number, int SecondNumber)
{
    public const string Ship = "Ship";
    public const string ShipSkin = "ShipSkin";
    public const string FestiveCostume = "ShipFestiveCostume";
    public const string SportCostume = "ShipSportCostume";
    public const string WinterCostume = "ShipWinterCostume";
    public const string ExtraShip = "ExtraShip";
    public const string GoldenShip = "GoldenShip";
    public const string GoldenShipPart = "GoldenShipPart";
    public const string DroneSkin = "DroneSkin";
    public const string Wings = "Wings";
    public const string Pilot = "Pilot";
    public const string TwinPower = "TwinPower";
    public const string EvolveStone = "EvolveStone";

    static readonly Dictionary<RewardType, RewardFamily> ByReward = Enum.GetValues<RewardType>()
        .ToDictionary(static reward => reward, Parse);

    public static RewardFamily Of(RewardType reward) => ByReward.GetValueOrDefault(reward, new("", 0, 0));

    /// <summary>There are costumes for several occasions, and each is a family of its own.</summary>
    public bool IsCostume => Name.EndsWith("Costume", StringComparison.Ordinal);

    static RewardFamily Parse(RewardType reward)
    {
        string name = reward.ToString();
        int[] numbers = [.. NumberPattern().Matches(name).Select(static match => int.Parse(match.Value))];
        return new(NumberPattern().Replace(name, ""), numbers.ElementAtOrDefault(0), numbers.ElementAtOrDefault(1));
    }

    [GeneratedRegex(@"\d+")]
    private static partial Regex NumberPattern();
}
