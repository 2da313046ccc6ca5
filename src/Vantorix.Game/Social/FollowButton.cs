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
    public static void ToggleFollow(UserDataSocket user)
    {
        void Unfollow() =>
            SocketManager.Instance.UnFollowUser(user.k, static success => ShowResult(success, "unfollowed"));
        if (!SocketManager.Instance.Follows(user.k))
            SocketManager.Instance.FollowUser(user.k, static success => ShowResult(success, "followed"));
        else if (skipsConfirmation)
            Unfollow();
        else
            DialogConfirm.Instance.Show(
                Localize("unfollow_confirm"),
                Unfollow,
                OnDontAskAgain: static isOn => skipsConfirmation = isOn
            );
    }

    static void ShowResult(bool success, string key) =>
        ToastManager.instance.Show(Localize(success ? key : "res_stt01"));
}
