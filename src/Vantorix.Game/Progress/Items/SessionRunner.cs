namespace Vantorix.Game;

/// <summary>
/// Runs as long as the app: counts the seconds of play, and stores the last values when the app quits.
/// </summary>
[Priority(-200)]
public partial class SessionRunner : PersistentSingleton<SessionRunner>
{
    /// <summary>Binding token for changes that no action of the player caused.</summary>
    internal const string SystemToken = "TODO" + nameof(SessionRunner);

    // Boosters that the player has brought into the current battle.
    static bool hasUnusedBomb;
    static bool hasUnusedShield;
    static float secondsUntilTick = 1;

    /// <summary>Whether the bomb brought into the battle is still unused.</summary>
    public static bool HasUnusedBomb
    {
        get => hasUnusedBomb;
        set => SetBooster(ref hasUnusedBomb, value);
    }

    /// <summary>Whether the shield brought into the battle is still unused.</summary>
    public static bool HasUnusedShield
    {
        get => hasUnusedShield;
        set => SetBooster(ref hasUnusedShield, value);
    }

    static void SetBooster(ref bool isUnused, bool value)
    {
        isUnused = value;
        if (BattleManager.HasInstance)
            BattleManager.Instance.Hud?.RefreshBoosterButtons();
    }

    protected override void Wake()
    {
        _ = PopupManager.Instance;
        PlayerAccount.EnsureInstance();
    }

    protected override void Update()
    {
        Audio.IsPaused = OpenScreens.IsSoundPaused;
        secondsUntilTick -= Time.Delta;
        if (secondsUntilTick <= 0)
            CountSecond();
    }

    /// <summary>Runs once per second of play. A frame that lasts longer still counts as one second.</summary>
    static void CountSecond()
    {
        secondsUntilTick = 1;
        if (WheelEvent.IsRunning)
            WheelEvent.IsRunning = WheelEvent.SecondsLeft >= 1;
        WheelEvent.StartOrEnd();
        PlayerSession.SecondsPlayed++;
        LuckyWheelSpins.SecondsUntilFreeSpin = Math.Max(0, LuckyWheelSpins.SecondsUntilFreeSpin - 1);
        SaveFreeSpinCountdown();
    }

    /// <summary>Saves the countdown, so that it continues after a restart.</summary>
    internal static void SaveFreeSpinCountdown() =>
        SaveData.SetInt(SaveKeys.SecondsUntilFreeSpin, LuckyWheelSpins.SecondsUntilFreeSpin, save: false);

    /// <summary>Values stored here still reach the disk, because the save file is written last.</summary>
    protected override void OnQuit()
    {
        RetryOfferPopup.MovePrizeToStock();
        // The number of the session, counted from 0.
        Counters.SetPlain("session", Counters.GetPlain("session", -1) + 1);
        // The play time is otherwise checked only on the home screen, which the player may not visit between battles.
        QuestManager.Instance.CreditPlayTime();
    }
}
