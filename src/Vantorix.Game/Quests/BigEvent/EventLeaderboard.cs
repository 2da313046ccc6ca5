/*
 * Keeps the last leaderboard reply in static state. ApplyResponse replaces the rows and rank but
 * not Award, which is set separately; a world reset clears all three. The player's own entry is
 * built afresh from current progress on each read.
 */
using System.Globalization;

namespace Vantorix.Game;

public enum AwardState
{
    None,
    Unclaimed,
    Claimed,
}

/// <summary>The event leaderboard as last received.</summary>
public static class EventLeaderboard
{
    /// <summary>Best first.</summary>
    public static readonly List<EventScore> Rows = [];

    /// <summary>The player's rank; 0 if there is none.</summary>
    public static int Rank { get; private set; }

    public static AwardState Award { get; set; }

    /// <summary>
    /// Runs on first use of the class, before which there is no state to reset.
    /// </summary>
    static EventLeaderboard() =>
        World.OnReset(static () =>
        {
            Rows.Clear();
            Rank = 0;
            Award = AwardState.None;
        });

    public static void ApplyResponse(ReadEventLeaderboardResponse reply)
    {
        // Refills the same list, so references to it stay valid; null rows leave it empty.
        Rows.Clear();
        Rows.AddRange(reply.Rows ?? []);
        // A missing or unreadable place becomes 0, meaning no rank.
        Rank = int.TryParse(reply.OwnPlace, CultureInfo.InvariantCulture, out int rank) ? rank : 0;
    }

    /// <summary>The player's own entry, as reported to the leaderboard.</summary>
    public static EventScore OwnEntry =>
        new()
        {
            Name = ProgressStore.GetPlayerName(Localize(LocalizationKey.title_player)),
            PlayerId = PlayerSession.PlayerId,
            CompletedLevels = EventProgress.CompletedLevels,
            Coins = EventCounters.GetCoins(),
            VipLevel = VipStatus.Level,
            CountryCode = PlayerSession.OwnProfile.CountryCode ?? "",
            Avatar = Avatars.ChosenAvatar,
        };
}
