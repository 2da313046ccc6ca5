using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// The season of matches as the server tells it: which one runs, when it ends, and whether one that has ended still owes something. What is
/// owed is paid once, by the server's word and in one go.
/// </summary>
public static class MatchSeasons
{
    const string EndKey = "matchSeasonEnd", MarkKey = "matchSeasonMark", PastKey = "matchSeasonsPast", NumberKey = "matchSeasonPast";
    const int MostPast = 12;

    static readonly AnswerOrder order = new();

    public static int Current => ItemManager.GetSeasonJoinPVP();

    static DateTime End => ItemManager.ReadTimestamp(EndKey, DateTime.UnixEpoch);

    public static TimeSpan Left => End - TrustedTime.Instance.UtcNow is var left && left > TimeSpan.Zero ? left : TimeSpan.Zero;

    /// <summary>Nobody knows yet what comes: awards of the season rest until the server has told.</summary>
    public static bool IsRunning => Left > TimeSpan.Zero;

    /// <summary>The days of the season that have begun, from 0. The last one stays until the next season has begun.</summary>
    public static int Day => Math.Clamp((int)(TrustedTime.Instance.UtcNow - End.AddMonths(-1)).TotalDays, 0, Days - 1);

    /// <summary>All of its days.</summary>
    public static int Days => (int)(End - End.AddMonths(-1)).TotalDays;

    /// <summary>Awards of its levels, or all that one has brought whose end has passed.</summary>
    public static int Waiting => SeasonTrack.Claimable + (Current > 0 && !IsRunning ? 1 : 0);

    /// <summary>Learns how things stand. Calls back with a season that has ended and waits for the player.</summary>
    public static void Ask(Action<int, int> ended) => PointNews.TellAll(() =>
    {
        int turn = order.Ask();
        GameRequests.ReadPvPUserScore.ReadPvP(reply =>
        {
            // One from before its awards were taken would bring the end of a season once more.
            if (reply is { status: ReplyStatus.Ok } && order.Hear(turn))
                Take(reply, ended);
        });
    });

    static void Take(ReadPvPUserScoreResponse reply, Action<int, int> ended)
    {
        // Begun, but the answer was never heard: the server takes it for done, and would not speak of it again.
        if (Wish is [_, var season, var points])
        {
            ended((int)season, (int)points);
            return;
        }
        if (reply.claimable)
        {
            ended(reply.endedSeason, reply.endedPoint);
            return;
        }
        Join(reply.seasonId, reply.tillEndSeasonMs);
        // A new server, or progress that came from another device.
        if (reply.mine?.pvpPoint != DecodeData.Get(GAMESTATE.PVP_POINT) && (reply.mine != null || DecodeData.Get(GAMESTATE.PVP_POINT) > 0))
            PointNews.TellStanding();
    }

    /// <summary>The wish for a season's awards that no answer was heard to: its mark, the season, and its points.</summary>
    static long[] Wish
    {
        get => [.. MGEncryptedData.GetString(MarkKey).Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(static word => long.Parse(word, CultureInfo.InvariantCulture))];
        set => MGEncryptedData.SetString(MarkKey, string.Join(' ', value.Select(static number => number.ToString(CultureInfo.InvariantCulture))));
    }

    /// <summary>A clock that was ahead and is set back begins no season, so none is paid twice.</summary>
    static void Join(int season, long end)
    {
        bool hasTurned = Current != 0 && DayMark.HasTurned(EndKey, Current, season);
        if (hasTurned)
        {
            RewardList left = new();
            SeasonTrack.PayWhatWaits(left, DecodeData.Get(GAMESTATE.PVP_POINT));
            EarnedBefore.Add(left);
            SeasonTrack.BeginSeason();
        }
        if (hasTurned || Current == 0)
            ItemManager.SetSeasonJoinPVP(season);
        ItemManager.WriteTimestamp(EndKey, TrustedTime.DateOf(end));
        MGEncryptedData.Save(false);
    }

    /// <summary>Pays what the season has brought, and begins the next one with the points that the server leaves.</summary>
    /// <param name="awards">As they were shown.</param>
    /// <param name="done">With nothing when the server did not answer: then nothing has changed.</param>
    public static void Claim(int season, SeasonAwards awards, Action<RewardList?, int> done)
    {
        if (Wish.Length == 0)
        {
            Wish = [TrustedTime.Instance.UtcNow.Ticks, season, awards.Points];
            MGEncryptedData.Save(false);
        }
        long mark = Wish[0];
        int turn = order.Ask();
        GameRequests.ClaimPvPSeason.ClaimPVP(mark, reply =>
        {
            if (reply is not { status: ReplyStatus.Ok })
            {
                done(null, 0);
                return;
            }
            order.Hear(turn);
            // Who asks twice before the first answer hears two.
            bool isPaid = Wish is not [var open, ..] || open != mark;
            if (!isPaid)
                Wish = [];
            if (isPaid || !reply.success)
            {
                // Or another device has taken it.
                done(new(), 0);
                return;
            }
            if (reply.oldPoint != awards.Points)
                awards = new(season, reply.oldPoint);
            RewardList rewards = awards.Grant();
            SeasonTrack.PayWhatWaits(rewards, awards.Points);
            SeasonTrack.BeginSeason();
            Remember(season, reply.oldPoint);
            AchievementManager.PayBeforeLoss(reply.newPoint);
            DecodeData.Set(GAMESTATE.PVP_POINT, reply.newPoint);
            ItemManager.SetTotalMatchPVP(0);
            ItemManager.SetWinMatchPVP(0);
            ItemManager.ResetWinStreak();
            ItemManager.SetSeasonJoinPVP(reply.current);
            if (UpdateProfileBehaviour.ENABLED)
                UpdateProfileBehaviour.instance.OnClaimPVPSeason(awards.Rank, rewards.BindingToken);
            MGEncryptedData.Save(false);
            done(rewards, reply.newPoint);
        });
    }

    /// <summary>The last one stands first.</summary>
    static void Remember(int season, int points)
    {
        for (int i = MostPast - 1; i > 0; i--)
        {
            ItemManager.SetSeasonHistoryPoint(i, ItemManager.GetSeasonHistoryPoint(i - 1));
            DecodeData.Set(NumberKey + i, DecodeData.Get(NumberKey + (i - 1)));
        }
        ItemManager.SetSeasonHistoryPoint(0, points);
        DecodeData.Set(NumberKey + 0, season);
        DecodeData.Set(PastKey, Math.Min(MostPast, Past + 1));
    }

    /// <summary>Seasons that the player has ended, the last one first.</summary>
    public static int Past => DecodeData.Get(PastKey);

    /// <summary>Its number: there are none of months without a match. Older saves do not tell it.</summary>
    public static int PastSeason(int place) => DecodeData.Get(NumberKey + place) is > 0 and var season ? season : Math.Max(1, Current - 1 - place);

    /// <summary>In which it was flown. Empty until the server has told when the present one ends.</summary>
    public static string MonthOf(int season)
    {
        DateTime begin = End.AddMonths(season - Current - 1);
        return End == DateTime.UnixEpoch ? "" : $"{begin.Month}/{begin.Year}";
    }

    /// <summary>By the points at the end of a season.</summary>
    public static string TitleOf(int points) => TitleOfRank(Math.Max(0, MatchLevels.Of(points) - 9));

    public static string TitleOfRank(int title) => Say("season_title_" + Math.Clamp(title, 0, 6));
}
