using System.Collections;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Vantorix.Game;

/// <summary>
/// A match that is not settled yet: what it has taken from the player, and what a win pays. Survival races count, too.
/// </summary>
/// <param name="TakenAt">When the energy and the stake were taken.</param>
/// <param name="WinPayout">What a win pays, including the player's own stake.</param>
/// <param name="ServerAddress">Address of the server that ran the match. Only this server knows the result.</param>
/// <param name="PointsAtStake">The points to win or lose. The stake and the prize are not part of them.</param>
/// <param name="Race">Set for survival races, which grant their own rewards.</param>
/// <param name="Pilots">Pilots on board. Each of them has paid as much energy as the player.</param>
public sealed record OpenMatch(
    [property: JsonPropertyName("match")] string MatchId,
    [property: JsonPropertyName("server")] string ServerAddress,
    [property: JsonPropertyName("since")] DateTime TakenAt,
    [property: JsonPropertyName("energy")] int Energy,
    [property: JsonPropertyName("currency")] RewardType Currency = RewardType.None,
    [property: JsonPropertyName("bet")] int StakeAmount = 0,
    [property: JsonPropertyName("prize")] int WinPayout = 0,
    [property: JsonPropertyName("worth")] PointsAtStake? PointsAtStake = null,
    [property: JsonPropertyName("race")] SurvivalResult.RaceTerms? Race = null,
    [property: JsonPropertyName("pilots")] int[]? Pilots = null
);

/// <summary>
/// Records open matches in the player's save. An entry is added in the same step in which the stake is taken, and
/// removed in the same step in which it is settled. Thus nobody pays or earns twice, even if the game crashes in
/// between.
/// </summary>
public static class OpenMatches
{
    const string Key = "openStakes";

    /// <summary>
    /// How long an entry waits for a server that does not respond. A server that responds is always believed, however
    /// much time has passed.
    /// </summary>
    static readonly TimeSpan ResponseTimeout = TimeSpan.FromDays(1);

    /// <summary>The connection that waits for the result of a missed match.</summary>
    static RoomLink? pendingLink;

    /// <summary>
    /// Id of the match that the player has left on purpose, so its result is not shown. Empty if there is none.
    /// </summary>
    static string hiddenMatchId = "";

    static OpenMatches() =>
        World.OnReset(static () =>
        {
            pendingLink?.Dispose();
            hiddenMatchId = "";
        });

    static OpenMatch[] All
    {
        get => SaveData.GetString(Key) is { Length: > 0 } text ? JsonSerializer.Deserialize<OpenMatch[]>(text)! : [];
        set
        {
            SaveData.SetString(Key, value.Length == 0 ? "" : JsonSerializer.Serialize(value));
            SaveData.Save();
        }
    }

    static OpenMatch? Find(string matchId) => Array.Find(All, match => match.MatchId == matchId);

    public static bool HasNoOpenMatch => All.Length == 0;

    /// <summary>Whether a match of this kind is still undecided.</summary>
    public static bool HasOpenMatch(MatchKind kind) => Array.Exists(All, match => match.PointsAtStake?.Kind == kind);

    /// <summary>
    /// Takes the stake and records the match. Returns false, and takes nothing, if the player cannot pay. A second call
    /// for the same match changes nothing.
    /// </summary>
    public static bool TryPayAndAdd(OpenMatch match)
    {
        if (Find(match.MatchId) != null)
            return true;
        if (!PlayerEnergy.TryPayForMatch(match.Energy, arePilotsAllowed: match.Race == null))
            return false;
        match = match with { Pilots = PlayerEnergy.PilotsAboard };
        if (
            match.StakeAmount > 0
            && !Rewards.TryPay(match.Currency, match.StakeAmount, TransactionSource.PvPBet, match.MatchId)
        )
        {
            RefundEnergy(match);
            return false;
        }
        if (match.PointsAtStake?.Kind == MatchKind.Arena)
            ArenaRun.TakeHeart();
        All = [.. All, match];
        BattleReports.ReportMatchStart(match);
        return true;
    }

    static void RefundEnergy(OpenMatch match)
    {
        Rewards.Grant(RewardType.Energy, match.Energy, TransactionSource.PvP, match.MatchId);
        foreach (int pilot in match.Pilots ?? [])
            PilotManager.RefundEnergy(pilot, match.Energy);
    }

    /// <summary>
    /// Stores the points to win or lose. Called when the match has started, because only then is it certain who the
    /// opponents are.
    /// </summary>
    public static void StorePointsAtStake(string matchId, PointsAtStake points) =>
        All = [.. All.Select(match => match.MatchId == matchId ? match with { PointsAtStake = points } : match)];

    /// <summary>
    /// Raises the points for a win with a weak teammate. Nothing else is calculated again, so a boost that has expired
    /// since the start still counts.
    /// </summary>
    /// <param name="ownWaves">Waves that the player reached.</param>
    public static void RaisePointsForWin(string matchId, int ownWaves, int teammateWaves, IEnumerable<int> allWaves)
    {
        if (Find(matchId)?.PointsAtStake is { } points)
            StorePointsAtStake(matchId, points.WithWeakTeammateBonus(ownWaves, teammateWaves, allWaves));
    }

    /// <summary>
    /// Settles the match and removes its entry. Returns what the match has changed; null if it was called off, was a
    /// race, or is already settled.
    /// </summary>
    /// <param name="waves">Waves that the player reached, if this client still knows the number.</param>
    public static MatchGain? Settle(string matchId, MatchOutcome outcome, int waves = 0)
    {
        if (Find(matchId) is not { } match)
            return null;
        bool isCalledOff = outcome == MatchOutcome.CalledOff;
        if (isCalledOff)
        {
            RefundEnergy(match);
            SurvivalPricing.RefundRace(matchId);
        }
        else
            PlayerEnergy.CountAsSpent(match.Energy);
        if (match.PointsAtStake?.Kind == MatchKind.Arena)
            ArenaRun.ApplyResult(outcome);
        int stakeChange = SettleStake(match, outcome);
        MatchGain? gain = null;
        if (!isCalledOff && match.Race == null)
        {
            gain = MatchGain.Apply(
                match.PointsAtStake ?? PointsAtStake.Nothing,
                outcome == MatchOutcome.Won,
                waves,
                matchId
            );
            gain = gain with { StakeChange = stakeChange };
        }
        All = [.. All.Where(open => open.MatchId != matchId)];
        return gain;
    }

    /// <summary>
    /// Pays the prize of a win, or refunds the stake. Returns the player's net gain or loss: if both players have put
    /// in 100 gold, the winner gets 200, but has gained only 100.
    /// </summary>
    static int SettleStake(OpenMatch match, MatchOutcome outcome)
    {
        if (outcome == MatchOutcome.CalledOff)
        {
            RefundStake(match);
            return 0;
        }
        int payout = outcome == MatchOutcome.Won ? match.WinPayout : 0;
        int change = payout - match.StakeAmount;
        Rewards.Grant(match.Currency, payout, TransactionSource.PvPBet, match.MatchId);
        if (outcome == MatchOutcome.Won && match.Currency == RewardType.Gold)
            DailyGoldTasks.AddBattleGold(GoldTask.Matches, change);
        if (match.StakeAmount > 0)
            StakeWinnings.AddResult(
                change,
                match.Currency == RewardType.Crystal ? StakeCurrency.Crystal : StakeCurrency.Gold
            );
        return change;
    }

    /// <summary>Gives the stake back. Quests do not count refunded gold and crystals as earned.</summary>
    static void RefundStake(OpenMatch match)
    {
        if (match.Currency == RewardType.Gold)
            Wallet.RefundGold(match.StakeAmount);
        else if (match.Currency == RewardType.Crystal)
            Wallet.RefundCrystals(match.StakeAmount, match.MatchId, TransactionSource.PvPBet);
        else
            Rewards.Grant(match.Currency, match.StakeAmount, TransactionSource.PvPBet, match.MatchId);
    }

    /// <summary>
    /// Called when the player leaves a match without waiting for its result. The match is settled as soon as the server
    /// reports the result. If the player left on purpose, the result is not shown.
    /// </summary>
    /// <param name="isOnPurpose">False if the connection was lost, or the game was closed during the match.</param>
    public static void AbandonMatch(string matchId, bool isOnPurpose)
    {
        hiddenMatchId = isOnPurpose ? matchId : "";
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
        CallOffExpired(static match => match.ServerAddress != ServerLink.Address);
        OpenMatch? next = Array.Find(NotRunningHere, static match => match.ServerAddress == ServerLink.Address);
        if (next == null)
            return;
        RoomLink link = new();
        pendingLink = link;
        link.Settled.Add(result =>
        {
            SettleInAbsence(result.Match, result.Outcome);
            RequestOpenResults();
        });
        link.ConnectionLost.Add(() =>
        {
            CallOffExpired(static match => match.ServerAddress == ServerLink.Address);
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
    static OpenMatch[] NotRunningHere =>
        Array.FindAll(
            All,
            static match =>
                match.MatchId != MatchFlow.Current?.State.Id && match.MatchId != SurvivalRace.Current?.State.Id
        );

    /// <summary>Settles a match whose end the player has missed, and tells the player the result later.</summary>
    static void SettleInAbsence(string matchId, MatchOutcome outcome)
    {
        if (Find(matchId) is not { } match)
            return;
        if (outcome != MatchOutcome.CalledOff && match.Race is { } race)
            SurvivalResult.PayOutMissedRace(race, outcome == MatchOutcome.Won, matchId);
        MatchGain? gain = Settle(matchId, outcome);
        if (matchId != hiddenMatchId)
            MissedMatchResults.QueueResult(match, outcome, gain);
    }

    /// <summary>Calls off matches whose server has not responded for a day.</summary>
    /// <param name="isServerSilent">Whether the server of a match does not respond at the moment.</param>
    static void CallOffExpired(Predicate<OpenMatch> isServerSilent)
    {
        DateTime now = TrustedTime.Instance.UtcNow;
        foreach (OpenMatch match in NotRunningHere)
        {
            bool isExpired = (now - match.TakenAt).Duration() > ResponseTimeout;
            if (isExpired && isServerSilent(match))
                SettleInAbsence(match.MatchId, MatchOutcome.CalledOff);
        }
    }
}
