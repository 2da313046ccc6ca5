/*
 * Fills one medal place with a player of the event, or hides the whole object if there is none.
 */
namespace Vantorix.Game;

/// <summary>One of the leading players of the event, with a medal.</summary>
public sealed class LeaderFace : Component
{
    public Image face = null!;
    public Image medal = null!;
    public Text txtName = null!;
    public Text txtLevel = null!;

    public void Show(EventGame? player, int place)
    {
        GameObject.SetActive(player != null);
        if (player == null)
            return;
        AvatarDownloader.DownloadAvatar(face, player.c, player.avaOff);
        // The place completes the sprite's name, so place 1 loads icons/rank-1.
        medal.Sprite = Sprite.Load("icons/rank-" + place);
        txtName.Value = Text.Escape(player.b);
        txtLevel.Value = $"{player.d}/{EventProgress.Levels}";
        this.OpenOnTap(player.c);
    }
}
