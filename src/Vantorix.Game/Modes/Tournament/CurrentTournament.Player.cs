using PrizeType = Vantorix.Protocol.TournamentPrizeType;

namespace Vantorix.Game;

// The player's part in a tournament: fee, result and prize.
public sealed partial class CurrentTournament
{
    static readonly TimeSpan MinTimeToJoin = TimeSpan.FromMinutes(2);

    /// <summary>Place from 1; 0 if the player has none.</summary>
    public int OwnPlace => IsOwnLeague && Ranking != null ? FindOwnPlace(Ranking) : 0;

    internal static int FindOwnPlace(TournamentStanding standing)
    {
        if (standing.Rows == null)
            return 0;
        return standing.Rows.FindIndex(static row => row.PlayerId == PlayerSession.PlayerId) + 1;
    }

    public Price Fee
    {
        get
        {
            if (TodaysRules == null)
                return default;
            return TodaysRules.Currency == "Gold"
                ? new Price(TodaysRules.EntryFee)
                : new Price(Crystals: TodaysRules.EntryFee);
        }
    }

    /// <summary>Returns the prizes of a place, without the points for the all-time ranking.</summary>
    public IEnumerable<Prize> GetPrizes(int place) => GetPrizes(place, prizesByPlace);

    static IEnumerable<Prize> GetPrizes(int place, IReadOnlyList<TournamentPlacePrizes> table)
    {
        if (table.ElementAtOrDefault(place - 1) is not { } row)
            return [];
        return row
            .Prizes.Select(static prize => new Prize(GetRewardType(prize.Type), (int)prize.Amount))
            .Where(static prize => prize.Id != RewardType.None);
    }

    /// <summary>Returns <see cref="RewardType.None"/> for points, because they are not items.</summary>
    static RewardType GetRewardType(PrizeType prize) =>
        prize switch
        {
            PrizeType.NormalChest => RewardType.NormalChest,
            PrizeType.EpicChest => RewardType.EpicChest,
            PrizeType.MythicalChest => RewardType.MythicalChest,
            PrizeType.Crystal => RewardType.Crystal,
            _ => RewardType.None,
        };

    /// <summary>
    /// Returns the points of a place for the all-time ranking. Prizes in gold would also count as points, but the
    /// server gives none.
    /// </summary>
    public int GetPoints(int place) => GetPoints(place, prizesByPlace);

    static int GetPoints(int place, IReadOnlyList<TournamentPlacePrizes> table)
    {
        if (table.ElementAtOrDefault(place - 1) is not { } row)
            return 0;
        return (int)
            row
                .Prizes.Where(static prize => prize.Type is PrizeType.Score or PrizeType.Gold or PrizeType.PercentGold)
                .Sum(static prize => prize.Amount);
    }

    /// <summary>Whether enough time is left for a battle that is worth its fee.</summary>
    public bool CanJoin => Phase == TournamentPhase.Running && TimeLeftInPhase > MinTimeToJoin;

    /// <summary>
    /// Joins on the server before the fee is paid, so that nobody pays for a tournament that has just ended.
    /// </summary>
    public void Join(Action<bool> done)
    {
        if (CurrentOrNext == null || !CanJoin)
        {
            done(false);
            return;
        }
        // Join the league on screen, whose fee the player has seen, even if the player has become stronger since.
        int league = ViewedLeague;
        ScheduledTournament tournament = CurrentOrNext;
        TournamentRequests.Join(
            tournament,
            league,
            TodaysRules!.EntryFee,
            hasJoined =>
            {
                if (hasJoined)
                {
                    SaveData.SetInt(JoinedLeagueKey, league);
                    UnpaidTournaments.Add(tournament, league);
                }
                done(hasJoined);
            }
        );
        AnalyticsManager.Instance.ReportTournamentLeague(league);
    }

    /// <summary>Stores the result before it is sent, so that a network failure cannot lose it.</summary>
    public void ReportResult(int wave, string durationText)
    {
        if (CurrentOrNext == null)
            return;
        SaveData.SetInt(BestWaveKey, Math.Max(BestWave, wave));
        SaveData.SetInt(BestWaveEverKey, Math.Max(BestWaveEver, wave));
        if (SaveData.GetString(CurrentIdKey).Split(' ') is [var date, var startTime])
            new TournamentReport(date, startTime, OwnLeague, wave, durationText).Store();
        SaveData.Save();
        TournamentReport.SendWaitingReport(RefreshRanking);
    }

    public bool CanClaim =>
        Phase == TournamentPhase.Claiming
        && IsOwnLeague
        && OwnPlace > 0
        && SaveData.GetInt(ClaimedKeyPrefix + OwnLeague) == 0
        && (GetPoints(OwnPlace) > 0 || GetPrizes(OwnPlace).Any());

    /// <summary>Returns null if there is nothing to claim.</summary>
    public RewardList? Claim()
    {
        if (!CanClaim)
            return null;
        SaveData.SetInt(ClaimedKeyPrefix + OwnLeague, 1);
        UnpaidTournaments.Remove(CurrentOrNext!);
        RewardList rewards = PayPrizes(CurrentOrNext!, OwnLeague, OwnPlace, prizesByPlace);
        SaveData.Save();
        return rewards;
    }

    internal static RewardList PayPrizes(
        ScheduledTournament tournament,
        int league,
        int place,
        IReadOnlyList<TournamentPlacePrizes> table
    )
    {
        RewardList rewards = new();
        int points = GetPoints(place, table);
        foreach (Prize prize in GetPrizes(place, table))
            rewards.Grant(prize.Id, prize.Amount, TransactionSource.Tournament);
        if (points > 0)
        {
            SaveData.SetInt(AllTimePointsKey, AllTimePoints + points);
            TournamentPoints.Add(tournament, league, points);
        }
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogTournamentReward(place, rewards.BindingToken);
        AnalyticsManager.Instance.ReportTournamentReward(place);
        return rewards;
    }
}
