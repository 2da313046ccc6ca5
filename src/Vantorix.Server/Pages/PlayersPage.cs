using System.Globalization;

namespace Vantorix.Server;

/// <summary>
/// Page that finds players by name, and shows their ids, clans and bans. Without a name it lists all banned players and
/// some others.
/// </summary>
sealed class PlayersPage(Store store, PlayerCards cards, ClanBook clans, Bans bans)
{
    const int Shown = 200;

    static readonly string[] Heads = ["Who", "Player id", "Level", "Country", "Clan", "Banned from", "Until"];

    public IEnumerable<Sheet> Read(Func<string, string> asked)
    {
        string name = asked("name").Trim();
        Dictionary<string, PlayerBan> kept = bans.All.ToDictionary(static one => one.Player, static one => one.Ban);
        if (name == "" && kept.Count > 0)
            yield return new(
                "Banned players",
                "",
                Heads,
                [.. kept.Select(one => Row(one.Key, cards.Find(one.Key), one.Value))]
            );
        yield return new(
            "Players",
            $"At most {Shown} players. Settings/README.md in the server's data folder explains how to ban somebody.",
            Heads,
            [
                .. store
                    .Search<UserScore>(nameof(UserScore.n), name, Shown)
                    .OrderByDescending(static one => one.Record.c)
                    .Select(one => Row(one.Id, one.Record, kept.GetValueOrDefault(one.Id))),
            ]
        );
    }

    Cell[] Row(string id, UserScore? card, PlayerBan? ban) =>
        [
            cards.NameOf(id) is { Length: > 0 } name ? name : "(no name)",
            new(id, Link: "/log?id=" + Uri.EscapeDataString(id)),
            card?.c ?? 0,
            card?.idCountry ?? "",
            clans.Find(clans.Mate(id).member.clanId) is { } clan ? $"{clan.info.clanId}: {clan.info.name}" : "",
            ban?.from.ToString() ?? "",
            ban?.until.ToString("d MMM yyyy", CultureInfo.InvariantCulture) ?? "",
        ];
}
