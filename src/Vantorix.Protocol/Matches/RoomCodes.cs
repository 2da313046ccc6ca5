using System.Globalization;

namespace Vantorix.Protocol;

/// <summary>
/// Codes by which friends find a private room. The last five digits are random. Those before them, the prefix, stand
/// for the stake. The code only displays the stake; the terms of the room decide.
/// </summary>
public static class RoomCodes
{
    /// <summary>Number of possible values of the five random digits.</summary>
    const int RandomNumberCount = 100_000;

    /// <summary>Prefix for matches without a stake in which all ships have full strength.</summary>
    const int SuperLeagueWithoutStakePrefix = 6;

    /// <summary>The prefixes of all other matches. 8 is not in use.</summary>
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
        int code = GetPrefix(terms) * RandomNumberCount + Random.Shared.Next(1, RandomNumberCount);
        return code.ToString(CultureInfo.InvariantCulture);
    }

    /// <summary>Returns 0, which adds no digits, if there is no prefix for these terms.</summary>
    static int GetPrefix(MatchTerms terms)
    {
        if (terms.Stake == 0)
            return terms.IsSuperLeague ? SuperLeagueWithoutStakePrefix : 0;
        MatchStake stake = new(terms.Stake, terms.Currency);
        return StakesByPrefix.FirstOrDefault(entry => entry.Value == stake).Key;
    }

    /// <summary>Returns the stake that a code stands for; its amount is 0 for none.</summary>
    public static MatchStake GetStake(string code)
    {
        int prefix = int.Parse(code, CultureInfo.InvariantCulture) / RandomNumberCount;
        return StakesByPrefix.GetValueOrDefault(prefix);
    }

    /// <summary>Normalises a typed code: removes spaces and leading zeros. Null if it is not a valid code.</summary>
    public static string? Normalise(string typed)
    {
        string digits = string.Concat(typed.Where(static letter => !char.IsWhiteSpace(letter)));
        bool isNumber = int.TryParse(digits, NumberStyles.None, CultureInfo.InvariantCulture, out int code);
        return isNumber && code > 0 ? code.ToString(CultureInfo.InvariantCulture) : null;
    }
}
