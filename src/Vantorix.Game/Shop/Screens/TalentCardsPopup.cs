namespace Vantorix.Game;

/// <summary>Shows the talent cards and sells their levels.</summary>
public sealed class TalentCardsPopup : SingletonPopup<TalentCardsPopup>
{
    public Transform Grid = null!;
    public Button CloseButton = null!;
    public TalentCardDetails DetailsView = null!;

    readonly List<TalentCardCell> cells = [];
    string selectedKey = "";

    public static void Show() => Instance.ShowOnTop();

    protected override void Start()
    {
        bool hasGift = TalentCards.TryGiveFirstCard();
        CloseButton.Clicked.SetOnlyListener(Hide);
        foreach ((string key, string picture, string name) in TalentCards.All)
        {
            TalentCardCell cell = Templates.Create("UI/TalentCardCell", parent: Grid).Get<TalentCardCell>()!;
            cell.GameObject.Name = name;
            cell.ShowCard(key, picture, name, onBought: () => Select(key));
            cell.Button.Clicked.SetOnlyListener(() =>
            {
                SoundManager.PlayClick();
                Select(key);
            });
            cells.Add(cell);
        }
        Select(hasGift ? SaveKeys.CardSuperTime : TalentCards.RecommendedCard);
        // Crystals bought on top of this popup may raise the VIP level, and some VIP levels include a card.
        GameObject.Add<RefreshWhenUncovered>().Refresh = () => Select(selectedKey);
        if (hasGift)
            ToastManager.Instance.Show($"{Localize("free_gift_title")} · {Localize("talent_card_super_time")}");
    }

    /// <param name="key">The card's key; see <see cref="TalentCards"/>.</param>
    void Select(string key)
    {
        if (!this.Exists())
            return;
        selectedKey = key;
        foreach (TalentCardCell cell in cells)
        {
            cell.Refresh();
            cell.SelectionFrame.SetActive(cell.Key == key);
        }
        DetailsView.Show(key);
    }
}

/// <summary>Shows what the selected card does at its current level and at the next one.</summary>
public sealed class TalentCardDetails : Component
{
    public Text NameText = null!;
    public Text LevelText = null!;
    public Text CurrentEffectText = null!;
    public Text NextLevelText = null!;
    public Text NextEffectText = null!;
    public Text RequirementText = null!;

    public void Show(string key)
    {
        int level = TalentCards.GetLevel(key);
        (TalentId id, int nextTalentLevel) = TalentLevels.GetCardTalent(key, level + 1);
        Talent talent = Talent.Of(id);
        NameText.Value = Localize(Array.Find(TalentCards.All, card => card.Key == key).Name);
        LevelText.Value = Localize("level_number_short", $"{level}/{TalentCards.MaxLevel}");
        CurrentEffectText.Value = talent.Level > 0 ? talent.DescribeEffect(talent.Level) : "–";
        bool hasNext = TalentCards.FindNextPrice(key) is not null;
        NextLevelText.Value = hasNext ? Localize("level_number_short", $"{level + 1}/{TalentCards.MaxLevel}") : "";
        NextEffectText.Value = hasNext ? talent.DescribeEffect(nextTalentLevel) : "";
        RequirementText.Value = TalentCards.FindFreeSourceText(key) ?? GetMissingStarsText(key);
    }

    static string GetMissingStarsText(string key) =>
        TalentCards.FindNextPrice(key) is { } next && CampaignRecords.CountAllStars() < next.Stars
            ? Localize("msg_require_star", next.Stars)
            : "";
}

/// <summary>A card in the colour of its level, with a button to buy the next one.</summary>
public sealed class TalentCardCell : Component
{
    const float BuyPauseSeconds = 0.6f;

    /// <summary>
    /// By level of the card, starting with 0. At level 0, the card appears in grey. Without a palette, it is bronze.
    /// </summary>
    static readonly string[] Palettes = ["card-silver", "", "card-silver", "card-gold"];

    public Image Picture = null!;
    public Text NameText = null!;
    public Text RequiredStarsText = null!;
    public Text StorePriceText = null!;
    public PriceTag PriceTag = null!;
    public Button Button = null!;
    public Button BuyButton = null!;
    public Button BuyInStoreButton = null!;
    public GameObject RequiredStars = null!;
    public GameObject CompleteLabel = null!;
    public GameObject SelectionFrame = null!;

    string iconName = "";
    Action? onBought;

    /// <summary>The card's key; see <see cref="TalentCards"/>.</summary>
    public string Key { get; private set; } = "";

    /// <param name="name">The text key of the card's name.</param>
    /// <param name="onBought">Runs when the player has bought a level of the card.</param>
    public void ShowCard(string key, string iconName, string name, Action onBought)
    {
        Key = key;
        this.iconName = iconName;
        this.onBought = onBought;
        NameText.Value = Localize(name);
        BuyButton.Clicked.SetOnlyListener(ClickBuy);
        BuyInStoreButton.Clicked.SetOnlyListener(ClickBuyInStore);
        Refresh();
    }

    void ClickBuy()
    {
        SoundManager.PlayClick();
        if (!TalentCards.TryBuy(Key))
            return;
        SoundManager.Instance.PlayInterfaceSound(Sounds.Unlock, isOneShot: true);
        Picture.Transform.BounceScale(new Vector2(0.25f), 0.5f, 2).RunWhilePaused();
        onBought?.Invoke();
        // The next level may cost crystals, so ignore a quick second tap.
        BuyButton.Interactable = false;
        CallLater(() => BuyButton.Interactable = true, BuyPauseSeconds, unscaled: true);
    }

    void ClickBuyInStore()
    {
        SoundManager.PlayClick();
        if (TalentCards.FindProduct(Key) is { } product)
            ProductStore.Buy(product.Id, _ => onBought?.Invoke());
    }

    public void Refresh()
    {
        if (!this.Exists())
            return;
        Product? product = TalentCards.FindProduct(Key);
        BuyInStoreButton.GameObject.SetActive(product != null);
        if (product != null)
            PlainPrice.Show(StorePriceText, product);
        int level = TalentCards.GetLevel(Key);
        Picture.Sprite = Sprite.Load("icons/" + iconName, Palettes[level]);
        Picture.Effects.Grey = level == 0 ? 0.9f : 0;
        (Price Price, int Stars)? nextCost = TalentCards.FindNextPrice(Key);
        BuyButton.GameObject.SetActive(nextCost != null);
        CompleteLabel.SetActive(nextCost == null);
        if (nextCost is not var (price, stars))
        {
            RequiredStars.SetActive(false);
            return;
        }
        bool hasEnoughStars = CampaignRecords.CountAllStars() >= stars;
        PriceTag.Show(price, hasEnoughStars);
        RequiredStarsText.Value = stars.ToString(System.Globalization.CultureInfo.InvariantCulture);
        RequiredStars.SetActive(!hasEnoughStars);
    }
}
