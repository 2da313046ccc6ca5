namespace Vantorix.Game;

/// <summary>What has happened to a player since the last update of the chip.</summary>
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
        MatchSeat? previous = shown;
        shown = seat;
        bool isOut = IsOut(seat);
        bool isNewPlayer = previous?.Number != seat.Number;
        if (isNewPlayer)
        {
            face.Sprite = Avatars.Picture(seat.Card.face);
            txtName.Value = Text.Escape(ShortenName(seat.Card.name));
            bool isFriend = seat.Side == MatchFlow.Current?.Me?.Side;
            txtName.Color = isFriend ? Friend : Color.White;
            if (seat.IsMe)
                txtName.Color = Own;
        }
        if (isNewPlayer || HasNewShip(previous!.Run, seat.Run))
            ship.Sprite = seat.Ship;
        evolved.SetActive(seat.Run.evolve > 0);
        txtWave.Value = $"{seat.Run.wave}";
        for (int i = 0; i < lives.Length; i++)
            lives[i].GameObject.SetActive(form.Lives > 1 && i < seat.Run.lives);
        fallen.SetActive(isOut);
        const float OutAlpha = 0.7f;
        const float AwayAlpha = 0.45f;
        if (isOut)
            group.Alpha = OutAlpha;
        else
            group.Alpha = seat.IsHere ? 1 : AwayAlpha;
        if (isNewPlayer)
            return MatchChipNews.None;
        if (seat.Run.wave > previous!.Run.wave)
            txtWave.Transform.PunchScale(new Vector2(0.5f), 0.35f, 4).Unscaled();
        return NewsSince(previous, seat);
    }

    static bool HasNewShip(MatchRun previous, MatchRun run) =>
        (previous.ship, previous.skin, previous.isGolden) != (run.ship, run.skin, run.isGolden);

    static MatchChipNews NewsSince(MatchSeat previous, MatchSeat seat)
    {
        if (IsOut(seat))
            return IsOut(previous) ? MatchChipNews.None : MatchChipNews.Fallen;
        if (seat.Run.lives < previous.Run.lives)
            return MatchChipNews.LostShip;
        return previous.IsHere && !seat.IsHere ? MatchChipNews.Away : MatchChipNews.None;
    }

    public void ShowAttacks(MatchAttacks attacks)
    {
        bool isPlaying = shown is { } seat && !IsOut(seat);
        charge.Fill = isPlaying ? attacks.ChargeOf(shown!.Number) : 0;
        protection.Fill = isPlaying && shown!.IsMe ? attacks.ProtectionShare : 0;
    }

    string ShortenName(string name)
    {
        if (name.Length <= maxNameLength)
            return name;
        int length = maxNameLength - 1;
        // Do not cut an emoji in half.
        if (char.IsHighSurrogate(name[length - 1]))
            length--;
        return name[..length] + "…";
    }

    static bool IsOut(MatchSeat seat) => seat.Exit != null || (seat.Run is { n: > 0, lives: <= 0 });
}
