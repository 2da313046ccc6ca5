using System.Globalization;

namespace Vantorix.Game;

/// <summary>Offers another life while a ring runs out.</summary>
[Unbuilt("prices and special offers of revives: all are free")]
public partial class UISaveMe : Component
{
    public static UISaveMe? instance;

    public Button btnRelifeFree = null!, btnSkip = null!;
    public Image imgAround = null!;
    public Text txtCountdown = null!, txtCountSave = null!;

    const float FadeIn = 0.35f;

    public float timeRun;

    protected override void Wake() => instance = this;

    protected override void Start()
    {
        btnRelifeFree.OnClick.Set(() => UIGameplay.instance?.ClickRelifeFree());
        btnSkip.OnClick.Set(ClickSkip);
    }

    protected override void OnEnable()
    {
        CanvasGroup group = Get<CanvasGroup>()!;
        group.Alpha = 0;
        group.TweenAlpha(1, FadeIn);
        txtCountSave.Value = $"{GameManager.countSave}/{GameManager.Instance.GetMaxRevive()}";
        timeRun = ItemManager.time_save_me_count;
    }

    protected override void Update()
    {
        timeRun -= Time.Delta;
        imgAround.Fill = Math.Clamp(timeRun / ItemManager.time_save_me_count, 0, 1);
        txtCountdown.Value = ((int)Math.Max(0, timeRun)).ToString(CultureInfo.InvariantCulture);
        if (timeRun <= 0)
            ClickSkip();
    }

    public void ClickSkip()
    {
        SoundManager.instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        UIGameplay.instance?.HideSaveMe();
        if (GameManager.Instance.endless)
            GameManager.Instance.ShowEndLess();
        else
            UIGameplay.instance?.ShowInappPopup(0);
    }
}
