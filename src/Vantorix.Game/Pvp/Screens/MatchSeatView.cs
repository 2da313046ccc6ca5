namespace Vantorix.Game;

/// <summary>One player of a match, wherever he is shown: a face, a name, and what is to be said of him there.</summary>
public sealed class MatchSeatView : Component
{
    static readonly Color Own = Color.Hex("#FFE08A"), Others = Color.Hex("#FFFFFF");

    public Image face = null!;
    public Text txtName = null!, txtAbout = null!;
    public CanvasGroup group = null!;

    /// <summary>Whom it shows; 0 for nobody.</summary>
    int seat;

    /// <summary>Where somebody is to be seen: in what lies in front, if he stands in several screens.</summary>
    public static UIRect? Find(int seat) => GameObject.FindAll<MatchSeatView>().LastOrDefault(view => view.seat == seat && view.GameObject.Active)?.Get<UIRect>();

    public void Show(MatchSeat seat, string about)
    {
        this.seat = seat.Number;
        face.Sprite = Avatars.Picture(seat.Card.face);
        (txtName.Value, txtName.Color) = (Text.Escape(seat.Card.name), seat.IsMe ? Own : Others);
        txtAbout.Value = about;
        group.Alpha = seat.IsHere && seat.Exit == null ? 1 : 0.45f;
    }

    /// <summary>Somebody is still to come.</summary>
    public void ShowFree(string words)
    {
        (face.Sprite, txtName.Value, txtAbout.Value, group.Alpha) = (Sprite.Load("ui/spinner"), "", words, 0.6f);
    }
}
