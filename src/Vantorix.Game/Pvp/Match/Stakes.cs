using System.Collections;
using System.Text.Json;

namespace Vantorix.Game;

/// <summary>What a match has taken from the player, and what a win pays.</summary>
/// <param name="server">Only the one that refereed the match knows how it ended.</param>
/// <param name="worth">Points and whatever else a decided match changes.</param>
/// <param name="race">Of survival, which books its places itself.</param>
/// <param name="pilots">Who came along, and has paid as much energy as the player.</param>
public sealed record Stake(
    string match, string server, DateTime since, int energy, TypeRewardAll currency = TypeRewardAll.NONE, int bet = 0, int prize = 0, MatchWorth? worth = null, SurvivalResult.Race? race = null,
    int[]? pilots = null);

/// <summary>
/// The ledger of matches, in the player's own record. A line is written as the stake is taken and struck out by the server's word, each in
/// one go, so that nobody pays or earns twice, whatever dies in between.
/// </summary>
public static class Stakes
{
    const string Key = "openStakes";

    /// <summary>So long a line waits for a server that does not come back. One that answers is always believed: no clock decides a match.</summary>
    static readonly TimeSpan Patience = TimeSpan.FromDays(1);

    static RoomLink? asking;

    /// <summary>The match that the player has left himself: he knows how it has ended.</summary>
    static string givenUp = "";

    static Stakes() => World.OnReset(static () =>
    {
        asking?.Dispose();
        givenUp = "";
    });

    static Stake[] Open
    {
        get => MGEncryptedData.GetString(Key) is { Length: > 0 } text ? JsonSerializer.Deserialize<Stake[]>(text)! : [];
        set
        {
            MGEncryptedData.SetString(Key, value.Length == 0 ? "" : JsonSerializer.Serialize(value));
            MGEncryptedData.Save(false);
        }
    }

    /// <summary>No match is open any more.</summary>
    public static bool AllSettled => Open.Length == 0;

    /// <summary>A match of that kind is not decided yet.</summary>
    public static bool IsOpen(PVPType kind) => Array.Exists(Open, line => line.worth?.Kind == kind);

    /// <summary>False when the player cannot pay: then nothing was taken. The second time it changes nothing.</summary>
    public static bool Take(Stake stake)
    {
        if (Array.Exists(Open, line => line.match == stake.match))
            return true;
        if (!ItemManager.TryStakeEnergy(stake.energy, hasPilots: stake.race == null))
            return false;
        stake = stake with { pilots = ItemManager.PilotsAboard };
        if (stake.bet > 0 && !Rewards.TryPay(stake.currency, stake.bet, TransactionSource.PvPBet, stake.match))
        {
            GiveBackEnergy(stake);
            return false;
        }
        if (stake.worth?.Kind == PVPType.PVPArena)
            ArenaRun.Stake();
        Open = [.. Open, stake];
        BattleEvents.TakeStake(stake);
        return true;
    }

    static void GiveBackEnergy(Stake stake)
    {
        Rewards.Grant(TypeRewardAll.ENERGY, stake.energy, TransactionSource.PvP, stake.match);
        foreach (int pilot in stake.pilots ?? [])
            PilotManager.GiveBackEnergy(pilot, stake.energy);
    }

    /// <summary>All have taken off: now it is sure who flies against whom.</summary>
    public static void Agree(string match, MatchWorth worth) => Open = [.. Open.Select(line => line.match == match ? line with { worth = worth } : line)];

    /// <summary>A win with a weak mate is worth more than was agreed. Nothing else that has changed since then counts, such as a boost that ran out.</summary>
    public static void Carry(string match, int own, int mate, IEnumerable<int> all) =>
        Open = [.. Open.Select(line => line.match == match ? line with { worth = line.worth?.Carried(own, mate, all) } : line)];

    /// <summary>Only the first time. What it has brought is told; a match that was called off brings nothing.</summary>
    /// <param name="waves">How far the player came, if his game still knows.</param>
    public static MatchGain? Settle(string match, MatchOutcome outcome, int waves = 0)
    {
        if (Array.Find(Open, line => line.match == match) is not { } stake)
            return null;
        if (outcome == MatchOutcome.CalledOff)
        {
            GiveBackEnergy(stake);
            SurvivalJoinCost.GiveBack(match);
        }
        else
        {
            ItemManager.CountSpent(stake.energy);
        }
        if (stake.worth?.Kind == PVPType.PVPArena)
            ArenaRun.Settle(outcome);
        int back = outcome switch { MatchOutcome.CalledOff => stake.bet, MatchOutcome.Won => stake.prize, _ => 0 };
        if (outcome == MatchOutcome.CalledOff && stake.currency == TypeRewardAll.GOLD)
            Wallet.GiveBack(back);
        else if (outcome == MatchOutcome.CalledOff && stake.currency == TypeRewardAll.CRYSTAL)
            Wallet.GiveBackCrystals(back, match, TransactionSource.PvPBet);
        else
            Rewards.Grant(stake.currency, back, TransactionSource.PvPBet, match);
        if (outcome == MatchOutcome.Won && stake.currency == TypeRewardAll.GOLD)
            DailyTaskManager.UpdateData(0, 0, 0, back - stake.bet);
        if (outcome != MatchOutcome.CalledOff && stake.bet > 0)
            MatchPurse.Book(back - stake.bet, stake.currency == TypeRewardAll.CRYSTAL ? BetType.Crystal : BetType.Gold);
        MatchGain? gain = outcome == MatchOutcome.CalledOff || stake.race != null ? null : MatchGain.Book(stake.worth ?? MatchWorth.Nothing, outcome == MatchOutcome.Won, waves, match) with { Stake = back - stake.bet };
        Open = [.. Open.Where(line => line.match != match)];
        return gain;
    }

    /// <summary>Out of a match whose end one does not wait for.</summary>
    public static void GiveUp(string match)
    {
        givenUp = match;
        AskForOpenOnes();
    }

    /// <summary>Of all lines whose match this game does not fly any more.</summary>
    public static void AskForOpenOnes()
    {
        asking?.Dispose();
        asking = null;
        CallOffOldOnes(static stake => stake.server != ServerLink.Address);
        if (Array.Find(Unseen, static stake => stake.server == ServerLink.Address) is not { } next)
            return;
        RoomLink link = asking = new();
        link.Settled.Add(told =>
        {
            SettleUnheard(told.Match, told.Outcome);
            AskForOpenOnes();
        });
        link.Lost.Add(() =>
        {
            CallOffOldOnes(static stake => stake.server == ServerLink.Address);
            MGRoutineHost.StartCor(AskAgain(link));
        });
        link.Settle(next.match);
    }

    /// <summary>Nobody else may: the line to the friends can outlive a cut that this question has not.</summary>
    static IEnumerator AskAgain(RoomLink lost)
    {
        yield return Wait.RealSeconds(ServerLink.AskedAgainAfter);
        yield return Wait.Until(static () => ServerLink.IsUp);
        if (asking == lost)
            AskForOpenOnes();
    }

    static Stake[] Unseen => Array.FindAll(Open, static stake => stake.match != MatchFlow.Current?.State.id && stake.match != SurvivalManager.Current?.Room.roomId);

    static void SettleUnheard(string match, MatchOutcome outcome)
    {
        if (Array.Find(Open, line => line.match == match) is not { } stake)
            return;
        if (outcome != MatchOutcome.CalledOff && stake.race is { } race)
            SurvivalResult.BookUnheard(race, outcome == MatchOutcome.Won, match);
        MatchGain? gain = Settle(match, outcome);
        if (match != givenUp)
            UnheardEnds.Tell(stake, outcome, gain);
    }

    static void CallOffOldOnes(Predicate<Stake> isSilent)
    {
        DateTime now = TrustedTime.Instance.UtcNow;
        foreach (Stake stake in Unseen.Where(stake => isSilent(stake) && (now - stake.since).Duration() > Patience))
            SettleUnheard(stake.match, MatchOutcome.CalledOff);
    }
}
