namespace Vantorix.Game;

// The friends who have reached this level.
public sealed partial class LevelItem
{
    const float FriendOffset = 116;

    public UIRect friends = null!;
    public Image friendPicture = null!;
    public Text friendName = null!;

    /// <summary>A second frame behind the first, shown if several friends are here.</summary>
    public GameObject moreFriends = null!;

    static void Visit(List<User> friendsHere)
    {
        if (friendsHere.Count == 1)
            ProfileBehaviour.Visit(friendsHere[0].k);
        else
            GroupFriendsView.Instance.Show(friendsHere);
    }

    public void ShowFriends()
    {
        List<User>? friendsHere = GAMESTATE.GetFriendByLevel(level);
        friends.GameObject.SetActive(friendsHere != null);
        if (friendsHere == null)
            return;
        friends.GameObject.Get<Button>()!.OnClick.Set(() => Visit(friendsHere));
        // Show them on the side where the map has more room.
        bool isOnTheRight = Get<UIRect>()!.AnchoredPosition.X > 0;
        friends.AnchoredPosition = new Vector2(isOnTheRight ? -FriendOffset : FriendOffset, 8);
        User first = friendsHere[0];
        AvatarDownloader.DownloadAvatar(friendPicture, first.k, first.offlineAvatar);
        int others = friendsHere.Count - 1;
        moreFriends.SetActive(others > 0);
        friendName.Value = RankingRow.NameOf(first.n) + (others > 0 ? $" +{others}" : "");
    }
}
