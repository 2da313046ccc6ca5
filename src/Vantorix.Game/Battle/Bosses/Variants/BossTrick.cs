namespace Vantorix.Game;

/// <summary>
/// An attack that a boss has beside those of its body, so that bosses of one body fight differently. It comes in place of one of
/// his own shots; while it works his guns are silent.
/// </summary>
public sealed class BossTrick : Component
{
    const float FirstAfter = 6, Every = 16;

    /// <summary>What is switched on, and for how long; 0 stays on beside his own shots.</summary>
    static readonly Dictionary<string, float> Seconds = new() { ["LaserGrid"] = 8, ["Storm"] = 5, ["ElectroFigures"] = 10.6f, ["Fan"] = 9.6f, ["Bombs"] = 9, ["Strikes"] = 7, ["Brood"] = 0, ["Escort"] = 0, ["Menders"] = 0, ["Nest"] = 0, ["Cloak"] = 0, ["Whack"] = 20, ["Boxes"] = 22, ["Hunt"] = 11, ["Mines"] = 0 };

    MGBossController boss = null!;
    GameObject work = null!;
    float wait = FirstAfter, left, lasts;
    bool opens;

    public bool IsWorking => left > 0;

    /// <param name="opens">The fight begins with it.</param>
    public static void Give(MGBossController boss, string name, bool opens = false)
    {
        BossTrick trick = boss.GameObject.Add<BossTrick>();
        (trick.boss, trick.lasts, trick.opens, boss.trick) = (boss, Seconds[name], opens, trick);
        trick.work = Templates.Create("Bosses/Common/" + name, parent: boss.Transform);
        trick.work.SetActive(false);
    }

    /// <summary>False when it is not its turn.</summary>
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
