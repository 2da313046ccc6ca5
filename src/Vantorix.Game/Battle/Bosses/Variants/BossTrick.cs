namespace Vantorix.Game;

/// <summary>
/// An extra attack, which makes bosses with the same body fight differently. It takes the place of one of the boss's
/// own attacks, and the boss's guns are silent while it runs.
/// </summary>
public sealed class BossTrick : Component
{
    const float InitialDelay = 6;
    const float Interval = 16;

    /// <summary>Clip of the main attack in the first phase, which begins when the boss has arrived.</summary>
    const string FirstMainAttack = "P0_S0";

    /// <summary>
    /// Seconds that each attack lasts, by the name of its template. With 0, the attack stays active and the boss keeps
    /// firing.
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
    GameObject attack = null!;
    float secondsToAttack = InitialDelay;
    float attackSecondsLeft;
    float attackSeconds;
    bool opensFight;

    public bool IsAttacking => attackSecondsLeft > 0;

    public static bool Exists(string name) => Durations.ContainsKey(name);

    /// <param name="opensFight">Whether the fight begins with this attack.</param>
    public static void AddTo(BossController boss, string name, bool opensFight = false)
    {
        BossTrick trick = boss.GameObject.Add<BossTrick>();
        trick.boss = boss;
        trick.attackSeconds = Durations[name];
        trick.opensFight = opensFight;
        boss.Trick = trick;
        trick.attack = Templates.Create("Bosses/Common/" + name, parent: boss.Transform);
        trick.attack.SetActive(false);
    }

    /// <summary>
    /// Starts the attack if it is due. Returns true if the boss's own attacks have to wait for its end.
    /// </summary>
    public bool TryStart(bool isForced = false)
    {
        bool isDue = secondsToAttack <= 0 || isForced;
        bool isAlreadyActive = attackSeconds == 0 && attack.IsActive;
        if (!isDue || isAlreadyActive)
            return false;
        secondsToAttack = Interval + attackSeconds;
        attackSecondsLeft = attackSeconds;
        boss.IsHeldInPlace = attackSeconds > 0;
        attack.SetActive(true);
        SoundManager.Instance.PlayEffect("boss-switch");
        return IsAttacking;
    }

    protected override void Update()
    {
        secondsToAttack -= Time.Delta;
        if (opensFight && boss.CurrentClipName == FirstMainAttack)
        {
            opensFight = false;
            TryStart(isForced: true);
        }
        bool isOver = boss.IsDying;
        if (isOver)
            attack.SetActive(false);
        if (!IsAttacking)
            return;
        attackSecondsLeft -= Time.Delta;
        if (IsAttacking)
            return;
        // The attack has just ended.
        attack.SetActive(false);
        if (!isOver)
            boss.IsHeldInPlace = false;
    }
}
