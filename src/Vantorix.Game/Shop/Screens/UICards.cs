namespace Vantorix.Game;

/// <summary>The feature cards.</summary>
public sealed class UICards : SingletonPopup<UICards>
{
    public Transform grid = null!;
    public Button btnClose = null!;

    readonly List<CardCell> cells = [];

    public static void Show() => Instance.Show(null, true, null);

    protected override void Start()
    {
        FeatureCards.Greet();
        btnClose.OnClick.Set(Hide);
        foreach ((string key, string picture, string name) in FeatureCards.All)
        {
            CardCell cell = Templates.Create("UI/CardCell", parent: grid).Get<CardCell>()!;
            cell.GameObject.Name = name;
            cell.Bind(key, picture, name, () => cells.ForEach(static one => one.Refresh()));
            cells.Add(cell);
        }
    }
}

/// <summary>A card in the colour of its level, and the way to the next one.</summary>
public sealed class CardCell : Component
{
    const float QuickTap = 0.6f;

    static readonly string[] Palettes = ["card-silver", "", "card-silver", "card-gold"];

    public Image picture = null!;
    public Text txtName = null!, txtStars = null!, txtStore = null!;
    public PriceTag price = null!;
    public Button btnBuy = null!, btnStore = null!;
    public GameObject stars = null!, owned = null!;

    string key = "", drawing = "";

    public void Bind(string key, string drawing, string name, Action bought)
    {
        (this.key, this.drawing) = (key, drawing);
        txtName.Value = Say(name);
        btnBuy.OnClick.Set(() =>
        {
            SoundManager.instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
            if (!FeatureCards.TryBuy(key))
                return;
            SoundManager.instance.PlaySoundUI(GAMESTATE.SOUND_UNLOCK, isOneShot: true);
            picture.Transform.PunchScale(new Vector2(0.25f), 0.5f, 2).Unscaled();
            bought();
            // The next level may cost crystals: a second quick tap was not meant for it.
            btnBuy.Interactable = false;
            Invoke(() => btnBuy.Interactable = true, QuickTap, unscaled: true);
        });
        btnStore.OnClick.Set(() =>
        {
            SoundManager.instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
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
        txtStore.Value = product?.PriceText ?? "";
        int level = FeatureCards.LevelOf(key);
        picture.Sprite = Sprite.Load("icons/" + drawing, Palettes[level]);
        picture.Effects.Grey = level == 0 ? 0.9f : 0;
        bool hasNext = FeatureCards.NextOf(key) is not null;
        btnBuy.GameObject.SetActive(hasNext);
        owned.SetActive(!hasNext);
        if (FeatureCards.NextOf(key) is not { } next)
        {
            stars.SetActive(false);
            return;
        }
        price.Show(next.Price);
        txtStars.Value = next.Stars.ToString(System.Globalization.CultureInfo.InvariantCulture);
        stars.SetActive(ItemManager.GetAllCurrentStar() < next.Stars);
    }
}
