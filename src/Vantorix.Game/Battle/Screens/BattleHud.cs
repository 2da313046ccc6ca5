namespace Vantorix.Game;

/// <summary>
/// What lies over the field during a battle: messages, gauges, and the buttons of the bomb and the shield. It contains
/// no rules of the game, but shows what the ship and the battle pass to it. This file has the messages. The buttons,
/// the keys and the gauges are in the others.
/// </summary>
public partial class BattleHud : Component
{
    public Sprite? PowerSprite;
    public Sprite? OverchargedPowerSprite;
    public Color PowerColor = Color.White;
    public Color OverchargedPowerColor = Color.FromHex("#FFB53A");

    /// <summary>Shows what a boss says, and hints.</summary>
    public Text? MessageText;
    public ControlGroup? MessagePanel;

    public ExpertItemHudSlot?[] ExpertItemSlots = new ExpertItemHudSlot?[2];

    /// <summary>When the current text has been read.</summary>
    double messageEndTime;

    protected override void Start()
    {
        RefreshBoosterButtons();
        SlowDownAndShowBoosters();
    }

    protected override void Update()
    {
        if (!HasDockedButtons)
            MoveButtonsToShip();
        MoveGauges();
        HandleKeys();
    }

    protected override void OnDestroy()
    {
        Input.HidesPointer = false;
        Input.CapturesPointer = false;
    }

    protected override void EndOfFrame()
    {
        if (hasNewGaugeValue)
            ShowTemperatureAndAcid();
    }

    /// <summary>
    /// Shows a message for as long as it takes to read. Slow motion does not change the duration.
    /// </summary>
    public void ShowMessage(string content)
    {
        if (MessageText == null || MessagePanel == null)
            return;
        MessageText.Value = content;
        float seconds = Math.Max(3, ToastManager.GetReadingSeconds(MessageText));
        messageEndTime = Time.UnscaledNow + seconds;
        Tweens.StopAll(MessagePanel);
        MessagePanel.TweenAlpha(1, 0.25f).RunWhilePaused();
        // The text is drawn below everything that flies, so it can stay that long.
        MessagePanel.TweenAlpha(0, 0.4f).Delay(seconds).RunWhilePaused();
    }

    /// <summary>Seconds until the current text has been read.</summary>
    internal float MessageSecondsLeft => (float)(messageEndTime - Time.UnscaledNow);

    /// <summary>Keeps hints away for some seconds, because something else covers the place of their text.</summary>
    internal void ReserveMessageTime(float seconds) =>
        messageEndTime = Math.Max(messageEndTime, Time.UnscaledNow + seconds);
}
