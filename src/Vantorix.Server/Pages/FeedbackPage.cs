/*
 * Flattens the stored feedback of all players into one list of messages and makes a table row of
 * each. The player's id is taken from the stored entry and carried along with the message, since
 * the row needs it for the name and for the link to that player's log.
 */
using System.Globalization;

namespace Vantorix.Server;

/// <summary>Page with players' messages to the developers, newest first.</summary>
sealed class FeedbackPage(Store store, PlayerCards cards)
{
    const int MaxMessages = 300;

    /// <summary>
    /// Messages are sorted across all players before the limit applies, so a player who writes a
    /// lot can push out older messages of others.
    /// </summary>
    public IEnumerable<PageTable> CreateTables(Func<string, string> getParameter) =>
        [
            new(
                "Words",
                "Messages that players have sent to you from \"About\".",
                ["When", "Who", "Player id", "Version", "What"],
                [
                    .. store
                        .GetAll<PlayerFeedback>()
                        .SelectMany(static player =>
                            player.Record.Messages.Select(message => (PlayerId: player.Id, Message: message))
                        )
                        .OrderByDescending(static entry => entry.Message.At)
                        .Take(MaxMessages)
                        .Select(entry => CreateRow(entry.PlayerId, entry.Message)),
                ]
            ),
        ];

    Cell[] CreateRow(string playerId, PlayerFeedback.Message message) =>
        [
            message.At.ToString("d MMM HH:mm", CultureInfo.InvariantCulture),
            cards.GetName(playerId),
            new(playerId, Link: LogPage.GetLink(playerId)),
            message.Version,
            message.Text,
        ];
}
