namespace Vantorix.Game;

/// <summary>
/// Screen of a shared boss, with its current state and the button to fight it. The state is polled, because others
/// fight it, too.
/// </summary>
public abstract class SharedBossHome : Component
{
    protected const float RefreshInterval = 10;
    protected const float RetryInterval = 5;

    static readonly Color DefeatedColour = Color.Hex("#5A6478");

    public Text txtName = null!;
    public Text txtClock = null!;
    public Text txtNotice = null!;
    public Text txtPrice = null!;
    public Image portrait = null!;
    public Meter health = null!;
    public GameObject body = null!;
    public GameObject defeated = null!;
    public GameObject rows = null!;
    public GameObject fee = null!;
    public Button btnPlay = null!;
    public Button btnVideo = null!;

    protected readonly List<ClanRow> shown = [];

    /// <summary>Whether to open the loadout at once, because the player has chosen to fight again.</summary>
    internal static bool shouldOpenLoadout;

    bool isLoadoutPending;

    /// <summary>Null until the server has answered.</summary>
    protected abstract SharedBossState? Boss { get; }

    protected bool IsOpen => Boss is { currHp: > 0 } boss && TimeUntil(boss.endTime) > TimeSpan.Zero;

    static TimeSpan TimeUntil(long time) => TrustedTime.DateOf(time) - TrustedTime.Instance.UtcNow;

    protected abstract void ClickPlay();
    protected abstract void ClickVideo();
    protected abstract void RequestState();

    protected override void Start()
    {
        SoundManager.Instance.PlayMusic(Sounds.MUSIC_BOSS_WORLD, true);
        btnPlay.OnClick.Set(ClickPlay);
        btnVideo.OnClick.Set(ClickVideo);
        portrait
            .Transform.TweenLocalY(portrait.Transform.LocalPosition.Y + 10, 2.4f)
            .Ease(Ease.InOutSine)
            .Loops(-1, pingPong: true)
            .Unscaled();
        body.SetActive(false);
        isLoadoutPending = shouldOpenLoadout;
        shouldOpenLoadout = false;
        txtNotice.Value = Localize("clan_waiting");
        RequestState();
    }

    /// <param name="number">Number of the campaign boss whose body it uses.</param>
    protected void ShowBoss(SharedBossState boss, int number)
    {
        bool isDead = boss.currHp == 0;
        body.SetActive(true);
        txtNotice.Value = "";
        txtName.Value = BossBook.NameOf(number);
        portrait.Sprite = BossBook.PortraitOf(number);
        portrait.Color = isDead ? DefeatedColour : Color.White;
        defeated.SetActive(isDead);
        health.Show(
            (float)boss.currHp / Math.Max(1, boss.startHp),
            $"{Number(boss.currHp)} / {Number(boss.startHp)}",
            "red"
        );
    }

    protected override void Update()
    {
        if (Boss is not { } boss)
            return;
        ShowClock(boss);
        // Do not open the loadout if the player has opened something else, or if a free attempt is on offer, because
        // this one would cost.
        isLoadoutPending &= IsOpen && PopupManager.IsScreenFree && !btnVideo.GameObject.ActiveSelf;
        if (!isLoadoutPending || WaitScene.isLoading || !Input.IsIdle)
            return;
        isLoadoutPending = false;
        ClickPlay();
    }

    protected virtual void ShowClock(SharedBossState boss)
    {
        string text = Localize(
            IsOpen ? "clan_boss_goes" : "clan_boss_comes",
            EventTime.Text(TimeUntil(IsOpen ? boss.endTime : boss.nextTime))
        );
        if (txtClock.Value != text)
            txtClock.Value = text;
    }
}
