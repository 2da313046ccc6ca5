namespace Vantorix.Game;

/// <summary>
/// An extra attack, which makes bosses with the same body fight differently. It takes the place of one of the boss's shots, and the boss's guns are
/// silent while it runs.
/// </summary>
public sealed class BossTrick : Component
{
    const float FirstAfter = 6, Every = 16;

    /// <summary>Templates of the attacks, and their duration in seconds. With 0, the attack stays active and the boss keeps firing.</summary>
    static readonly Dictionary<string, float> Seconds = new() { ["LaserGrid"] = 8, ["Storm"] = 5, ["ElectroFigures"] = 10.6f, ["Fan"] = 9.6f, ["Bombs"] = 9, ["Strikes"] = 7, ["Brood"] = 0, ["Escort"] = 0, ["Menders"] = 0, ["Nest"] = 0, ["Cloak"] = 0, ["Whack"] = 20, ["Boxes"] = 22, ["Hunt"] = 11, ["Mines"] = 0 };

    MGBossController boss = null!;
    GameObject work = null!;
    float wait = FirstAfter, left, lasts;
    bool opens;

    public bool IsWorking => left > 0;

    /// <param name="opens">Whether the fight begins with this attack.</param>
    public static void Give(MGBossController boss, string name, bool opens = false)
    {
        BossTrick trick = boss.GameObject.Add<BossTrick>();
        (trick.boss, trick.lasts, trick.opens, boss.trick) = (boss, Seconds[name], opens, trick);
        trick.work = Templates.Create("Bosses/Common/" + name, parent: boss.Transform);
        trick.work.SetActive(false);
    }

    /// <summary>Starts the attack if it is due. Returns true if the boss's own shots have to wait for its end.</summary>
    public bool Begin(bool atOnce = false)
    {
        if ((wait > 0 && !atOnce) || (lasts == 0 && work.Active))
            return false;
        (wait, left, boss.isUsingBeam) = (Every + lasts, lasts, lasts > 0);
        work.SetActive(true);
        SoundManager.Instance.PlaySoundFx("boss-switch");
        return IsWorking;
    }

    protected override void Update()
    {
        wait -= Time.Delta;
        if (opens && boss.currentClipName == "P0_S0")
        {
            opens = false;
            Begin(atOnce: true);
        }
        bool isOver = boss.isPlayingDieAnim || boss.isBossDestroyed;
        if (isOver)
            work.SetActive(false);
        if (!IsWorking || (left -= Time.Delta) > 0)
            return;
        work.SetActive(false);
        if (!isOver)
            boss.isUsingBeam = false;
    }
}
