namespace Vantorix.Game;

/// <summary>Asks after an early success how the player likes the game: once a day at most, until he has said it.</summary>
public sealed class DialogRateGame : SingletonPopup<DialogRateGame>
{
    const string RatedKey = "RateGame", AskedKey = "RateGameDay";
    const float Moment = 0.5f;

    static readonly int[] AfterLevels = [4, 8];

    public List<Image> imgStar = [];

    Action? RateAction;

    /// <summary>The level was just won for the first time, and nobody has asked yet.</summary>
    public static bool IsTime(int level) => ItemManager.statusFirstGame && AfterLevels.Contains(level) && MGEncryptedData.GetInt(RatedKey) == 0 && MGEncryptedData.GetInt(AskedKey) != DayMark.Today;

    /// <param name="onRateAction">What goes on afterwards, whatever the answer.</param>
    public void Show(Action? onRateAction)
    {
        RateAction = onRateAction;
        ItemManager.isShowRate = true;
        MGEncryptedData.SetInt(AskedKey, DayMark.Today);
        Show(null, true, null);
    }

    protected override void Start()
    {
        for (int i = 0; i < imgStar.Count; i++)
        {
            int star = i + 1;
            imgStar[i].Get<Button>()!.OnClick.Set(() => ClickStar(star));
        }
    }

    public void ClickStar(int star)
    {
        if (IsInvoking(nameof(End)))
            return;
        SoundManager.instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        for (int i = 0; i < imgStar.Count; i++)
            imgStar[i].Sprite = Sprite.Load(i < star ? "ui/star-on" : "ui/star-off");
        MGEncryptedData.SetInt(RatedKey, 1);
        AnalyticsManager.Instance.LogEvent("RateGame", "Star", star);
        FareTally.Instance.Rate(star);
        Invoke(nameof(End), Moment, unscaled: true);
    }

    /// <summary>Not now: a success on another day asks again.</summary>
    public void ClickClose()
    {
        SoundManager.instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        End();
    }

    public override void Hide() => End();

    void End() => Hide(RateAction);

    protected override void OnDestroy()
    {
        ItemManager.isShowRate = false;
        base.OnDestroy();
    }
}
