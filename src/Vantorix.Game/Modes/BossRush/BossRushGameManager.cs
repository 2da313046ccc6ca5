using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// The timer of a boss rush. It also activates the selected drones, and waits for a tap if the player has just watched
/// a video.
/// </summary>
public sealed class BossRushGameManager : Component
{
    const float ClockDelay = 2;
    const int WarningSeconds = 15;
    const string Owner = "boss rush";

    public static BossRushGameManager? Instance { get; private set; }

    public Text txtTime = null!;
    public Button tapToPlay = null!;

    float totalTime;
    float delayLeft = ClockDelay;
    int limit;
    bool wasInterrupted;

    static BossRushGameManager() => World.OnSceneEnd(static () => Instance = null);

    public bool IsOver => totalTime <= 0;

    /// <summary>The enemies that count as the boss. Mini-bosses come in pairs and without other enemies.</summary>
    public static IEnumerable<Enemy> BossEnemies =>
        GameManager.aliveEnemies.Where(static enemy => enemy.isBoss || RushState.bossRushType == BossRushType.MiniBoss);

    /// <summary>Total health of the boss, or 0 before it has appeared.</summary>
    float health;

    public bool HasMetBoss => health > 0;

    /// <summary>Damage dealt, as a fraction of the boss's health.</summary>
    public float DamageFraction => health == 0 ? 0 : 1 - BossEnemies.Sum(static foe => Math.Max(0, foe.hp)) / health;

    /// <summary>Seconds since the start of the fight.</summary>
    public float SecondsPassed => limit - totalTime;

    protected override void Wake()
    {
        Instance = this;
        totalTime = limit = RushBook.SecondsOf(RushState.bossRushLevel);
        tapToPlay.GameObject.SetActive(false);
        UpdateTxtTime();
    }

    protected override void Start() => ActivateDrone();

    /// <summary>Activates the selected drones again, including one that is just leaving.</summary>
    public static void ActivateDrone()
    {
        for (int slot = 0; slot < RushState.DroneSlots; slot++)
        {
            int drone = RushState.GetBossRushDrone(slot);
            if (drone <= 0)
                continue;
            Player.Instance.miniShip.ElementAtOrDefault(drone - 1)?.SetActive(false);
            BonusMiniController.ShowDrone(drone - 1);
        }
    }

    protected override void Update()
    {
        bool isPlaying = GameManager.state == GameManager.State.Playing;
        // After a revival, the drones that were lost with the ship return.
        if (isPlaying && wasInterrupted)
            ActivateDrone();
        wasInterrupted = !isPlaying;
        if (!isPlaying || IsOver || GameManager.Instance.IsWon)
            return;
        health = Math.Max(health, BossEnemies.Sum(static foe => foe.maxHp));
        if (delayLeft > 0)
        {
            delayLeft -= Time.Delta;
            if (delayLeft <= 0 && RushState.isBossRushVideo)
                WaitForTap();
            return;
        }
        totalTime = Math.Max(0, totalTime - Time.Delta);
        UpdateTxtTime();
        if (IsOver)
            GameManager.Instance.OnShipLost();
    }

    void UpdateTxtTime()
    {
        int left = (int)MathF.Ceiling(totalTime);
        string time = string.Create(CultureInfo.InvariantCulture, $"{left / 60:00}:{left % 60:00}");
        if (txtTime.Value == time)
            return;
        txtTime.Value = time;
        txtTime.Color = left <= WarningSeconds ? Color.Hex("#FF8A6A") : Color.White;
        if (left > WarningSeconds || left == limit)
            return;
        txtTime.Transform.TweenScale(1, 0.3f).From(1.35f);
        SoundManager.Instance.PlaySoundFx("match-clock");
    }

    /// <summary>Pauses until the player taps, since nobody may have looked at the screen during the video.</summary>
    void WaitForTap()
    {
        RushState.isBossRushVideo = false;
        TimeScale.Request(Owner, 0);
        tapToPlay.GameObject.SetActive(true);
        tapToPlay.OnClick.Set(() =>
        {
            SoundManager.PlayClick();
            TimeScale.Release(Owner);
            tapToPlay.GameObject.SetActive(false);
        });
    }

    protected override void OnDestroy() => TimeScale.Release(Owner);
}
