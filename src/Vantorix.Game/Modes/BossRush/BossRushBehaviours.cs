/*
 * Exchanges the boss rush data with the server: joining a season, reading the league table,
 * reporting a fight and claiming an award. Each behaviour builds a request from the stored state,
 * sends it with a time limit and passes the outcome to a callback. Joining fills
 * ServerAnnouncements.BossRushSeason, from which the league request takes its season number. Its
 * response also decides when the next award is due.
 */
namespace Vantorix.Game;

/// <summary>Joins the current season.</summary>
public sealed class JoinBossRushBehaviour : RequestBehaviour<JoinBossRushRequest, JoinBossRushResponse>
{
    const int TimeoutSeconds = 10;

    /// <summary>Sends the reports of earlier fights first, so that the response includes them.</summary>
    public void Join(Action<bool> done) =>
        BossRushReports.SendAll(() =>
            SendRequest(
                CreateRequest(),
                reply =>
                {
                    // The pattern fails for null as well as for any status but Ok. The season and
                    // the saved values then stay as they were.
                    if (reply is not { Status: ReplyStatus.Ok })
                    {
                        done(false);
                        return;
                    }
                    ApplyResponse(reply);
                    done(true);
                },
                TimeoutSeconds
            )
        );

    /// <summary>
    /// The suggested level is the higher of the unlocked level and the one derived from the
    /// campaign. The UTC offset leaves out daylight saving time, and the cast cuts it to whole
    /// hours towards zero: 5.5 becomes 5, and -3.5 becomes -3.
    /// </summary>
    static JoinBossRushRequest CreateRequest() =>
        new()
        {
            PlayerId = PlayerSession.PlayerId,
            Name = ProgressStore.GetPlayerName(Localize(LocalizationKey.title_player)),
            CountryCode = PlayerSession.OwnProfile.CountryCode ?? "",
            Avatar = PlayerSession.OwnProfile.Avatar,
            UtcOffsetHours = (int)TimeZoneInfo.Local.BaseUtcOffset.TotalHours,
            SuggestedLevel = Math.Max(
                BossRushState.GetUnlockedLevel(),
                BossRushRules.FirstLevelFor(ProtectedData.Get(SaveKeys.CampaignLevel))
            ),
        };

    static void ApplyResponse(JoinBossRushResponse reply)
    {
        // An award whose claim has not been answered yet comes first, even if the server considers it paid.
        BossRushAward? pendingAward = BossRushAwardClaim.Pending?.Award;
        // Must be assigned before the lines below, because NextAwardTime and the saved level read
        // from it. The clamp turns a highest level of 0 into 1.
        ServerAnnouncements.BossRushSeason = new()
        {
            Number = reply.Season,
            League = reply.League,
            Points = reply.Points,
            UnlockedLevel = Math.Clamp(reply.HighestLevel, 1, BossRushRules.LevelCount),
            HasAwardToClaim = reply.HasUnclaimedAward || pendingAward != null,
            StartMilliseconds = reply.SeasonStart,
            EndMilliseconds = reply.SeasonEnd,
            Award = pendingAward ?? reply.UnclaimedAward,
        };
        BossRushAwardClaim.DueMilliseconds = NextAwardTime(reply);
        ProtectedData.Set(SaveKeys.BossRushSeason, reply.Season);
        // Takes the clamped level from the season, not the raw one from the reply.
        ProtectedData.Set(SaveKeys.BossRushLevel, ServerAnnouncements.BossRushSeason.UnlockedLevel);
    }

    /// <summary>
    /// Returns the time from which an award can be claimed, or 0 for none. An open award gives the
    /// start of the current season. Otherwise, 40 points give its end, and 0 points give 0.
    /// </summary>
    static long NextAwardTime(JoinBossRushResponse reply)
    {
        bool hasAwardOfLastSeason = ServerAnnouncements.BossRushSeason.HasAwardToClaim;
        if (hasAwardOfLastSeason)
            return reply.SeasonStart;
        // Without points the time stays 0 until BossRushFight.GrantAndReportResult sets it after
        // the first fight that earns some.
        bool hasFoughtThisSeason = reply.Points > 0;
        return hasFoughtThisSeason ? reply.SeasonEnd : 0;
    }
}

public sealed class ReadBossRushLeagueBehaviour
    : RequestBehaviour<ReadBossRushLeagueRequest, ReadBossRushLeagueResponse>
{
    const int TimeoutSeconds = 10;

    public void ReadLeague(Action<bool> done) =>
        SendRequest(
            new() { PlayerId = PlayerSession.PlayerId, Season = ServerAnnouncements.BossRushSeason.Number },
            reply =>
            {
                // An Ok reply without a player list counts as a failure, too. As the table is
                // cleared only after this check, a failed read keeps the earlier rows and place.
                if (reply is not { Status: ReplyStatus.Ok, LeaguePlayers: not null })
                {
                    done(false);
                    return;
                }
                BossRushState.LeagueTable.Clear();
                BossRushState.LeagueTable.AddRange(reply.LeaguePlayers);
                BossRushState.PlayerPlace = reply.OwnPlace;
                done(true);
            },
            TimeoutSeconds
        );
}

/// <summary>
/// Sends the season stored in the report, not the current one, since a report can go out later than
/// its fight, for example when the player joins again.
/// </summary>
public sealed class ReportBossRushFightBehaviour
    : RequestBehaviour<ReportBossRushFightRequest, ReportBossRushFightResponse>
{
    const int TimeoutSeconds = 10;

    /// <summary>Calls back with true if the server answered, even if it rejected the report.</summary>
    internal void ReportFight(BossRushReport report, Action<bool> done) =>
        SendRequest(
            new()
            {
                PlayerId = PlayerSession.PlayerId,
                Season = report.Season,
                Level = report.Level,
                DamagePercent = report.Percent,
                FightNumber = report.Fight,
            },
            reply => done(reply != null),
            TimeoutSeconds
        );
}

public sealed class ClaimBossRushAwardBehaviour
    : RequestBehaviour<ClaimBossRushAwardRequest, ClaimBossRushAwardResponse>
{
    const int TimeoutSeconds = 10;

    /// <summary>
    /// StoreRequest runs while the request is built, so the claim is stored before it is sent. For
    /// a claim of the same season that is still pending it returns the same id, so a repeated
    /// attempt carries the same ClaimId.
    /// </summary>
    public void ClaimAward(BossRushAward award, Action<ClaimBossRushAwardResponse?> done) =>
        SendRequest(
            new()
            {
                PlayerId = PlayerSession.PlayerId,
                Season = award.Season,
                ClaimId = BossRushAwardClaim.StoreRequest(award),
            },
            reply =>
            {
                if (reply != null)
                    BossRushAwardClaim.ClearRequest();
                // Runs for a null reply, too, so that the caller can stop waiting and show the
                // failure.
                done(reply);
            },
            TimeoutSeconds
        );
}

public partial class GameRequests
{
    public static JoinBossRushBehaviour JoinBossRush => GetOrAddBehaviour<JoinBossRushBehaviour>();
    public static ReadBossRushLeagueBehaviour ReadBossRushLeague => GetOrAddBehaviour<ReadBossRushLeagueBehaviour>();
    public static ReportBossRushFightBehaviour ReportBossRushFight => GetOrAddBehaviour<ReportBossRushFightBehaviour>();
    public static ClaimBossRushAwardBehaviour ClaimBossRushAward => GetOrAddBehaviour<ClaimBossRushAwardBehaviour>();
}
