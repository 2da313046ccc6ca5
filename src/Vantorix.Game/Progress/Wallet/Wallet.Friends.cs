using System.Collections;

namespace Vantorix.Game;

public enum FriendNoticeKind
{
    Online = 0,
    Message = 1,
    Challenge = 2,
    FirstTimeOnline = 3,
    NewFollower = 4,
}

// Notifications about friends: who is online, who has sent a message, and who challenges the player.
public partial class Wallet
{
    const float OnlineNoticeDelaySeconds = 3;
    const int NamesShown = 3;

    public GameObject? FriendNotice;
    public GameObject? ChallengeNotice;
    public Image? FriendAvatarImage;
    public Image? ChallengerAvatarImage;
    public Text? FriendNameText;
    public Text? FriendStatusText;
    public Text? ChallengerNameText;
    public Text? ChallengeTermsText;

    /// <summary>The terms of the match that the challenger proposes.</summary>
    MatchTerms challengeTerms = new(0);

    /// <summary>Runs when the player accepts the challenge.</summary>
    public Action? AcceptChallenge;
    public string ChallengerId = "";

    /// <summary>The friend whose chat opens when the player clicks the notification.</summary>
    public string NotifyingFriendId = "";

    bool CanShowNotices => !ShouldIgnoreFriendNotices && !IsInBattle;

    void SubscribeToFriends()
    {
        if (!CanShowNotices)
            return;
        SocialConnection.Instance.InvitationReceived.Add(ShowOrDeclineChallenge);
        SocialConnection.Instance.InvitationEnded.Add(HideEndedChallenge);
        SocialConnection.Instance.FriendMessageArrived.Add(ShowMessageNotice);
        SocialConnection.Instance.FriendCameOnline.Add(ShowOnlineNotice);
        SocialConnection.Instance.FollowerAdded.Add(ShowFollowerNotice);
        if (SocialConnection.Instance.OpenInvitation is { } open)
            ShowOrDeclineChallenge(open);
        if (!SessionNotices.HasAnnouncedOnlineFriends && SaveData.GetInt(SaveKeys.AreFriendNoticesMuted) == 0)
            StartRoutine(ShowFriendsOnline());
    }

    void UnsubscribeFromFriends()
    {
        if (!CanShowNotices || !SocialConnection.HasInstance)
            return;
        SocialConnection.Instance.InvitationReceived.Remove(ShowOrDeclineChallenge);
        SocialConnection.Instance.InvitationEnded.Remove(HideEndedChallenge);
        SocialConnection.Instance.FriendMessageArrived.Remove(ShowMessageNotice);
        SocialConnection.Instance.FriendCameOnline.Remove(ShowOnlineNotice);
        SocialConnection.Instance.FollowerAdded.Remove(ShowFollowerNotice);
    }

    /// <summary>Tells the player, once after the start, which friends are online.</summary>
    IEnumerator ShowFriendsOnline()
    {
        yield return Wait.RealSeconds(OnlineNoticeDelaySeconds);
        if (HasChallenge || SocialData.OnlineFriends.Count == 0)
            yield break;
        IEnumerable<string> names = SocialData
            .OnlineFriends.Select(static user => user.Name)
            .Where(static name => name != "")
            .Take(NamesShown);
        ShowNotice(FriendNoticeKind.FirstTimeOnline, string.Join(", ", names), userId: "", avatar: 0, onAccept: null);
        SessionNotices.HasAnnouncedOnlineFriends = true;
    }

    /// <summary>Whether a challenge waits for an answer. No other notification may replace it.</summary>
    bool HasChallenge => ChallengeNotice is { IsActiveSelf: true };

    public static bool IsChallenged => GameObject.FindAll<Wallet>().Any(static bar => bar.HasChallenge);

    /// <summary>Whether a challenge is visible and can be answered.</summary>
    public static bool IsChallengeVisible => IsChallenged && (!IsNoticeAreaCovered || HasOnlySocialPopups);

    /// <summary>
    /// Whether only popups for meeting other players are open. A challenge appears over them, because friends chat
    /// there before a match.
    /// </summary>
    static bool HasOnlySocialPopups =>
        PopupManager.Instance.OpenPopups is { Count: > 0 } open
        && open.TrueForAll(static popup =>
            popup is ChatPopup or PlayerCardPopup or MatchInvitePopup or MatchSetupPopup
        );

    /// <summary>Draws the challenge in front of the popups if only those for meeting other players are open.</summary>
    void ShowChallengeInFront()
    {
        if (HasChallenge)
            ChallengeNotice!.Get<Canvas>()!.Enabled = HasOnlySocialPopups;
    }

    /// <summary>Whether notifications about friends are switched off or unwanted at the moment.</summary>
    bool IsNoticeBlocked =>
        HasChallenge
        || !GameSettings.IsChatShown()
        || SaveData.GetInt(SaveKeys.AreFriendNoticesMuted) != 0
        || (ChatPopup.IsOpen && OpenScreens.CanShowFriendNotices);

    public void ShowMessageNotice(ChatMessage message) =>
        ShowNoticeIfAllowed(FriendNoticeKind.Message, message.SenderName, message.SenderId, message.SenderAvatar);

    public void ShowOnlineNotice(FriendStatusMessage status) =>
        ShowNoticeIfAllowed(FriendNoticeKind.Online, status.Name, status.Id, status.Avatar);

    void ShowFollowerNotice(FriendStatusMessage status) =>
        ShowNoticeIfAllowed(FriendNoticeKind.NewFollower, status.Name, status.Id, status.Avatar);

    void ShowNoticeIfAllowed(FriendNoticeKind kind, string name, string userId, int avatar)
    {
        if (IsNoticeBlocked)
            return;
        ShowNotice(kind, name, userId, avatar, onAccept: null);
        NotifyingFriendId = userId;
        SocialConnection.Instance.IgnoredNoticeCount++;
    }

    /// <summary>
    /// Shows a challenge. If the player cannot answer it now, declines it with the note that the player is busy.
    /// </summary>
    public void ShowOrDeclineChallenge(MatchInvitationMessage invitation)
    {
        bool isBusy =
            HasChallenge
            || !OpenScreens.CanShowFriendNotices
            || OpenScreens.IsWheelOpen
            || SaveData.GetInt(SaveKeys.AreMatchInvitationsMuted) != 0;
        if (isBusy)
        {
            SocialConnection.Instance.DeclineInvitation(invitation.SenderId, isBusy: true);
            return;
        }
        challengeTerms = StakeWinnings.GetTermsForPlayer(invitation.Terms!);
        ShowNotice(
            FriendNoticeKind.Challenge,
            invitation.SenderName == "" ? Localize(LocalizationKey.title_player) : invitation.SenderName,
            invitation.SenderId,
            invitation.SenderAvatar,
            EnterChallenge
        );
        SetText(ChallengeTermsText, DescribeTerms(challengeTerms));
        SocialConnection.Instance.IgnoredNoticeCount++;
    }

    static string DescribeTerms(MatchTerms terms)
    {
        if (terms.Stake == 0)
            return Localize("noti_challenge");
        string key = terms.Currency == StakeCurrency.Gold ? "duel_for_gold" : "duel_for_crystals";
        return Localize(key, FormatNumber(terms.Stake));
    }

    /// <summary>Hides the challenge when it has expired or the opponent has gone.</summary>
    void HideEndedChallenge(InvitationEndedMessage ended)
    {
        if (ended.OtherPlayerId != ChallengerId || !HasChallenge)
            return;
        ChallengeNotice!.SetActive(false);
        AcceptChallenge = null;
    }

    /// <summary>Shows a notification in place of all others.</summary>
    /// <param name="userId">Empty for a notice about several friends.</param>
    /// <param name="onAccept">Runs when the player accepts a challenge. Null for other notices.</param>
    public void ShowNotice(FriendNoticeKind kind, string name, string userId, int avatar, Action? onAccept)
    {
        HideAllNotices();
        if (onAccept != null)
            AcceptChallenge = onAccept;
        bool isChallenge = kind == FriendNoticeKind.Challenge;
        Image? avatarImage = isChallenge ? ChallengerAvatarImage : FriendAvatarImage;
        if (avatarImage != null && userId != "")
            AvatarView.ShowAvatar(avatarImage, userId, avatar);
        name = RankingRow.GetDisplayName(name);
        if (isChallenge)
            SlideInChallenge(name, userId);
        else
            SlideInFriendNotice(kind, name);
    }

    void SlideInChallenge(string name, string userId)
    {
        ChallengerId = userId;
        SetText(ChallengerNameText, name);
        SlideIn(ChallengeNotice, "match-call");
    }

    /// <param name="name">Several names if <paramref name="kind"/> is FirstTimeOnline.</param>
    void SlideInFriendNotice(FriendNoticeKind kind, string name)
    {
        if (kind == FriendNoticeKind.FirstTimeOnline)
        {
            SetText(FriendNameText, Localize("fr_online", SocialData.OnlineFriends.Count));
            SetText(FriendStatusText, name);
        }
        else
        {
            SetText(FriendNameText, name);
            SetText(FriendStatusText, GetStatusText(kind));
        }
        SlideIn(FriendNotice, kind == FriendNoticeKind.Message ? "message" : Sounds.DroneFlight);
        CancelCalls(nameof(HideFriendNotice));
        CallLater(nameof(HideFriendNotice), NoticeSeconds, unscaled: true);
    }

    static string GetStatusText(FriendNoticeKind kind) =>
        kind switch
        {
            FriendNoticeKind.Message => Localize("send_mess"),
            FriendNoticeKind.NewFollower => Localize("friends_follows_you"),
            _ => Localize("online"),
        };

    void HideFriendNotice() => FriendNotice?.SetActive(false);

    static void SetText(Text? text, string value)
    {
        if (text != null)
            text.Value = value;
    }

    public void ClickAcceptChallenge()
    {
        PlayClickAndHide(ChallengeNotice);
        Action? yes = AcceptChallenge;
        AcceptChallenge = null;
        yes?.Invoke();
        SocialConnection.Instance.IgnoredNoticeCount = 1;
    }

    public void ClickDeclineChallenge()
    {
        PlayClickAndHide(ChallengeNotice);
        SocialConnection.Instance.DeclineInvitation(ChallengerId);
    }

    public void ClickFriendNotice()
    {
        PlayClickAndHide(FriendNotice);
        ChatPopup.Show(NotifyingFriendId);
        SocialConnection.Instance.IgnoredNoticeCount = 1;
    }

    public void ClickCloseNotices()
    {
        PlayClickAndHide(null);
        HideAllNotices();
    }

    static void PlayClickAndHide(GameObject? notice)
    {
        SoundManager.PlayClick();
        notice?.SetActive(false);
    }

    /// <summary>
    /// Starts the match that the player has agreed to. Declines it if that is not possible after all.
    /// </summary>
    void EnterChallenge()
    {
        string opponentId = ChallengerId;
        if (SocialConnection.CanStartMatch && MatchGate.CheckCanPlay(challengeTerms))
            MatchGate.StartIfAllowed(() =>
                SocialConnection.Instance.AcceptInvitation(opponentId, ChallengerNameText?.Value ?? "")
            );
        else
            SocialConnection.Instance.DeclineInvitation(ChallengerId, isBusy: true);
    }
}
