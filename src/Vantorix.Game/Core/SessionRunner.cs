namespace Vantorix.Game;

/// <summary>
/// Runs as long as the app: counts the seconds of play, and stores the last values when the app quits. Routines that
/// must survive a change of the scene can run on it, too.
/// </summary>
[Priority(-200)]
public partial class SessionRunner : PersistentSingleton<SessionRunner>
{
    static float secondsUntilTick = 1;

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
        WheelEvent.UpdateStatus();
        PlayerSession.SecondsPlayed++;
        LuckyWheelSpins.CountDownToFreeSpin();
    }

    /// <summary>Values stored here still reach the disk, because the save file is written last.</summary>
    protected override void OnQuit()
    {
        RetryOfferPopup.MovePrizeToStock();
        // The number of the session, counted from 0.
        PlayerValues.SetPlain("session", PlayerValues.GetPlain("session", -1) + 1);
        // The play time is otherwise checked only on the home screen, which the player may not visit between battles.
        QuestManager.Instance.CreditPlayTime();
    }
}
