using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// The timer of a boss rush. It also activates the selected drones, and waits for a tap if the player has just watched
/// a video.
/// </summary>
public sealed class BossRushTimer : Component
{
    const float ClockDelay = 2;
    const int WarningSeconds = 15;
    const string TimeScaleOwner = "boss rush";

    public static BossRushTimer? Instance { get; private set; }

    public Text TimeText = null!;
    public Button TapToPlayButton = null!;

    float secondsLeft;
    float secondsToClockStart = ClockDelay;
    int limitSeconds;
    bool wasInterrupted;

    static BossRushTimer() => World.OnSceneEnd(static () => Instance = null);

    public bool IsOver => secondsLeft <= 0;

    /// <summary>The enemies that count as the boss. Mini-bosses come in pairs and without other enemies.</summary>
    public static IEnumerable<Enemy> BossEnemies =>
        BattleManager.AliveEnemies.Where(static enemy => enemy.IsBoss || RushState.BossKind == BossRushType.MiniBoss);

    /// <summary>Total health of the boss, or 0 before it has appeared.</summary>
    float bossHealth;

    public bool HasMetBoss => bossHealth > 0;

    /// <summary>Damage dealt, as a fraction of the boss's health.</summary>
    public float DamageFraction =>
        bossHealth == 0 ? 0 : 1 - BossEnemies.Sum(static foe => Math.Max(0, foe.Hp)) / bossHealth;

    /// <summary>Seconds since the start of the fight.</summary>
    public float SecondsPassed => limitSeconds - secondsLeft;

    protected override void Wake()
    {
        Instance = this;
        secondsLeft = limitSeconds = RushBook.TimeLimitOf(RushState.Level);
        TapToPlayButton.GameObject.SetActive(false);
        ShowTime();
    }

    protected override void Start() => ActivateDrones();

    /// <summary>Activates the selected drones again, including one that is just leaving.</summary>
    public static void ActivateDrones()
    {
        for (int slot = 0; slot < RushState.DroneSlots; slot++)
        {
            int drone = RushState.GetDrone(slot);
            if (drone <= 0)
                continue;
            PlayerShip.Instance.Drones.ElementAtOrDefault(drone - 1)?.SetActive(false);
            DronePickup.AddDroneBesideShip(drone - 1);
        }
    }

    protected override void Update()
    {
        bool isPlaying = BattleManager.State == BattleManager.BattleState.Playing;
        // After a revival, the drones that were lost with the ship return.
        if (isPlaying && wasInterrupted)
            ActivateDrones();
        wasInterrupted = !isPlaying;
        if (!isPlaying || IsOver || BattleManager.Instance.IsWon)
            return;
        bossHealth = Math.Max(bossHealth, BossEnemies.Sum(static foe => foe.MaxHp));
        if (secondsToClockStart > 0)
        {
            secondsToClockStart -= Time.Delta;
            if (secondsToClockStart <= 0 && RushState.ShouldWaitForTap)
                WaitForTap();
            return;
        }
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
        TimeText.Color = left <= WarningSeconds ? Color.FromHex("#FF8A6A") : Color.White;
        if (left > WarningSeconds || left == limitSeconds)
            return;
        TimeText.Transform.TweenScale(1, 0.3f).From(1.35f);
        SoundManager.Instance.PlayEffect("match-clock");
    }

    /// <summary>Pauses until the player taps, since nobody may have looked at the screen during the video.</summary>
    void WaitForTap()
    {
        RushState.ShouldWaitForTap = false;
        GameSpeed.Request(TimeScaleOwner, 0);
        TapToPlayButton.GameObject.SetActive(true);
        TapToPlayButton.OnClick.SetOnlyListener(() =>
        {
            SoundManager.PlayClick();
            GameSpeed.Release(TimeScaleOwner);
            TapToPlayButton.GameObject.SetActive(false);
        });
    }

    protected override void OnDestroy() => GameSpeed.Release(TimeScaleOwner);
}
