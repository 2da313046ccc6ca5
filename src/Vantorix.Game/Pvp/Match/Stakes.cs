using System.Collections;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Vantorix.Game;

/// <summary>What a match has taken from the player, and what a win pays.</summary>
/// <param name="TakenAt">When the energy and the bet were taken.</param>
/// <param name="Prize">What a win pays, including the refunded bet.</param>
/// <param name="ServerAddress">Address of the server that ran the match. Only this server knows the result.</param>
/// <param name="Worth">Points, and everything else that changes with the result.</param>
/// <param name="Race">Set for survival races, which grant their own rewards.</param>
/// <param name="Pilots">Pilots on board. Each of them has paid as much energy as the player.</param>
public sealed record Stake(
    [property: JsonPropertyName("match")] string MatchId,
    [property: JsonPropertyName("server")] string ServerAddress,
    [property: JsonPropertyName("since")] DateTime TakenAt,
    [property: JsonPropertyName("energy")] int Energy,
    [property: JsonPropertyName("currency")] RewardType Currency = RewardType.NONE,
    [property: JsonPropertyName("bet")] int Bet = 0,
    [property: JsonPropertyName("prize")] int Prize = 0,
    [property: JsonPropertyName("worth")] MatchWorth? Worth = null,
    [property: JsonPropertyName("race")] SurvivalResult.RaceTerms? Race = null,
    [property: JsonPropertyName("pilots")] int[]? Pilots = null
);

/// <summary>
/// Records open matches in the player's save. An entry is added in the same step in which the stake is taken, and
/// removed in the same step in which it is settled. Thus nobody pays or earns twice, even if the app crashes in
/// between.
/// </summary>
public static class Stakes
{
    const string Key = "openStakes";

    /// <summary>
    /// How long an entry waits for a server that does not respond. A server that responds is always believed, however
    /// much time has passed.
    /// </summary>
    static readonly TimeSpan ResponseTimeout = TimeSpan.FromDays(1);

    /// <summary>The connection that waits for the result of a missed match.</summary>
    static RoomLink? pendingLink;

    /// <summary>The match that the player has left on purpose, and whose result therefore need not be shown.</summary>
    static string abandonedMatchId = "";

    static Stakes() =>
        World.OnReset(static () =>
        {
            pendingLink?.Dispose();
            abandonedMatchId = "";
        });

    static Stake[] OpenStakes
    {
        get => SaveData.GetString(Key) is { Length: > 0 } text ? JsonSerializer.Deserialize<Stake[]>(text)! : [];
        set
        {
            SaveData.SetString(Key, value.Length == 0 ? "" : JsonSerializer.Serialize(value));
            SaveData.Save();
        }
    }

    static Stake? FindOpenStake(string matchId) => Array.Find(OpenStakes, stake => stake.MatchId == matchId);

    public static bool HasNoOpenMatch => OpenStakes.Length == 0;

    /// <summary>Whether a match of this kind is still undecided.</summary>
    public static bool HasOpenMatch(MatchKind kind) => Array.Exists(OpenStakes, stake => stake.Worth?.Kind == kind);

    /// <summary>
    /// Takes the stake and records the match. Returns false, and takes nothing, if the player cannot pay. A second call
    /// for the same match changes nothing.
    /// </summary>
    public static bool TryTake(Stake stake)
    {
        if (FindOpenStake(stake.MatchId) != null)
            return true;
        if (!PlayerEnergy.TryStake(stake.Energy, hasPilots: stake.Race == null))
            return false;
        stake = stake with { Pilots = PlayerEnergy.PilotsAboard };
        if (stake.Bet > 0 && !Rewards.TryPay(stake.Currency, stake.Bet, TransactionSource.PvPBet, stake.MatchId))
        {
            RefundEnergy(stake);
            return false;
        }
        if (stake.Worth?.Kind == MatchKind.PVPArena)
            ArenaRun.TakeHeart();
        OpenStakes = [.. OpenStakes, stake];
        BattleReports.ReportMatchStart(stake);
        return true;
    }

    static void RefundEnergy(Stake stake)
    {
        Rewards.Grant(RewardType.ENERGY, stake.Energy, TransactionSource.PvP, stake.MatchId);
        foreach (int pilot in stake.Pilots ?? [])
            PilotManager.RefundEnergy(pilot, stake.Energy);
    }

    /// <summary>
    /// Stores what the match is worth. Called when it has started, because only then is it certain who the opponents
    /// are.
    /// </summary>
    public static void StoreWorth(string matchId, MatchWorth worth) =>
        OpenStakes = [.. OpenStakes.Select(stake => stake.MatchId == matchId ? stake with { Worth = worth } : stake)];

    /// <summary>
    /// Raises the worth of a win with a weak teammate. Nothing else is calculated again, so a boost that has expired
    /// since the start still counts.
    /// </summary>
    /// <param name="ownWaves">Waves that the player reached.</param>
    public static void RaiseWorth(string matchId, int ownWaves, int teammateWaves, IEnumerable<int> allWaves)
    {
        if (FindOpenStake(matchId)?.Worth is { } worth)
            StoreWorth(matchId, worth.WithCarryBonus(ownWaves, teammateWaves, allWaves));
    }

    /// <summary>
    /// Settles the match and removes its entry. Returns what the match has changed; null if it was called off, was a
    /// race, or is already settled.
    /// </summary>
    /// <param name="waves">Waves that the player reached, if this client still knows the number.</param>
    public static MatchGain? Settle(string matchId, MatchOutcome outcome, int waves = 0)
    {
        if (FindOpenStake(matchId) is not { } stake)
            return null;
        bool isCalledOff = outcome == MatchOutcome.CalledOff;
        if (isCalledOff)
        {
            RefundEnergy(stake);
            SurvivalPricing.UncountRace(matchId);
        }
        else
        {
            PlayerEnergy.CountAsSpent(stake.Energy);
        }
        if (stake.Worth?.Kind == MatchKind.PVPArena)
            ArenaRun.ApplyResult(outcome);
        int stakeChange = PayOut(stake, outcome);
        MatchGain? gain = null;
        if (!isCalledOff && stake.Race == null)
        {
            gain = MatchGain.Apply(stake.Worth ?? MatchWorth.Nothing, outcome == MatchOutcome.Won, waves, matchId);
            gain = gain with { StakeChange = stakeChange };
        }
        OpenStakes = [.. OpenStakes.Where(open => open.MatchId != matchId)];
        return gain;
    }

    /// <summary>Pays the prize of a win, or refunds the bet. Returns the player's net gain or loss.</summary>
    static int PayOut(Stake stake, MatchOutcome outcome)
    {
        bool isCalledOff = outcome == MatchOutcome.CalledOff;
        int payout = outcome switch
        {
            MatchOutcome.CalledOff => stake.Bet,
            MatchOutcome.Won => stake.Prize,
            _ => 0,
        };
        int change = payout - stake.Bet;
        // Quests do not count a refund as earned.
        if (isCalledOff && stake.Currency == RewardType.GOLD)
            Wallet.RefundGold(payout);
        else if (isCalledOff && stake.Currency == RewardType.CRYSTAL)
            Wallet.RefundCrystals(payout, stake.MatchId, TransactionSource.PvPBet);
        else
            Rewards.Grant(stake.Currency, payout, TransactionSource.PvPBet, stake.MatchId);
        if (outcome == MatchOutcome.Won && stake.Currency == RewardType.GOLD)
            DailyGoldTasks.AddBattleGold(GoldTask.Matches, change);
        if (!isCalledOff && stake.Bet > 0)
            BetWinnings.AddResult(
                change,
                stake.Currency == RewardType.CRYSTAL ? StakeCurrency.Crystal : StakeCurrency.Gold
            );
        return change;
    }

    /// <summary>
    /// Called when the player leaves a match without waiting for its result. The match is settled as soon as the server
    /// tells the result, but the player is not told any more.
    /// </summary>
    /// <param name="matchId">Empty if the player did not leave on purpose. The result is then shown later.</param>
    public static void AbandonMatch(string matchId)
    {
        abandonedMatchId = matchId;
        RequestOpenResults();
    }

    /// <summary>
    /// Requests the results of all recorded matches that are not running on this client, one after the other.
    /// </summary>
    public static void RequestOpenResults()
    {
        pendingLink?.Dispose();
        pendingLink = null;
        // Other servers cannot be asked, so their matches wait only for a limited time.
        CancelExpired(static stake => stake.ServerAddress != ServerLink.Address);
        Stake? next = Array.Find(StakesNotRunningHere, static stake => stake.ServerAddress == ServerLink.Address);
        if (next == null)
            return;
        RoomLink link = new();
        pendingLink = link;
        link.Settled.Add(result =>
        {
            SettleMissed(result.Match, result.Outcome);
            RequestOpenResults();
        });
        link.ConnectionLost.Add(() =>
        {
            CancelExpired(static stake => stake.ServerAddress == ServerLink.Address);
            RoutineHost.Run(RetryRequest(link));
        });
        link.RequestResult(next.MatchId);
    }

    /// <summary>
    /// Repeats the request after a lost connection. Nothing else would repeat it, because the connection for friends
    /// may have survived the interruption.
    /// </summary>
    static IEnumerator RetryRequest(RoomLink lostLink)
    {
        yield return Wait.RealSeconds(ServerLink.RetrySeconds);
        yield return Wait.Until(static () => ServerLink.IsUp);
        if (pendingLink == lostLink)
            RequestOpenResults();
    }

    /// <summary>Open matches that are not running on this client.</summary>
    static Stake[] StakesNotRunningHere =>
        Array.FindAll(
            OpenStakes,
            static stake =>
                stake.MatchId != MatchFlow.Current?.State.Id && stake.MatchId != SurvivalRace.Current?.State.Id
        );

    static void SettleMissed(string matchId, MatchOutcome outcome)
    {
        if (FindOpenStake(matchId) is not { } stake)
            return;
        if (outcome != MatchOutcome.CalledOff && stake.Race is { } race)
            SurvivalResult.PayOutMissedRace(race, outcome == MatchOutcome.Won, matchId);
        MatchGain? gain = Settle(matchId, outcome);
        if (matchId != abandonedMatchId)
            MissedMatchResults.QueueResult(stake, outcome, gain);
    }

    /// <summary>Calls off matches whose server has not responded for a day.</summary>
    /// <param name="isServerSilent">Whether the server of a match does not respond at the moment.</param>
    static void CancelExpired(Predicate<Stake> isServerSilent)
    {
        DateTime now = TrustedTime.Instance.UtcNow;
        foreach (Stake stake in StakesNotRunningHere)
        {
            bool isExpired = (now - stake.TakenAt).Duration() > ResponseTimeout;
            if (isExpired && isServerSilent(stake))
                SettleMissed(stake.MatchId, MatchOutcome.CalledOff);
        }
    }
}
