using System.Globalization;

namespace Vantorix.Game;

/// <summary>The changes of the player's profile: those that wait to be sent stand out.</summary>
sealed class UPB_CacheVisualizer : DevLines
{
    /// <summary>Snapshots go on for pages.</summary>
    const int Longest = 600;

    static readonly Color Waiting = Color.Hex("#00FFFF");

    protected override string Title => "Profile log";

    protected override IEnumerable<(string Line, Color Color)> Lines
    {
        get
        {
            UpdateProfileBehaviour log = UpdateProfileBehaviour.instance;
            int sent = log.Recent.Count - log.Waiting;
            return log.Recent.Select((message, place) => (GetItemText(message), place < sent ? DevForm.Words : Waiting));
        }
    }

    static string GetItemText(UpdateProfileMessage message) => string.Create(
        CultureInfo.InvariantCulture, $"{message.i}: {message.m}\n{UnixToTime(message.t):yyyy/MM/dd HH:mm:ss}, level {message.c}\n{(message.v.Length > Longest ? message.v[..Longest] + "…" : message.v)}");

    static DateTime UnixToTime(long milliseconds) => DateTime.UnixEpoch.AddMilliseconds(milliseconds);
}
