using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// The clock of a boss rush. It also measures how much damage the boss has taken, which is the result when the time is
/// up.
/// </summary>
public sealed class BossRushTimer : Component
{
    /// <summary>Seconds from the start of the fight until the clock starts.</summary>
    const float ClockDelay = 2;

    /// <summary>The clock ticks and turns red when no more than this is left.</summary>
    const int WarningSeconds = 15;
    const string TimeScaleOwner = "boss rush";

    public static BossRushTimer? Instance { get; private set; }

    public Text TimeText = null!;
    public Button ClickToPlayButton = null!;

    int limitSeconds;
    float secondsLeft;
    float secondsToClockStart = ClockDelay;

    /// <summary>Total health of the undamaged boss, or 0 before it has appeared.</summary>
    float bossHealth;

    static BossRushTimer() => World.OnSceneEnd(static () => Instance = null);

    public bool IsOver => secondsLeft <= 0;

    /// <summary>The enemies that count as the boss. Mini-bosses come in pairs and without other enemies.</summary>
    public static IEnumerable<Enemy> BossEnemies =>
        Battlefield.Enemies.Where(static enemy => enemy.IsBoss || BossRushState.Boss.Kind == BossKind.MiniBoss);

    /// <summary>Damage dealt, as a fraction of the boss's health.</summary>
    public float DamageShare =>
        bossHealth > 0 ? 1 - BossEnemies.Sum(static enemy => Math.Max(0, enemy.Health)) / bossHealth : 0;

    /// <summary>Seconds since the start of the fight.</summary>
    public float SecondsPassed => limitSeconds - secondsLeft;

    protected override void Wake()
    {
        Instance = this;
        secondsLeft = limitSeconds = BossRushCatalog.GetTimeLimit(BossRushState.Level);
        ClickToPlayButton.GameObject.SetActive(false);
        ShowTime();
    }

    protected override void Update()
    {
        if (BattleManager.State != BattleState.Playing || IsOver || BattleManager.Instance.IsWon)
            return;
        bossHealth = Math.Max(bossHealth, BossEnemies.Sum(static enemy => enemy.MaxHealth));
        if (secondsToClockStart > 0)
            WaitForClockStart();
        else
            RunClock();
    }

    void WaitForClockStart()
    {
        secondsToClockStart -= Time.Delta;
        if (secondsToClockStart <= 0 && BossRushState.ShouldWaitForClick)
            WaitForClick();
    }

    /// <summary>Runs the clock. When the time is up, the fight is lost.</summary>
    void RunClock()
    {
        secondsLeft = Math.Max(0, secondsLeft - Time.Delta);
        ShowTime();
        if (IsOver)
            BattleManager.Instance.OnShipLost();
    }

    void ShowTime()
    {
        int left = (int)MathF.Ceiling(secondsLeft);
        string time = string.Create(CultureInfo.InvariantCulture, $"{left / 60:00}:{left % 60:00}");
        if (TimeText.Value == time)
            return;
        TimeText.Value = time;
        bool isNearlyOver = left <= WarningSeconds;
        TimeText.Color = isNearlyOver ? Color.FromHex("#FF8A6A") : Color.White;
        if (!isNearlyOver)
            return;
        TimeText.Transform.TweenScale(1, 0.3f).From(1.35f);
        SoundManager.Instance.PlayEffect("match-clock");
    }

    /// <summary>Pauses the game until the player taps.</summary>
    void WaitForClick()
    {
        BossRushState.ShouldWaitForClick = false;
        GameSpeed.Request(TimeScaleOwner, 0);
        ClickToPlayButton.GameObject.SetActive(true);
        ClickToPlayButton.Clicked.SetOnlyListener(() =>
        {
            SoundManager.PlayClick();
            GameSpeed.Release(TimeScaleOwner);
            ClickToPlayButton.GameObject.SetActive(false);
        });
    }

    protected override void OnDestroy() => GameSpeed.Release(TimeScaleOwner);
}
