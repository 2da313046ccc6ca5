using System.Globalization;

namespace Vantorix.Server;

/// <summary>The ids behind a name, and from what somebody is kept out. Without a name: all who are.</summary>
sealed class PlayersPage(Store store, PlayerCards cards, Bans bans)
{
    const int Shown = 200;

    public IEnumerable<Sheet> Read(Func<string, string> asked)
    {
        string name = asked("name").Trim();
        Dictionary<string, PlayerBan> kept = bans.All.ToDictionary(static one => one.Player, static one => one.Ban);
        IEnumerable<(string Id, UserScore? Card)> players = name == "" ? kept.Keys.Select(id => (id, cards.Find(id)))
            : store.With<UserScore>(name, Shown).Where(one => one.Record.n.Contains(name, StringComparison.OrdinalIgnoreCase)).Select(static one => (one.Id, (UserScore?)one.Record));
        yield return new(name == "" ? "Kept out" : "Players", "To close something to one of them, see Settings/README.md in the server's folder.", ["Who", "His id", "Level", "Country", "Closed to him", "Until"],
            [.. players.Select(one => Row(one.Id, one.Card, kept.GetValueOrDefault(one.Id)))]);
    }

    static Cell[] Row(string id, UserScore? card, PlayerBan? ban) =>
    [
        card?.n ?? "", new(id, Link: "/log?id=" + Uri.EscapeDataString(id)), card?.c ?? 0, card?.idCountry ?? "",
        ban?.from.ToString() ?? "", ban?.until.ToString("d MMM yyyy", CultureInfo.InvariantCulture) ?? "",
    ];
}
