namespace Vantorix.Game;

/// <summary>
/// The player's progress: nearly every counter of the meta game, and what the screens share during a run. One object
/// of it lives for the whole run; the counters themselves lie in the store.
/// </summary>
[Priority(-200)]
public partial class ItemManager : Singleton<ItemManager>
{
    /// <summary>Ties changes together that no action of the player caused.</summary>
    const string OwnToken = "TODO" + nameof(ItemManager);

    static readonly string[] extraObjectNames = ["MGPostProcess", "MGMaterialLib"];

    static bool _activeBoom, _activeInvi;

    /// <summary>The bomb that was brought into the battle and is not used yet.</summary>
    public static bool activeBoom
    {
        get => _activeBoom;
        set => SetActive(ref _activeBoom, value);
    }

    /// <summary>The shield that was brought into the battle and is not used yet.</summary>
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
        SetInstance(this);
        if (Transform.Parent == null)
            GameObject.Persist();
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

    /// <summary>Once a second of play. A frame that lasts longer counts once, too.</summary>
    static void Tick()
    {
        sec = 1;
        if (isSpinEvent)
            isSpinEvent = timeSpinEvent >= 1;
        CheckSpinEvent();
        timeGame++;
        secFreeSpin = Math.Max(0, secFreeSpin - 1);
        KeepFreeSpin();
        if (--secProtectSpin < 1)
            secProtectSpin = 10;
    }

    /// <summary>The next run waits on.</summary>
    internal static void KeepFreeSpin() => MGEncryptedData.SetInt("SecFreeSpinNew3", secFreeSpin, save: false);

    /// <summary>What is stored here still reaches the disk: the store writes itself as the last thing.</summary>
    protected override void OnAppQuit()
    {
        UIRetryBooster.Keep();
        Keep("session", Kept("session", -1) + 1);
        // Home counts minutes of play, but who flies on and on may go without a look at it.
        NewQuestManager.instance.CheckPlayTime();
    }
}
