namespace Vantorix.Game;

/// <summary>Shows the player's invitation: the reward, the code, and how many friends have used it.</summary>
public sealed class InviteFriends : SingletonPopup<InviteFriends>
{
    public Image imgReward = null!;
    public Text txtReward = null!;
    public Text txtCode = null!;
    public Text txtGuests = null!;
    public Text txtAbout = null!;
    public Button btnNormalInvite = null!;
    public Button btnClaim = null!;

    Invitation invitation = Invitation.ToGame;
    Action? actionEnd;

    /// <param name="isClan">Whether it is an invitation to the player's clan instead of the game.</param>
    /// <param name="actionClose">Runs after the popup has closed.</param>
    public static void Show(bool isClan, Action? actionClose)
    {
        InviteFriends popup = Instance;
        popup.invitation = isClan ? Invitation.ToClan : Invitation.ToGame;
        popup.actionEnd = actionClose;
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
            ToastManager.instance.Show(Localize("msg_check_internet"));
    }

    void Refresh()
    {
        imgReward.Sprite = Rewards.Icon(invitation.Reward);
        txtReward.Value = Localize(
            invitation == Invitation.ToClan ? "title_invite_clan_gold" : "title_invite_crystal",
            invitation.Amount
        );
        txtAbout.Key = invitation == Invitation.ToClan ? "invite_clan_about" : "invite_about";
        txtCode.Value = invitation.Code == "" ? "…" : invitation.Code;
        txtGuests.Value = Localize("invite_guests", invitation.FriendCount);
        btnNormalInvite.Interactable = invitation.Code != "";
        btnClaim.Interactable = invitation.ClaimableCount > 0;
    }

    /// <summary>
    /// The command that connects to this server. Other servers do not know the code, and a friend's game would start a
    /// server of its own. Empty for a local server, because its public address is unknown here.
    /// </summary>
    static string ConnectCommand =>
        Uri.TryCreate(ServerLink.Address, UriKind.Absolute, out Uri? server) && !server.IsLoopback
            ? $"\n\nvantorix --server {ServerLink.Address}"
            : "";

    /// <summary>Copies the invitation to the clipboard, because desktops have no share dialog.</summary>
    public void ClickNormalInvite()
    {
        SoundManager.PlayClick();
        Input.Clipboard = Localize("invite_text", invitation.Code) + ConnectCommand;
        AnalyticsManager.Instance.LogEvent_Share("message", "");
        ToastManager.instance.Show(Localize("invite_copied"));
    }

    public void ClickClaim()
    {
        SoundManager.PlayClick();
        if (invitation.Claim() is not { } rewards)
            return;
        Refresh();
        UIRewardAll.instance.Show(rewards);
    }

    public void ClickClose()
    {
        SoundManager.PlayClick();
        Hide();
    }

    public override void Hide()
    {
        if (IsShowed)
            Hide(actionEnd);
    }
}
