namespace Vantorix.Game;

/// <summary>The private chat with one player.</summary>
public sealed class PrivateChatPage : ChatPage, IBackStep
{
    const int MaxMessageLength = 200;
    const float NameYWithoutStatus = -40;
    const float NameYWithStatus = -28;

    public ChatChannelView ChatView = null!;
    public Text NameText = null!;
    public Text StatusText = null!;
    public Button FollowToggleButton = null!;

    /// <summary>The other player; null if no private chat is open.</summary>
    public PlayerInfo? Partner
    {
        get;
        set
        {
            field = value;
            ChatView.Input.DraftKey = value == null ? null : "talk " + value.Id;
        }
    }

    protected override void Start() => ChatView.Initialise(TrySend, MaxMessageLength, InviteToMatch);

    void InviteToMatch()
    {
        // This runs after the chat has closed. The player may have gone back to the list in the meantime.
        if (Partner is { } partner)
            MatchInvitePopup.Show(partner);
    }

    bool TrySend(string text)
    {
        if (Partner == null)
            return false;
        SocialData.GetOrBeginChat(Partner);
        return SocialConnection.Instance.SendPrivateMessage(Partner.Id, text);
    }

    public override void Refresh()
    {
        ChatView.ShouldShowSenders = false;
        if (Partner is not { } partner)
            return;
        PrivateChat? chat = SocialData.FindChat(partner.Id);
        if (chat != null)
            SocialConnection.Instance.MarkChatRead(chat);
        NameText.Value = RankingRow.GetDisplayName(partner.Name);
        NameText.ReceivesClicks = true;
        NameText.OpenOnClick(partner.Id);
        StatusText.Value = SocialData.FollowedPlayers.Find(friend => friend.Id == partner.Id) is { } friend
            ? PlayerStatus.DescribeRelationAndActivity(friend)
            : "";
        NameText.Rect.AnchoredPosition = NameText.Rect.AnchoredPosition with
        {
            Y = StatusText.Value == "" ? NameYWithoutStatus : NameYWithStatus,
        };
        FollowToggleButton.ShowFollow(SocialConnection.Instance.IsFollowing(partner.Id));
        ChatView.Show(chat?.Messages ?? []);
    }

    /// <summary>
    /// Whether the player came straight here from another screen, and has not seen the list of friends.
    /// </summary>
    bool IsFirstPage => ChatPopup.Instance.OpenedFor == Partner;

    /// <summary>Returns to the popup from which this chat was opened, or else to the list of friends.</summary>
    public void ClickBack()
    {
        SoundManager.PlayClick();
        if (IsFirstPage && ChatPopup.Instance.ReturnsToPopup)
            ChatPopup.Instance.Hide();
        else
            ChatPopup.Instance.OpenTab(ChatTab.Friends);
    }

    /// <summary>
    /// Uses the back key to return to the list of friends. In the cases that return false, the key closes the topmost
    /// popup instead.
    /// </summary>
    bool IBackStep.GoBack()
    {
        bool isCovered = PopupManager.Instance.OpenPopups is not [.., ChatPopup];
        if (isCovered || IsFirstPage)
            return false;
        ClickBack();
        return true;
    }

    public void ClickFollow()
    {
        SoundManager.PlayClick();
        if (Partner is { } partner)
            FollowButton.ToggleFollow(partner);
    }
}
