namespace Vantorix.Game;

/// <summary>The battle's HUD. It contains no game logic: it shows what the ship and the battle pass to it.</summary>
public partial class MGCanvasHUD : Component
{
    public Sprite? powerSpriteNormal;
    public Sprite? powerSpriteOverCharge;
    public Color powerColorNormal = Color.White;
    public Color powerColorOverCharge = Color.Hex("#FFB53A");

    /// <summary>What a boss says.</summary>
    public Text? txtDialog;
    public CanvasGroup? cgDialog;

    public ExpertItemHUDSlot?[] expertItems = new ExpertItemHUDSlot?[2];

    protected override void Start()
    {
        UpdateBoosters();
        ShowBoosters(true);
    }

    protected override void Update()
    {
        if (!isButtonDocked)
            FollowShip();
        MoveGauges();
        HandleKeys();
    }

    protected override void OnDestroy() => Input.HidesPointer = Input.CapturesPointer = false;

    protected override void EndOfFrame()
    {
        if (needUpdateTemp)
            ShowTemperature();
    }

    /// <summary>
    /// Shows what a boss says, for as long as it takes to read. Slow motion does not change the duration.
    /// </summary>
    public void ShowDialog(string content)
    {
        if (txtDialog == null || cgDialog == null)
            return;
        txtDialog.Value = content;
        float seconds = Math.Max(3, ToastManager.TimeToRead(txtDialog));
        dialogEndTime = Time.UnscaledNow + seconds;
        Tweens.KillAll(cgDialog);
        cgDialog.TweenAlpha(1, 0.25f).Unscaled();
        // The text is drawn below everything that flies, so it can stay that long.
        cgDialog.TweenAlpha(0, 0.4f).Delay(seconds).Unscaled();
    }

    double dialogEndTime;

    /// <summary>Seconds until the current text has been read.</summary>
    internal float DialogTimeLeft => (float)(dialogEndTime - Time.UnscaledNow);

    /// <summary>
    /// Reserves the place of the text for another message, so that a hint waits until that has been read.
    /// </summary>
    internal void ReserveDialog(float seconds) => dialogEndTime = Math.Max(dialogEndTime, Time.UnscaledNow + seconds);
}
