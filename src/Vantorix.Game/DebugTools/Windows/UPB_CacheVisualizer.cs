using System.Globalization;

namespace Vantorix.Game;

/// <summary>The changes of the player's profile: those that wait to be sent stand out, those of earlier sessions stand back.</summary>
sealed class UPB_CacheVisualizer : DevLines
{
    /// <summary>Snapshots go on for pages.</summary>
    const int Longest = 600;

    static readonly Color Waiting = Color.Hex("#00FFFF"), Sent = Color.Hex("#FFFFFF"), Earlier = Color.Hex("#999999");

    protected override string Title => "Profile log";

    protected override IEnumerable<(string Line, Color Color)> Lines
    {
        get
        {
            UpdateProfileBehaviour log = UpdateProfileBehaviour.instance;
            return log.Unsent.Concat(log.Recent).Distinct().OrderBy(static message => message.i)
                .Select(message => (GetItemText(message), message.s != UpdateProfileBehaviour.Session ? Earlier : log.Unsent.Contains(message) ? Waiting : Sent));
        }
    }

    static string GetItemText(UpdateProfileMessage message) => string.Create(
        CultureInfo.InvariantCulture, $"{message.i}: {message.m}\n{UnixToTime(message.t):yyyy/MM/dd HH:mm:ss}, level {message.c}, session {message.s}\n{(message.v.Length > Longest ? message.v[..Longest] + "…" : message.v)}");

    static DateTime UnixToTime(long milliseconds) => DateTime.UnixEpoch.AddMilliseconds(milliseconds);
}
