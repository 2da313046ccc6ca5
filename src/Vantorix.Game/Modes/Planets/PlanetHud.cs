namespace Vantorix.Game;

/// <summary>HUD of a planet battle: the countdown of the wave, and two buttons to change the ship.</summary>
public sealed class PlanetHud : Component
{
    const int YellowSeconds = 20;
    const int RedSeconds = 10;
    const int DangerSeconds = 5;
    const float FadedAlpha = 0.4f;
    const float FadeRate = 8;
    const float PulseScale = 0.35f;
    const float PulseSeconds = 0.4f;
    const float CoverDistance = 0.75f;
    const float TimeUpSeconds = 2.2f;

    /// <summary>Vertical position of the "time is up" message while another text is on screen.</summary>
    const float LoweredTimeUpY = -730;

    static PlanetHud? instance;

    public Text WaveTimeText = null!;
    public GameObject DangerPanel = null!;
    public GameObject TimeUpPanel = null!;

    /// <summary>Tells how the remaining enemies attack.</summary>
    public Text TimeUpAttackText = null!;

    public Button FirstShipButton = null!;
    public Button SecondShipButton = null!;

    /// <summary>The usual position of the "time is up" message.</summary>
    Vector2 timeUpPosition;

    public static PlanetHud? Instance => instance.Exists() ? instance : null;

    protected override void Wake()
    {
        instance = this;
        timeUpPosition = TimeUpPanel.Get<UIRect>()!.AnchoredPosition;
        ShowWaveTime(0);
    }

    protected override void Start()
    {
        bool hasTwoShips = PlanetFleet.GetShip(0) != PlanetFleet.GetShip(1);
        SetUpShipButton(FirstShipButton, 0, hasTwoShips);
        SetUpShipButton(SecondShipButton, 1, hasTwoShips);
        if (hasTwoShips)
            MoveCountersBelowButtons();
    }

    static void SetUpShipButton(Button button, int slot, bool isShown)
    {
        button.GameObject.SetActive(isShown);
        Image icon = button.Transform.Find("Icon")!.GameObject.Get<Image>()!;
        icon.Sprite = Sprite.Load(ShipLooks.GetSpriteName(PlanetFleet.GetShip(slot)));
        button.Clicked.SetOnlyListener(() => SwitchShip(slot));
    }

    /// <summary>Moves the battle's counters below the ship buttons, which are on the same side.</summary>
    void MoveCountersBelowButtons()
    {
        const float Gap = 60;
        if (BattleScreen.Instance?.QuestCounter is not { } questCounter)
            return;
        UIRect counters = questCounter.Transform.Parent!.GameObject.Get<UIRect>()!;
        float buttonY = SecondShipButton.Get<UIRect>()!.AnchoredPosition.Y;
        counters.AnchoredPosition = counters.AnchoredPosition with { Y = buttonY - Gap };
    }

    protected override void Update()
    {
        KeepOtherMessagesAway();
        FadeButtonIfUnneeded(FirstShipButton, 0);
        FadeButtonIfUnneeded(SecondShipButton, 1);
        if (Input.WasKeyPressed(Key.D1))
            SwitchShip(0);
        if (Input.WasKeyPressed(Key.D2))
            SwitchShip(1);
    }

    /// <summary>
    /// Makes other messages wait as long as the "time is up" message is on screen. This can take longer than planned,
    /// because of slow motion or a pause.
    /// </summary>
    void KeepOtherMessagesAway()
    {
        const float ExtraSeconds = 0.2f;
        if (TimeUpPanel.IsActiveSelf)
            BattleManager.Instance?.Hud?.ReserveMessageTime(ExtraSeconds);
    }

    /// <summary>
    /// Tells the player how the remaining enemies will attack. The message avoids a text that is already on screen.
    /// </summary>
    internal void ShowTimeUp(TimeUpAttack attack)
    {
        SoundManager.Instance.PlayEffect("warning");
        TimeUpAttackText.Value = Localize("planet_time_up_" + attack);
        BattleHud? hud = BattleManager.Instance?.Hud;
        bool isTextShown = hud is { MessageSecondsLeft: > 0 };
        TimeUpPanel.Get<UIRect>()!.AnchoredPosition = isTextShown
            ? new Vector2(timeUpPosition.X, LoweredTimeUpY)
            : timeUpPosition;
        hud?.ReserveMessageTime(TimeUpSeconds);
        TimeUpPanel.SetActive(true);
        TimeUpPanel.Transform.LocalScale = new Vector2(1.6f);
        TimeUpPanel.Transform.TweenScale(1, 0.3f).Ease(Ease.OutBack);
        Tween.Delay(TimeUpSeconds, HideTimeUp, TimeUpPanel);
    }

    internal void HideTimeUp() => TimeUpPanel.SetActive(false);

    static bool IsShipInUse(int slot) => TheShip.Number == PlanetFleet.GetShip(slot);

    /// <summary>
    /// Fades the button out if its ship is in use, or if the button covers an enemy. Otherwise, fades it in again.
    /// </summary>
    static void FadeButtonIfUnneeded(Button button, int slot)
    {
        ControlGroup group = button.GameObject.Get<ControlGroup>()!;
        bool isUnneeded = IsShipInUse(slot) || CoversEnemy(button.Transform.Position);
        float targetAlpha = isUnneeded ? FadedAlpha : 1;
        group.Alpha += (targetAlpha - group.Alpha) * Math.Min(1, FadeRate * Time.Delta);
    }

    static bool CoversEnemy(Vector2 position) =>
        Battlefield.Enemies.Exists(enemy =>
            Vector2.DistanceSquared(enemy.Transform.Position, position) < CoverDistance * CoverDistance
        );

    static void SwitchShip(int slot)
    {
        if (!BattleManager.IsPlaying || IsShipInUse(slot) || TheShip.Player is not { IsDead: false } ship)
            return;
        BattleEffects.Spawn("Teleport", ship.Transform.Position);
        ship.ChangeShipAndLimitPower(PlanetFleet.GetShip(slot));
    }

    /// <param name="secondsLeft">0 hides the countdown.</param>
    public void ShowWaveTime(int secondsLeft)
    {
        string text = secondsLeft > 0 ? $"{secondsLeft}" : "";
        if (secondsLeft is > 0 and < RedSeconds && text != WaveTimeText.Value)
            WaveTimeText.Transform.BounceScale(new Vector2(PulseScale), PulseSeconds, 1);
        WaveTimeText.Value = text;
        WaveTimeText.Color = Color.FromHex(
            secondsLeft switch
            {
                > YellowSeconds => "#00C5EC",
                >= RedSeconds => "#FFD800",
                _ => "#FF3030",
            }
        );
        DangerPanel.SetActive(secondsLeft is > 0 and <= DangerSeconds);
    }
}
