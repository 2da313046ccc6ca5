namespace Vantorix.Game;

/// <summary>
/// The player's progress: nearly all counters of the meta game, and the values that screens share while the app runs.
/// There is one instance as long as the app runs; the counters themselves are in the save file.
/// </summary>
[Priority(-200)]
public partial class ItemManager : PersistentSingleton<ItemManager>
{
    /// <summary>Binding token for changes that no action of the player caused.</summary>
    const string SystemToken = "TODO" + nameof(ItemManager);

    static readonly string[] extraObjectNames = ["MGPostProcess", "MGMaterialLib"];

    static bool _activeBoom;
    static bool _activeInvi;

    /// <summary>Whether the bomb brought into the battle is still unused.</summary>
    public static bool activeBoom
    {
        get => _activeBoom;
        set => SetActive(ref _activeBoom, value);
    }

    /// <summary>Whether the shield brought into the battle is still unused.</summary>
    public static bool activeInvi
    {
        get => _activeInvi;
        set => SetActive(ref _activeInvi, value);
    }

    static void SetActive(ref bool booster, bool value)
    {
        booster = value;
        if (GameManager.hasInstance)
            GameManager.Instance.hud?.UpdateBoosters();
    }

    protected override void Wake()
    {
        _ = PopupManager.Instance;
        foreach (string name in extraObjectNames.Where(static name => Templates.Exists("ExtraObjects/" + name)))
            Templates.Create("ExtraObjects/" + name).Name = name;
        MGMonoAccount.InitInstance();
    }

    protected override void Update()
    {
        Audio.Paused = pauseAudioListener;
        sec -= Time.Delta;
        if (sec <= 0)
            Tick();
    }

    /// <summary>Runs once per second of play. A frame that lasts longer still counts as one second.</summary>
    static void Tick()
    {
        sec = 1;
        if (isSpinEvent)
            isSpinEvent = timeSpinEvent >= 1;
        CheckSpinEvent();
        timeGame++;
        secFreeSpin = Math.Max(0, secFreeSpin - 1);
        SaveFreeSpin();
        if (--secProtectSpin < 1)
            secProtectSpin = 10;
    }

    /// <summary>Saves the countdown, so that it continues after a restart.</summary>
    internal static void SaveFreeSpin() => MGEncryptedData.SetInt(SaveKeys.FREE_SPIN_SECONDS, secFreeSpin, save: false);

    /// <summary>Values stored here still reach the disk, because the save file is written last.</summary>
    protected override void OnAppQuit()
    {
        UIRetryBooster.MoveToStock();
        SetStored("session", GetStored("session", -1) + 1);
        // The play time is otherwise checked only on the home screen, which the player may not visit between battles.
        NewQuestManager.instance.CheckPlayTime();
    }
}
