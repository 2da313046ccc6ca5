namespace Vantorix.Game;

/// <summary>Finds players to follow, by name or as suggestions. Also has the switches for chat notifications.</summary>
public sealed class PlayerSearchPage : ChatPage
{
    public GameObject Rows = null!;
    public InputField NameInput = null!;
    public Button FriendNoticesSwitch = null!;
    public Button MatchInvitationsSwitch = null!;
    public Text NoticeText = null!;

    readonly List<ListRow> shownRows = [];

    /// <summary>Null until the server has answered.</summary>
    List<PlayerInfo>? foundPlayers;
    bool isSearching;

    protected override void Start()
    {
        NoticeText.GameObject.Get<EmptyPageNotice>()!.RepeatRequest = SocialConnection.Instance.ReconnectNow;
        NameInput.Submitted.Add(_ => ClickSearch());
        BindMuteSwitch(FriendNoticesSwitch, SaveKeys.AreFriendNoticesMuted);
        BindMuteSwitch(MatchInvitationsSwitch, SaveKeys.AreMatchInvitationsMuted);
    }

    /// <summary>Shows the players found, or searches for suggestions the first time.</summary>
    public override void Refresh()
    {
        if (foundPlayers == null && !isSearching && SocialConnection.Instance.IsLoggedIn)
            Search("");
        else
            ShowFoundPlayers();
    }

    void Search(string name)
    {
        foundPlayers = null;
        isSearching = true;
        ShowFoundPlayers();
        SocialConnection.Instance.SearchPlayers(
            name,
            players =>
            {
                foundPlayers = players;
                isSearching = false;
                if (this.Exists())
                    ShowFoundPlayers();
            }
        );
    }

    void ShowFoundPlayers()
    {
        NoticeText.Value = foundPlayers is { Count: > 0 }
            ? ""
            : SocialConnection.Instance.GetEmptyListText(GetEmptyNoticeKey());
        shownRows.Fill(Rows, [.. (foundPlayers ?? []).OrderBy(PlayerStatus.GetSortOrder).Select(CreateEntry)]);
    }

    string GetEmptyNoticeKey()
    {
        if (isSearching)
            return "loading_one_moment";
        return foundPlayers == null ? "msg_check_internet" : "friends_not_found";
    }

    static ListEntry CreateEntry(PlayerInfo player) =>
        new(
            Avatars.GetPicture(player.Avatar),
            RankingRow.GetDisplayName(player.Name),
            PlayerStatus.DescribeRelationAndActivity(player),
            new("friends_write", () => ChatPopup.Instance.OpenPrivateChat(player)),
            SocialConnection.Instance.IsFollowing(player.Id)
                ? null
                : new("friends_follow", () => FollowButton.ToggleFollow(player))
        )
        {
            PlayerId = player.Id,
            CardPlace = PlayerCardPlace.Match,
        };

    /// <summary>The stored value is 1 if these notifications are off.</summary>
    static void BindMuteSwitch(Button button, string key)
    {
        SwitchLook.Show(button, SaveData.GetInt(key) == 0);
        button.Clicked.SetOnlyListener(() =>
        {
            SoundManager.PlayClick();
            SaveData.SetInt(key, SaveData.GetInt(key) == 0 ? 1 : 0);
            SaveData.Save();
            SwitchLook.Show(button, SaveData.GetInt(key) == 0);
        });
    }

    public void ClickBlocked()
    {
        SoundManager.PlayClick();
        BlockedPlayersPopup.Instance.Show();
    }

    public void ClickSearch()
    {
        SoundManager.PlayClick();
        EmptyPageNotice notice = NoticeText.GameObject.Get<EmptyPageNotice>()!;
        // Without a connection, the page has a button to connect again. A search then does the same.
        if (!notice.RetryIfOffered())
        {
            Search(NameInput.Value.Trim());
            notice.FadeInAgain();
        }
        // Focus the field again, so that a mistyped name can be corrected.
        NameInput.Focus();
    }
}
