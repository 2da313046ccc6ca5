namespace Vantorix.Protocol;

/// <summary>
/// The codes by which friends find a room: the last five digits are drawn, those before them tell what is played for. They only tell it:
/// what counts stands in the room.
/// </summary>
public static class RoomCodes
{
    const int Drawn = 100_000, FreeSuper = 6;

    /// <summary>By the digits before the drawn ones.</summary>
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
        int kind = Bets.FirstOrDefault(bet => terms.bet > 0 && bet.Value == new MatchBet(terms.bet, terms.currency)).Key;
        if (terms.bet == 0 && terms.kind is PVPType.PvP1vs1Super or PVPType.PvP1vs3Super or PVPType.PvP2vs2Super)
            kind = FreeSuper;
        return (kind * Drawn + Random.Shared.Next(1, Drawn)).ToString(System.Globalization.CultureInfo.InvariantCulture);
    }

    /// <summary>What it tells to be played for; 0 for nothing.</summary>
    public static MatchBet BetIn(string code) => Bets.GetValueOrDefault(int.Parse(code, System.Globalization.CultureInfo.InvariantCulture) / Drawn);

    /// <summary>As it may have been typed: with blanks, or with zeros before it.</summary>
    public static string? Read(string typed) =>
        int.TryParse(string.Concat(typed.Where(static letter => !char.IsWhiteSpace(letter))), System.Globalization.NumberStyles.None, System.Globalization.CultureInfo.InvariantCulture, out int code) && code > 0
            ? code.ToString(System.Globalization.CultureInfo.InvariantCulture) : null;
}
