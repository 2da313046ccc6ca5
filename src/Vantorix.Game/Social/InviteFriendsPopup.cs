namespace Vantorix.Game;

/// <summary>Shows the player's invitation: the reward, the code, and how many friends have used it.</summary>
public sealed class InviteFriendsPopup : SingletonPopup<InviteFriendsPopup>
{
    public Image RewardIcon = null!;
    public Text RewardText = null!;
    public Text CodeText = null!;
    public Text FriendCountText = null!;
    public Text DescriptionText = null!;
    public Button CopyInvitationButton = null!;
    public Button ClaimButton = null!;

    Invitation invitation = Invitation.ToGame;
    Action? onClosed;

    /// <param name="isClan">Whether it is an invitation to the player's clan instead of the game.</param>
    /// <param name="closed">Runs after the popup has closed.</param>
    public static void Show(bool isClan, Action? closed)
    {
        InviteFriendsPopup popup = Instance;
        popup.invitation = isClan ? Invitation.ToClan : Invitation.ToGame;
        popup.onClosed = closed;
        popup.Refresh();
        popup.ShowOnTop();
        popup.invitation.RequestStatus(popup.ShowStatus);
    }

    void ShowStatus(bool isServerReached)
    {
        if (!this.IsAlive())
            return;
        Refresh();
        if (!isServerReached)
            ToastManager.Instance.Show(Localize("msg_check_internet"));
    }

    void Refresh()
    {
        bool isToClan = invitation == Invitation.ToClan;
        RewardIcon.Sprite = Rewards.Icon(invitation.Reward);
        RewardText.Value = Localize(
            isToClan ? "title_invite_clan_gold" : "title_invite_crystal",
            invitation.RewardAmount
        );
        DescriptionText.Key = isToClan ? "invite_clan_about" : "invite_about";
        CodeText.Value = invitation.Code == "" ? "…" : invitation.Code;
        FriendCountText.Value = Localize("invite_guests", invitation.FriendCount);
        CopyInvitationButton.Interactable = invitation.Code != "";
        ClaimButton.Interactable = invitation.ClaimableCount > 0;
    }

    /// <summary>
    /// The command with which a friend's game connects to this server. Others do not know the code. Empty for a local
    /// server, because its public address is unknown here.
    /// </summary>
    static string ConnectCommand =>
        Uri.TryCreate(ServerLink.Address, UriKind.Absolute, out Uri? server) && !server.IsLoopback
            ? $"\n\nvantorix --server {ServerLink.Address}"
            : "";

    /// <summary>Copies the invitation to the clipboard, because desktops have no share dialog.</summary>
    public void ClickCopyInvitation()
    {
        SoundManager.PlayClick();
        Input.Clipboard = Localize("invite_text", invitation.Code) + ConnectCommand;
        AnalyticsManager.Instance.ReportShare("message", "");
        ToastManager.Instance.Show(Localize("invite_copied"));
    }

    public void ClickClaim()
    {
        SoundManager.PlayClick();
        if (invitation.Claim() is not { } rewards)
            return;
        Refresh();
        RewardPopup.Instance.Show(rewards);
    }

    public void ClickClose()
    {
        SoundManager.PlayClick();
        Hide();
    }

    public override void Hide()
    {
        if (IsShown)
            Hide(onClosed);
    }
}
