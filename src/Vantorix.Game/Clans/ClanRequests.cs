namespace Vantorix.Game;

/// <summary>Sends requests to the clan server.</summary>
static class ClanRequests
{
    const int TimeoutSeconds = 5;

    /// <summary>
    /// Sends a request. If something goes wrong, the callbacks receive a text that explains it to the player.
    /// </summary>
    /// <param name="failed">Called if there is no reply, or if the server cannot process the request.</param>
    /// <param name="refused">Called if the server refuses the request; null to call <paramref name="failed"/>.</param>
    public static void Send<TReply>(
        ClanRequest<TReply> request,
        Action<TReply>? done = null,
        Action<string>? failed = null,
        Action<string>? refused = null
    )
        where TReply : ClanBaseResponse
    {
        refused ??= failed;
        if (IsBlockedByBattle)
        {
            Log.Error("Clan requests are not sent during a battle: " + request.GetType().Name);
            World.RunOnMainThread(() => HandleReply(null));
            return;
        }
        Country.RunWhenKnown(
            GameRequests.Instance,
            () =>
                RequestExchange.Send<TReply>(
                    GameRequests.Instance,
                    ServerEndpoints.Clan,
                    request,
                    HandleReply,
                    new(TimeoutSeconds)
                )
        );

        void HandleReply(TReply? reply)
        {
            if (reply == null)
            {
                failed?.Invoke(Localize("msg_check_internet"));
                return;
            }
            if (reply.Status == ReplyStatus.Ok)
            {
                ClanReports.ReportAccepted(request);
                done?.Invoke(reply);
                return;
            }
            // With a wrong password, the server has not even looked at the request, so it has not refused it.
            Action<string>? callback = reply.Status == ReplyStatus.WrongDevicePassword ? failed : refused;
            callback?.Invoke(GetRefusalText((ClanStatusCode)reply.Status));
        }
    }

    /// <summary>
    /// Whether a battle forbids clan requests. Only survival races need them, because they run on the clan server.
    /// </summary>
    static bool IsBlockedByBattle =>
        !OperatorRules.Current.CanRequestClansInBattle
        && BattleManager.IsPlaying
        && BattleManager.Instance.Mode.Id != BattleModeId.Survival;

    /// <summary>
    /// Returns why the server has refused a request. The numbers in the text keys have no meaning; each text explains
    /// the status beside it.
    /// </summary>
    public static string GetRefusalText(ClanStatusCode status) =>
        Localize(
            status switch
            {
                ClanStatusCode.InvalidRequest => "clan_refusal_invalid_request",
                ClanStatusCode.NotInClan => "clan_refusal_not_in_clan",
                ClanStatusCode.NotAllowed => "clan_refusal_not_allowed",
                ClanStatusCode.LeaderCannotLeave => "clan_refusal_leader_cannot_leave",
                ClanStatusCode.ReachedLimit => "clan_refusal_reached_limit",
                ClanStatusCode.BossNotOpen => "clan_refusal_boss_not_open",
                ClanStatusCode.BossOngoing => "clan_refusal_boss_ongoing",
                ClanStatusCode.InvalidBossTime => "clan_refusal_invalid_boss_time",
                ClanStatusCode.ClanAlreadyInBattle => "clan_refusal_already_in_battle",
                ClanStatusCode.TooManyJoinRequests => "clan_refusal_too_many_join_requests",
                ClanStatusCode.ConditionsNotMet => "clan_refusal_conditions_not_met",
                ClanStatusCode.PlayerNotFound => "clan_refusal_player_not_found",
                ClanStatusCode.AidNotClaimed => "clan_refusal_aid_not_claimed",
                ClanStatusCode.AidAlreadyGiven => "clan_refusal_aid_already_given",
                ClanStatusCode.AlreadyInClan => "clan_refusal_already_in_clan",
                ClanStatusCode.ClanNameTaken => "clan_refusal_name_taken",
                ClanStatusCode.NotEnoughGold => "clan_refusal_not_enough_gold",
                ClanStatusCode.ClanNotFound => "clan_refusal_clan_not_found",
                ClanStatusCode.ClanIsFull => "clan_refusal_clan_is_full",
                _ => "clan_refusal_failed",
            }
        );
}
