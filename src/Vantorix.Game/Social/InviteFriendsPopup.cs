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

    public static void Show(Invitation invitation)
    {
        InviteFriendsPopup popup = Instance;
        popup.invitation = invitation;
        popup.Refresh();
        popup.ShowOnTop();
        popup.invitation.RequestStatus(popup.ShowStatus);
    }

    void ShowStatus(bool isServerReached)
    {
        if (!this.Exists())
            return;
        Refresh();
        if (!isServerReached)
            ToastManager.Instance.Show(Localize("msg_check_internet"));
    }

    void Refresh()
    {
        bool isToClan = invitation == Invitation.ToClan;
        RewardIcon.Sprite = Rewards.FindIcon(invitation.Reward);
        RewardText.Value = Localize(
            isToClan ? "invite_prize_clan_gold" : "invite_prize_crystals",
            invitation.RewardAmount
        );
        DescriptionText.Key = isToClan ? "invite_clan_about" : "invite_about";
        CodeText.Value = invitation.Code == "" ? "…" : invitation.Code;
        FriendCountText.Value = Localize("invite_guests", invitation.FriendCount);
        CopyInvitationButton.Interactable = invitation.Code != "";
        ClaimButton.Interactable = invitation.ClaimableCount > 0;
    }

    /// <summary>
    /// The command that starts a friend's game with this server. The invitation contains it, because only the server
    /// that has issued a code accepts it. Empty for a server on this machine, because its public address is unknown
    /// here.
    /// </summary>
    static string ConnectCommand => ServerLink.IsDistant ? $"\n\nvantorix --server {ServerLink.Address}" : "";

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
}
