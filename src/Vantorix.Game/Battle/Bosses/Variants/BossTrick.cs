namespace Vantorix.Game;

/// <summary>
/// An extra attack, which makes bosses with the same body fight differently. It takes the place of one of the boss's
/// own attacks, and the boss's guns are silent while it runs. Some tricks only bring helpers, and the boss goes on
/// firing.
/// </summary>
public sealed class BossTrick : Component
{
    const float InitialDelay = 6;
    const float Interval = 16;

    /// <summary>Clip of the main attack in the first phase, which begins when the boss has arrived.</summary>
    const string FirstMainAttack = "P0_S0";

    /// <summary>
    /// Seconds that each trick lasts. With 0, it stays for the rest of the fight, and the boss keeps firing. The tricks
    /// are templates in data/Bosses/Common, whose first lines explain them.
    /// </summary>
    static readonly Dictionary<string, float> Durations = new()
    {
        ["LaserGrid"] = 8,
        ["Storm"] = 5,
        ["ElectroFigures"] = 10.6f,
        ["Fan"] = 9.6f,
        ["Bombs"] = 9,
        ["Strikes"] = 7,
        ["Brood"] = 0,
        ["Escort"] = 0,
        ["Menders"] = 0,
        ["Nest"] = 0,
        ["Cloak"] = 0,
        ["Whack"] = 20,
        ["Boxes"] = 22,
        ["Hunt"] = 11,
        ["Mines"] = 0,
    };

    BossController boss = null!;

    /// <summary>Created from the template, and active while the trick runs.</summary>
    GameObject content = null!;
    float duration;
    float secondsToNextStart = InitialDelay;
    float secondsLeft;
    bool opensFight;

    /// <summary>Whether the trick runs in place of the boss's own attacks.</summary>
    public bool ReplacesAttacks => secondsLeft > 0;

    public static bool Exists(string name) => Durations.ContainsKey(name);

    /// <param name="opensFight">Whether the fight begins with this trick.</param>
    public static void AddTo(BossController boss, string name, bool opensFight = false)
    {
        BossTrick trick = boss.GameObject.Add<BossTrick>();
        trick.boss = boss;
        trick.duration = Durations[name];
        trick.opensFight = opensFight;
        boss.Trick = trick;
        trick.content = Templates.Create("Bosses/Common/" + name, parent: boss.Transform);
        trick.content.SetActive(false);
    }

    /// <summary>
    /// Starts the trick if it is due. Returns true if the boss's own attacks have to wait for its end.
    /// </summary>
    public bool TryStart(bool isForced = false)
    {
        bool isDue = secondsToNextStart <= 0 || isForced;
        bool isActiveForGood = duration == 0 && content.IsActive;
        if (!isDue || isActiveForGood)
            return false;
        secondsToNextStart = Interval + duration;
        secondsLeft = duration;
        boss.IsHeldInPlace = duration > 0;
        content.SetActive(true);
        SoundManager.Instance.PlayEffect("boss-switch");
        return ReplacesAttacks;
    }

    protected override void Update()
    {
        secondsToNextStart -= Time.Delta;
        if (opensFight && boss.CurrentClipName == FirstMainAttack)
        {
            opensFight = false;
            TryStart(isForced: true);
        }
        if (boss.IsDying)
            content.SetActive(false);
        if (ReplacesAttacks)
            CountDown();
    }

    /// <summary>Ends the trick when its time is up, and lets the boss move again.</summary>
    void CountDown()
    {
        secondsLeft -= Time.Delta;
        if (secondsLeft > 0)
            return;
        content.SetActive(false);
        if (!boss.IsDying)
            boss.IsHeldInPlace = false;
    }
}
