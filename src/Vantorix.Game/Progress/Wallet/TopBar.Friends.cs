using System.Collections;

namespace Vantorix.Game;

// Notices about friends: who is online, who has sent a message, and who challenges the player to a match.
public partial class TopBar
{
    const float OnlineNoticeDelaySeconds = 3;
    const int NamesShown = 3;

    /// <summary>How long after the click on "Start" a battle begins at the latest.</summary>
    const float BattleStartSeconds = 10;

    public GameObject? FriendNotice;
    public GameObject? ChallengeNotice;
    public Image? FriendAvatarImage;
    public Image? ChallengerAvatarImage;
    public Text? FriendNameText;
    public Text? FriendStatusText;
    public Text? ChallengerNameText;
    public Text? ChallengeTermsText;

    /// <summary>Whether this bar shows no notices about friends.</summary>
    public bool ShouldIgnoreFriendNotices;

    /// <summary>The terms of the match that the challenger proposes.</summary>
    MatchTerms challengeTerms = new(0);

    string challengerId = "";

    /// <summary>Whether the challenge can still be accepted. Only the first click counts.</summary>
    bool canAcceptChallenge;

    /// <summary>The friend whose chat opens when the player clicks the notice.</summary>
    string notifyingFriendId = "";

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
        ShowFriendNotice(
            Localize("friends_notice_who_is_online", SocialData.OnlineFriends.Count),
            RankingRow.GetDisplayName(string.Join(", ", names))
        );
        SessionNotices.HasAnnouncedOnlineFriends = true;
    }

    /// <summary>Whether a challenge waits for an answer. No other notice may replace it.</summary>
    bool HasChallenge => ChallengeNotice is { IsActiveSelf: true };

    public static bool IsChallenged => GameObject.FindAll<TopBar>().Any(static bar => bar.HasChallenge);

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

    /// <summary>Whether notices about friends are switched off or unwanted at the moment.</summary>
    bool AreFriendNoticesBlocked =>
        HasChallenge
        || !GameSettings.IsChatShown()
        || SaveData.GetInt(SaveKeys.AreFriendNoticesMuted) != 0
        || IsReadingChat;

    /// <summary>
    /// Whether the chat is open, which shows all news itself, and no starting battle is about to close it.
    /// </summary>
    static bool IsReadingChat => ChatPopup.IsOpen && !OpenScreens.IsBattleStarting;

    void ShowMessageNotice(ChatMessage message) =>
        ShowFriendNoticeIfAllowed(
            message.SenderName,
            message.SenderId,
            message.SenderAvatar,
            Localize("friends_notice_message"),
            sound: "message"
        );

    void ShowOnlineNotice(FriendStatusMessage status) =>
        ShowFriendNoticeIfAllowed(status.Name, status.Id, status.Avatar, Localize("friends_notice_online"));

    void ShowFollowerNotice(FriendStatusMessage status) =>
        ShowFriendNoticeIfAllowed(status.Name, status.Id, status.Avatar, Localize("friends_follows_you"));

    void ShowFriendNoticeIfAllowed(
        string name,
        string friendId,
        int avatar,
        string text,
        string sound = Sounds.DroneFlight
    )
    {
        if (AreFriendNoticesBlocked)
            return;
        if (FriendAvatarImage != null && friendId != "")
            Avatars.ShowAvatar(FriendAvatarImage, friendId, avatar);
        ShowFriendNotice(RankingRow.GetDisplayName(name), text, sound);
        notifyingFriendId = friendId;
        SocialConnection.Instance.IgnoredNoticeCount++;
    }

    void ShowFriendNotice(string title, string text, string sound = Sounds.DroneFlight)
    {
        HideAllNotices();
        SetText(FriendNameText, title);
        SetText(FriendStatusText, text);
        SlideIn(FriendNotice, sound);
        CancelCalls(nameof(HideFriendNotice));
        CallLater(nameof(HideFriendNotice), NoticeSeconds, unscaled: true);
    }

    void HideFriendNotice() => FriendNotice?.SetActive(false);

    /// <summary>Declines challenges for some seconds, because a battle is about to start.</summary>
    public static void DeclineChallengesBeforeBattle()
    {
        OpenScreens.IsBattleStarting = true;
        SessionRunner.Instance.StartRoutine(AcceptChallengesLater());
    }

    static IEnumerator AcceptChallengesLater()
    {
        yield return Wait.Seconds(BattleStartSeconds);
        OpenScreens.IsBattleStarting = false;
    }

    /// <summary>
    /// Shows a challenge. If the player cannot answer it now, declines it with the note that the player is busy.
    /// </summary>
    void ShowOrDeclineChallenge(MatchInvitationMessage invitation)
    {
        bool isBusy =
            HasChallenge
            || OpenScreens.IsBattleStarting
            || OpenScreens.IsWheelOpen
            || SaveData.GetInt(SaveKeys.AreMatchInvitationsMuted) != 0;
        if (isBusy)
        {
            SocialConnection.Instance.DeclineInvitation(invitation.SenderId, isBusy: true);
            return;
        }
        challengeTerms = StakeWinnings.GetTermsForPlayer(invitation.Terms!);
        challengerId = invitation.SenderId;
        canAcceptChallenge = true;
        ShowChallenge(invitation);
        SocialConnection.Instance.IgnoredNoticeCount++;
    }

    void ShowChallenge(MatchInvitationMessage invitation)
    {
        HideAllNotices();
        if (ChallengerAvatarImage != null && invitation.SenderId != "")
            Avatars.ShowAvatar(ChallengerAvatarImage, invitation.SenderId, invitation.SenderAvatar);
        string name = invitation.SenderName == "" ? Localize(LocalizationKey.title_player) : invitation.SenderName;
        SetText(ChallengerNameText, RankingRow.GetDisplayName(name));
        SetText(ChallengeTermsText, DescribeTerms(challengeTerms));
        SlideIn(ChallengeNotice, "match-call");
    }

    static string DescribeTerms(MatchTerms terms)
    {
        if (terms.Stake == 0)
            return Localize("friends_notice_match");
        string key =
            terms.Currency == StakeCurrency.Gold ? "match_invitation_for_gold" : "match_invitation_for_crystals";
        return Localize(key, FormatNumber(terms.Stake));
    }

    /// <summary>Hides the challenge when it has expired or the opponent has gone.</summary>
    void HideEndedChallenge(InvitationEndedMessage ended)
    {
        if (ended.OtherPlayerId != challengerId || !HasChallenge)
            return;
        ChallengeNotice!.SetActive(false);
        canAcceptChallenge = false;
    }

    static void SetText(Text? text, string value)
    {
        if (text != null)
            text.Value = value;
    }

    public void ClickAcceptChallenge()
    {
        PlayClickAndHide(ChallengeNotice);
        if (canAcceptChallenge)
        {
            canAcceptChallenge = false;
            EnterChallenge();
        }
        ShortenNoticePause();
    }

    /// <summary>
    /// Called when the player has opened a notice. The more notices are ignored, the longer the pause before the next
    /// one. Now it is as short as after the first notice.
    /// </summary>
    static void ShortenNoticePause() => SocialConnection.Instance.IgnoredNoticeCount = 1;

    public void ClickDeclineChallenge()
    {
        PlayClickAndHide(ChallengeNotice);
        SocialConnection.Instance.DeclineInvitation(challengerId);
    }

    public void ClickFriendNotice()
    {
        PlayClickAndHide(FriendNotice);
        ChatPopup.ShowPrivateChat(notifyingFriendId);
        ShortenNoticePause();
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
        string opponentId = challengerId;
        if (SocialConnection.CanStartMatch && MatchGate.CheckCanPlay(challengeTerms))
            MatchGate.StartIfAllowed(() =>
                SocialConnection.Instance.AcceptInvitation(opponentId, ChallengerNameText?.Value ?? "")
            );
        else
            SocialConnection.Instance.DeclineInvitation(opponentId, isBusy: true);
    }
}
