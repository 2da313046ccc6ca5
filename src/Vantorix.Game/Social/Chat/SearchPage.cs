/*
 * Asks the server for players and lists them with buttons to write and follow. The fields found
 * and isSearching together decide both what is shown and whether Refresh starts a search. Search
 * resets them and draws the waiting notice, and its callback stores the answer and draws again.
 * The two notification switches work separately and write straight to the saved data.
 */
namespace Vantorix.Game;

/// <summary>Finds players to follow, by name or as suggestions. Also has the switches for chat notifications.</summary>
public sealed class SearchPage : ChatPage
{
    public GameObject rows = null!;
    public InputField inputNameUser = null!;
    public Button btnSelect = null!;
    public Button btnSelectReceiptPvP = null!;

    public Text txtNotice = null!;

    readonly List<ClanRow> shown = [];

    /// <summary>Null until the server has answered.</summary>
    List<UserDataSocket>? found;
    bool isSearching;

    protected override void Start()
    {
        txtNotice.GameObject.Get<EmptyPage>()!.RepeatRequest = SocketManager.Instance.TryNow;
        inputNameUser.OnSubmit.Add(_ => ClickSearch());
        Switch(btnSelect, SaveKeys.MUTE_FRIENDS);
        Switch(btnSelectReceiptPvP, SaveKeys.MUTE_MATCH_INVITATIONS);
    }

    public override void Refresh()
    {
        // Refresh can run again while an answer is pending, so isSearching prevents a second
        // request. A null answer leaves found null, and the next Refresh tries again.
        if (found == null && !isSearching && SocketManager.Instance.isLoggedIn)
            Search("");
        else
            Show();
    }

    void Search(string name)
    {
        found = null;
        isSearching = true;
        Show();
        SocketManager.Instance.SearchUser(
            name,
            users =>
            {
                found = users;
                isSearching = false;
                // The answer may arrive after the page was destroyed.
                if (this.IsAlive())
                    Show();
            }
        );
    }

    void Show()
    {
        txtNotice.Value = found is { Count: > 0 } ? "" : SocketManager.Instance.NoticeFor(EmptyNoticeKey());
        // OrderBy is stable, so players with the same status keep the order in which the server
        // sent them.
        shown.Fill(rows, [.. (found ?? []).OrderBy(PlayerStatus.Order).Select(EntryOf)]);
    }

    string EmptyNoticeKey()
    {
        // Must come first, because found is also null during a search.
        if (isSearching)
            return "clan_waiting";
        return found == null ? "msg_check_internet" : "friends_not_found";
    }

    static ClanEntry EntryOf(UserDataSocket user) =>
        new(
            Avatars.Picture(user.a),
            RankingRow.NameOf(user.n),
            PlayerStatus.TextFor(user),
            new("friends_write", () => PopupChatSocket.Instance.Open(user)),
            SocketManager.Instance.Follows(user.k) ? null : new("friends_follow", () => FollowButton.ToggleFollow(user))
        )
        {
            Player = user.k,
            MeetingPlace = MeetingPlace.Match,
        };

    /// <summary>The stored value is 1 if these notifications are off.</summary>
    static void Switch(Button button, string key)
    {
        SwitchLook.Show(button, MGEncryptedData.GetInt(key) == 0);
        button.OnClick.Set(() =>
        {
            SoundManager.PlayClick();
            // Flips the stored value: 0 becomes 1 and the switch shows off, while 1 becomes 0 and
            // it shows on.
            MGEncryptedData.SetInt(key, MGEncryptedData.GetInt(key) == 0 ? 1 : 0);
            MGEncryptedData.Save(false);
            SwitchLook.Show(button, MGEncryptedData.GetInt(key) == 0);
        });
    }

    public void ClickBlocked()
    {
        SoundManager.PlayClick();
        UIBlockedPlayers.Instance.Show();
    }

    public void ClickSearch()
    {
        SoundManager.PlayClick();
        EmptyPage notice = txtNotice.GameObject.Get<EmptyPage>()!;
        if (!notice.RetryIfOffered())
        {
            // A name of only spaces becomes "", which requests suggestions, as the first Refresh
            // does.
            Search(inputNameUser.Value.Trim());
            notice.FadeInAgain();
        }
        // Focus the field again, so that a mistyped name can be corrected.
        inputNameUser.FocusAndSelect();
    }
}
