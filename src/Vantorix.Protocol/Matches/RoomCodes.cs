namespace Vantorix.Protocol;

/// <summary>
/// Codes by which friends find a private room. The last five digits are random, those before them stand for the stake.
/// The code only displays the stake; the terms of the room decide.
/// </summary>
public static class RoomCodes
{
    const int RandomNumberCount = 100_000;
    const int FreeSuperPrefix = 6;

    /// <summary>Stakes by the digits before the random ones.</summary>
    static readonly Dictionary<int, MatchStake> StakesByPrefix = new()
    {
        [1] = new(1000),
        [2] = new(3000),
        [3] = new(5000),
        [4] = new(10_000),
        [5] = new(3, StakeCurrency.Crystal),
        [7] = new(4, StakeCurrency.Crystal),
        [9] = new(20_000),
        [10] = new(1, StakeCurrency.Crystal),
        [11] = new(2, StakeCurrency.Crystal),
        [12] = new(2000),
    };

    public static string CreateCode(MatchTerms terms)
    {
        int kind = StakesByPrefix
            .FirstOrDefault(bet => terms.Stake > 0 && bet.Value == new MatchStake(terms.Stake, terms.Currency))
            .Key;
        if (
            terms.Stake == 0
            && terms.Kind is MatchKind.PvP1vs1Super or MatchKind.PvP1vs3Super or MatchKind.PvP2vs2Super
        )
            kind = FreeSuperPrefix;
        return (kind * RandomNumberCount + Random.Shared.Next(1, RandomNumberCount)).ToString(
            System.Globalization.CultureInfo.InvariantCulture
        );
    }

    /// <summary>Returns the stake that a code stands for; 0 for none.</summary>
    public static MatchStake StakeOf(string code) =>
        StakesByPrefix.GetValueOrDefault(
            int.Parse(code, System.Globalization.CultureInfo.InvariantCulture) / RandomNumberCount
        );

    /// <summary>Normalises a typed code: removes spaces and leading zeros. Null if it is not a valid code.</summary>
    public static string? Normalise(string typed) =>
        int.TryParse(
            string.Concat(typed.Where(static letter => !char.IsWhiteSpace(letter))),
            System.Globalization.NumberStyles.None,
            System.Globalization.CultureInfo.InvariantCulture,
            out int code
        )
        && code > 0
            ? code.ToString(System.Globalization.CultureInfo.InvariantCulture)
            : null;
}
