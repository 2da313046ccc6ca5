namespace Vantorix.Game;

/// <summary>
/// Joins the current season. Reports of earlier fights are sent first, so that the response includes them.
/// </summary>
public sealed class JoinBossRushBehaviour : RequestBehaviour<JoinBossRushRequest, JoinBossRushResponse>
{
    const int TimeoutSeconds = 10;

    public void Join(Action<bool> done) =>
        RushReports.SendAll(() =>
            SendRequest(
                new()
                {
                    PlayerId = GameState.PlayerId,
                    Name = ProgressStore.GetPlayerName(Localize(LocalizationKey.title_player)),
                    CountryCode = GameState.OwnProfile.CountryCode ?? "",
                    Avatar = GameState.OwnProfile.Avatar,
                    UtcOffsetHours = (int)TimeZoneInfo.Local.BaseUtcOffset.TotalHours,
                    SuggestedLevel = Math.Max(
                        RushState.GetUnlockedLevel(),
                        BossRushRules.FirstLevelFor(ProtectedData.Get(SaveKeys.CampaignLevel))
                    ),
                },
                reply =>
                {
                    bool hasJoined = reply is { Status: ReplyStatus.Ok };
                    if (hasJoined)
                        ApplyResponse(reply!);
                    done(hasJoined);
                },
                TimeoutSeconds
            )
        );

    static void ApplyResponse(JoinBossRushResponse reply)
    {
        BossRushAward? pendingAward = SeasonAwardClaim.Pending?.Award;
        GameState.CurrentBossRushSeason = new()
        {
            Number = reply.Season,
            League = reply.League,
            Points = reply.Points,
            UnlockedLevel = Math.Clamp(reply.HighestLevel, 1, BossRushRules.LevelCount),
            HasAwardToClaim = reply.HasUnclaimedAward || pendingAward != null,
            StartMilliseconds = reply.SeasonBegin,
            EndMilliseconds = reply.SeasonEnd,
            Award = pendingAward ?? reply.UnclaimedAward,
        };
        long seasonEnd = reply.Points > 0 ? reply.SeasonEnd : 0;
        SeasonAwardClaim.DueMilliseconds = GameState.CurrentBossRushSeason.HasAwardToClaim
            ? reply.SeasonBegin
            : seasonEnd;
        ProtectedData.Set(SaveKeys.BossRushSeason, reply.Season);
        ProtectedData.Set(SaveKeys.BossRushLevel, GameState.CurrentBossRushSeason.UnlockedLevel);
    }
}

public sealed class ReadBossRushLeagueBehaviour : RequestBehaviour<ReadTopBossRushRequest, ReadTopBossRushResponse>
{
    const int TimeoutSeconds = 10;

    public void ReadLeague(Action<bool> done) =>
        SendRequest(
            new() { PlayerId = GameState.PlayerId, Season = GameState.CurrentBossRushSeason.Number },
            reply =>
            {
                if (reply is not { Status: ReplyStatus.Ok, LeaguePlayers: not null })
                {
                    done(false);
                    return;
                }
                RushState.LeagueTable.Clear();
                RushState.LeagueTable.AddRange(reply.LeaguePlayers);
                RushState.PlayerPlace = reply.OwnPlace;
                done(true);
            },
            TimeoutSeconds
        );
}

public sealed class ReportBossRushDamageBehaviour : RequestBehaviour<DamageBossRushRequest, DamageBossRushResponse>
{
    const int TimeoutSeconds = 10;

    /// <summary>Calls back with true if the server answered, even if it rejected the report.</summary>
    internal void ReportDamage(RushReport report, Action<bool> done) =>
        SendRequest(
            new()
            {
                PlayerId = GameState.PlayerId,
                Season = report.Season,
                Level = report.Level,
                DamagePercent = report.Percent,
                FightNumber = report.Fight,
            },
            reply => done(reply != null),
            TimeoutSeconds
        );
}

public sealed class ClaimBossRushAwardBehaviour : RequestBehaviour<ClaimBossRushRequest, ClaimBossRushResponse>
{
    const int TimeoutSeconds = 10;

    public void ClaimAward(BossRushAward award, Action<ClaimBossRushResponse?> done) =>
        SendRequest(
            new()
            {
                PlayerId = GameState.PlayerId,
                Season = award.Season,
                ClaimMark = SeasonAwardClaim.StoreRequest(award),
            },
            reply =>
            {
                if (reply != null)
                    SeasonAwardClaim.ClearRequest();
                done(reply);
            },
            TimeoutSeconds
        );
}

public partial class GameRequests
{
    public static JoinBossRushBehaviour JoinBossRush => GetOrAddBehaviour<JoinBossRushBehaviour>();
    public static ReadBossRushLeagueBehaviour ReadBossRushLeague => GetOrAddBehaviour<ReadBossRushLeagueBehaviour>();
    public static ReportBossRushDamageBehaviour ReportBossRushDamage =>
        GetOrAddBehaviour<ReportBossRushDamageBehaviour>();
    public static ClaimBossRushAwardBehaviour ClaimBossRushAward => GetOrAddBehaviour<ClaimBossRushAwardBehaviour>();
}
