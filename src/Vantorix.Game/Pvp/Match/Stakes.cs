using System.Collections;
using System.Text.Json;

namespace Vantorix.Game;

/// <summary>What a match has taken from the player, and what a win pays.</summary>
/// <param name="server">Address of the server that ran the match. Only this server knows the result.</param>
/// <param name="worth">Points, and everything else that changes with the result.</param>
/// <param name="race">Set for survival races, which grant their own rewards.</param>
/// <param name="pilots">Pilots on board. Each of them has paid as much energy as the player.</param>
public sealed record Stake(
    string match,
    string server,
    DateTime since,
    int energy,
    TypeRewardAll currency = TypeRewardAll.NONE,
    int bet = 0,
    int prize = 0,
    MatchWorth? worth = null,
    SurvivalResult.Race? race = null,
    int[]? pilots = null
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

    static RoomLink? pendingLink;

    /// <summary>The match that the player has left on purpose, and whose result therefore need not be shown.</summary>
    static string abandonedMatch = "";

    static Stakes() =>
        World.OnReset(static () =>
        {
            pendingLink?.Dispose();
            abandonedMatch = "";
        });

    static Stake[] OpenStakes
    {
        get => MGEncryptedData.GetString(Key) is { Length: > 0 } text ? JsonSerializer.Deserialize<Stake[]>(text)! : [];
        set
        {
            MGEncryptedData.SetString(Key, value.Length == 0 ? "" : JsonSerializer.Serialize(value));
            MGEncryptedData.Save(false);
        }
    }

    /// <summary>Whether no match is open.</summary>
    public static bool AllSettled => OpenStakes.Length == 0;

    /// <summary>Whether a match of this kind is still undecided.</summary>
    public static bool IsOpen(PVPType kind) => Array.Exists(OpenStakes, stake => stake.worth?.Kind == kind);

    /// <summary>
    /// Takes the stake and records the match. Returns false, and takes nothing, if the player cannot pay. A second call
    /// for the same match changes nothing.
    /// </summary>
    public static bool TryTake(Stake stake)
    {
        if (Array.Exists(OpenStakes, open => open.match == stake.match))
            return true;
        if (!ItemManager.TryStakeEnergy(stake.energy, hasPilots: stake.race == null))
            return false;
        stake = stake with { pilots = ItemManager.PilotsAboard };
        if (stake.bet > 0 && !Rewards.TryPay(stake.currency, stake.bet, TransactionSource.PvPBet, stake.match))
        {
            RefundEnergy(stake);
            return false;
        }
        if (stake.worth?.Kind == PVPType.PVPArena)
            ArenaRun.TakeHeart();
        OpenStakes = [.. OpenStakes, stake];
        BattleEvents.ReportMatchStart(stake);
        return true;
    }

    static void RefundEnergy(Stake stake)
    {
        Rewards.Grant(TypeRewardAll.ENERGY, stake.energy, TransactionSource.PvP, stake.match);
        foreach (int pilot in stake.pilots ?? [])
            PilotManager.RefundEnergy(pilot, stake.energy);
    }

    /// <summary>
    /// Stores what the match is worth once it has started, because only then the opponents are certain.
    /// </summary>
    public static void StoreWorth(string match, MatchWorth worth) =>
        OpenStakes = [.. OpenStakes.Select(stake => stake.match == match ? stake with { worth = worth } : stake)];

    /// <summary>
    /// Raises the worth of a win with a weak partner. Nothing else that has changed since the start counts, such as a
    /// boost that has expired.
    /// </summary>
    /// <param name="ownWaves">Waves that the player reached.</param>
    public static void RaiseWorth(string match, int ownWaves, int mateWaves, IEnumerable<int> allWaves) =>
        OpenStakes = [
            .. OpenStakes.Select(stake =>
                stake.match == match
                    ? stake with
                    {
                        worth = stake.worth?.WithCarryBonus(ownWaves, mateWaves, allWaves),
                    }
                    : stake
            ),
        ];

    /// <summary>
    /// Settles the match and removes its entry. Returns what the match has changed; null if it was called off, was a
    /// race, or is already settled.
    /// </summary>
    /// <param name="waves">Waves that the player reached, if this client still knows the number.</param>
    public static MatchGain? Settle(string match, MatchOutcome outcome, int waves = 0)
    {
        if (Array.Find(OpenStakes, open => open.match == match) is not { } stake)
            return null;
        bool isCalledOff = outcome == MatchOutcome.CalledOff;
        if (isCalledOff)
        {
            RefundEnergy(stake);
            SurvivalJoinCost.RefundRace(match);
        }
        else
        {
            ItemManager.CountSpentEnergy(stake.energy);
        }
        if (stake.worth?.Kind == PVPType.PVPArena)
            ArenaRun.ApplyResult(outcome);
        int change = PayOut(stake, outcome);
        MatchGain? gain = null;
        if (!isCalledOff && stake.race == null)
        {
            gain = MatchGain.Apply(stake.worth ?? MatchWorth.Nothing, outcome == MatchOutcome.Won, waves, match);
            gain = gain with { Stake = change };
        }
        OpenStakes = [.. OpenStakes.Where(open => open.match != match)];
        return gain;
    }

    /// <summary>Pays the prize of a win, or refunds the bet. Returns the player's net gain or loss.</summary>
    static int PayOut(Stake stake, MatchOutcome outcome)
    {
        bool isCalledOff = outcome == MatchOutcome.CalledOff;
        int payout = outcome switch
        {
            MatchOutcome.CalledOff => stake.bet,
            MatchOutcome.Won => stake.prize,
            _ => 0,
        };
        int change = payout - stake.bet;
        if (isCalledOff && stake.currency == TypeRewardAll.GOLD)
            Wallet.RefundGold(payout);
        else if (isCalledOff && stake.currency == TypeRewardAll.CRYSTAL)
            Wallet.RefundCrystals(payout, stake.match, TransactionSource.PvPBet);
        else
            Rewards.Grant(stake.currency, payout, TransactionSource.PvPBet, stake.match);
        if (outcome == MatchOutcome.Won && stake.currency == TypeRewardAll.GOLD)
            DailyTaskManager.UpdateData(0, 0, 0, change);
        if (!isCalledOff && stake.bet > 0)
            BetWinnings.AddResult(change, stake.currency == TypeRewardAll.CRYSTAL ? BetType.Crystal : BetType.Gold);
        return change;
    }

    /// <summary>Called when the player leaves a match without waiting for its result.</summary>
    public static void AbandonMatch(string match)
    {
        abandonedMatch = match;
        RequestOpenResults();
    }

    /// <summary>Requests the results of all recorded matches that are not running on this client.</summary>
    public static void RequestOpenResults()
    {
        pendingLink?.Dispose();
        pendingLink = null;
        CancelExpired(static stake => stake.server != ServerLink.Address);
        if (Array.Find(InterruptedStakes, static stake => stake.server == ServerLink.Address) is not { } next)
            return;
        RoomLink link = pendingLink = new();
        link.Settled.Add(result =>
        {
            SettleMissed(result.Match, result.Outcome);
            RequestOpenResults();
        });
        link.ConnectionLost.Add(() =>
        {
            CancelExpired(static stake => stake.server == ServerLink.Address);
            MGRoutineHost.StartCor(RetryRequest(link));
        });
        link.RequestResult(next.match);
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
    static Stake[] InterruptedStakes =>
        Array.FindAll(
            OpenStakes,
            static stake =>
                stake.match != MatchFlow.Current?.State.id && stake.match != SurvivalManager.Current?.Room.roomId
        );

    static void SettleMissed(string match, MatchOutcome outcome)
    {
        if (Array.Find(OpenStakes, open => open.match == match) is not { } stake)
            return;
        if (outcome != MatchOutcome.CalledOff && stake.race is { } race)
            SurvivalResult.PayOutMissedRace(race, outcome == MatchOutcome.Won, match);
        MatchGain? gain = Settle(match, outcome);
        if (match != abandonedMatch)
            MissedMatchResults.QueueResult(stake, outcome, gain);
    }

    /// <summary>Calls off old matches whose server does not respond.</summary>
    static void CancelExpired(Predicate<Stake> isServerSilent)
    {
        DateTime now = TrustedTime.Instance.UtcNow;
        foreach (Stake stake in InterruptedStakes)
        {
            bool isExpired = (now - stake.since).Duration() > ResponseTimeout;
            if (isExpired && isServerSilent(stake))
                SettleMissed(stake.match, MatchOutcome.CalledOff);
        }
    }
}
