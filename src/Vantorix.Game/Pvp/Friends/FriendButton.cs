namespace Vantorix.Game;

/// <summary>A friend who is online. A tap invites the friend to a match.</summary>
public sealed class FriendButton : Component
{
    public Image AvatarImage = null!;
    public Text NameText = null!;

    /// <param name="terms">Returns the terms that the invitation proposes, if the player has selected any.</param>
    public void Show(PlayerInfo friend, Func<MatchTerms>? terms = null)
    {
        AvatarImage.Sprite = Avatars.GetPicture(friend.Avatar);
        this.ShowName(NameText, RankingRow.GetDisplayName(friend.Name));
        this.OpenOnClick(() => MatchInvitePopup.Show(friend, terms?.Invoke()));
    }
}
