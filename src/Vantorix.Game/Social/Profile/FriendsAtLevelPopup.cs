/*
 * Sizes the frame to the number of friends, fills the popup with one row for each, and only then
 * brings it to the front.
 */
namespace Vantorix.Game;

/// <summary>Lists several friends who have reached the same level.</summary>
public sealed class FriendsAtLevelPopup : SingletonPopup<FriendsAtLevelPopup>
{
    const float HeightAroundRows = 150;
    const float RowHeight = 108;
    const float MaxHeight = 1000;

    public GameObject Rows = null!;
    public UIRect Frame = null!;

    public void Show(List<PlayerProfile> friends)
    {
        SoundManager.PlayClick();
        // 2 friends give 150 + 2 * 108 = 366. 8 friends would need 1014, so from there on the
        // height stays at 1000.
        Frame.SizeDelta = Frame.SizeDelta with
        {
            Y = Math.Min(MaxHeight, HeightAroundRows + RowHeight * friends.Count),
        };
        // Rows from an earlier call would otherwise be listed along with the new ones.
        Rows.Transform.DestroyChildren();
        foreach (PlayerProfile friend in friends)
        {
            string level = Localize(LocalizationKey.title_level_with_value, friend.CampaignLevel);
            ListRow row = Templates.Create("UI/ListRow", parent: Rows.Transform).Get<ListRow>()!;
            row.Show(
                new(Avatars.GetPicture(friend.Avatar), RankingRow.GetDisplayName(friend.Name), level)
                {
                    PlayerId = friend.Id,
                }
            );
        }
        ShowOnTop();
    }
}
