namespace Vantorix.Game;

/// <summary>The button to follow or unfollow a player. It is less prominent for unfollowing.</summary>
static class FollowButton
{
    /// <summary>Whether to unfollow without confirmation, until the game ends.</summary>
    static bool skipsConfirmation;

    static FollowButton() => World.OnReset(static () => skipsConfirmation = false);

    public static void ShowFollow(this Button button, bool follows)
    {
        button.GameObject.Get<Text>()!.Value = Localize(follows ? "friends_unfollow" : "friends_follow");
        button.GameObject.Get<Image>()!.Sprite = Sprite.Load(follows ? "ui/button-secondary" : "ui/button-primary");
    }

    /// <summary>
    /// Follows the player. Unfollowing asks for confirmation, unless the player has switched that off.
    /// </summary>
    public static void ToggleFollow(PlayerInfo player)
    {
        if (!SocialConnection.Instance.IsFollowing(player.Id))
            SocialConnection.Instance.Follow(player.Id, static success => ShowResult(success, "friends_followed"));
        else if (skipsConfirmation)
            Unfollow();
        else
            ConfirmPopup.Instance.Show(
                Localize("friends_unfollow_ask"),
                Unfollow,
                onDontAskAgain: static isOn => skipsConfirmation = isOn
            );

        void Unfollow() =>
            SocialConnection.Instance.Unfollow(player.Id, static success => ShowResult(success, "friends_unfollowed"));
    }

    static void ShowResult(bool success, string successKey) =>
        ToastManager.Instance.Show(Localize(success ? successKey : "friends_follow_failed"));
}
