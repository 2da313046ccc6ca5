namespace Vantorix.Game;

/// <summary>The battle's heads-up canvas. It decides nothing: it shows what ship and battle hand to it.</summary>
public partial class MGCanvasHUD : Component
{
    public Sprite? powerSpriteNormal, powerSpriteOverCharge;
    public Color powerColorNormal = Color.White, powerColorOverCharge = Color.Hex("#FFB53A");

    /// <summary>The line in which bosses speak.</summary>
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
        LetGaugesFollow();
        ListenToKeys();
    }

    protected override void OnDestroy() => Input.HidesPointer = Input.CatchesPointer = false;

    protected override void EndOfFrame()
    {
        if (needUpdateTemp)
            ShowTemperature();
    }

    /// <summary>Speaks at its own pace, whatever time does.</summary>
    public void ShowDialog(string content)
    {
        if (txtDialog == null || cgDialog == null)
            return;
        txtDialog.Value = content;
        float seconds = Math.Max(3, ToastManager.TimeToRead(txtDialog));
        spokenUntil = Time.UnscaledNow + seconds;
        Tweens.KillAll(cgDialog);
        cgDialog.TweenAlpha(1, 0.25f).Unscaled();
        // It lies below all that flies.
        cgDialog.TweenAlpha(0, 0.4f).Delay(seconds).Unscaled();
    }

    double spokenUntil;

    /// <summary>Seconds for which somebody still reads it.</summary>
    internal float StillSpeaks => (float)(spokenUntil - Time.UnscaledNow);

    /// <summary>Something else is read at that place: a lesson waits for its end.</summary>
    internal void LetOthersSpeak(float seconds) => spokenUntil = Math.Max(spokenUntil, Time.UnscaledNow + seconds);
}
