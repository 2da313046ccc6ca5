namespace Vantorix.Game;

/// <summary>Several friends who have come as far as the same level.</summary>
public sealed class GroupFriendsView : SingletonPopup<GroupFriendsView>
{
    public GameObject rows = null!;

    public void Show(List<User> friends)
    {
        SoundManager.Instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        foreach (User friend in friends)
        {
            string about = LocalizationManager.Instance.GetLocalizedValue(LocalizationKey.title_level_with_value, friend.c);
            ClanRow row = Templates.Create("UI/ClanRow", parent: rows.Transform).Get<ClanRow>()!;
            row.Show(new(Avatars.Picture(friend.offlineAvatar), Text.Escape(friend.n), about) { Player = friend.k });
        }
        Show(null, true, null);
    }
}
