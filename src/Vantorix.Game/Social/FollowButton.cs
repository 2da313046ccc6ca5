namespace Vantorix.Game;

/// <summary>The button that begins or ends to follow somebody. Ending it is no invitation.</summary>
static class FollowButton
{
    public static void ShowFollow(this Button button, bool follows)
    {
        button.GameObject.Get<Text>()!.Value = Say(follows ? "friends_unfollow" : "friends_follow");
        button.GameObject.Get<Image>()!.Sprite = Sprite.Load(follows ? "ui/button-secondary" : "ui/button-primary");
    }

    /// <summary>Ending it is asked for once more.</summary>
    public static void Press(UserDataSocket user)
    {
        if (SocketManager.Instance.Follows(user.k))
            DialogConfirm.Instance.Show(Say("unfollow_confirm"), () => SocketManager.Instance.UnFollowUser(user.k, static success => Tell(success, "unfollowed")));
        else
            SocketManager.Instance.FollowUser(user.k, static success => Tell(success, "followed"));
    }

    static void Tell(bool success, string key) => ToastManager.instance.Show(Say(success ? key : "res_stt01"));
}
