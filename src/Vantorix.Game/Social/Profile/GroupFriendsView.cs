/*
 * Sets the height of its frame from the number of friends, adds a row for each of them and then
 * comes to the front.
 */
namespace Vantorix.Game;

/// <summary>Lists several friends who have reached the same level.</summary>
public sealed class GroupFriendsView : SingletonPopup<GroupFriendsView>
{
    const float Frame = 150;
    const float RowHeight = 108;
    const float MaxHeight = 1000;

    public GameObject rows = null!;
    public UIRect frame = null!;

    public void Show(List<User> friends)
    {
        SoundManager.PlayClick();
        // The width is kept. 3 friends give 150 + 3 * 108 = 474, and 8 or more reach the limit of
        // 1000.
        frame.SizeDelta = frame.SizeDelta with { Y = Math.Min(MaxHeight, Frame + RowHeight * friends.Count) };
        foreach (User friend in friends)
        {
            string about = Localize(LocalizationKey.title_level_with_value, friend.c);
            ClanRow row = Templates.Create("UI/ClanRow", parent: rows.Transform).Get<ClanRow>()!;
            row.Show(
                new(Avatars.Picture(friend.offlineAvatar), RankingRow.NameOf(friend.n), about) { Player = friend.k }
            );
        }
        ShowOnTop();
    }
}
