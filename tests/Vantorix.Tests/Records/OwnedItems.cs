namespace Vantorix.Tests;

/// <summary>Describes what a player gets and pays.</summary>
static class OwnedItems
{
    static readonly RewardType[] All = [.. Enum.GetValues<RewardType>().Where(static id => id != RewardType.None)];

    public static int[] Count() => [.. All.Select(Rewards.GetOwnedAmount)];

    /// <summary>Lists the differences since <see cref="Count"/>, each after a separator.</summary>
    public static string DescribeChange(int[] before) =>
        string.Concat(
            All.Zip(before, Count())
                .Where(static row => row.Second != row.Third)
                .Select(static row => $"{Record.Separator}{row.Third - row.Second:+0;-0} {ItemInfo.Of(row.First).Name}")
                // Some items have two ids.
                .Distinct()
        );
}
