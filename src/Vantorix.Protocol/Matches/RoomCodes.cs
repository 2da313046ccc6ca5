namespace Vantorix.Protocol;

/// <summary>
/// Codes by which friends find a private room. The last five digits are random, those before them stand for the stake.
/// The code only displays the stake; the terms of the room decide.
/// </summary>
public static class RoomCodes
{
    const int Drawn = 100_000;
    const int FreeSuper = 6;

    /// <summary>Stakes by the digits before the random ones.</summary>
    static readonly Dictionary<int, MatchBet> Bets = new()
    {
        [1] = new(1000),
        [2] = new(3000),
        [3] = new(5000),
        [4] = new(10_000),
        [5] = new(3, BetType.Crystal),
        [7] = new(4, BetType.Crystal),
        [9] = new(20_000),
        [10] = new(1, BetType.Crystal),
        [11] = new(2, BetType.Crystal),
        [12] = new(2000),
    };

    public static string Draw(MatchTerms terms)
    {
        int kind = Bets.FirstOrDefault(bet =>
            terms.bet > 0 && bet.Value == new MatchBet(terms.bet, terms.currency)
        ).Key;
        if (terms.bet == 0 && terms.kind is PVPType.PvP1vs1Super or PVPType.PvP1vs3Super or PVPType.PvP2vs2Super)
            kind = FreeSuper;
        return (kind * Drawn + Random.Shared.Next(1, Drawn)).ToString(
            System.Globalization.CultureInfo.InvariantCulture
        );
    }

    /// <summary>Returns the stake that a code stands for; 0 for none.</summary>
    public static MatchBet BetIn(string code) =>
        Bets.GetValueOrDefault(int.Parse(code, System.Globalization.CultureInfo.InvariantCulture) / Drawn);

    /// <summary>Normalises a typed code: removes spaces and leading zeros. Null if it is not a valid code.</summary>
    public static string? Read(string typed) =>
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
