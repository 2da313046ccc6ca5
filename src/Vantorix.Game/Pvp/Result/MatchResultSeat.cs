namespace Vantorix.Game;

/// <summary>A player in the match result: avatar, last ship, wave reached, and a crown for a winner.</summary>
public sealed class MatchResultSeat : Component
{
    static readonly Color OwnNameColor = Color.FromHex("#FFE08A");
    static readonly Color OtherNameColor = Color.FromHex("#FFFFFF");

    /// <summary>Opacity of a player who has left or lost the connection.</summary>
    const float AbsentAlpha = 0.45f;

    public Image AvatarImage = null!;
    public Image ShipImage = null!;
    public Text NameText = null!;
    public Text StatusText = null!;
    public ControlGroup Group = null!;
    public GameObject WinnerCrown = null!;

    /// <summary>Number of the displayed seat; 0 if none.</summary>
    int seatNumber;

    /// <summary>Returns the view of a seat; null if it is not displayed.</summary>
    public static UIRect? Find(int seat) =>
        GameObject
            .FindAll<MatchResultSeat>()
            .FirstOrDefault(view => view.seatNumber == seat && view.GameObject.IsActive)
            ?.Get<UIRect>();

    public void Show(MatchSeat seat, string status, bool hasWon)
    {
        seatNumber = seat.Number;
        AvatarImage.Sprite = Avatars.GetPicture(seat.Card.Avatar);
        ShipImage.Sprite = seat.ShipSprite;
        NameText.Value = Text.Escape(seat.Card.Name);
        NameText.Color = seat.IsMe ? OwnNameColor : OtherNameColor;
        StatusText.Value = status;
        WinnerCrown.SetActive(hasWon);
        Group.Alpha = seat.IsConnected && seat.Exit == null ? 1 : AbsentAlpha;
    }
}
