namespace Vantorix.Game;

public enum MatchChipNews
{
    None,
    LostShip,
    Fallen,
    Away,
}

/// <summary>Shows a player of the match during the battle: avatar, ship, wave and ships left.</summary>
public sealed class MatchChip : Component
{
    static readonly Color Own = Color.Hex("#FFE08A");
    static readonly Color Friend = Color.Hex("#8DF2AE");

    public Image face = null!;
    public Image ship = null!;

    /// <summary>
    /// A ring that fills until the player's next attack, and a shield while the player is safe after one.
    /// </summary>
    public Image charge = null!;
    public Image protection = null!;
    public Image[] lives = [];
    public Text txtName = null!;
    public Text txtWave = null!;
    public CanvasGroup group = null!;
    public GameObject fallen = null!;
    public GameObject evolved = null!;

    /// <summary>Number of characters of a name that fit.</summary>
    int maxNameLength = 20;
    MatchSeat? shown;

    /// <summary>Number of the displayed seat; 0 if none.</summary>
    public int Seat => GameObject.ActiveSelf ? shown?.Number ?? 0 : 0;

    /// <summary>
    /// Makes the chip narrower. The ship shrinks and moves next to the name, to leave room for the wave.
    /// </summary>
    public void Narrow(float width)
    {
        const float Face = 44;
        const float Sign = 20;
        const float Name = 26;
        const float Letter = 6.5f;
        maxNameLength = (int)((width - Name - 6) / Letter);
        Transform.GameObject.Get<UIRect>()!.SizeDelta = new Vector2(width, 74);
        foreach (UIRect sign in new[] { ship.Rect, protection.Rect })
        {
            sign.Anchor = Vector2.Zero;
            sign.AnchoredPosition = new Vector2(15, 16);
            sign.SizeDelta = new Vector2(Sign);
        }
        txtWave.Rect.AnchoredPosition = new Vector2((Face + width) / 2, 11);
        txtWave.Rect.SizeDelta = new Vector2(width - Face - 4, 40);
        txtName.Rect.AnchoredPosition = new Vector2((Name - 6) / 2, 15);
        txtName.Rect.SizeDelta = new Vector2(-Name - 6, 22);
    }

    /// <summary>Updates the chip and returns what has happened to the player since the last call.</summary>
    public MatchChipNews Show(MatchSeat seat, MatchForm form)
    {
        MatchSeat? before = shown;
        shown = seat;
        bool isOut = IsOut(seat);
        if (before?.Number != seat.Number)
        {
            face.Sprite = Avatars.Picture(seat.Card.face);
            txtName.Value = Text.Escape(Short(seat.Card.name));
            txtName.Color =
                seat.IsMe ? Own
                : seat.Side == MatchFlow.Current?.Me?.Side ? Friend
                : Color.White;
        }
        if (
            before?.Number != seat.Number
            || (before.Run.ship, before.Run.skin, before.Run.isGolden)
                != (seat.Run.ship, seat.Run.skin, seat.Run.isGolden)
        )
            ship.Sprite = seat.Ship;
        evolved.SetActive(seat.Run.evolve > 0);
        txtWave.Value = $"{seat.Run.wave}";
        for (int i = 0; i < lives.Length; i++)
            lives[i].GameObject.SetActive(form.Lives > 1 && i < seat.Run.lives);
        fallen.SetActive(isOut);
        group.Alpha =
            isOut ? 0.7f
            : seat.IsHere ? 1
            : 0.45f;
        if (before == null || before.Number != seat.Number)
            return MatchChipNews.None;
        if (seat.Run.wave > before.Run.wave)
            txtWave.Transform.PunchScale(new Vector2(0.5f), 0.35f, 4).Unscaled();
        return isOut
            ? IsOut(before)
                ? MatchChipNews.None
                : MatchChipNews.Fallen
            : seat.Run.lives < before.Run.lives
                ? MatchChipNews.LostShip
                : before.IsHere && !seat.IsHere
                    ? MatchChipNews.Away
                    : MatchChipNews.None;
    }

    public void ShowAttacks(MatchAttacks attacks)
    {
        bool flies = shown is { } seat && !IsOut(seat);
        charge.Fill = flies ? attacks.ChargeOf(shown!.Number) : 0;
        protection.Fill = flies && shown!.IsMe ? attacks.ProtectionShare : 0;
    }

    string Short(string name) =>
        name.Length <= maxNameLength
            ? name
            : name[..(maxNameLength - (char.IsHighSurrogate(name[maxNameLength - 2]) ? 2 : 1))] + "…";

    static bool IsOut(MatchSeat seat) => seat.Exit != null || (seat.Run is { n: > 0, lives: <= 0 });
}
