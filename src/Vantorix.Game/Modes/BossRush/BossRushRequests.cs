namespace Vantorix.Game;

/// <summary>The requests about the boss rush.</summary>
static class BossRushRequests
{
    const int TimeoutSeconds = 10;

    /// <summary>
    /// Joins the current season. Sends the reports of earlier fights first, so that the response includes them.
    /// </summary>
    public static void Join(Action<bool> done) =>
        BossRushReports.SendAll(() =>
            GameRequests.Send<JoinBossRushResponse>(
                CreateJoinRequest(),
                reply =>
                {
                    if (reply is not { Status: ReplyStatus.Ok })
                    {
                        done(false);
                        return;
                    }
                    ApplyJoinResponse(reply);
                    done(true);
                },
                TimeoutSeconds
            )
        );

    static JoinBossRushRequest CreateJoinRequest() =>
        new()
        {
            PlayerId = PlayerSession.PlayerId,
            Name = ProgressStore.GetPlayerName(Localize(LocalizationKey.title_player)),
            CountryCode = PlayerSession.OwnProfile.CountryCode ?? "",
            Avatar = PlayerSession.OwnProfile.Avatar,
            UtcOffsetHours = (int)TimeZoneInfo.Local.BaseUtcOffset.TotalHours,
            SuggestedLevel = Math.Max(
                BossRushState.GetUnlockedLevel(),
                BossRushRules.GetFirstLevel(ProtectedData.Get(SaveKeys.CampaignLevel))
            ),
        };

    static void ApplyJoinResponse(JoinBossRushResponse reply)
    {
        // An award whose claim has not been answered yet comes first, even if the server considers it paid.
        BossRushAward? pendingAward = BossRushAwardClaim.Pending?.Award;
        bool hasAwardToClaim = reply.HasUnclaimedAward || pendingAward != null;
        ServerAnnouncements.BossRushSeason = new()
        {
            Number = reply.Season,
            League = reply.League,
            Points = reply.Points,
            UnlockedLevel = Math.Clamp(reply.HighestLevel, 1, BossRushRules.LevelCount),
            HasAwardToClaim = hasAwardToClaim,
            StartMilliseconds = reply.SeasonStart,
            EndMilliseconds = reply.SeasonEnd,
            Award = pendingAward ?? reply.UnclaimedAward,
        };
        BossRushAwardClaim.DueMilliseconds = GetNextAwardTime(reply, hasAwardToClaim);
        ProtectedData.Set(SaveKeys.BossRushSeason, reply.Season);
        ProtectedData.Set(SaveKeys.BossRushLevel, ServerAnnouncements.BossRushSeason.UnlockedLevel);
    }

    /// <summary>
    /// Returns when the next award can be claimed: since the start of this season, or at its end. Returns 0 if the
    /// player has not earned any yet.
    /// </summary>
    static long GetNextAwardTime(JoinBossRushResponse reply, bool hasAwardToClaim)
    {
        if (hasAwardToClaim)
            return reply.SeasonStart;
        bool hasFoughtThisSeason = reply.Points > 0;
        return hasFoughtThisSeason ? reply.SeasonEnd : 0;
    }

    public static void ReadLeague(Action<bool> done) =>
        GameRequests.Send<ReadBossRushLeagueResponse>(
            new ReadBossRushLeagueRequest
            {
                PlayerId = PlayerSession.PlayerId,
                Season = ServerAnnouncements.BossRushSeason.Number,
            },
            reply =>
            {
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

    /// <summary>Calls back with true if the server answered, even if it rejected the report.</summary>
    public static void ReportFight(BossRushReport report, Action<bool> done) =>
        GameRequests.Send<ReportBossRushFightResponse>(
            new ReportBossRushFightRequest
            {
                PlayerId = PlayerSession.PlayerId,
                Season = report.Season,
                Level = report.Level,
                DamagePercent = report.DamagePercent,
                FightNumber = report.FightNumber,
            },
            reply => done(reply != null),
            TimeoutSeconds
        );

    /// <summary>Claims an award. If no answer arrives, the stored claim is repeated on the next visit.</summary>
    public static void ClaimAward(BossRushAward award, Action<ClaimBossRushAwardResponse?> done)
    {
        long claimId = BossRushAwardClaim.StoreRequest(award);
        GameRequests.Send<ClaimBossRushAwardResponse>(
            new ClaimBossRushAwardRequest
            {
                PlayerId = PlayerSession.PlayerId,
                Season = award.Season,
                ClaimId = claimId,
            },
            reply =>
            {
                if (reply != null)
                    BossRushAwardClaim.Complete();
                done(reply);
            },
            TimeoutSeconds
        );
    }
}
