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
        !ProfileChangeLog.Settings.CanRequestClansInBattle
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
                ClanStatusCode.InvalidRequest => "res_stt03",
                ClanStatusCode.NotInClan => "res_stt04",
                ClanStatusCode.NotAllowed => "res_stt05",
                ClanStatusCode.LeaderCannotLeave => "res_stt06",
                ClanStatusCode.ReachedLimit => "res_stt08",
                ClanStatusCode.BossNotOpen => "res_stt23",
                ClanStatusCode.BossOngoing => "res_stt21",
                ClanStatusCode.InvalidBossTime => "res_stt22",
                ClanStatusCode.ClanAlreadyInBattle => "clan_war_taken",
                ClanStatusCode.TooManyJoinRequests => "res_stt31",
                ClanStatusCode.ConditionsNotMet => "clan_condition_lacks",
                ClanStatusCode.PlayerNotFound => "res_stt15",
                ClanStatusCode.AidNotClaimed => "res_stt29",
                ClanStatusCode.AidAlreadyGiven => "res_stt26",
                ClanStatusCode.AlreadyInClan => "res_stt13",
                ClanStatusCode.ClanNameTaken => "res_stt14",
                ClanStatusCode.NotEnoughGold => "res_stt16",
                ClanStatusCode.ClanNotFound => "res_stt17",
                ClanStatusCode.ClanIsFull => "res_stt19",
                _ => "res_stt02",
            }
        );
}
