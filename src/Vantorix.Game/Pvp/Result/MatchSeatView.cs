namespace Vantorix.Game;

/// <summary>One who flew, in the result: his face, his last ship, how far he came, and a crown if he has won.</summary>
public sealed class MatchSeatView : Component
{
    static readonly Color Own = Color.Hex("#FFE08A"), Others = Color.Hex("#FFFFFF");

    public Image face = null!, ship = null!;
    public Text txtName = null!, txtAbout = null!;
    public CanvasGroup group = null!;
    public GameObject crown = null!;

    /// <summary>Whom it shows; 0 for nobody.</summary>
    int seat;

    /// <summary>None while nobody shows him.</summary>
    public static UIRect? Find(int seat) => GameObject.FindAll<MatchSeatView>().FirstOrDefault(view => view.seat == seat && view.GameObject.Active)?.Get<UIRect>();

    public void Show(MatchSeat seat, string about, bool hasWon)
    {
        this.seat = seat.Number;
        face.Sprite = Avatars.Picture(seat.Card.face);
        ship.Sprite = seat.Ship;
        (txtName.Value, txtName.Color) = (Text.Escape(seat.Card.name), seat.IsMe ? Own : Others);
        txtAbout.Value = about;
        crown.SetActive(hasWon);
        group.Alpha = seat.IsHere && seat.Exit == null ? 1 : 0.45f;
    }
}
