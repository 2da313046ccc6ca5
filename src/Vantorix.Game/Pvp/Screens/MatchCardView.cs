namespace Vantorix.Game;

/// <summary>
/// A seat in the waiting room: random avatars flicker until a player takes it, then the player's card turns over.
/// </summary>
public sealed class MatchCardView : Component
{
    const int PilotCount = 30;
    const float FacesPerSecond = 9;
    const float TurnSeconds = 0.16f;
    const int FlickerShipCount = 10;

    /// <summary>Highest win rate shown, in percent. More would only discourage the opponents.</summary>
    const int MaxShownWinRate = 60;

    static readonly Color Own = Color.Hex("#FFE08A");
    static readonly Color Others = Color.White;
    static readonly Color Friends = Color.Hex("#8DF2AE");

    public GameObject taken = null!;
    public GameObject free = null!;
    public Image face = null!;
    public Image frame = null!;
    public Image ship = null!;
    public Image flag = null!;
    public Image search = null!;
    public Image glow = null!;
    public Image vip = null!;
    public Image pilot = null!;
    public Image emblem = null!;
    public Text txtName = null!;
    public Text txtLevel = null!;
    public Text txtPower = null!;
    public Text txtWins = null!;
    public Text txtClan = null!;
    public Text txtTitle = null!;
    public Text txtArena = null!;
    public Image[] hearts = [];

    /// <summary>One icon for each evolution of the ship.</summary>
    public GameObject[] stages = [];
    public MatchStanding standing = null!;

    int shown = -1;
    float nextFace;

    /// <summary>The ship to reveal while random ships flicker; null otherwise.</summary>
    Sprite? own;

    /// <summary>Starts the flicker of random ships, or ends it and reveals the drawn one.</summary>
    public void SetShipFlicker(bool isDrawing)
    {
        if (!taken.ActiveSelf || isDrawing == (own != null))
            return;
        if (isDrawing)
        {
            own = ship.Sprite;
            return;
        }
        ship.Sprite = own;
        own = null;
        ship.Transform.PunchScale(new Vector2(0.35f), 0.5f, 4).Unscaled();
        SoundManager.Instance.PlaySoundUI("match-rival", isOneShot: true);
    }

    public void Show(MatchSeat? seat, bool isFriend)
    {
        int number = seat?.Number ?? -1;
        if (number == shown && seat is not { IsMe: true })
            return;
        bool isNew = number != shown && seat is { IsMe: false };
        shown = number;
        taken.SetActive(seat != null);
        free.SetActive(seat == null);
        if (seat == null)
            return;
        MatchCard card = seat.Card;
        face.Sprite = Avatars.Picture(card.face);
        frame.Sprite = Avatars.Frame(card.userLevel);
        Sprite actualShip = Sprite.Load(
            ShipLooks.SpriteOf(Math.Clamp(card.ship, 1, GameNumbers.MAX_SHIP)),
            Costumes.PaletteOf(card.costume, card.skin)
        );
        if (own != null)
            own = actualShip;
        else
            ship.Sprite = actualShip;
        FlagManager.Show(flag, card.country);
        txtName.Value = Text.Escape(card.name);
        if (seat.IsMe)
            txtName.Color = Own;
        else
            txtName.Color = isFriend ? Friends : Others;
        txtLevel.Value = $"{card.userLevel}";
        txtPower.Value = Number(card.power);
        txtWins.Value = card.wins > MaxShownWinRate ? $">{MaxShownWinRate}%" : $"{card.wins}%";
        txtClan.Value = Text.Escape(card.clan ?? "");
        emblem.GameObject.SetActive(txtClan.Value != "" && card.emblem >= 0);
        emblem.Sprite = ClanHomeManager.Emblem(card.emblem);
        ShowStages(card);
        txtTitle.Value = card.title > 0 ? MatchSeasons.TitleOfRank(card.title) : "";
        ShowArena(card);
        vip.GameObject.SetActive(card.vip > 0);
        if (card.vip > 0)
            vip.Sprite = Sprite.Load($"icons/vip-{Math.Min(card.vip, 12)}");
        pilot.Transform.Parent!.GameObject.SetActive(card.pilot > 0);
        if (card.pilot > 0)
            pilot.Sprite = PilotBook.Portrait(Math.Min(card.pilot, PilotCount));
        standing.Show(card.points);
        if (isNew)
            TurnOver();
    }

    /// <summary>
    /// Shows how often the ship has evolved, unless it is drawn at random: that would reveal it too early.
    /// </summary>
    void ShowStages(MatchCard card)
    {
        bool isDrawn = MatchFlow.Current is { Terms.IsDrawn: true };
        for (int i = 0; i < stages.Length; i++)
            stages[i].SetActive(!isDrawn && i < card.evolve);
    }

    /// <summary>
    /// Shows arena wins and hearts. Opponents in the arena have the same number of wins, but not always of hearts.
    /// </summary>
    void ShowArena(MatchCard card)
    {
        bool isArena = MatchFlow.Current is { Terms.kind: PVPType.PVPArena };
        txtArena.Value = isArena ? Localize("arena_note", MatchFlow.Current!.Terms.wins) : "";
        for (int i = 0; i < hearts.Length; i++)
            hearts[i].GameObject.SetActive(isArena && i < card.hearts);
    }

    void TurnOver()
    {
        SoundManager.Instance.PlaySoundUI("match-rival", isOneShot: true);
        Transform.LocalScale = new Vector2(0.05f, 1.06f);
        Transform.TweenScale(1, TurnSeconds * 2).Ease(Ease.OutBack).Unscaled();
        glow.Color = glow.Color.WithAlpha(0.9f);
        glow.TweenAlpha(0, 0.7f).Unscaled();
    }

    protected override void Update()
    {
        bool isFlickering = free.ActiveSelf || own != null;
        if (!isFlickering || Time.UnscaledNow < nextFace)
            return;
        nextFace = (float)Time.UnscaledNow + 1 / FacesPerSecond;
        if (own != null)
            ship.Sprite = Sprite.Load(ShipLooks.SpriteOf(1 + System.Random.Shared.Next(FlickerShipCount)));
        else
            search.Sprite = Avatars.Picture(1 + System.Random.Shared.Next(Avatars.Count));
    }
}
