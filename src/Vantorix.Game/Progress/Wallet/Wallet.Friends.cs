using System.Collections;

namespace Vantorix.Game;

public enum TypeFriendNoti
{
    ONLINE = 0,
    MESSAGE = 1,
    CHALLENGE = 2,
    FirstTimeOnline = 3,
    FOLLOWS = 4,
}

// Notifications about friends: who is online, who has sent a message, and who challenges the player.
public partial class Wallet
{
    const float OnlineNoticeDelay = 3;
    const int NamesShown = 3;

    public GameObject? notiFriendStatus;
    public GameObject? notiFriendPvP;
    public Image? imgOpAvatarNoti;
    public Image? imgOpAvatarChallenge;
    public Text? txtNameFriend;
    public Text? txtStatus;
    public Text? txtNamePvP;
    public Text? txtAboutPvP;

    MatchTerms challengeTerms = new(0);

    public Action? actionYesPvP;
    public string oUserId = "";
    public string targetUser = "";

    bool CanShowNotices => !InvitePvP && !inGame;

    void SubscribeToFriends()
    {
        if (!CanShowNotices)
            return;
        SocketManager.Instance.eventInvitePvP.Add(ReceiveInvitePvP);
        SocketManager.Instance.eventInvitationOver.Add(HideEndedChallenge);
        SocketManager.Instance.eventMessNoti.Add(ReceiveNotiMess);
        SocketManager.Instance.eventStatusNoti.Add(ReceiveNotiStatus);
        SocketManager.Instance.eventFollowNoti.Add(ReceiveNotiFollow);
        if (SocketManager.Instance.Challenge is { } open)
            ReceiveInvitePvP(open);
        if (!GAMESTATE.notiUserOnline && MGEncryptedData.GetInt(SaveKeys.MUTE_FRIENDS) == 0)
            StartRoutine(ShowFriendsOnline());
    }

    void UnsubscribeFromFriends()
    {
        if (!CanShowNotices || !SocketManager.hasInstance)
            return;
        SocketManager.Instance.eventInvitePvP.Remove(ReceiveInvitePvP);
        SocketManager.Instance.eventInvitationOver.Remove(HideEndedChallenge);
        SocketManager.Instance.eventMessNoti.Remove(ReceiveNotiMess);
        SocketManager.Instance.eventStatusNoti.Remove(ReceiveNotiStatus);
        SocketManager.Instance.eventFollowNoti.Remove(ReceiveNotiFollow);
    }

    IEnumerator ShowFriendsOnline()
    {
        yield return Wait.RealSeconds(OnlineNoticeDelay);
        if (HasChallenge || DataStorage.listUserOnline.Count == 0)
            yield break;
        IEnumerable<string> names = DataStorage
            .listUserOnline.Select(static user => user.n)
            .Where(static name => name != "")
            .Take(NamesShown);
        ShowNotiFriend(TypeFriendNoti.FirstTimeOnline, string.Join(", ", names), userId: "", avatar: 0, yes: null);
        GAMESTATE.notiUserOnline = true;
    }

    /// <summary>Whether a challenge waits for an answer. No other notification may replace it.</summary>
    bool HasChallenge => notiFriendPvP is { ActiveSelf: true };

    public static bool IsChallenged => GameObject.FindAll<Wallet>().Any(static bar => bar.HasChallenge);

    /// <summary>Whether a challenge is visible and can be answered.</summary>
    public static bool IsChallengeVisible => IsChallenged && (!IsCovered || HasOnlySocialPopups);

    /// <summary>
    /// Whether only popups for meeting other players are open. A challenge appears over them, because friends chat
    /// there before a match.
    /// </summary>
    static bool HasOnlySocialPopups =>
        PopupManager.Instance.popupStacks is { Count: > 0 } open
        && open.TrueForAll(static popup => popup is PopupChatSocket or UIPlayerCard or UIMatchInvite or UIMatchTable);

    /// <summary>Draws the challenge in front of these popups.</summary>
    void ShowChallengeInFront()
    {
        if (HasChallenge)
            notiFriendPvP!.Get<Canvas>()!.Enabled = HasOnlySocialPopups;
    }

    bool IsNoticeBlocked =>
        HasChallenge
        || ItemManager.GetShowChat() == 0
        || MGEncryptedData.GetInt(SaveKeys.MUTE_FRIENDS) != 0
        || (PopupChatSocket.isShowed && ItemManager.isReceiptNoti);

    public void ReceiveNotiMess(ChatReceipt message) =>
        ShowFriendNotice(TypeFriendNoti.MESSAGE, message.fN, message.fK, message.fA);

    public void ReceiveNotiStatus(UserStatus status) =>
        ShowFriendNotice(TypeFriendNoti.ONLINE, status.n, status.k, status.a);

    void ReceiveNotiFollow(UserStatus status) => ShowFriendNotice(TypeFriendNoti.FOLLOWS, status.n, status.k, status.a);

    void ShowFriendNotice(TypeFriendNoti kind, string name, string key, int avatar)
    {
        if (IsNoticeBlocked)
            return;
        ShowNotiFriend(kind, name, key, avatar, null);
        targetUser = key;
        SocketManager.Instance.turnIgnoreNoti++;
    }

    public void ReceiveInvitePvP(InvitePvPRes invitation)
    {
        if (
            HasChallenge
            || !ItemManager.isReceiptNoti
            || ItemManager.isSpinChest
            || MGEncryptedData.GetInt(SaveKeys.MUTE_MATCH_INVITATIONS) != 0
        )
        {
            SocketManager.Instance.DeclinePvP(invitation.oK, isBusy: true);
            return;
        }
        challengeTerms = BetWinnings.TermsForPlayer(invitation.terms!);
        ShowNotiFriend(
            TypeFriendNoti.CHALLENGE,
            invitation.oN == "" ? Localize(LocalizationKey.title_player) : invitation.oN,
            invitation.oK,
            invitation.oA,
            AcceptPvPInvite
        );
        string betKey = challengeTerms.currency == BetType.Gold ? "duel_for_gold" : "duel_for_crystals";
        SetText(
            txtAboutPvP,
            challengeTerms.bet == 0 ? Localize("noti_challenge") : Localize(betKey, Number(challengeTerms.bet))
        );
        SocketManager.Instance.turnIgnoreNoti++;
    }

    /// <summary>Hides the challenge when it has expired or the opponent has gone.</summary>
    void HideEndedChallenge(InvitationOver ended)
    {
        if (ended.oK != oUserId || !HasChallenge)
            return;
        notiFriendPvP!.SetActive(false);
        actionYesPvP = null;
    }

    public void ShowNotiFriend(TypeFriendNoti kind, string name, string userId, int avatar, Action? yes)
    {
        HideAllNoti();
        if (yes != null)
            actionYesPvP = yes;
        bool isChallenge = kind == TypeFriendNoti.CHALLENGE;
        if ((isChallenge ? imgOpAvatarChallenge : imgOpAvatarNoti) is { } picture && userId != "")
            AvatarDownloader.DownloadAvatar(picture, userId, avatar);
        name = RankingRow.NameOf(name);
        if (isChallenge)
        {
            oUserId = userId;
            SetText(txtNamePvP, name);
            SlideIn(notiFriendPvP, "match-call");
            return;
        }
        SetText(
            txtNameFriend,
            kind == TypeFriendNoti.FirstTimeOnline ? Localize("fr_online", DataStorage.listUserOnline.Count) : name
        );
        SetText(
            txtStatus,
            kind switch
            {
                TypeFriendNoti.ONLINE => Localize("online"),
                TypeFriendNoti.MESSAGE => Localize("send_mess"),
                TypeFriendNoti.FOLLOWS => Localize("friends_follows_you"),
                _ => name,
            }
        );
        SlideIn(notiFriendStatus, kind == TypeFriendNoti.MESSAGE ? "message" : Sounds.SOUND_MINI_FLY);
        CancelInvoke(nameof(HideFriendStatus));
        Invoke(nameof(HideFriendStatus), NoticeSeconds, unscaled: true);
    }

    void HideFriendStatus() => notiFriendStatus?.SetActive(false);

    static void SetText(Text? text, string value)
    {
        if (text != null)
            text.Value = value;
    }

    public void ClickFriendYes()
    {
        PlayClickAndHide(notiFriendPvP);
        Action? yes = actionYesPvP;
        actionYesPvP = null;
        yes?.Invoke();
        SocketManager.Instance.turnIgnoreNoti = 1;
    }

    public void ClickFriendNo()
    {
        PlayClickAndHide(notiFriendPvP);
        SocketManager.Instance.DeclinePvP(oUserId);
    }

    public void ClickViewUserOnline()
    {
        PlayClickAndHide(notiFriendStatus);
        PopupChatSocket.Show(targetUser);
        SocketManager.Instance.turnIgnoreNoti = 1;
    }

    public void ClickCloseNoti()
    {
        PlayClickAndHide(null);
        HideAllNoti();
    }

    static void PlayClickAndHide(GameObject? notice)
    {
        SoundManager.PlayClick();
        notice?.SetActive(false);
    }

    void AcceptPvPInvite()
    {
        string opponentId = oUserId;
        if (SocketManager.isCanPlay && MatchGate.CanPlay(challengeTerms))
            MatchGate.Enter(() => SocketManager.Instance.AcceptPvPReq(opponentId, txtNamePvP?.Value ?? ""));
        else
            SocketManager.Instance.DeclinePvP(oUserId, isBusy: true);
    }
}
