namespace Vantorix.Game;

/// <summary>What has happened to a player since the last update of the panel.</summary>
public enum MatchPlayerNews
{
    None,
    LostShip,

    /// <summary>The player is out of the match.</summary>
    Out,

    /// <summary>The player has lost the connection.</summary>
    LostConnection,
}

/// <summary>Shows a player of the match during the battle: avatar, ship, wave and ships left.</summary>
public sealed class MatchPlayerPanel : Component
{
    static readonly Color OwnNameColor = Color.FromHex("#FFE08A");
    static readonly Color FriendNameColor = Color.FromHex("#8DF2AE");

    const float OutAlpha = 0.7f;
    const float DisconnectedAlpha = 0.45f;

    public Image AvatarImage = null!;
    public Image ShipImage = null!;

    /// <summary>Fills until the player's next attack.</summary>
    public Image ChargeRing = null!;

    /// <summary>Shrinks until the player can be attacked again.</summary>
    public Image ProtectionShield = null!;
    public Image[] LifeIcons = [];
    public Text NameText = null!;
    public Text WaveText = null!;
    public ControlGroup Group = null!;
    public GameObject OutMark = null!;
    public GameObject EvolvedMark = null!;

    /// <summary>Number of characters of a name that fit.</summary>
    int maxNameLength = 20;
    MatchSeat? shownSeat;

    /// <summary>Number of the displayed seat; 0 if none.</summary>
    public int SeatNumber => GameObject.IsActiveSelf && shownSeat != null ? shownSeat.Number : 0;

    /// <summary>
    /// Makes the panel narrower. The ship shrinks and moves next to the name, to leave room for the wave.
    /// </summary>
    public void ShrinkTo(float width)
    {
        const float Height = 74;
        const float AvatarWidth = 44;
        const float ShipWidth = 20;
        const float NameLeft = 26;
        const float NameMargin = 6;
        const float LetterWidth = 6.5f;
        const float ShipX = 15;
        const float ShipY = 16;
        const float WaveY = 11;
        const float WaveHeight = 40;
        const float WaveMargin = 4;
        const float NameY = 15;
        const float NameHeight = 22;

        maxNameLength = (int)((width - NameLeft - NameMargin) / LetterWidth);
        Transform.GameObject.Get<UIRect>()!.SizeDelta = new Vector2(width, Height);
        foreach (UIRect picture in new[] { ShipImage.Rect, ProtectionShield.Rect })
        {
            picture.Anchor = Vector2.Zero;
            picture.AnchoredPosition = new Vector2(ShipX, ShipY);
            picture.SizeDelta = new Vector2(ShipWidth);
        }
        WaveText.Rect.AnchoredPosition = new Vector2((AvatarWidth + width) / 2, WaveY);
        WaveText.Rect.SizeDelta = new Vector2(width - AvatarWidth - WaveMargin, WaveHeight);
        NameText.Rect.AnchoredPosition = new Vector2((NameLeft - NameMargin) / 2, NameY);
        NameText.Rect.SizeDelta = new Vector2(-NameLeft - NameMargin, NameHeight);
    }

    /// <summary>Updates the panel and returns what has happened to the player since the last call.</summary>
    public MatchPlayerNews Show(MatchSeat seat, MatchFormat format)
    {
        MatchSeat? previous = shownSeat;
        shownSeat = seat;
        bool isNewPlayer = previous?.Number != seat.Number;
        if (isNewPlayer)
            ShowPlayer(seat);
        if (isNewPlayer || HasNewShip(previous!.Progress, seat.Progress))
            ShipImage.Sprite = seat.ShipSprite;
        ShowProgress(seat, format);
        if (isNewPlayer)
            return MatchPlayerNews.None;
        if (seat.Progress.Wave > previous!.Progress.Wave)
            WaveText.Transform.BounceScale(new Vector2(0.5f), 0.35f, 4).RunWhilePaused();
        return GetNews(previous, seat);
    }

    void ShowPlayer(MatchSeat seat)
    {
        AvatarImage.Sprite = Avatars.GetPicture(seat.Card.Avatar);
        NameText.Value = Text.Escape(ShortenName(seat.Card.Name));
        bool isTeammate = seat.Team == MatchFlow.Current?.Me?.Team;
        NameText.Color = isTeammate ? FriendNameColor : Color.White;
        if (seat.IsMe)
            NameText.Color = OwnNameColor;
    }

    void ShowProgress(MatchSeat seat, MatchFormat format)
    {
        EvolvedMark.SetActive(seat.Progress.EvolveLevel > 0);
        WaveText.Value = $"{seat.Progress.Wave}";
        for (int i = 0; i < LifeIcons.Length; i++)
            LifeIcons[i].GameObject.SetActive(format.ShipsPerPlayer > 1 && i < seat.Progress.ShipsLeft);
        bool isOut = IsOut(seat);
        OutMark.SetActive(isOut);
        if (isOut)
            Group.Alpha = OutAlpha;
        else
            Group.Alpha = seat.IsConnected ? 1 : DisconnectedAlpha;
    }

    /// <summary>Whether the ship looks different from before.</summary>
    static bool HasNewShip(MatchProgress previous, MatchProgress current) =>
        current.Ship != previous.Ship
        || current.Skin != previous.Skin
        || current.IsGoldenGaugeFull != previous.IsGoldenGaugeFull;

    static MatchPlayerNews GetNews(MatchSeat previous, MatchSeat seat)
    {
        if (IsOut(seat))
            return IsOut(previous) ? MatchPlayerNews.None : MatchPlayerNews.Out;
        if (seat.Progress.ShipsLeft < previous.Progress.ShipsLeft)
            return MatchPlayerNews.LostShip;
        bool hasLostConnection = previous.IsConnected && !seat.IsConnected;
        return hasLostConnection ? MatchPlayerNews.LostConnection : MatchPlayerNews.None;
    }

    /// <summary>Shows the time until the player's next attack, and this player's protection against attacks.</summary>
    public void ShowAttacks(MatchAttacks attacks)
    {
        bool isPlaying = shownSeat is { } seat && !IsOut(seat);
        ChargeRing.Fill = isPlaying ? attacks.GetChargeProgress(shownSeat!.Number) : 0;
        ProtectionShield.Fill = isPlaying && shownSeat!.IsMe ? attacks.ProtectionShare : 0;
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

    /// <summary>
    /// Whether the player has left, has been removed or has lost all ships. The number of ships is unknown until the
    /// player has sent the first report.
    /// </summary>
    static bool IsOut(MatchSeat seat) =>
        seat.Exit != null || (seat.Progress is { SequenceNumber: > 0, ShipsLeft: <= 0 });
}
