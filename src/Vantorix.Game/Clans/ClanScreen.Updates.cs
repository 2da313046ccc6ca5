namespace Vantorix.Game;

// How the screen stays up to date: it reloads after everything that the player does, and checks regularly what other
// members have done.
public sealed partial class ClanScreen
{
    const float RetrySeconds = 5;
    const float PollSeconds = 10;

    /// <summary>What the red dots announce; null if the player is in no clan.</summary>
    public static ClanNotificationCounts? News { get; set; }

    /// <summary>
    /// Grows whenever the page changes or reloads. A reply is ignored if the version has changed since its request,
    /// because it belongs to a page that is no longer shown.
    /// </summary>
    int pageVersion;

    /// <param name="version">The value of <see cref="pageVersion"/> when the request was sent.</param>
    bool IsOutdated(int version) => version != pageVersion || !this.Exists();

    /// <summary>Reloads this scene after a change made elsewhere. Returns false if it is not open.</summary>
    public static bool ReloadIfOpen()
    {
        ClanScreen? screen = GameObject.FindFirst<ClanScreen>();
        screen?.Reload();
        return screen != null;
    }

    /// <summary>
    /// Settles open deals and reloads the clan. Called after everything that changes the player's clan or membership.
    /// </summary>
    void Reload()
    {
        ClearPage("loading_one_moment");
        SettleAndReadOwnClan(pageVersion);
    }

    void SettleAndReadOwnClan(int version) =>
        ClanDeals.SettleOutstanding(
            rewards =>
            {
                ClanDeals.ShowRewards(rewards);
                ReadOwnClan(version);
            },
            problem => ShowProblemAndRetry(version, problem)
        );

    /// <summary>Updates the page after the player has earned clan points somewhere else in the game.</summary>
    public void RefreshOwnClan() => ReadOwnClan(pageVersion);

    static ReadClanInfoRequest OwnClanRequest =>
        new() { Name = ProgressStore.GetPlayerName(""), Avatar = Avatars.ChosenAvatar };

    /// <summary>Requests the player's clan, and then shows the current page anew.</summary>
    void ReadOwnClan(int version) =>
        ClanRequests.Send(
            OwnClanRequest,
            reply =>
            {
                ShowMonthlyRewardIfNew(reply);
                if (IsOutdated(version))
                    return;
                SetOwnClanInfo(reply);
                ScheduleNextCheck();
                OwnClan.Store(reply.Clan?.Name ?? "", reply.Clan?.Emblem ?? 0);
                if (reply.Clan == null && currentPage != Page.Clans)
                    SelectPage(Page.OwnClan);
                ShowSelectedPage(reply);
                if (ClanMarketPopup.HasInstance)
                    ClanMarketPopup.Instance.Refresh(reply);
            },
            problem => ShowProblemAndRetry(version, problem)
        );

    /// <summary>Stores what the server knows about the player's clan, and shows the red dots for it.</summary>
    void SetOwnClanInfo(ReadClanInfoResponse info)
    {
        ownClanInfo = info;
        ClanNotificationCounts news = info.NotificationCounts;
        News = news;
        Tabs[(int)Page.OwnClan].RedDot.SetActive(news.OwnRewards + news.FreeBossFights > 0);
        Tabs[(int)Page.Members].RedDot.SetActive(news.JoinRequests > 0);
        Tabs[(int)Page.Aid].RedDot.SetActive(news.ClaimableAid > 0);
        BossRedDot.SetActive(news.FreeBossFights > 0);
    }

    void ScheduleNextCheck()
    {
        CancelCalls(nameof(CheckForChanges));
        if (!this.Exists())
            return;
        bool isWaitingForClan = ownClanInfo is { Clan: null, RequestedClans.Count: > 0 };
        CallLater(nameof(CheckForChanges), isWaitingForClan ? RetrySeconds : PollSeconds, unscaled: true);
    }

    /// <summary>
    /// Checks what other players have done: a clan may have accepted this player, or a member may have sent aid.
    /// </summary>
    void CheckForChanges()
    {
        int version = pageVersion;
        ClanRequests.Send(OwnClanRequest, reply => ShowChanges(reply, version), _ => ScheduleNextCheck());
    }

    /// <summary>
    /// Updates the current page without clearing it. Only if the player has joined or left a clan, everything is
    /// reloaded.
    /// </summary>
    void ShowChanges(ReadClanInfoResponse reply, int version)
    {
        if (!this.Exists() || ownClanInfo == null)
            return;
        ScheduleNextCheck();
        ShowMonthlyRewardIfNew(reply);
        if (IsOutdated(version))
            return;
        if (reply.Clan?.Id != ownClanInfo.Clan?.Id)
        {
            currentPage = Page.OwnClan;
            // ApplyChange reloads this scene, unless the mailbox has already reported the change.
            if (!OwnClan.ApplyChange(reply.Clan?.Name ?? "", reply.Clan?.Emblem ?? 0))
                Reload();
            return;
        }
        SetOwnClanInfo(reply);
        if (reply.Clan != null)
            FillClanPage(reply.Clan);
    }

    /// <summary>Requests content of the current page. The reply is ignored if another page has been opened.</summary>
    void RequestContent<TReply>(ClanRequest<TReply> request, Action<TReply> show)
        where TReply : ClanBaseResponse
    {
        int version = pageVersion;
        ClanRequests.Send(
            request,
            reply =>
            {
                if (!IsOutdated(version))
                    show(reply);
            },
            problem => ShowProblem(version, problem)
        );
    }

    void ShowProblem(int version, string problem)
    {
        if (IsOutdated(version))
            return;
        // Data that is already shown stays, since it is better than an error.
        bool isShowingData = OwnClanPage.IsActiveSelf || shownRows.Exists(static row => row.GameObject.IsActiveSelf);
        if (!isShowingData)
            NoticeText.Value = problem;
    }

    void ShowProblemAndRetry(int version, string problem)
    {
        ShowProblem(version, problem);
        CallLater(
            () =>
            {
                if (!IsOutdated(version))
                    SettleAndReadOwnClan(version);
            },
            RetrySeconds
        );
    }

    /// <summary>
    /// Sends a request, and reloads everything afterwards. Until then, a waiting screen blocks all clicks.
    /// </summary>
    void SendAndReload<TReply>(ClanRequest<TReply> request, Action<TReply>? done = null)
        where TReply : ClanBaseResponse
    {
        WaitingPopup.Instance.Show();
        ClanRequests.Send(
            request,
            reply =>
            {
                done?.Invoke(reply);
                WaitingPopup.Instance.Finish();
                if (this.Exists())
                    Reload();
            },
            static problem => WaitingPopup.Instance.FinishWithError(problem)
        );
    }

    /// <summary>
    /// Makes a deal, and reloads everything afterwards. Deals are requests that cost the player something or bring a
    /// reward.
    /// </summary>
    /// <param name="thanks">A message to show if the deal has been made; empty for none.</param>
    public void SendAndReload<TRequest, TReply>(ClanDeal<TRequest, TReply> deal, TRequest request, string thanks = "")
        where TRequest : ClanRequest<TReply>
        where TReply : ClanBaseResponse =>
        ClanDeals.MakeDeal(
            deal,
            request,
            () =>
            {
                if (thanks != "")
                    ToastManager.Instance.Show(thanks);
                if (this.Exists())
                    Reload();
            }
        );
}
