/*
 * Lists the changes held by ProfileChangeLog as coloured text, lowest sequence number first. Each
 * read of Lines merges pending and recent changes anew and passes each one through FormatMessage
 * and GetColor, so a change gets another colour once it is no longer pending.
 */
using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// The log of changes to the player's profile. Colours mark unsent changes and those of this session, and alternate
/// between earlier sessions.
/// </summary>
sealed class ProfileLogWindow : DevTextWindow
{
    /// <summary>Maximum characters shown of a change. Snapshots are pages long.</summary>
    const int MaxTextLength = 600;

    static readonly Color UnsentColor = Color.FromHex("#00FFFF");
    static readonly Color CurrentSessionColor = Color.FromHex("#FFFFFF");
    static readonly Color EvenSessionColor = Color.FromHex("#999999");
    static readonly Color OddSessionColor = Color.FromHex("#C0A070");

    protected override string Title => "Profile log";

    protected override IEnumerable<(string Line, Color Color)> Lines
    {
        get
        {
            ProfileChangeLog log = ProfileChangeLog.Instance;
            // A change can be in both collections. DistinctBy keeps the first it meets, so pending
            // ones must come first for GetColor to find them among PendingChanges.
            return log
                .PendingChanges.Concat(log.RecentChanges)
                .DistinctBy(static message => message.SequenceNumber)
                .OrderBy(static message => message.SequenceNumber)
                .Select(static message => (FormatMessage(message), GetColor(message)));
        }
    }

    static Color GetColor(ProfileChange message)
    {
        // Tested before the session, because an unsent change may belong to the current session
        // too.
        if (ProfileChangeLog.Instance.PendingChanges.Contains(message))
            return UnsentColor;
        if (message.Session == ProfileChangeLog.SessionNumber)
            return CurrentSessionColor;
        return message.Session % 2 == 0 ? EvenSessionColor : OddSessionColor;
    }

    static string FormatMessage(ProfileChange message)
    {
        string value =
            message.DetailsJson.Length > MaxTextLength
                ? message.DetailsJson[..MaxTextLength] + "…"
                : message.DetailsJson;
        // With another culture, the slashes and colons of the date format could turn into that
        // culture's own separators.
        return string.Create(
            CultureInfo.InvariantCulture,
            $"{message.SequenceNumber}: {message.Kind}\n{UnixToTime(message.Time):yyyy/MM/dd HH:mm:ss}, level {message.CampaignLevel}, session {message.Session}\n{value}"
        );
    }

    /// <summary>
    /// The result is UTC and is shown without conversion to local time: 90000 gives 00:01:30 on the
    /// first day of 1970.
    /// </summary>
    static DateTime UnixToTime(long milliseconds) => DateTime.UnixEpoch.AddMilliseconds(milliseconds);
}
