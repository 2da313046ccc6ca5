namespace Vantorix.Game;

/// <summary>
/// What player and server tell each other about the world boss: its state, the start of a fight, and the damage.
/// </summary>
static class WorldBossFight
{
    const int DamagePerClanPoint = 100;

    /// <summary>Health of the boss in a fight without a server, as in tests.</summary>
    const long DefaultHealth = 20_000_000;

    /// <summary>
    /// The world bosses have no bodies of their own. They use those of these campaign bosses in turn.
    /// </summary>
    static readonly int[] CampaignBosses = [16, 20, 13, 17];

    static readonly ReportQueue<ReportWorldBossDamageRequest> Reports = new(
        "WorldBossReport",
        static (report, done) => SendRequest<BaseResponse>(report, reply => done(reply != null))
    );

    static readonly ResponseOrder responseOrder = new();

    /// <summary>The server's number of the current fight, which its damage report repeats.</summary>
    static int fightNumber;

    static WorldBossFight() =>
        World.OnReset(static () =>
        {
            SharedBossStatus.Boss = null;
            SharedBossStatus.OwnDamage = 0;
        });

    /// <summary>Returns the number of the campaign boss whose body a world boss uses.</summary>
    public static int GetCampaignBoss(WorldBoss boss) => CampaignBosses[boss.BossNumber % CampaignBosses.Length];

    public static SharedBoss CurrentBoss =>
        SharedBossStatus.Boss is { } boss
            ? new(GetCampaignBoss(boss), boss.StartHealth, boss.CurrentHealth, WorldBoss.PointsPerDamage)
            : new(CampaignBosses[0], DefaultHealth, DefaultHealth, WorldBoss.PointsPerDamage);

    /// <summary>Calls back with null if the server cannot be reached or refuses.</summary>
    public static void SendRequest<TReply>(BaseRequest request, Action<TReply?> done)
        where TReply : BaseResponse =>
        GameRequests.Send<TReply>(request, reply => done(reply is { Status: ReplyStatus.Ok } ? reply : null));

    public static void StoreFight(StartWorldBossFightResponse reply)
    {
        SharedBossStatus.Boss = reply.Boss;
        fightNumber = reply.FightNumber;
    }

    /// <summary>
    /// Ends a fight: counts it as an achievement, earns clan points for the damage, and reports it to the server.
    /// </summary>
    public static void ReportDamage(long damage)
    {
        AchievementManager.WorldBossBattles++;
        AchievementManager.Save();
        if (SharedBossStatus.Boss is not { } boss)
            return;
        if (damage >= DamagePerClanPoint)
            ClanPoints.Earn(ClanPointSource.BossWorld, (int)Math.Min(int.MaxValue, damage / DamagePerClanPoint));
        Reports.Add(
            new()
            {
                BossId = boss.Id,
                FightNumber = fightNumber,
                Damage = damage,
            }
        );
    }

    public static void SendReports(Action done) => Reports.SendAll(done);

    /// <summary>
    /// Requests the state of the boss, and prepares the prizes if it is a new one. Calls back with null if there is no
    /// response. Outdated responses are ignored, because one about the previous boss would pay its prizes again.
    /// </summary>
    public static void RequestState(Action<ReadWorldBossResponse?> done) =>
        SendReports(() =>
        {
            int request = responseOrder.StartRequest();
            SendRequest<ReadWorldBossResponse>(
                new ReadWorldBossRequest(),
                reply =>
                {
                    if (reply == null || !responseOrder.TryAccept(request))
                    {
                        done(null);
                        return;
                    }
                    SharedBossStatus.Boss = reply.Boss;
                    SharedBossStatus.OwnDamage = reply.OwnDamage;
                    WorldBossPrizes.PrepareForBoss(reply.Boss.Id, reply.LastBossId, reply.LastDamage);
                    done(reply);
                }
            );
        });
}

/// <summary>The battle against the world boss.</summary>
sealed class WorldBossMode() : SharedBossMode(BattleModeId.BossWorld, "BossWorldPlay", "LoadingBossWorld")
{
    protected override SharedBoss Boss => WorldBossFight.CurrentBoss;

    protected override void ReportDamage(long damage) => WorldBossFight.ReportDamage(damage);

    public override DropRules Drops { get; } =
        new()
        {
            BossPickups = BossPickups.ShipsAndPower,
            RematchShips = false,
            BossCoins = 0,
            QuestItems = false,
        };

    /// <summary>Fireballs do next to nothing, because many players fight the same boss.</summary>
    public override BossRules Bosses { get; } = new() { IsDamageScored = true, FireballPercent = 0.000001f };

    public override string ExitScene => "BossWorldLoopy";
    public override (string, string)? Title => (Localize("world_boss"), Boss.Name);

    public override void LoadLevel(BattleManager battle)
    {
        SaveData.SetInt(SaveKeys.HasPlayedWorldBoss, 1);
        base.LoadLevel(battle);
        battle.Boss.SharedBoss!.GameObject.Add<WorldBossClock>();
        Templates.Create("Bosses/Common/Divers");
    }
}

/// <summary>Loadout for the world boss. It uses up a turn only after the server has accepted the fight.</summary>
sealed class WorldBossBattle(WorldBoss boss)
    : SharedBossBattle(BattleMode.WorldBoss, WorldBossFight.GetCampaignBoss(boss))
{
    public override string Description => Localize("world_boss_line");

    public override Prize? EntranceFee =>
        WorldBossTurns.Count == 0 ? new(RewardType.Gold, WorldBossTurns.PriceWithoutTurn) : null;

    public override IEnumerable<PossibleReward> PossibleRewards =>
        WorldBossPrizes.NextPrize is { } prize ? [new(prize.Prize)] : [];

    public override void Enter(Action startBattle)
    {
        if (WorldBossTurns.Count == 0 && !Wallet.HasGold(WorldBossTurns.PriceWithoutTurn))
        {
            OfferMissingGold();
            return;
        }
        WaitingPopup.Instance.Show();
        WorldBossFight.SendRequest<StartWorldBossFightResponse>(
            new StartWorldBossFightRequest
            {
                Name = ProgressStore.GetPlayerName(Localize("title_player")),
                Avatar = Avatars.ChosenAvatar,
            },
            reply =>
            {
                if (reply == null)
                {
                    WaitingPopup.Instance.Hide(Localize("world_boss_no_server"));
                    return;
                }
                WorldBossFight.StoreFight(reply);
                if (WorldBossTurns.UseOrBuyTurn() is not { } paidSeconds)
                {
                    // The response has corrected the clock, and with it the price.
                    WaitingPopup.Instance.Hide(OfferMissingGold);
                    return;
                }
                PaidEntry.AddPayment(PaidEntry.WorldBoss, paidSeconds);
                WaitingPopup.Instance.Hide((Action?)null);
                startBattle();
            }
        );
    }

    static void OfferMissingGold() => PurchasePopup.OfferMissingGold(WorldBossTurns.PriceWithoutTurn);
}
