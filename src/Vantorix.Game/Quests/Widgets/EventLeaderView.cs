/*
 * Shows one leading player with avatar, medal, name and levels won, or hides itself when there is
 * no player for the place.
 */
namespace Vantorix.Game;

/// <summary>One of the leading players of the event, with a medal.</summary>
public sealed class EventLeaderView : Component
{
    public Image AvatarImage = null!;
    public Image Medal = null!;
    public Text NameText = null!;
    public Text WonLevelsText = null!;

    public void Show(EventScore? player, int place)
    {
        // Switches the view on again too, if an earlier call without a player had hidden it.
        GameObject.SetActive(player != null);
        if (player == null)
            return;
        Avatars.ShowAvatar(AvatarImage, player.PlayerId, player.Avatar);
        Medal.Sprite = Sprite.Load("icons/rank-" + place);
        NameText.Value = Text.Escape(player.Name);
        WonLevelsText.Value = $"{player.CompletedLevels}/{EventProgress.LevelCount}";
        this.OpenOnClick(player.PlayerId);
    }
}
