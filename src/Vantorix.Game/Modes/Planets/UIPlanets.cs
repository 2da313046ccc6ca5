namespace Vantorix.Game;

/// <summary>The five planets, and how far the player has come on each.</summary>
public sealed class UIPlanets : SingletonPopup<UIPlanets>
{
    internal static bool isBack;

    public Transform rows = null!;
    public Button btnClose = null!;

    bool isLeaving;

    public void Show() => Show(null, true, null);

    protected override void Start()
    {
        isBack = false;
        btnClose.OnClick.Set(Hide);
        foreach (Planet planet in Planet.All)
            Templates.Create("UI/PlanetRow", parent: rows).Get<ChoseHeroLevel>()!.Show(planet, Fly);
    }

    void Fly(Planet planet)
    {
        SoundManager.Instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        if (isLeaving || !IsOpen(planet) || !TryPay())
            return;
        isLeaving = true;
        (ItemManager.planetHero, GameManager.levelScene) = (planet.Number, planet.NextLevel);
        Hide(() => WaitScene.LoadScene(Array.Find(BattleMode.All, mode => mode.Id == GamePlayMode.Terra + planet.Number - 1)!.Loading));
    }

    /// <summary>Or says what is missing.</summary>
    internal static bool IsOpen(Planet planet)
    {
        LocalizationManager texts = LocalizationManager.Instance;
        string? missing =
            !planet.IsReached ? texts.GetLocalizedValue("planet_locked", Planet.All[planet.Number - 2].Title)
            : DecodeData.Get(GAMESTATE.LEVEL) < planet.Level ? texts.GetLocalizedValue(LocalizationKey.msg_pass_x_lv_campaign_first, planet.Level - 1)
            : ItemManager.GetAllCurrentStar() < planet.Stars ? texts.GetLocalizedValue("msg_require_star", planet.Stars)
            : null;
        if (missing != null)
            ToastManager.instance.Show(missing);
        return missing == null;
    }

    internal static bool TryPay()
    {
        if (ItemManager.TryPayEnergy(ItemManager.costEnergyCampaign))
            return true;
        PopupBonusEnergy.Show();
        return false;
    }
}

/// <summary>A planet in the list.</summary>
public sealed class ChoseHeroLevel : Component
{
    public Image picture = null!;
    public Text txtName = null!, currentLevel = null!;
    public GameObject ojLockPlanet = null!;
    public Button btnClickLevel = null!;

    internal void Show(Planet planet, Action<Planet> fly)
    {
        picture.Sprite = Sprite.Load("backgrounds/planet-" + planet.Number);
        txtName.Value = planet.Title;
        currentLevel.Value = planet.IsReached ? $"{planet.NextLevel}/{Planet.Levels}" : "";
        ojLockPlanet.SetActive(!planet.IsReached);
        btnClickLevel.OnClick.Set(() => fly(planet));
    }
}
