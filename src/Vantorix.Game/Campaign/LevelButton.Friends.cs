namespace Vantorix.Game;

// The friends who have reached this level.
public sealed partial class LevelButton
{
    const float FriendOffsetX = 116;

    public UIRect Friends = null!;
    public Image FriendAvatarImage = null!;
    public Text FriendNameText = null!;

    /// <summary>A second frame behind the first, shown if several friends are here.</summary>
    public GameObject MoreFriends = null!;

    public void ShowFriends()
    {
        List<PlayerProfile>? friendsHere = PlayerSession.FindFriendsAtLevel(Level);
        Friends.GameObject.SetActive(friendsHere != null);
        if (friendsHere == null)
            return;
        Friends.GameObject.Get<Button>()!.Clicked.SetOnlyListener(() => OpenFriends(friendsHere));
        // Show them on the side where the map has more room.
        bool isOnTheRight = Get<UIRect>()!.AnchoredPosition.X > 0;
        Friends.AnchoredPosition = new Vector2(isOnTheRight ? -FriendOffsetX : FriendOffsetX, 8);
        PlayerProfile first = friendsHere[0];
        Avatars.ShowAvatar(FriendAvatarImage, first.Id, first.Avatar);
        int others = friendsHere.Count - 1;
        MoreFriends.SetActive(others > 0);
        FriendNameText.Value = RankingRow.GetDisplayName(first.Name) + (others > 0 ? $" +{others}" : "");
    }

    static void OpenFriends(List<PlayerProfile> friendsHere)
    {
        if (friendsHere.Count == 1)
            PlayerCardLoader.OpenCard(friendsHere[0].Id);
        else
            FriendsAtLevelPopup.Instance.Show(friendsHere);
    }
}
