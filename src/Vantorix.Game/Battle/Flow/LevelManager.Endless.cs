using System.Collections;

namespace Vantorix.Game;

// The waves of the endless mode. Two things can come before a boss, in this order: the mine game, and a spin of the
// wheel. The wave is shown after them.
public partial class LevelManager
{
    const int MaxSpinsPerDay = GameNumbers.MaxBattleGiftsPerDay;
    const float SpinDelay = 2;

    /// <summary>Number of endless waves shown in this battle.</summary>
    public int ShownEndlessWaves;

    /// <summary>Campaign level of the last boss in an endless run.</summary>
    public static int EndlessBossLevel;

    /// <summary>Whether the run has begun, so that a second call does not load its waves again.</summary>
    bool hasEndlessBegun;

    /// <summary>Begins a battle that goes on until the ship is lost. Matches and races begin in the same way.</summary>
    public void StartEndless() => Mode.StartEndless(this, isResumed: false);

    /// <summary>Goes on with a saved endless run.</summary>
    public void ResumeEndless() => Mode.StartEndless(this, isResumed: true);

    /// <summary>Loads the first waves. <see cref="ContinueEndlessRun"/> then shows the first one.</summary>
    internal void BeginEndlessRun(bool isResumed)
    {
        if (hasEndlessBegun)
            return;
        hasEndlessBegun = true;
        StartRoutine(LoadEndlessChunk(isResumed, OnLoadDone));
    }

    /// <summary>Goes on with the next wave and what comes before it.</summary>
    public void ContinueEndlessRun()
    {
        if (ShownEndlessWaves > 1 && EndlessLevelGenerator.Instance.IsMineGameDue(WaveIndex))
            StartRoutine(PlayMineGame());
        else
            ShowSpinOrNextWave();
    }

    /// <summary>Ends the stage if its last wave is over; otherwise returns false.</summary>
    internal static bool TryEndStage()
    {
        if (!EndlessLevelGenerator.Instance.IsLastWaveOfStage(EndlessProgress.StageNumber))
            return false;
        SavedEndlessRun.Exists = false;
        EndlessProgress.AdvanceStage();
        BattleManager.Instance.EndlessResult.EndStage();
        return true;
    }

    /// <summary>Plays the minigame that precedes some bosses, with a target that only mines can hurt.</summary>
    IEnumerator PlayMineGame()
    {
        GameObject circle = Templates.Create("Hell/MineGame");
        yield return Wait.Until(() => !circle.Exists());
        ShowSpinOrNextWave();
    }

    /// <summary>
    /// Shows the next wave, or first offers a spin of the wheel if it is a boss. The prize is meant for the boss fight,
    /// so nothing else comes in between.
    /// </summary>
    void ShowSpinOrNextWave()
    {
        if (ShownEndlessWaves > 1 && EndlessLevelGenerator.Instance.IsBossWaveAt(WaveIndex) && CanSpin())
            CallLater(OfferSpin, SpinDelay);
        else
            ShowNextEndlessWave();
    }

    static bool CanSpin() =>
        SaveData.GetInt(SaveKeys.EndlessWheelSpinsToday) < MaxSpinsPerDay
        && FreeRewards.AreEnabled()
        && PlayerBot.Instance is not { Enabled: true }
        && RollSpinOffer();

    /// <summary>
    /// Decides at random whether to offer a spin: more likely the longer ago the last spin was, and the fewer offers
    /// were skipped.
    /// </summary>
    static bool RollSpinOffer()
    {
        DateTime now = TrustedTime.Instance.Now;
        double secondsLeft = (PlayerValues.ReadTimestamp(SaveKeys.EndlessWheelCooldownEnd, now) - now).TotalSeconds;
        int skipped = SessionNotices.SkippedEndlessWheels;
        bool hasCooledDown = secondsLeft <= 0;
        int percent = hasCooledDown
            ? Math.Max(10, 100 - 30 * skipped)
            : Math.Max(5, 50 - 15 * skipped - (int)secondsLeft / 5);
        return GameRandom.Range(0, 100) < percent;
    }

    /// <summary>
    /// Offers the spin, and shows the next wave after it. If the ship is lost by now, there is no spin.
    /// </summary>
    void OfferSpin()
    {
        if (BattleManager.State == BattleState.Playing)
            EndlessWheelPopup.Show(ShowNextEndlessWave);
        else
            ShowNextEndlessWave();
    }

    void ShowNextEndlessWave()
    {
        EndlessLevelGenerator run = EndlessLevelGenerator.Instance;
        if (WaveIndex >= run.Waves.Count)
            return;
        // Each further wave means that the player has passed one.
        if (ShownEndlessWaves > 0)
            MissionTrack.AddProgress(MissionTrackKind.Endless, 1);
        ShownEndlessWaves++;
        EndlessWave wave = run.GoToWave(WaveIndex);
        if (!wave.IsBossWave)
        {
            UpdateCurrentWave();
            return;
        }
        EndlessBossLevel = wave.CampaignLevel;
        AnnounceLevelBoss(wave.CampaignLevel, Difficulties.Normal);
        UpdateCurrentWave();
        // Only the bosses of this run count. Otherwise, a player who starts at a late wave would meet a hard boss at
        // once, and might never get past it.
        IEnumerable<EndlessWave> playedWaves = run.Waves.Take(WaveIndex).Skip(EndlessProgress.SkippedWaves);
        Boss.EaseFightByOrder(playedWaves.Count(static played => played.IsBossWave));
        Boss.SetHealth(wave.BossHealth);
    }
}
