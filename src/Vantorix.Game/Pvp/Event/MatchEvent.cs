using System.Collections;

namespace Vantorix.Game;

/// <summary>A kind of match in the match event, with its own quests.</summary>
/// <param name="BeatenOpponents">Returns how many opponents the player has beaten in this event.</param>
/// <param name="QuestTargets">For each quest, the number of opponents to beat.</param>
sealed record MatchEventMode(
    string NameKey,
    Func<int> BeatenOpponents,
    Action<int> AddBeatenOpponents,
    int[] QuestTargets
);

/// <summary>
/// The match event: beaten opponents complete quests, quests pay coins, and coins buy items. Parameters called mode,
/// quest and offer are indices, from 0. All counters are stored under the event's name, so the next event starts from
/// zero.
/// </summary>
static class MatchEvent
{
    const int FreeRewardCoins = 20;
    const int FreeRewardEnergy = 10;
    const int FreeRewardsPerDay = 5;
    const int SecondsBetweenFreeRewards = 300;

    static readonly int[] EasyTargets = [5, 10, 15, 20, 25, 30];
    static readonly int[] CoinsByQuest = [50, 100, 150, 200, 250, 300];

    static readonly MatchEventMode Duel = new(
        "txt_online_pvp1vs1",
        MatchRecords.GetOpponentsBeatenIn1vs1,
        MatchRecords.AddOpponentsBeatenIn1vs1,
        [5, 10, 15, 20, 30, 40]
    );

    static readonly MatchEventMode Teams = new(
        "match_teams",
        MatchRecords.GetOpponentsBeatenIn2vs2,
        MatchRecords.AddOpponentsBeatenIn2vs2,
        EasyTargets
    );

    static readonly MatchEventMode FourPlayers = new(
        "txt_online_pvp1vs3",
        MatchRecords.GetOpponentsBeatenIn1vs3,
        MatchRecords.AddOpponentsBeatenIn1vs3,
        EasyTargets
    );

    static readonly MatchEventMode Survival = new(
        "survival_title",
        MatchRecords.GetOpponentsBeatenInSurvival,
        MatchRecords.AddOpponentsBeatenInSurvival,
        [50, 100, 150, 200, 300, 400]
    );

    /// <summary>All modes. The order must not change, because claimed quests are stored with the index.</summary>
    public static readonly MatchEventMode[] Modes = [Duel, Teams, FourPlayers, Survival];

    /// <summary>Something that the player can buy with event coins.</summary>
    /// <param name="Limit">How often it can be bought.</param>
    /// <param name="GetPrize">A function, because each event draws its own pilot.</param>
    public sealed record Offer(int Cost, int Limit, Func<Prize> GetPrize);

    static Offer CreateOffer(int cost, int limit, RewardType item) => new(cost, limit, () => new(item, 1));

    public static readonly Offer[] Offers =
    [
        CreateOffer(cost: 20, limit: 20, RewardType.PilotRecharge),
        CreateOffer(cost: 40, limit: 20, RewardType.DroneTicket),
        CreateOffer(cost: 70, limit: 10, RewardType.RandomEvolveStone),
        CreateOffer(cost: 150, limit: 10, RewardType.GoldenKeyPiece),
        CreateOffer(cost: 200, limit: 10, RewardType.ShipPiece),
        CreateOffer(cost: 1500, limit: 2, RewardType.GoldenChest),
        new(Cost: 2000, Limit: 1, static () => EventPilots.GetPrize(EventRuns.GetMiniEventName(MiniEvent.Matches), 1)),
        CreateOffer(cost: 5000, limit: 1, RewardType.Drone4Skin3),
        CreateOffer(cost: 6000, limit: 1, RewardType.Drone8Skin4),
    ];

    /// <summary>Packs of event coins in the store.</summary>
    public static readonly string[] PackSkus = ["pvpevent199", "pvpevent499", "pvpevent999", "pvpevent1999"];

    static DateTime Now => TrustedTime.Instance.Now;

    public static bool IsRunning => MiniEvents.IsRunning(MiniEvent.Matches);

    public static int Coins => MatchRecords.GetEventCoins();

    /// <summary>Counts the beaten opponents after a win.</summary>
    public static void CountWin(MatchFormat format, int opponents)
    {
        if (!IsRunning)
            return;
        MatchEventMode mode = format switch
        {
            { PlayersPerTeam: > 1 } => Teams,
            { PlayerCount: > 2 } => FourPlayers,
            _ => Duel,
        };
        mode.AddBeatenOpponents(opponents);
    }

    public static int GetQuestCoins(int quest) => CoinsByQuest[quest];

    public static bool IsClaimed(int mode, int quest) => MatchRecords.IsEventRewardClaimed(mode, quest);

    public static bool CanClaim(int mode, int quest) =>
        Modes[mode].BeatenOpponents() >= Modes[mode].QuestTargets[quest] && !IsClaimed(mode, quest);

    /// <summary>Returns whether any quest of this kind of match can be claimed.</summary>
    public static bool CanClaimInMode(int mode) =>
        Enumerable.Range(0, CoinsByQuest.Length).Any(quest => CanClaim(mode, quest));

    public static bool CanClaimAny => Enumerable.Range(0, Modes.Length).Any(CanClaimInMode);

    /// <summary>
    /// Whether a red dot reminds the player to spend coins. Only on the last day, because the coins expire with the
    /// event, and until then the player may be saving them.
    /// </summary>
    public static bool HasCoinsToSpend
    {
        get
        {
            TimeSpan left = MiniEvents.GetTimeLeft(MiniEvent.Matches);
            bool isLastDay = left > TimeSpan.Zero && left < TimeSpan.FromDays(1);
            return isLastDay && Enumerable.Range(0, Offers.Length).Any(CanBuy);
        }
    }

    public static bool HasNews => CanClaimAny || HasCoinsToSpend;

    /// <summary>Pays the coins of a quest. Returns null if it cannot be claimed.</summary>
    public static RewardList? Claim(int mode, int quest)
    {
        if (!CanClaim(mode, quest))
            return null;
        MatchRecords.SetEventRewardClaimed(mode, quest, true);
        return new RewardList().Grant(RewardType.MatchCoin, CoinsByQuest[quest], TransactionSource.MiniEventPvP);
    }

    /// <summary>Returns how often the player has bought an offer. The stored counters are numbered from 1.</summary>
    public static int GetPurchaseCount(int offer) => MatchRecords.GetEventPurchases(offer + 1);

    /// <summary>Whether the player already owns an item that can be owned only once.</summary>
    public static bool IsOwned(int offer) =>
        Offers[offer].Limit == 1 && Rewards.GetOwnedAmount(Offers[offer].GetPrize().Id) > 0;

    static bool CanBuy(int offer) =>
        Coins >= Offers[offer].Cost && GetPurchaseCount(offer) < Offers[offer].Limit && !IsOwned(offer);

    /// <summary>Pays for an offer and grants it. Returns null if the player cannot buy it.</summary>
    public static RewardList? Buy(int offer)
    {
        if (!CanBuy(offer))
            return null;
        MatchRecords.AddEventCoins(-Offers[offer].Cost);
        MatchRecords.CountEventPurchase(offer + 1);
        Prize prize = Offers[offer].GetPrize();
        RewardType id = prize.Id == RewardType.RandomEvolveStone ? StoneLottery.PickRandom() : prize.Id;
        RewardList rewards = new RewardList().Grant(id, 1, TransactionSource.MiniEventPvP);
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogMatchEventExchange(offer + 1, rewards.BindingToken);
        return rewards;
    }

    public static int FreeRewardsLeft => Math.Max(0, FreeRewardsPerDay - MatchRecords.GetEventFreeRewards());

    /// <summary>
    /// Time until the next free reward. If the clock was set back, the stored time would be too far away, so it is
    /// ignored.
    /// </summary>
    public static TimeSpan TimeToNextFreeReward
    {
        get
        {
            TimeSpan left = PlayerValues.ReadTimestamp(SaveKeys.MatchEventGiftCooldownEnd, Now) - Now;
            bool isValid = left > TimeSpan.Zero && left.TotalSeconds <= SecondsBetweenFreeRewards;
            return isValid ? left : TimeSpan.Zero;
        }
    }

    public static bool CanTakeFreeReward => FreeRewardsLeft > 0 && TimeToNextFreeReward == TimeSpan.Zero;

    public static readonly Prize[] FreeRewardPrizes =
    [
        new(RewardType.MatchCoin, FreeRewardCoins),
        new(RewardType.Energy, FreeRewardEnergy),
    ];

    /// <summary>The routine of the free reward. It grants nothing if the next one is not ready yet.</summary>
    public static IEnumerator PayFreeReward(Action<RewardList> done)
    {
        // Free rewards are granted in the frame after the click.
        yield return null;
        if (!CanTakeFreeReward)
            yield break;
        PlayerValues.WriteTimestamp(SaveKeys.MatchEventGiftCooldownEnd, Now.AddSeconds(SecondsBetweenFreeRewards));
        MatchRecords.AddEventFreeRewards(1);
        RewardList rewards = new();
        foreach (Prize prize in FreeRewardPrizes)
            rewards.Grant(prize.Id, prize.Amount, TransactionSource.MiniEventPvP);
        done(rewards);
    }
}
