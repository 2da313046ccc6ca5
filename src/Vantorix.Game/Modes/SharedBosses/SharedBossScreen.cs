namespace Vantorix.Game;

/// <summary>
/// The screen of a shared boss, with its current state and the button to fight it. The server is asked for the state
/// again and again, because other players fight the boss, too.
/// </summary>
public abstract class SharedBossScreen : Component
{
    protected const float RefreshInterval = 10;
    protected const float RetryInterval = 5;

    static readonly Color DefeatedColor = Color.FromHex("#5A6478");

    public Text NameText = null!;
    public Text ClockText = null!;
    public Text NoticeText = null!;
    public Text PriceText = null!;
    public Image PortraitImage = null!;
    public Meter HealthMeter = null!;
    public GameObject BossPanel = null!;
    public GameObject DefeatedMark = null!;
    public GameObject PlayerList = null!;
    public GameObject PricePanel = null!;
    public Button PlayButton = null!;
    public Button FreePlayButton = null!;

    protected readonly List<ListRow> ShownRows = [];

    /// <summary>
    /// Whether the player has chosen to fight again after a battle. The next screen then opens the loadout by itself.
    /// </summary>
    internal static bool WantsToFightAgain;

    /// <summary>Whether this screen still has to open the loadout.</summary>
    bool isLoadoutPending;

    /// <summary>The current state of the boss. Null until the server has answered.</summary>
    protected abstract SharedBossState? Boss { get; }

    protected bool IsOpen => Boss is { CurrentHealth: > 0 } boss && GetTimeUntil(boss.EndTime) > TimeSpan.Zero;

    static TimeSpan GetTimeUntil(long time) => TrustedTime.ToDate(time) - TrustedTime.Instance.UtcNow;

    protected abstract void ClickPlay();
    protected abstract void ClickFreePlay();
    protected abstract void RequestState();

    protected override void Start()
    {
        SoundManager.Instance.PlayMusic(Sounds.WorldBossMusic, true);
        PlayButton.Clicked.SetOnlyListener(ClickPlay);
        FreePlayButton.Clicked.SetOnlyListener(ClickFreePlay);
        PortraitImage
            .Transform.TweenLocalY(PortraitImage.Transform.LocalPosition.Y + 10, 2.4f)
            .Ease(Ease.InOutSine)
            .Loops(-1, pingPong: true)
            .RunWhilePaused();
        BossPanel.SetActive(false);
        isLoadoutPending = WantsToFightAgain;
        WantsToFightAgain = false;
        NoticeText.Value = Localize("loading_one_moment");
        RequestState();
    }

    /// <param name="number">Number of the campaign boss whose body it uses.</param>
    protected void ShowBoss(SharedBossState boss, int number)
    {
        bool isDead = boss.CurrentHealth == 0;
        BossPanel.SetActive(true);
        NoticeText.Value = "";
        NameText.Value = BossCatalog.GetName(number);
        PortraitImage.Sprite = BossCatalog.GetPortrait(number);
        PortraitImage.Color = isDead ? DefeatedColor : Color.White;
        DefeatedMark.SetActive(isDead);
        HealthMeter.Show(
            (float)boss.CurrentHealth / Math.Max(1, boss.StartHealth),
            $"{FormatNumber(boss.CurrentHealth)} / {FormatNumber(boss.StartHealth)}",
            "red"
        );
    }

    protected override void Update()
    {
        if (Boss is not { } boss)
            return;
        ShowClock(boss);
        if (isLoadoutPending)
            OpenLoadoutIfPossible();
    }

    /// <summary>
    /// Opens the loadout by itself, once the screen is visible and the player does not press anything. Gives up if the
    /// player has opened something else, or if there is a button for a free turn, because this turn would cost
    /// something.
    /// </summary>
    void OpenLoadoutIfPossible()
    {
        bool isUnwanted = !IsOpen || !PopupManager.IsScreenFree || FreePlayButton.GameObject.IsActiveSelf;
        if (isUnwanted)
        {
            isLoadoutPending = false;
            return;
        }
        if (LoadingOverlay.IsLoadingScene || !Input.IsIdle)
            return;
        isLoadoutPending = false;
        ClickPlay();
    }

    protected virtual void ShowClock(SharedBossState boss)
    {
        string text = IsOpen
            ? Localize("clan_boss_goes", EventTime.FormatTimeLeft(GetTimeUntil(boss.EndTime)))
            : Localize("clan_boss_comes", EventTime.FormatTimeLeft(GetTimeUntil(boss.NextBossTime)));
        if (ClockText.Value != text)
            ClockText.Value = text;
    }
}
