namespace Vantorix.Game;

/// <summary>HUD of a planet battle: the countdown of the wave, and two buttons to change the ship.</summary>
public sealed class HeroModeUI : Component
{
    const float YellowSeconds = 20;
    const float RedSeconds = 10;
    const float DangerSeconds = 5;
    const float FadedAlpha = 0.4f;
    const float FadeRate = 8;
    const float PulseScale = 0.35f;
    const float PulseSeconds = 0.4f;
    const float CoverDistance = 0.75f;
    const float TimeUpSeconds = 2.2f;

    /// <summary>Vertical position of the "time is up" message while another text is on screen.</summary>
    const float LoweredTimeUpY = -730;

    static HeroModeUI? instance;

    Vector2 timeUpPosition;

    public Text waveTimeUI = null!;
    public GameObject dangerPanel = null!;
    public GameObject timeUp = null!;

    /// <summary>Tells how the remaining enemies attack.</summary>
    public Text trickLine = null!;
    public Button btnBackUpShip1 = null!;
    public Button btnBackUpShip2 = null!;

    public static HeroModeUI? Instance => instance.IsAlive() ? instance : null;

    protected override void Wake()
    {
        instance = this;
        timeUpPosition = timeUp.Get<UIRect>()!.AnchoredPosition;
        updateWaveTime(0);
    }

    protected override void Start()
    {
        bool hasTwo = HeroFleet.ShipAt(0) != HeroFleet.ShipAt(1);
        foreach ((Button button, int slot) in new[] { (btnBackUpShip1, 0), (btnBackUpShip2, 1) })
        {
            button.GameObject.SetActive(hasTwo);
            button.Transform.Find("Icon")!.GameObject.Get<Image>()!.Sprite = Sprite.Load(
                ShipLooks.SpriteOf(HeroFleet.ShipAt(slot) + 1)
            );
            button.OnClick.Set(() => SwitchShip(slot));
        }
        if (hasTwo)
            MoveCountersBelowButtons();
    }

    /// <summary>Moves the battle's counters below the ship buttons, which are on the same side.</summary>
    void MoveCountersBelowButtons()
    {
        const float Gap = 60;
        if (UIGameplay.instance?.uiQuest is not { } questPanel)
            return;
        UIRect counters = questPanel.Transform.Parent!.GameObject.Get<UIRect>()!;
        counters.AnchoredPosition = counters.AnchoredPosition with
        {
            Y = btnBackUpShip2.Get<UIRect>()!.AnchoredPosition.Y - Gap,
        };
    }

    protected override void Update()
    {
        const float ExtraSeconds = 0.2f;
        // Slow motion or a pause keeps the message on screen for longer, so hints must wait longer, too.
        if (timeUp.ActiveSelf)
            GameManager.Instance?.hud?.ReserveDialog(ExtraSeconds);
        Fade(btnBackUpShip1, 0);
        Fade(btnBackUpShip2, 1);
        if (Input.KeyDown(Key.D1))
            SwitchShip(0);
        if (Input.KeyDown(Key.D2))
            SwitchShip(1);
    }

    /// <summary>
    /// Tells the player how the remaining enemies will attack. The message avoids a text that is already on screen.
    /// </summary>
    internal void ShowTimeUp(PlanetTrick trick)
    {
        SoundManager.Instance.PlaySoundFx("warning");
        trickLine.Value = Localize("trick_" + trick);
        MGCanvasHUD? hud = GameManager.Instance?.hud;
        bool isTextShown = hud is { DialogTimeLeft: > 0 };
        timeUp.Get<UIRect>()!.AnchoredPosition = isTextShown
            ? new Vector2(timeUpPosition.X, LoweredTimeUpY)
            : timeUpPosition;
        hud?.ReserveDialog(TimeUpSeconds);
        timeUp.SetActive(true);
        timeUp.Transform.LocalScale = new Vector2(1.6f);
        timeUp.Transform.TweenScale(1, 0.3f).Ease(Ease.OutBack);
        Tween.Delay(TimeUpSeconds, HideTimeUp, timeUp);
    }

    internal void HideTimeUp() => timeUp.SetActive(false);

    static bool IsShipInUse(int slot) => TheShip.Index == HeroFleet.ShipAt(slot);

    /// <summary>Fades the button of the ship in use, and any button that covers an enemy.</summary>
    static void Fade(Button button, int slot)
    {
        CanvasGroup group = button.GameObject.Get<CanvasGroup>()!;
        float alpha = IsShipInUse(slot) || CoversEnemy(button.Transform.Position) ? FadedAlpha : 1;
        group.Alpha += (alpha - group.Alpha) * Math.Min(1, FadeRate * Time.Delta);
    }

    static bool CoversEnemy(Vector2 position) =>
        GameManager.aliveEnemies.Exists(enemy =>
            Vector2.DistanceSquared(enemy.Transform.Position, position) < CoverDistance * CoverDistance
        );

    static void SwitchShip(int slot)
    {
        if (!GameManager.isPlaying || IsShipInUse(slot) || TheShip.Player is not { isDead: false } ship)
            return;
        BattleEffects.Spawn("FxEnemyTele", ship.Transform.Position);
        ship.SwitchShip(HeroFleet.ShipAt(slot));
    }

    public void updateWaveTime(float time)
    {
        string text = time > 0 ? $"{time}" : "";
        if (time is > 0 and < RedSeconds && text != waveTimeUI.Value)
            waveTimeUI.Transform.PunchScale(new Vector2(PulseScale), PulseSeconds, 1);
        waveTimeUI.Value = text;
        waveTimeUI.Color = Color.Hex(
            time switch
            {
                > YellowSeconds => "#00C5EC",
                >= RedSeconds => "#FFD800",
                _ => "#FF3030",
            }
        );
        dangerPanel.SetActive(time is > 0 and <= DangerSeconds);
    }
}
