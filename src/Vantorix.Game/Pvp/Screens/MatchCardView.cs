namespace Vantorix.Game;

/// <summary>
/// A seat in the waiting room: random avatars flicker until a player takes it, then the player's card turns over.
/// </summary>
public sealed class MatchCardView : Component
{
    const float FacesPerSecond = 9;
    const float TurnSeconds = 0.16f;
    const int FlickerShipCount = 10;
    const int HighestVipIcon = 12;

    /// <summary>Highest win rate shown, in percent. More would only discourage the opponents.</summary>
    const int MaxShownWinRate = 60;

    static readonly Color OwnNameColor = Color.FromHex("#FFE08A");
    static readonly Color OtherNameColor = Color.White;
    static readonly Color FriendNameColor = Color.FromHex("#8DF2AE");

    public GameObject PlayerPanel = null!;
    public GameObject SearchPanel = null!;
    public Image AvatarImage = null!;
    public Image AvatarFrame = null!;
    public Image ShipImage = null!;
    public Image FlagImage = null!;
    public Image FlickeringAvatar = null!;
    public Image Glow = null!;
    public Image VipImage = null!;
    public Image PilotImage = null!;
    public Image ClanEmblem = null!;
    public Text NameText = null!;
    public Text PlayerLevelText = null!;
    public Text CombatPowerText = null!;
    public Text WinRateText = null!;
    public Text ClanText = null!;
    public Text SeasonTitleText = null!;
    public Text ArenaWinsText = null!;
    public Image[] Hearts = [];

    /// <summary>One icon for each evolution of the ship.</summary>
    public GameObject[] EvolutionIcons = [];
    public MatchStanding Standing = null!;

    int shownSeat = -1;
    float nextFlickerTime;

    /// <summary>Whether random ships flicker on the card, instead of the one that was drawn.</summary>
    bool isShipFlickering;

    /// <summary>The player's actual ship. It stays hidden while random ships flicker.</summary>
    Sprite? actualShip;

    /// <summary>Starts the flicker of random ships, or ends it and reveals the drawn one.</summary>
    public void SetShipFlicker(bool mustFlicker)
    {
        if (!PlayerPanel.IsActiveSelf || isShipFlickering == mustFlicker)
            return;
        isShipFlickering = mustFlicker;
        if (isShipFlickering)
            return;
        ShipImage.Sprite = actualShip;
        ShipImage.Transform.BounceScale(new Vector2(0.35f), 0.5f, 4).RunWhilePaused();
        SoundManager.Instance.PlayInterfaceSound("match-rival", isOneShot: true);
    }

    /// <param name="seat">Null if nobody has taken the seat yet.</param>
    /// <param name="isFriend">Whether the seat belongs to the team of the player who looks at the screen.</param>
    public void Show(MatchSeat? seat, bool isFriend)
    {
        int number = seat?.Number ?? -1;
        // While a card is shown, only the player's own can change.
        if (number == shownSeat && seat is not { IsMe: true })
            return;
        bool isNewOpponent = number != shownSeat && seat is { IsMe: false };
        shownSeat = number;
        PlayerPanel.SetActive(seat != null);
        SearchPanel.SetActive(seat == null);
        if (seat == null)
            return;
        if (seat.IsMe)
            NameText.Color = OwnNameColor;
        else
            NameText.Color = isFriend ? FriendNameColor : OtherNameColor;
        ShowPlayer(seat.Card);
        ShowShip(seat.Card);
        ShowArena(seat.Card);
        if (isNewOpponent)
            TurnOver();
    }

    void ShowPlayer(MatchCard card)
    {
        NameText.Value = Text.Escape(card.Name);
        AvatarImage.Sprite = Avatars.GetPicture(card.Avatar);
        AvatarFrame.Sprite = Avatars.GetFrame(card.PlayerLevel);
        PlayerLevelText.Value = $"{card.PlayerLevel}";
        Countries.ShowFlag(FlagImage, card.CountryCode);
        ClanText.Value = Text.Escape(card.ClanName ?? "");
        ClanEmblem.GameObject.SetActive(ClanText.Value != "" && card.ClanEmblem >= 0);
        ClanEmblem.Sprite = ClanScreen.GetEmblemSprite(card.ClanEmblem);
        VipImage.GameObject.SetActive(card.VipLevel > 0);
        if (card.VipLevel > 0)
            VipImage.Sprite = Sprite.Load($"icons/vip-{Math.Min(card.VipLevel, HighestVipIcon)}");
        Standing.Show(card.MatchPoints);
        WinRateText.Value = card.WinPercent > MaxShownWinRate ? $">{MaxShownWinRate}%" : $"{card.WinPercent}%";
        SeasonTitleText.Value = card.LastSeasonTitle > 0 ? MatchSeasons.GetTitleName(card.LastSeasonTitle) : "";
    }

    /// <summary>
    /// Shows the ship, with its strength and its captain. While random ships flicker, it stays hidden.
    /// </summary>
    void ShowShip(MatchCard card)
    {
        actualShip = Sprite.Load(
            ShipLooks.GetSpriteName(Math.Clamp(card.Ship, 1, GameNumbers.ShipCount)),
            Costumes.GetPalette(card.Costume, card.Skin)
        );
        if (!isShipFlickering)
            ShipImage.Sprite = actualShip;
        ShowEvolutions(card);
        CombatPowerText.Value = FormatNumber(card.CombatPower);
        PilotImage.Transform.Parent!.GameObject.SetActive(card.Captain > 0);
        if (card.Captain > 0)
            PilotImage.Sprite = PilotBook.LoadPortrait(Math.Min(card.Captain, GameNumbers.PilotCount));
    }

    /// <summary>
    /// Shows how often the ship has evolved, unless it is drawn at random: that would reveal it too early.
    /// </summary>
    void ShowEvolutions(MatchCard card)
    {
        bool isRandomShip = MatchFlow.Current is { Terms.HasRandomShips: true };
        for (int i = 0; i < EvolutionIcons.Length; i++)
            EvolutionIcons[i].SetActive(!isRandomShip && i < card.EvolveLevel);
    }

    /// <summary>
    /// Shows arena wins and hearts. Opponents in the arena have the same number of wins, but not always of hearts.
    /// </summary>
    void ShowArena(MatchCard card)
    {
        bool isArena = MatchFlow.Current is { Terms.Kind: MatchKind.Arena };
        ArenaWinsText.Value = isArena ? Localize("arena_note", MatchFlow.Current!.Terms.ArenaWins) : "";
        for (int i = 0; i < Hearts.Length; i++)
            Hearts[i].GameObject.SetActive(isArena && i < card.ArenaHearts);
    }

    void TurnOver()
    {
        SoundManager.Instance.PlayInterfaceSound("match-rival", isOneShot: true);
        Transform.LocalScale = new Vector2(0.05f, 1.06f);
        Transform.TweenScale(1, TurnSeconds * 2).Ease(Ease.OutBack).RunWhilePaused();
        Glow.Color = Glow.Color.WithAlpha(0.9f);
        Glow.TweenAlpha(0, 0.7f).RunWhilePaused();
    }

    protected override void Update()
    {
        bool areAvatarsFlickering = SearchPanel.IsActiveSelf;
        if ((!areAvatarsFlickering && !isShipFlickering) || Time.UnscaledNow < nextFlickerTime)
            return;
        nextFlickerTime = (float)Time.UnscaledNow + 1 / FacesPerSecond;
        if (isShipFlickering)
            ShipImage.Sprite = Sprite.Load(ShipLooks.GetSpriteName(1 + GameRandom.Range(0, FlickerShipCount)));
        else
            FlickeringAvatar.Sprite = Avatars.GetPicture(1 + GameRandom.Range(0, Avatars.Count));
    }
}
