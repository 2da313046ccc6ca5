/*
 * Builds one cell per entry of FeatureCards.All and keeps the cells and the detail panel in step
 * with the player's card levels. UICards.Select is the centre: taps, purchases and the return from
 * a covering popup lead there, and it refreshes the cells, moves the highlight and fills the
 * detail panel. Cells hold no level or price of their own but read them from FeatureCards on each
 * refresh. A cell reports back only through the callback given to Bind.
 */
namespace Vantorix.Game;

/// <summary>Shows the feature cards and sells their levels.</summary>
public sealed class UICards : SingletonPopup<UICards>
{
    public Transform grid = null!;
    public Button btnClose = null!;
    public CardDetail detail = null!;

    readonly List<CardCell> cells = [];
    /// <summary>
    /// Key of the highlighted card, kept so that the popup can redraw the same selection when it is
    /// uncovered.
    /// </summary>
    string chosen = "";

    public static void Show() => Instance.ShowOnTop();

    protected override void Start()
    {
        // Must run before the cells are built, because Bind draws each cell at once and would
        // otherwise show the level before the gift.
        bool hasGift = FeatureCards.TryGiveFirstCard();
        btnClose.OnClick.Set(Hide);
        foreach ((string key, string picture, string name) in FeatureCards.All)
        {
            CardCell cell = Templates.Create("UI/CardCell", parent: grid).Get<CardCell>()!;
            cell.GameObject.Name = name;
            cell.Bind(key, picture, name, () => Select(key));
            cell.button.OnClick.Set(() =>
            {
                SoundManager.PlayClick();
                Select(key);
            });
            cells.Add(cell);
        }
        Select(hasGift ? SaveKeys.CARD_SUPER_TIME : FeatureCards.Recommended);
        // Crystals bought on top of this popup may raise the VIP level, and some VIP levels include a card.
        GameObject.Add<RefreshWhenUncovered>().Look = () => Select(chosen);
        if (hasGift)
            ToastManager.instance.Show($"{Localize("gift_title")} · {Localize("card_super")}");
    }

    void Select(string key)
    {
        // Store purchases and the uncover hook call this later, when the popup may already be
        // gone.
        if (!this.IsAlive())
            return;
        chosen = key;
        // Refreshes the other cells too, because a purchase can change more than the selected
        // card, for example through a higher VIP level.
        foreach (CardCell cell in cells)
        {
            cell.Refresh();
            cell.selected.SetActive(cell.Key == key);
        }
        detail.Show(key);
    }
}

/// <summary>Shows what the selected card does at its current level and at the next one.</summary>
public sealed class CardDetail : Component
{
    public Text txtName = null!;
    public Text txtLevel = null!;
    public Text txtNow = null!;
    public Text txtNextLevel = null!;
    public Text txtNext = null!;
    public Text txtStars = null!;

    public void Show(string key)
    {
        // The card's level and the talent's level are separate numbers: TalentOfCard turns card
        // level + 1 into a talent and its level. Without a next level, only the id from that call
        // is used.
        int level = FeatureCards.LevelOf(key);
        (TalentID id, int nextTalentLevel) = ItemManager.TalentOfCard(key, level + 1);
        Talent talent = Talent.Of((int)id);
        txtName.Value = Localize(Array.Find(FeatureCards.All, card => card.Key == key).Name);
        txtLevel.Value = Localize("hangar_lv", $"{level}/{FeatureCards.Levels}");
        txtNow.Value = talent.Level > 0 ? talent.Detail(talent.Level) : "–";
        bool hasNext = FeatureCards.NextCostOf(key) is not null;
        txtNextLevel.Value = hasNext ? Localize("hangar_lv", $"{level + 1}/{FeatureCards.Levels}") : "";
        txtNext.Value = hasNext ? talent.Detail(nextTalentLevel) : "";
        // A free source takes precedence over the star hint, which is empty when the stars suffice
        // or no level is left.
        txtStars.Value = FeatureCards.FreeSourceText(key) ?? MissingStarsText(key);
    }

    static string MissingStarsText(string key) =>
        FeatureCards.NextCostOf(key) is { } next && ItemManager.GetAllCurrentStar() < next.Stars
            ? Localize("msg_require_star", next.Stars)
            : "";
}

/// <summary>A card in the colour of its level, with a button to buy the next one.</summary>
public sealed class CardCell : Component
{
    const float BuyPauseSeconds = 0.6f;

    /// <summary>By level of the card, starting with 0.</summary>
    static readonly string[] Palettes = ["card-silver", "", "card-silver", "card-gold"];

    public Image picture = null!;
    public Text txtName = null!;
    public Text txtStars = null!;
    public Text txtStore = null!;
    public PriceTag price = null!;
    public Button button = null!;
    public Button btnBuy = null!;
    public Button btnStore = null!;
    public GameObject stars = null!;
    public GameObject owned = null!;
    public GameObject selected = null!;

    string key = "";
    string iconName = "";

    public string Key => key;

    /// <summary>
    /// The callback runs after a successful upgrade, and also when the store's card ends, even if
    /// the player declined. It must therefore only redraw, not assume a purchase.
    /// </summary>
    public void Bind(string key, string iconName, string name, Action bought)
    {
        this.key = key;
        this.iconName = iconName;
        txtName.Value = Localize(name);
        btnBuy.OnClick.Set(() =>
        {
            SoundManager.PlayClick();
            if (!FeatureCards.TryBuy(key))
                return;
            SoundManager.instance.PlaySoundUI(Sounds.SOUND_UNLOCK, isOneShot: true);
            picture.Transform.PunchScale(new Vector2(0.25f), 0.5f, 2).Unscaled();
            // Redraws through Select before the pause starts. Refresh changes only whether the
            // button is visible, not Interactable, so it does not end the pause early.
            bought();
            // The next level may cost crystals, so ignore a quick second tap.
            btnBuy.Interactable = false;
            Invoke(() => btnBuy.Interactable = true, BuyPauseSeconds, unscaled: true);
        });
        btnStore.OnClick.Set(() =>
        {
            SoundManager.PlayClick();
            // Looks the product up at the tap, so the purchase follows the current state and not
            // that of Bind.
            if (FeatureCards.ProductOf(key) is { } product)
                InAppManager.Buy(product.Id, _ => bought());
        });
        Refresh();
    }

    public void Refresh()
    {
        if (!this.IsAlive())
            return;
        Product? product = FeatureCards.ProductOf(key);
        btnStore.GameObject.SetActive(product != null);
        if (product != null)
            PlainPrice.Show(txtStore, product);
        int level = FeatureCards.LevelOf(key);
        // The level is the index, so it must be 0 to 3. Levels 0 and 2 share a palette, and only
        // the grey effect below tells them apart.
        picture.Sprite = Sprite.Load("icons/" + iconName, Palettes[level]);
        picture.Effects.Grey = level == 0 ? 0.9f : 0;
        bool hasNext = FeatureCards.NextCostOf(key) is not null;
        btnBuy.GameObject.SetActive(hasNext);
        owned.SetActive(!hasNext);
        if (FeatureCards.NextCostOf(key) is not { } next)
        {
            stars.SetActive(false);
            return;
        }
        // Having exactly the required stars is enough: with 30 needed, 29 shows the star mark and
        // 30 hides it. The buy button stays visible either way, and TryBuy decides.
        bool isOpen = ItemManager.GetAllCurrentStar() >= next.Stars;
        price.Show(next.Price, isOpen);
        txtStars.Value = next.Stars.ToString(System.Globalization.CultureInfo.InvariantCulture);
        stars.SetActive(!isOpen);
    }
}
