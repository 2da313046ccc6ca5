using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// A kind of match in the match event: the number of beaten opponents, and the targets of its quests.
/// </summary>
sealed record MatchEventMode(string Text, Func<int> Beaten, Action<int> Count, int[] Targets);

/// <summary>
/// The match event: beaten opponents complete quests, quests pay coins, and coins buy goods. All counters are stored
/// under the event's name, so the next event starts from zero.
/// </summary>
static class MatchEvent
{
    const int VideoCoins = 20;
    const int VideoEnergy = 10;
    const int VideosPerDay = 5;
    const int SecondsBetweenVideos = 300;

    static readonly int[] SmallTargets = [5, 10, 15, 20, 25, 30];
    static readonly int[] Rewards = [50, 100, 150, 200, 250, 300];

    public static readonly MatchEventMode[] Modes =
    [
        new(
            "txt_online_pvp1vs1",
            ItemManager.GetOPDefeatedPvP1vs1,
            ItemManager.AddOPDefeatedPvP1vs1,
            [5, 10, 15, 20, 30, 40]
        ),
        new("match_teams", ItemManager.GetOPDefeatedPvP2vs2, ItemManager.AddOPDefeatedPvP2vs2, SmallTargets),
        new("txt_online_pvp1vs3", ItemManager.GetOPDefeatedPvP1vs3, ItemManager.AddOPDefeatedPvP1vs3, SmallTargets),
        new(
            "survival_title",
            ItemManager.GetOPDefeatedSurvival,
            ItemManager.AddOPDefeatedSurvival,
            [50, 100, 150, 200, 300, 400]
        ),
    ];

    /// <param name="Good">A function, because each event draws its own pilot.</param>
    public sealed record Offer(int Cost, int Limit, Func<Prize> Good);

    static Offer CreateOffer(int cost, int limit, TypeRewardAll good) => new(cost, limit, () => new(good, 1));

    public static readonly Offer[] Offers =
    [
        CreateOffer(20, 20, TypeRewardAll.PILOT_ITEM_RECHARGE),
        CreateOffer(40, 20, TypeRewardAll.TICKET_MINISHIP),
        CreateOffer(70, 10, TypeRewardAll.RANDOM_EVOLVE_STONE),
        CreateOffer(150, 10, TypeRewardAll.HEXTECH_KEY_PIECE),
        CreateOffer(200, 10, TypeRewardAll.PIECE),
        CreateOffer(1500, 2, TypeRewardAll.HEXTECH_CHEST),
        new(2000, 1, static () => SalePilots.PrizeOf(GAMESTATE.NameOf(MiniEvent.PVP_CHAMPION), 1)),
        CreateOffer(5000, 1, TypeRewardAll.DRONE4_SKIN3),
        CreateOffer(6000, 1, TypeRewardAll.DRONE8_SKIN4),
    ];

    public static readonly string[] Packs = ["pvpevent199", "pvpevent499", "pvpevent999", "pvpevent1999"];

    static DateTime Now => TrustedTime.Instance.Now;

    public static bool IsRunning => ItemManager.CheckMiniEvent(MiniEvent.PVP_CHAMPION);

    public static int Coins => ItemManager.GetEventCoinPVP();

    /// <summary>Counts the beaten opponents after a win.</summary>
    public static void CountWin(MatchForm form, int opponents)
    {
        if (!IsRunning)
            return;
        // Indices in Modes.
        const int Duel = 0;
        const int Teams = 1;
        const int Four = 2;
        int mode = form switch
        {
            { Team: > 1 } => Teams,
            { Seats: > 2 } => Four,
            _ => Duel,
        };
        Modes[mode].Count(opponents);
    }

    public static int RewardOf(int quest) => Rewards[quest];

    public static bool IsClaimed(int mode, int quest) => ItemManager.GetMiniEventPvPClaim(mode, quest) == 1;

    public static bool CanClaim(int mode, int quest) =>
        Modes[mode].Beaten() >= Modes[mode].Targets[quest] && !IsClaimed(mode, quest);

    public static bool CanClaimInMode(int mode) =>
        Enumerable.Range(0, Rewards.Length).Any(quest => CanClaim(mode, quest));

    public static bool CanClaimAny => Enumerable.Range(0, Modes.Length).Any(CanClaimInMode);

    /// <summary>
    /// Whether a red dot reminds the player to spend coins. Only on the last day, because the coins expire with the
    /// event, and until then the player may be saving them.
    /// </summary>
    public static bool HasCoinsToSpend
    {
        get
        {
            TimeSpan left = MiniEvents.LeftOf(MiniEvent.PVP_CHAMPION);
            bool isLastDay = left > TimeSpan.Zero && left < TimeSpan.FromDays(1);
            return isLastDay && Enumerable.Range(0, Offers.Length).Any(CanBuy);
        }
    }

    public static bool HasNews => CanClaimAny || HasCoinsToSpend;

    public static RewardList? Claim(int mode, int quest)
    {
        if (!CanClaim(mode, quest))
            return null;
        ItemManager.SetMiniEventPvPClaim(mode, quest, 1);
        return new RewardList().Grant(TypeRewardAll.EVENT_COIN_PVP, Rewards[quest], TransactionSource.MiniEventPvP);
    }

    public static int BoughtCount(int offer) => ItemManager.GetLimitExchangeEventPVP(offer + 1);

    /// <summary>Whether the player already owns an item that can be owned only once.</summary>
    public static bool IsOwned(int offer) =>
        Offers[offer].Limit == 1 && Game.Rewards.Owned(Offers[offer].Good().Id) > 0;

    static bool CanBuy(int offer) =>
        Coins >= Offers[offer].Cost && BoughtCount(offer) < Offers[offer].Limit && !IsOwned(offer);

    public static RewardList? Buy(int offer)
    {
        if (!CanBuy(offer))
            return null;
        ItemManager.AddEventCoinPVP(-Offers[offer].Cost);
        ItemManager.AddLimitExchangeEventPVP(offer + 1);
        Prize good = Offers[offer].Good();
        TypeRewardAll id = good.Id == TypeRewardAll.RANDOM_EVOLVE_STONE ? ItemManager.GetTypeStoneRandom() : good.Id;
        RewardList rewards = new RewardList().Grant(id, 1, TransactionSource.MiniEventPvP);
        if (UpdateProfileBehaviour.ENABLED)
            UpdateProfileBehaviour.instance.OnExchangeEventPvp(offer + 1, rewards.BindingToken);
        return rewards;
    }

    public static int VideosLeft => Math.Max(0, VideosPerDay - ItemManager.GetVideoEventCoinPVP());

    /// <summary>
    /// Time until the next free reward. If the clock was set back, the stored time would be too far away, so it is
    /// ignored.
    /// </summary>
    public static TimeSpan VideoCooldown
    {
        get
        {
            TimeSpan left = ItemManager.ReadTimestamp(SaveKeys.VIDEO_EVENT_PVP_CD, Now) - Now;
            bool isValid = left > TimeSpan.Zero && left.TotalSeconds <= SecondsBetweenVideos;
            return isValid ? left : TimeSpan.Zero;
        }
    }

    public static bool CanWatchVideo => VideosLeft > 0 && VideoCooldown == TimeSpan.Zero;

    public static readonly Prize[] VideoPrizes =
    [
        new(TypeRewardAll.EVENT_COIN_PVP, VideoCoins),
        new(TypeRewardAll.ENERGY, VideoEnergy),
    ];

    /// <summary>Grants the free reward, unless there is none at the moment.</summary>
    public static IEnumerator PayVideoReward(Action<RewardList> done)
    {
        yield return null;
        if (!CanWatchVideo)
            yield break;
        ItemManager.WriteTimestamp(SaveKeys.VIDEO_EVENT_PVP_CD, Now.AddSeconds(SecondsBetweenVideos));
        ItemManager.AddVideoEventCoinPVP(1);
        RewardList rewards = new();
        foreach (Prize prize in VideoPrizes)
            rewards.Grant(prize.Id, prize.Amount, TransactionSource.MiniEventPvP);
        done(rewards);
    }
}
