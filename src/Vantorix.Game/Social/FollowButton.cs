namespace Vantorix.Game;

/// <summary>The button that begins or ends to follow somebody. Ending it is no invitation.</summary>
static class FollowButton
{
    public static void ShowFollow(this Button button, bool follows)
    {
        button.GameObject.Get<Text>()!.Value = Say(follows ? "friends_unfollow" : "friends_follow");
        button.GameObject.Get<Image>()!.Sprite = Sprite.Load(follows ? "ui/button-secondary" : "ui/button-primary");
    }
}
