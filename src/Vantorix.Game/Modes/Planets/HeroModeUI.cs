namespace Vantorix.Game;

/// <summary>The clock of a planet's wave, and the two ships between which the player can change.</summary>
public sealed class HeroModeUI : Component
{
    const float Soon = 20, Late = 10, Danger = 5, Faded = 0.4f;

    static HeroModeUI? instance;

    public Text waveTimeUI = null!;
    public GameObject dangerPanel = null!;
    public Button btnBackUpShip1 = null!, btnBackUpShip2 = null!;

    public static HeroModeUI? Instance => instance.IsAlive() ? instance : null;

    protected override void Wake()
    {
        instance = this;
        updateWaveTime(0);
    }

    protected override void Start()
    {
        bool hasTwo = HeroFleet.At(0) != HeroFleet.At(1);
        foreach ((Button button, int place) in new[] { (btnBackUpShip1, 0), (btnBackUpShip2, 1) })
        {
            button.GameObject.SetActive(hasTwo);
            button.Transform.Find("Icon")!.GameObject.Get<Image>()!.Sprite = Sprite.Load(ShipLooks.SpriteOf(HeroFleet.At(place) + 1));
            button.OnClick.Set(() => Call(place));
        }
    }

    protected override void Update()
    {
        Fade(btnBackUpShip1, 0);
        Fade(btnBackUpShip2, 1);
        if (Input.KeyDown(Key.D1))
            Call(0);
        if (Input.KeyDown(Key.D2))
            Call(1);
    }

    static bool IsFlying(int place) => TheShip.Kind == HeroFleet.At(place);

    static void Fade(Button button, int place) => button.GameObject.Get<CanvasGroup>()!.Alpha = IsFlying(place) ? Faded : 1;

    static void Call(int place)
    {
        if (!GameManager.isPlaying || IsFlying(place) || TheShip.Body is not { isDie: false } ship)
            return;
        BattleEffects.Spawn("FxEnemyTele", ship.Transform.Position);
        ship.Board(HeroFleet.At(place));
    }

    public void updateWaveTime(float time)
    {
        waveTimeUI.Value = time > 0 ? $"{time}" : "";
        waveTimeUI.Color = Color.Hex(time > Soon ? "#00C5EC" : time >= Late ? "#FFD800" : "#FF3030");
        dangerPanel.SetActive(time is > 0 and <= Danger);
    }
}
