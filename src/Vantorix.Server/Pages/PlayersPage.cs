/*
 * Builds the tables of the player search: the banned players if no name is given, then the players
 * that the store finds. Both get their rows from CreateRow. CreateTables is an iterator, so
 * nothing is read until the caller enumerates it.
 */
using System.Globalization;

namespace Vantorix.Server;

/// <summary>
/// Page that finds players by name, and shows their ids, clans and bans. Without a name it lists all banned players and
/// some others.
/// </summary>
sealed class PlayersPage(Store store, PlayerCards cards, ClanRegistry clans, Bans bans)
{
    const int MaxPlayers = 200;

    /// <summary>
    /// CreateRow must return one cell for each heading, in this order, because PageTable.ToText
    /// indexes rows by column and throws if the lengths differ.
    /// </summary>
    static readonly string[] Headings = ["Who", "Player id", "Level", "Country", "Clan", "Banned from", "Until"];

    public IEnumerable<PageTable> CreateTables(Func<string, string> getParameter)
    {
        string name = getParameter("name").Trim();
        // Throws if a player occurs twice in the list of bans. It is needed during a search too,
        // for the ban columns of the second table.
        Dictionary<string, PlayerBan> banned = bans.All.ToDictionary(static ban => ban.Player, static ban => ban.Ban);
        if (name == "" && banned.Count > 0)
            yield return new(
                "Banned players",
                "",
                Headings,
                [.. banned.Select(player => CreateRow(player.Key, cards.Find(player.Key), player.Value))]
            );
        // The limit applies before the sort, so these are the players that the search returned,
        // ordered by level, and not the highest levels of all.
        yield return new(
            "Players",
            $"At most {MaxPlayers} players. Settings/README.md in the server's data folder explains how to ban somebody.",
            Headings,
            [
                .. store
                    .Search<PlayerCard>(nameof(PlayerCard.Name), name, MaxPlayers)
                    .OrderByDescending(static player => player.Record.CampaignLevel)
                    .Select(player => CreateRow(player.Id, player.Record, banned.GetValueOrDefault(player.Id))),
            ]
        );
    }

    /// <summary>
    /// Without a card the level becomes 0, which Cell shows as a dot, and the country stays empty.
    /// </summary>
    Cell[] CreateRow(string id, PlayerCard? card, PlayerBan? ban) =>
        [
            cards.GetName(id) is { Length: > 0 } name ? name : "(no name)",
            new(id, Link: LogPage.GetLink(id)),
            card?.CampaignLevel ?? 0,
            card?.CountryCode ?? "",
            clans.Find(clans.GetPlayer(id).Member.ClanId) is { } clan ? $"{clan.Info.Id}: {clan.Info.Name}" : "",
            ban?.BannedFeatures.ToString() ?? "",
            ban?.Until.ToString("d MMM yyyy", CultureInfo.InvariantCulture) ?? "",
        ];
}
