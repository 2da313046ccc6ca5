/*
 * Shows the messages of UpdateProfileBehaviour as coloured text, sorted by their i. Lines joins
 * Unsent and Recent on each read, drops duplicates, and lets GetItemText and ColorOf turn each
 * message into a line and its colour. The window keeps no copy of its own.
 */
using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// The log of changes to the player's profile. Colours mark unsent changes and those of this session, and alternate
/// between earlier sessions.
/// </summary>
sealed class UPB_CacheVisualizer : DevTextWindow
{
    /// <summary>Maximum characters shown of a change. Snapshots are pages long.</summary>
    const int MaxTextLength = 600;

    static readonly Color Waiting = Color.Hex("#00FFFF");
    static readonly Color Sent = Color.Hex("#FFFFFF");
    static readonly Color EvenSession = Color.Hex("#999999");
    static readonly Color OddSession = Color.Hex("#C0A070");

    protected override string Title => "Profile log";

    protected override IEnumerable<(string Line, Color Color)> Lines
    {
        get
        {
            UpdateProfileBehaviour log = UpdateProfileBehaviour.instance;
            // Unsent goes first because DistinctBy keeps the first message of each i, and ColorOf
            // looks for that message in Unsent.
            return log
                .Unsent.Concat(log.Recent)
                .DistinctBy(static message => message.i)
                .OrderBy(static message => message.i)
                .Select(static message => (GetItemText(message), ColorOf(message)));
        }
    }

    static Color ColorOf(UpdateProfileMessage message)
    {
        // This test wins over the next one, so an unsent message of the current session is
        // coloured as waiting.
        if (UpdateProfileBehaviour.instance.Unsent.Contains(message))
            return Waiting;
        if (message.s == UpdateProfileBehaviour.Session)
            return Sent;
        // Neighbouring sessions differ in colour: 6 takes the even one, 7 the odd one.
        return message.s % 2 == 0 ? EvenSession : OddSession;
    }

    static string GetItemText(UpdateProfileMessage message)
    {
        // A text of exactly 600 characters stays whole; a longer one ends up with 601, including
        // the ellipsis.
        string value = message.v.Length > MaxTextLength ? message.v[..MaxTextLength] + "…" : message.v;
        return string.Create(
            CultureInfo.InvariantCulture,
            $"{message.i}: {message.m}\n{UnixToTime(message.t):yyyy/MM/dd HH:mm:ss}, level {message.c}, session {message.s}\n{value}"
        );
    }

    static DateTime UnixToTime(long milliseconds) => DateTime.UnixEpoch.AddMilliseconds(milliseconds);
}
