/*
 * Switches a card between its waiting side and its player side; the room calls Show for it in each
 * frame. The id kept from the last call tells whether the player is new, and only then are
 * picture, name and flag set and the animation started. An empty id means that nobody is on the
 * card.
 */
namespace Vantorix.Game;

/// <summary>Card of a waiting player, with the avatar. Tapping it opens the profile.</summary>
public sealed class ViewSurvivalSquadUser : Component
{
    static readonly Color Own = Color.Hex("#FFE08A");

    public Image avatar = null!;
    public GameObject leader = null!;
    public GameObject waiting = null!;
    public GameObject view = null!;

    /// <summary>Null on the small cards of large races.</summary>
    public Text? txtName;
    public Image? flag;

    string id = "";
    bool isOwn;

    public void Show(PvPSurvivalUser? racer, bool isMe)
    {
        bool isNew = racer != null && racer.id != id;
        id = racer?.id ?? "";
        isOwn = isMe;
        waiting.SetActive(racer == null);
        view.SetActive(racer != null);
        if (racer == null)
            return;
        // Set before the early return, so that the mark can change while the player stays the
        // same.
        leader.SetActive(racer.tLd);
        if (!isNew)
            return;
        avatar.Sprite = Avatars.Picture(racer.ava);
        if (txtName != null)
        {
            txtName.Value = Text.Escape(racer.name);
            txtName.Color = isMe ? Own : Color.White;
        }
        if (flag != null)
            FlagManager.Show(flag, racer.cc);
        Pop();
    }

    void Pop()
    {
        const float PopSeconds = 0.25f;
        Transform view = this.view.Transform;
        view.LocalScale = new Vector2(0.2f);
        view.TweenScale(1, PopSeconds).Ease(Ease.OutBack);
    }

    public void ClickAvatar()
    {
        // The player's own card opens the profile only in the lobby scene; cards of others do so
        // in any scene.
        if (id != "" && (!isOwn || Scenes.Active == SurvivalManager.Lobby))
            ProfileBehaviour.Visit(isOwn ? GAMESTATE.user_id : id);
    }
}
