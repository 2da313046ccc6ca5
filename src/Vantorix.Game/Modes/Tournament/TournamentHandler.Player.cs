using Kind = Vantorix.Protocol.RewardType;

namespace Vantorix.Game;

// The player's part in a tournament: fee, result and prize.
public sealed partial class TournamentHandler
{
    static readonly TimeSpan JoinDeadline = TimeSpan.FromMinutes(2);

    /// <summary>Place from 1; 0 if the player has none.</summary>
    public int MyTopPosition => IsOwnLeague && mTourDetail != null ? PlaceIn(mTourDetail) : 0;

    internal static int PlaceIn(TournamentDetail detail) =>
        (detail.records?.FindIndex(static row => row.id == CurrentPlayer.Id) ?? -1) + 1;

    public Price Fee
    {
        get
        {
            if (mTourConfig == null)
                return default;
            return mTourConfig.bonusType == "Gold" ? new Price(mTourConfig.req) : new Price(Crystals: mTourConfig.req);
        }
    }

    /// <summary>Returns the prizes of a place, without the points for the all-time ranking.</summary>
    public IEnumerable<Prize> PrizesOf(int place) => PrizesOf(place, rankRewards);

    static IEnumerable<Prize> PrizesOf(int place, IReadOnlyList<TournamentReward> table) =>
        (table.ElementAtOrDefault(place - 1)?.rewards ?? [])
            .Select(static reward => new Prize(
                reward.rewardType switch
                {
                    Kind.NORMAL_CHEST => TypeRewardAll.NORMAL_CHEST,
                    Kind.EPIC_CHEST => TypeRewardAll.EPIC_CHEST,
                    Kind.MYTHICAL_EPIC => TypeRewardAll.MYTHICAL_CHEST,
                    Kind.CRYSTAL => TypeRewardAll.CRYSTAL,
                    _ => TypeRewardAll.NONE,
                },
                (int)reward.amount
            ))
            .Where(static prize => prize.Id != TypeRewardAll.NONE);

    public int PointsOf(int place) => PointsOf(place, rankRewards);

    static int PointsOf(int place, IReadOnlyList<TournamentReward> table) =>
        (int)(
            table
                .ElementAtOrDefault(place - 1)
                ?.rewards.Where(static reward => reward.rewardType is Kind.SCORE or Kind.GOLD or Kind.PERCENT_GOLD)
                .Sum(static reward => reward.amount)
            ?? 0
        );

    /// <summary>Whether enough time is left for a battle that is worth its fee.</summary>
    public bool IsOpen => State == EventState.OnGoing && Left > JoinDeadline;

    /// <summary>
    /// Joins on the server before the fee is paid, so that nobody pays for a tournament that has just ended.
    /// </summary>
    public void JoinTournament(Action<bool> done)
    {
        if (mTourTimeInfo == null || !IsOpen)
        {
            done(false);
            return;
        }
        // Join the league on screen, whose fee the player has seen, even if the player has become stronger since.
        int league = ViewedLeague;
        TournamentTimeInfo slot = mTourTimeInfo;
        GameRequests.PlayTournament.Play(
            slot,
            league,
            mTourConfig!.req,
            hasJoined =>
            {
                if (hasJoined)
                {
                    MGEncryptedData.SetInt(JoinedLeagueKey, league);
                    UnpaidTournaments.Add(slot, league);
                }
                done(hasJoined);
            }
        );
        AnalyticsManager.Instance.LeagueTournament(league);
    }

    /// <summary>Stores the result before it is sent, so that a network failure cannot lose it.</summary>
    public void SendUserMatchInfo(int wave, string time)
    {
        if (mTourTimeInfo == null)
            return;
        MGEncryptedData.SetInt(BestWaveKey, Math.Max(HighWave, wave));
        MGEncryptedData.SetInt(BestOfAllKey, Math.Max(HighestWave, wave));
        string[] id = MGEncryptedData.GetString(CurrentIdKey).Split(' ');
        if (id.Length == 2)
            TournamentReport.Store(new(id[0], id[1], MyLeague, wave, time));
        MGEncryptedData.Save(false);
        TournamentReport.Send(UpdateOnlyTournamentDetail);
    }

    public bool IsShowClaimButton =>
        State == EventState.OnRewarding
        && IsOwnLeague
        && MyTopPosition > 0
        && MGEncryptedData.GetInt(Claimed + MyLeague) == 0
        && (PointsOf(MyTopPosition) > 0 || PrizesOf(MyTopPosition).Any());

    /// <summary>Returns null if there is nothing to claim.</summary>
    public RewardList? Claim()
    {
        if (!IsShowClaimButton)
            return null;
        MGEncryptedData.SetInt(Claimed + MyLeague, 1);
        UnpaidTournaments.Remove(mTourTimeInfo!);
        RewardList rewards = Pay(mTourTimeInfo!, MyLeague, MyTopPosition, rankRewards);
        MGEncryptedData.Save(false);
        return rewards;
    }

    internal static RewardList Pay(
        TournamentTimeInfo slot,
        int league,
        int place,
        IReadOnlyList<TournamentReward> table
    )
    {
        RewardList rewards = new();
        int points = PointsOf(place, table);
        foreach (Prize prize in PrizesOf(place, table))
            rewards.Grant(prize.Id, prize.Amount, TransactionSource.Tournament);
        if (points > 0)
        {
            MGEncryptedData.SetInt(AllPointsKey, Points + points);
            TournamentPoints.Add(slot, league, points);
        }
        if (UpdateProfileBehaviour.ENABLED)
            UpdateProfileBehaviour.instance.OnClaimRewardTournament(place, rewards.BindingToken);
        AnalyticsManager.Instance.TournamentClaim(place);
        return rewards;
    }
}
