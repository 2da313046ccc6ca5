namespace Vantorix.Game;

/// <summary>
/// Joins the current season. Reports of earlier fights are sent first, so that the response includes them.
/// </summary>
public sealed class JoinBossRushBehaviour : RequestBehaviour<JoinBossRushRequest, JoinBossRushResponse>
{
    const int TimeoutSeconds = 10;

    public void JoinBossRush(Action<bool> done) =>
        RushReports.Send(() =>
            SendRequest(
                new()
                {
                    id = GAMESTATE.user_id,
                    n = SyncDataUtil.GetNameUser(Localize(LocalizationKey.title_player)),
                    cc = GAMESTATE.Us.idCountry ?? "",
                    ava = GAMESTATE.Us.offlineAvatar,
                    tz = (int)TimeZoneInfo.Local.BaseUtcOffset.TotalHours,
                    lv = Math.Max(RushState.GetBossRushLevel(), RushLadder.StartOf(DecodeData.Get(SaveKeys.LEVEL))),
                },
                reply =>
                {
                    bool hasJoined = reply is { status: ReplyStatus.Ok };
                    if (hasJoined)
                        ApplyResponse(reply!);
                    done(hasJoined);
                },
                TimeoutSeconds
            )
        );

    static void ApplyResponse(JoinBossRushResponse reply)
    {
        BossRushAward? pendingAward = RushClaim.Pending?.Award;
        GAMESTATE.raidLeague = new()
        {
            season = reply.ss,
            league = reply.lg,
            point = reply.p,
            lvBoss = Math.Clamp(reply.lv, 1, RushLadder.Levels),
            claimable = reply.cl || pendingAward != null,
            timeBegin = reply.tB,
            timeEnd = reply.tE,
            seasonReward = pendingAward ?? reply.aw,
        };
        long seasonEnd = reply.p > 0 ? reply.tE : 0;
        RushClaim.Due = GAMESTATE.raidLeague.claimable ? reply.tB : seasonEnd;
        DecodeData.Set(SaveKeys.BOSS_RUSH_SEASON, reply.ss);
        DecodeData.Set(SaveKeys.BOSS_RUSH_LV, GAMESTATE.raidLeague.lvBoss);
    }
}

public sealed class ReadTopBossRushBehaviour : RequestBehaviour<ReadTopBossRushRequest, ReadTopBossRushResponse>
{
    const int TimeoutSeconds = 10;

    public void ReadTopBossRush(Action<bool> done) =>
        SendRequest(
            new() { id = GAMESTATE.user_id, ss = GAMESTATE.raidLeague.season },
            reply =>
            {
                if (reply is not { status: ReplyStatus.Ok, arr: not null })
                {
                    done(false);
                    return;
                }
                RushState.topRushLeague.Clear();
                RushState.topRushLeague.AddRange(reply.arr);
                RushState.myRushRank = reply.r;
                done(true);
            },
            TimeoutSeconds
        );
}

public sealed class DamageBossRushBehaviour : RequestBehaviour<DamageBossRushRequest, DamageBossRushResponse>
{
    const int TimeoutSeconds = 10;

    /// <summary>Calls back with true if the server answered, even if it rejected the report.</summary>
    internal void DamageBossRush(RushReport report, Action<bool> done) =>
        SendRequest(
            new()
            {
                id = GAMESTATE.user_id,
                ss = report.Season,
                lv = report.Level,
                pc = report.Percent,
                fight = report.Fight,
            },
            reply => done(reply != null),
            TimeoutSeconds
        );
}

public sealed class ClaimBossRushBehaviour : RequestBehaviour<ClaimBossRushRequest, ClaimBossRushResponse>
{
    const int TimeoutSeconds = 10;

    public void ClaimBossRush(BossRushAward award, Action<ClaimBossRushResponse?> done) =>
        SendRequest(
            new()
            {
                id = GAMESTATE.user_id,
                ss = award.ss,
                ts = RushClaim.Begin(award),
            },
            reply =>
            {
                if (reply != null)
                    RushClaim.End();
                done(reply);
            },
            TimeoutSeconds
        );
}

public partial class GameRequests
{
    public static JoinBossRushBehaviour JoinBossRushBehaviour => Sender<JoinBossRushBehaviour>();
    public static ReadTopBossRushBehaviour ReadTopBossRushBehaviour => Sender<ReadTopBossRushBehaviour>();
    public static DamageBossRushBehaviour DamageBossRushBehaviour => Sender<DamageBossRushBehaviour>();
    public static ClaimBossRushBehaviour ClaimBossRushBehaviour => Sender<ClaimBossRushBehaviour>();
}
