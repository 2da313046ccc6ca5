namespace Vantorix.Game;

/// <summary>A player in the match result: avatar, last ship, wave reached, and a crown for a winner.</summary>
public sealed class MatchSeatView : Component
{
    static readonly Color Own = Color.Hex("#FFE08A");
    static readonly Color Others = Color.Hex("#FFFFFF");

    public Image face = null!;
    public Image ship = null!;
    public Text txtName = null!;
    public Text txtAbout = null!;
    public CanvasGroup group = null!;
    public GameObject crown = null!;

    /// <summary>Number of the displayed seat; 0 if none.</summary>
    int seat;

    /// <summary>Returns the view of a seat; null if it is not displayed.</summary>
    public static UIRect? Find(int seat) =>
        GameObject
            .FindAll<MatchSeatView>()
            .FirstOrDefault(view => view.seat == seat && view.GameObject.Active)
            ?.Get<UIRect>();

    public void Show(MatchSeat seat, string about, bool hasWon)
    {
        this.seat = seat.Number;
        face.Sprite = Avatars.Picture(seat.Card.face);
        ship.Sprite = seat.Ship;
        txtName.Value = Text.Escape(seat.Card.name);
        txtName.Color = seat.IsMe ? Own : Others;
        txtAbout.Value = about;
        crown.SetActive(hasWon);
        const float AbsentAlpha = 0.45f;
        group.Alpha = seat.IsHere && seat.Exit == null ? 1 : AbsentAlpha;
    }
}
