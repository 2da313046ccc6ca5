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

    static void Visit(List<User> here)
    {
        if (here.Count == 1)
            ProfileBehaviour.Visit(here[0].k);
        else
            GroupFriendsView.Instance.Show(here);
    }

    public void ShowFriends()
    {
        List<User>? here = GAMESTATE.GetFriendByLevel(level);
        friends.GameObject.SetActive(here != null);
        if (here == null)
            return;
        friends.GameObject.Get<Button>()!.OnClick.Set(() => Visit(here));
        // Show them on the side where the map has more room.
        friends.AnchoredPosition = new Vector2(Get<UIRect>()!.AnchoredPosition.X > 0 ? -FriendOffset : FriendOffset, 8);
        AvatarDownloader.DownloadAvatar(friendPicture, here[0].k, here[0].offlineAvatar);
        moreFriends.SetActive(here.Count > 1);
        friendName.Value = RankingRow.NameOf(here[0].n) + (here.Count > 1 ? $" +{here.Count - 1}" : "");
    }
}
