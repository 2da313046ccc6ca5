namespace Vantorix.Game;

/// <summary>Others to follow: by their names, or some whom the player might like. And which notices he wants.</summary>
public sealed class SearchPage : ChatPage
{
    public GameObject rows = null!;
    public InputField inputNameUser = null!;
    public Button btnSelect = null!, btnSelectRecieptPvP = null!;

    readonly List<ClanRow> shown = [];
    List<UserDataSocket> found = [];

    protected override void Start()
    {
        inputNameUser.OnSubmit.Add(_ => ClickSearch());
        Switch(btnSelect, "ReceiveNotiSocket");
        Switch(btnSelectRecieptPvP, "ReceiveNotiSocketPvP");
    }

    protected override void OnEnable()
    {
        if (found.Count > 0)
            return;
        SocketManager.Instance.SearchUser("", users =>
        {
            if (this.IsAlive() && found.Count == 0)
                Show(users ?? []);
        });
    }

    public override void Refresh() => Show(found);

    void Show(List<UserDataSocket> users)
    {
        found = users;
        shown.Fill(rows, [.. users.OrderBy(PilotState.Order).Select(EntryOf)]);
    }

    static ClanEntry EntryOf(UserDataSocket user) => new(Avatars.Picture(user.a), RankingRow.NameOf(user.n), PilotState.Words(user),
        new("friends_write", () => PopupChatSocket.Instance.Open(user)),
        SocketManager.Instance.Follows(user.k) ? null : new("friends_follow", () => FollowButton.Press(user)))
    { Player = user.k };

    /// <summary>1 keeps those notices away.</summary>
    static void Switch(Button button, string key)
    {
        SwitchLook.Show(button, MGEncryptedData.GetInt(key) == 0);
        button.OnClick.Set(() =>
        {
            PopupChatSocket.Click();
            MGEncryptedData.SetInt(key, MGEncryptedData.GetInt(key) == 0 ? 1 : 0);
            MGEncryptedData.Save(false);
            SwitchLook.Show(button, MGEncryptedData.GetInt(key) == 0);
        });
    }

    public void ClickBlocked()
    {
        PopupChatSocket.Click();
        UIBlockedPlayers.Instance.Show();
    }

    public void ClickSearch()
    {
        PopupChatSocket.Click();
        UIWating.Instance.Show();
        SocketManager.Instance.SearchUser(inputNameUser.Value.Trim(), users =>
        {
            if (users == null)
                UIWating.Instance.Hide(Say("msg_check_internet"));
            else if (users.Count == 0)
                UIWating.Instance.Hide(Say("friends_not_found"));
            else
                UIWating.Instance.Hide((Action?)null);
            if (this.IsAlive())
                Show(users ?? []);
        });
    }
}
