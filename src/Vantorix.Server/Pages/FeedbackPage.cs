using System.Globalization;

namespace Vantorix.Server;

/// <summary>Page with players' messages to the developers, newest first.</summary>
sealed class FeedbackPage(Store store, PlayerCards cards)
{
    const int Shown = 300;

    public IEnumerable<Sheet> Read(Func<string, string> asked) =>
        [
            new(
                "Words",
                "Messages that players have sent to you from \"About\".",
                ["When", "Who", "Player id", "Version", "What"],
                [
                    .. store
                        .All<PlayerWords>()
                        .SelectMany(static told => told.Record.words.Select(word => (told.Id, Word: word)))
                        .OrderByDescending(static one => one.Word.At)
                        .Take(Shown)
                        .Select(one =>
                            new Cell[]
                            {
                                one.Word.At.ToString("d MMM HH:mm", CultureInfo.InvariantCulture),
                                cards.NameOf(one.Id),
                                new(one.Id, Link: "/log?id=" + Uri.EscapeDataString(one.Id)),
                                one.Word.Version,
                                one.Word.Text,
                            }
                        ),
                ]
            ),
        ];
}
