namespace Vantorix.Game;

/// <summary>What a mode says before and after its battle, and where the ways out of it lead.</summary>
public partial class BattleMode
{
    /// <summary>The scene that its results and its pause lead to.</summary>
    public virtual string WayOut => "Home";

    /// <summary>The nebula behind it; none for that of the campaign's level.</summary>
    public virtual int? Sky => null;

    /// <summary>The planet that stands in it; none for others that pass by.</summary>
    public virtual Sprite? SkyPlanet => null;

    public virtual string Music => "Play " + Rng.Range(1, 5);

    /// <summary>Two lines at the start; none for a battle that needs no title.</summary>
    public virtual (string Title, string Line)? Title => null;

    /// <summary>What it asks of the player, with a picture, as the battle begins; none where the campaign's rules hold.</summary>
    public virtual (string Picture, string Line)? Rule => null;

    /// <summary>Which of its levels is flown; 0 where they are not numbered.</summary>
    public virtual int Level => 0;

    /// <summary>What is written when a wave comes; none for no banner.</summary>
    public virtual string? WaveTitle(int wave, int waves) => IsEndless ? $"{wave}" : $"{wave}/{waves}";

    /// <summary>Its result is gold, which may be doubled.</summary>
    public virtual bool PaysGold => true;

    /// <summary>Fills in the result of a battle; the panel knows the time and the gold itself.</summary>
    public virtual void Show(BattleResult result, int passed) { }

    /// <summary>What a lost battle has to say for itself; none for most.</summary>
    public virtual string? Remark(int passed) => null;

    /// <summary>What a won battle has to say for itself; none for most.</summary>
    public virtual string? Praise() => null;

    /// <summary>False while something in the battle already holds the time.</summary>
    public virtual bool CanPause => true;

    /// <summary>Whoever leaves finds it as it was.</summary>
    public virtual bool CanGoOnLater => false;

    /// <summary>What a battle still brings that was left, or whose window was closed, before it was decided.</summary>
    public virtual void BreakOff(GameManager battle) { }

    /// <summary>Left from its pause.</summary>
    public virtual void Leave()
    {
        GameManager.Instance.BreakOff();
        Scenes.Load(WayOut);
    }

    /// <summary>The same battle again; a mode with a loadout opens that.</summary>
    public virtual void Replay() => WaitScene.LoadScene(Scenes.Active);

    /// <summary>The energy that this takes at once. A loadout tells its price itself.</summary>
    public virtual int AgainTakes => 0;

    /// <summary>On from a win.</summary>
    public virtual void Next() => WaitScene.LoadScene(WayOut);

    /// <summary>Percent; none without a boss.</summary>
    public static int? BossLeft()
    {
        MGBossController[] bosses = [.. GameObject.FindAll<MGBossController>()];
        float whole = bosses.Sum(static boss => boss.maxHp);
        return whole > 0 ? Math.Max(1, (int)(100 * bosses.Sum(static boss => Math.Max(0, boss.hp)) / whole)) : null;
    }

    /// <summary>Where it was little; none otherwise.</summary>
    protected static string? HowLittleWasLacking(int passed)
    {
        const int Worn = 50;
        const float Few = 0.3f;
        if (BossLeft() is { } left)
            return left < Worn ? Say("battle_boss_left", left) : null;
        // A battle against a boss alone has no waves, and he may have fallen after the last ship.
        int all = LevelManager.instanceExists ? LevelManager.Instance.waveLength : 0, missing = all - passed;
        return missing > 0 && missing <= Few * all ? Say("battle_waves_left", missing) : null;
    }
}
