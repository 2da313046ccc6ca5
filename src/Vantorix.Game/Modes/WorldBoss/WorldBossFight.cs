namespace Vantorix.Game;

/// <summary>
/// A type of request about the world boss. Calls back with null if the server cannot be reached or refuses.
/// </summary>
sealed class WorldBossBehaviour<TReply> : RequestBehaviour<BaseRequest, TReply>
    where TReply : BaseResponse
{
    public void Send(BaseRequest request, Action<TReply?> done) =>
        SendRequest(request, reply => done(reply is { status: ReplyStatus.Ok } ? reply : null));
}

public partial class GameRequests
{
    internal static void SendWorldBossRequest<TReply>(BaseRequest request, Action<TReply?> done)
        where TReply : BaseResponse => Sender<WorldBossBehaviour<TReply>>().Send(request, done);
}

public partial class GAMESTATE
{
    /// <summary>State of the boss in the last response, and the player's total damage to it.</summary>
    public static WorldBossConfig? bossWorld;
    public static long bossWorldDamage;
}

/// <summary>A player's fight against the world boss.</summary>
static class WorldBossFight
{
    const int DamagePerClanPoint = 100;

    /// <summary>Numbers of the campaign bosses whose bodies it uses in turn.</summary>
    static readonly int[] Bosses = [16, 20, 13, 17];

    static readonly ReportQueue<DamageWorldBossRequest> reports = new(
        "WorldBossReport",
        static (report, done) => GameRequests.SendWorldBossRequest<BaseResponse>(report, reply => done(reply != null))
    );

    static int fight;

    static WorldBossFight() =>
        World.OnReset(static () =>
        {
            GAMESTATE.bossWorld = null;
            GAMESTATE.bossWorldDamage = 0;
        });

    public static int BossOf(WorldBossConfig boss) => Bosses[boss.bossType % Bosses.Length];

    public static SharedBoss CurrentBoss =>
        GAMESTATE.bossWorld is { } boss
            ? new(BossOf(boss), boss.startHp, boss.currHp, WorldBossConfig.Worth)
            : new(Bosses[0], 20_000_000, 20_000_000, WorldBossConfig.Worth);

    public static void Enter(JoinWorldBossResponse answer)
    {
        GAMESTATE.bossWorld = answer.boss;
        fight = answer.fight;
    }

    public static void Report(long damage)
    {
        AchievementManager.playWorldBoss++;
        AchievementManager.UpdateData();
        if (GAMESTATE.bossWorld is not { } boss)
            return;
        if (damage >= DamagePerClanPoint)
            GameRequests.Instance.ContributeClanPoint(
                ClanPointSupply.BossWorld,
                (int)Math.Min(int.MaxValue, damage / DamagePerClanPoint)
            );
        reports.Add(
            new()
            {
                bossId = boss.id,
                fight = fight,
                damage = damage,
            }
        );
    }

    public static void SendReports(Action done) => reports.SendAll(done);

    static readonly ResponseOrder order = new();

    /// <summary>
    /// Requests the state of the boss; null without a server. Outdated responses are ignored, because one about the
    /// previous boss would pay its prizes again.
    /// </summary>
    public static void Read(Action<ReadWorldBossConfigResponse?> done) =>
        SendReports(() =>
        {
            int request = order.StartRequest();
            GameRequests.SendWorldBossRequest<ReadWorldBossConfigResponse>(
                new ReadWorldBossConfigRequest(),
                answer =>
                {
                    if (answer == null || !order.TryAccept(request))
                    {
                        done(null);
                        return;
                    }
                    GAMESTATE.bossWorld = answer.boss;
                    GAMESTATE.bossWorldDamage = answer.totalDamage;
                    WorldBossPrizes.StartBoss(answer.boss.id, answer.lastBoss, answer.lastDamage);
                    done(answer);
                }
            );
        });
}

sealed class WorldBossMode() : SharedBossMode(GamePlayMode.BossWorld, "BossWorldPlay", "LoadingBossWorld")
{
    protected override SharedBoss Boss => WorldBossFight.CurrentBoss;

    protected override void Report(long damage) => WorldBossFight.Report(damage);

    public override string ExitScene => "BossWorldLoopy";
    public override (string, string)? Title => (Localize("world_boss"), Boss.Name);

    public override void Load(GameManager battle)
    {
        base.Load(battle);
        Templates.Create("Bosses/Common/Divers");
    }
}

/// <summary>Loadout for the world boss. It uses up an attempt only after the server has accepted the fight.</summary>
sealed class WorldBossBattle(WorldBossConfig boss) : SharedBossBattle(BattleMode.WorldBoss, WorldBossFight.BossOf(boss))
{
    public override string Description => Localize("world_boss_line");

    public override Prize? Fee => WorldBossTurns.Count == 0 ? new(TypeRewardAll.GOLD, WorldBossTurns.Price) : null;

    public override IEnumerable<PossibleReward> PossibleRewards =>
        WorldBossPrizes.Next is { } prize ? [new(prize.Prize)] : [];

    public override void Enter(Action go)
    {
        if (WorldBossTurns.Count == 0 && !Wallet.CheckGold(WorldBossTurns.Price))
        {
            UIDialogBuyItem.CallShowGoldEnough(WorldBossTurns.Price);
            return;
        }
        UIWaiting.Instance.Show();
        GameRequests.SendWorldBossRequest<JoinWorldBossResponse>(
            new JoinWorldBossRequest
            {
                name = SyncDataUtil.GetNameUser(Localize("title_player")),
                avaOff = Avatars.Own,
            },
            answer =>
            {
                if (answer == null)
                {
                    UIWaiting.Instance.Hide(Localize("world_boss_no_server"));
                    return;
                }
                WorldBossFight.Enter(answer);
                // The response may have corrected the clock, and with it the price.
                if (WorldBossTurns.UseTurn() is not { } paidSeconds)
                {
                    UIWaiting.Instance.Hide(static () => UIDialogBuyItem.CallShowGoldEnough(WorldBossTurns.Price));
                    return;
                }
                PaidEntry.AddPayment(PaidEntry.WorldBoss, paidSeconds);
                UIWaiting.Instance.Hide((Action?)null);
                go();
            }
        );
    }
}
