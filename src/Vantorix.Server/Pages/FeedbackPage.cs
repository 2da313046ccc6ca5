using System.Globalization;

namespace Vantorix.Server;

/// <summary>Page with players' messages to the developers, newest first.</summary>
sealed class FeedbackPage(Store store, PlayerCards cards)
{
    const int MaxMessages = 300;

    public IEnumerable<PageTable> Read(Func<string, string> getParameter) =>
        [
            new(
                "Words",
                "Messages that players have sent to you from \"About\".",
                ["When", "Who", "Player id", "Version", "What"],
                [
                    .. store
                        .All<PlayerFeedback>()
                        .SelectMany(static player => player.Record.Messages.Select(word => (player.Id, Word: word)))
                        .OrderByDescending(static message => message.Word.At)
                        .Take(MaxMessages)
                        .Select(message => Row(message.Id, message.Word)),
                ]
            ),
        ];

    Cell[] Row(string player, PlayerFeedback.Word message) =>
        [
            message.At.ToString("d MMM HH:mm", CultureInfo.InvariantCulture),
            cards.NameOf(player),
            new(player, Link: "/log?id=" + Uri.EscapeDataString(player)),
            message.Version,
            message.Text,
        ];
}
