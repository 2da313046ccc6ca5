using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// The season of matches as reported by the server: the current one, its end, and whether an ended one has unclaimed
/// rewards. These are paid once, all together, after the server has confirmed the claim.
/// </summary>
public static class MatchSeasons
{
    const string EndKey = "matchSeasonEnd";
    const string PendingClaimKey = "matchSeasonMark";

    /// <summary>Key of the number of seasons in the history.</summary>
    internal const string PastSeasonCountKey = "matchSeasonsPast";

    /// <summary>
    /// Followed by an index, the key of the number of a past season. Its points are in <see cref="MatchRecords"/>.
    /// </summary>
    const string PastSeasonKey = "matchSeasonPast";
    const int MaxPastSeasons = 12;

    /// <summary>Each level of match points above this one earns a title of its own.</summary>
    const int LastLevelWithoutTitle = 9;
    const int HighestTitle = 6;

    static readonly ResponseOrder ResponseOrder = new();

    public static int CurrentSeason => MatchRecords.GetJoinedSeason();

    static DateTime End => PlayerValues.ReadTimestamp(EndKey, DateTime.UnixEpoch);

    /// <summary>Time until the season ends; zero if it has ended.</summary>
    public static TimeSpan TimeLeft
    {
        get
        {
            TimeSpan left = End - TrustedTime.Instance.UtcNow;
            return left > TimeSpan.Zero ? left : TimeSpan.Zero;
        }
    }

    /// <summary>
    /// Whether the season has time left. When it has ended, its rewards are locked until the server reports the next
    /// one.
    /// </summary>
    public static bool IsRunning => TimeLeft > TimeSpan.Zero;

    /// <summary>Day of the season, from 1. The last day counts until the next season begins.</summary>
    public static int DayOfSeason =>
        Math.Clamp(1 + (int)(TrustedTime.Instance.UtcNow - End.AddMonths(-1)).TotalDays, 1, LengthInDays);

    /// <summary>Length of the season in days.</summary>
    public static int LengthInDays => (int)(End - End.AddMonths(-1)).TotalDays;

    /// <summary>
    /// Number of rewards to claim: those of the season's levels, plus one if the season itself has ended.
    /// </summary>
    public static int ClaimableCount => MatchLevelRewards.ClaimableCount + (CurrentSeason > 0 && !IsRunning ? 1 : 0);

    /// <summary>Updates the season from the server.</summary>
    /// <param name="onSeasonEnded">
    /// Called with the number and the points of an ended season if the player has to claim its rewards.
    /// </param>
    public static void RequestUpdate(Action<int, int> onSeasonEnded) =>
        PointReports.SendAll(() =>
        {
            int requestNumber = ResponseOrder.StartRequest();
            MatchRequests.ReadSeason(reply =>
            {
                // A response from before the claim would report the ended season again.
                if (reply is { Status: ReplyStatus.Ok } && ResponseOrder.TryAccept(requestNumber))
                    ApplyResponse(reply, onSeasonEnded);
            });
        });

    static void ApplyResponse(ReadSeasonStateResponse reply, Action<int, int> onSeasonEnded)
    {
        // A claim was sent, but its response was lost. The server considers the season claimed and does not report it
        // again, so continue with the stored claim.
        if (PendingClaim is { } claim)
        {
            onSeasonEnded(claim.Season, claim.Points);
            return;
        }
        if (reply.HasUnclaimedSeason)
        {
            onSeasonEnded(reply.EndedSeason, reply.EndedSeasonPoints);
            return;
        }
        SetCurrentSeason(reply.RunningSeason, reply.SeasonEndTime);
        int ownPoints = ProtectedData.Get(SaveKeys.PvpPoints);
        bool isUpToDate = reply.OwnScore == null ? ownPoints <= 0 : reply.OwnScore.Points == ownPoints;
        // If not, the server is new, or the progress came from another device.
        if (!isUpToDate)
            PointReports.SaveAndReportPoints();
    }

    /// <summary>The season claim that the server has not answered; null if there is none.</summary>
    static (long Id, int Season, int Points)? PendingClaim
    {
        get
        {
            string text = SaveData.GetString(PendingClaimKey);
            if (text == "")
                return null;
            string[] numbers = text.Split(' ');
            return (
                long.Parse(numbers[0], CultureInfo.InvariantCulture),
                int.Parse(numbers[1], CultureInfo.InvariantCulture),
                int.Parse(numbers[2], CultureInfo.InvariantCulture)
            );
        }
        set
        {
            string text = value is { } claim ? $"{claim.Id} {claim.Season} {claim.Points}" : "";
            SaveData.SetString(PendingClaimKey, text);
        }
    }

    /// <summary>
    /// Stores the current season. If it is a new one, pays the unclaimed rewards of the last one first. A season may
    /// only seem new because a wrong clock was set back. It does not count then, so that no season is paid twice.
    /// </summary>
    static void SetCurrentSeason(int season, long end)
    {
        bool isFirst = CurrentSeason == 0;
        bool isNext = !isFirst && GameCalendar.DetectNewPeriod(EndKey, CurrentSeason, season);
        if (isNext)
        {
            RewardList unclaimed = new();
            MatchLevelRewards.PayUnclaimed(unclaimed, ProtectedData.Get(SaveKeys.PvpPoints));
            UnclaimedRewards.Add(unclaimed);
            MatchLevelRewards.BeginSeason();
        }
        if (isFirst || isNext)
            MatchRecords.SetJoinedSeason(season);
        PlayerValues.WriteTimestamp(EndKey, TrustedTime.ToDate(end));
        SaveData.Save();
    }

    /// <summary>
    /// Claims the rewards of an ended season, and begins the next one with the points that the server leaves.
    /// </summary>
    /// <param name="awards">The rewards as shown to the player.</param>
    /// <param name="done">
    /// Receives the rewards and the points left. The rewards are null if the server did not answer, and then nothing
    /// has changed. They are empty if they were paid before.
    /// </param>
    public static void Claim(int season, MatchSeasonAwards awards, Action<RewardList?, int> done)
    {
        long claimId = StoreClaim(season, awards.Points);
        int requestNumber = ResponseOrder.StartRequest();
        MatchRequests.ClaimSeason(
            claimId,
            reply =>
            {
                if (reply is not { Status: ReplyStatus.Ok })
                {
                    done(null, 0);
                    return;
                }
                ResponseOrder.TryAccept(requestNumber);
                bool isDue = TryRemoveClaim(claimId) && reply.IsClaimed;
                if (!isDue)
                {
                    done(new(), 0);
                    return;
                }
                // The server may know other points than the player was shown.
                MatchSeasonAwards due = reply.OldPoints == awards.Points ? awards : new(season, reply.OldPoints);
                done(EndSeason(season, due, reply), reply.NewPoints);
            }
        );
    }

    /// <summary>
    /// Stores a claim until the server answers, and returns its id. If the server has not answered the last one yet,
    /// that one is used again.
    /// </summary>
    static long StoreClaim(int season, int points)
    {
        if (PendingClaim is { } stored)
            return stored.Id;
        long id = TrustedTime.Instance.UtcNow.Ticks;
        PendingClaim = (id, season, points);
        SaveData.Save();
        return id;
    }

    /// <summary>
    /// Removes a claim that the server has answered. The player may claim twice before the first response arrives. Only
    /// one of the two responses may pay, so for the second one, this returns false.
    /// </summary>
    static bool TryRemoveClaim(long id)
    {
        if (PendingClaim?.Id != id)
            return false;
        PendingClaim = null;
        return true;
    }

    /// <summary>Grants and returns the rewards of a season, and begins the next one.</summary>
    static RewardList EndSeason(int season, MatchSeasonAwards awards, ClaimSeasonResponse reply)
    {
        RewardList rewards = awards.Grant();
        MatchLevelRewards.PayUnclaimed(rewards, awards.Points);
        MatchLevelRewards.BeginSeason();
        AddToHistory(season, reply.OldPoints);
        AchievementManager.ClaimStepsBeforePointLoss(reply.NewPoints);
        ProtectedData.Set(SaveKeys.PvpPoints, reply.NewPoints);
        MatchRecords.SetSeasonMatches(0);
        MatchRecords.SetSeasonWins(0);
        MatchRecords.ResetWinStreak();
        MatchRecords.SetJoinedSeason(reply.RunningSeason);
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogMatchSeasonReward(awards.Level, rewards.BindingToken);
        SaveData.Save();
        return rewards;
    }

    /// <summary>Adds a season to the history. The latest one comes first.</summary>
    static void AddToHistory(int season, int points)
    {
        for (int i = MaxPastSeasons - 1; i > 0; i--)
        {
            MatchRecords.SetPastSeasonPoints(i, MatchRecords.GetPastSeasonPoints(i - 1));
            ProtectedData.Set(PastSeasonKey + i, ProtectedData.Get(PastSeasonKey + (i - 1)));
        }
        MatchRecords.SetPastSeasonPoints(0, points);
        ProtectedData.Set(PastSeasonKey + 0, season);
        ProtectedData.Set(PastSeasonCountKey, Math.Min(MaxPastSeasons, PastSeasonCount + 1));
    }

    /// <summary>Number of seasons in the history.</summary>
    public static int PastSeasonCount => ProtectedData.Get(PastSeasonCountKey);

    /// <summary>
    /// Returns the number of a season in the history, where 0 is the latest. Seasons without a match are missing, so
    /// the numbers may have gaps. Older save files lack them.
    /// </summary>
    public static int GetPastSeasonNumber(int index)
    {
        int season = ProtectedData.Get(PastSeasonKey + index);
        return season > 0 ? season : Math.Max(1, CurrentSeason - 1 - index);
    }

    /// <summary>
    /// Returns the month and year of a season. Empty until the server has reported when the current one ends.
    /// </summary>
    public static string GetMonthText(int season)
    {
        if (End == DateTime.UnixEpoch)
            return "";
        DateTime begin = End.AddMonths(season - CurrentSeason - 1);
        return $"{begin.Month}/{begin.Year}";
    }

    /// <summary>Returns the title for the points at the end of a season.</summary>
    public static string GetTitle(int points) =>
        GetTitleName(Math.Max(0, MatchPointLevels.GetLevel(points) - LastLevelWithoutTitle));

    public static string GetTitleName(int title) => Localize("match_title_" + Math.Clamp(title, 0, HighestTitle));
}
