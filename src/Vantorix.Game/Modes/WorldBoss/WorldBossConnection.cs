namespace Vantorix.Game;

/// <summary>
/// The connection to the server for the world boss. It asks for the state of the boss, starts a fight, and reports the
/// damage.
/// </summary>
static class WorldBossConnection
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

    /// <summary>Recognises answers that arrive after those to later requests.</summary>
    static readonly ResponseOrder responseOrder = new();

    /// <summary>The server's number of the current fight, which its damage report repeats.</summary>
    static int fightNumber;

    static WorldBossConnection() =>
        World.OnReset(static () =>
        {
            WorldBossStatus.Boss = null;
            WorldBossStatus.OwnDamage = 0;
        });

    /// <summary>Returns the number of the campaign boss whose body a world boss uses.</summary>
    public static int GetCampaignBoss(WorldBoss boss) => CampaignBosses[boss.BossNumber % CampaignBosses.Length];

    public static SharedBoss CurrentBoss =>
        WorldBossStatus.Boss is { } boss
            ? new(GetCampaignBoss(boss), boss.StartHealth, boss.CurrentHealth, WorldBoss.DamageFactor)
            : new(CampaignBosses[0], DefaultHealth, DefaultHealth, WorldBoss.DamageFactor);

    /// <summary>Calls back with null if the server cannot be reached or refuses.</summary>
    public static void SendRequest<TReply>(BaseRequest request, Action<TReply?> done)
        where TReply : BaseResponse =>
        GameRequests.Send<TReply>(request, reply => done(reply is { Status: ReplyStatus.Ok } ? reply : null));

    public static void StoreFight(StartWorldBossFightResponse reply)
    {
        WorldBossStatus.Boss = reply.Boss;
        fightNumber = reply.FightNumber;
    }

    /// <summary>
    /// Ends a fight: counts it as an achievement, earns clan points for the damage, and reports it to the server.
    /// </summary>
    public static void ReportDamage(long damage)
    {
        AchievementManager.WorldBossBattles++;
        AchievementManager.Save();
        if (WorldBossStatus.Boss is not { } boss)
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
                    WorldBossStatus.Boss = reply.Boss;
                    WorldBossStatus.OwnDamage = reply.OwnDamage;
                    WorldBossPrizes.BeginBossIfNew(reply.Boss.Id, reply.LastBossId, reply.LastDamage);
                    done(reply);
                }
            );
        });
}
