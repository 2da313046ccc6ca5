namespace Vantorix.Game;

/// <summary>What a mode shows before and after its battle, and which scene comes next.</summary>
public partial class BattleMode
{
    // The scenery.

    /// <summary>The number of the nebula in the background. Null for the one of the campaign level.</summary>
    public virtual int? NebulaNumber => null;

    /// <summary>A fixed planet in the background. Null for planets that drift by.</summary>
    public virtual Sprite? SkyPlanet => null;

    public virtual string Music => "battle-" + GameRandom.Range(1, 5);

    // Texts at the start and during the battle.

    /// <summary>A title with a line below it, shown at the start. Null if the battle needs none.</summary>
    public virtual (string Title, string Line)? Title => null;

    /// <summary>
    /// A picture and a short explanation of the rules, shown at the start. Null if those of the campaign apply.
    /// </summary>
    public virtual (string Picture, string Line)? Rule => null;

    /// <summary>The level that is being played, or 0 if the mode has no numbered levels.</summary>
    public virtual int Level => 0;

    /// <summary>The level or wave that a small label shows during the battle. Null for no label.</summary>
    public virtual string? LevelText
    {
        get
        {
            if (IsEndless)
                return WaveText;
            return Level > 0 ? Localize("battle_level", Level) : null;
        }
    }

    /// <summary>Empty until the first wave, because a run can start at a later one.</summary>
    protected static string WaveText =>
        LevelManager.Instance.WaveNumber is > 0 and int wave ? Localize("battle_wave", $"{wave:00}") : "";

    /// <summary>Returns the banner for a new wave, or null for none.</summary>
    public virtual string? GetWaveTitle(int wave, int waves) => IsEndless ? $"{wave}" : $"{wave}/{waves}";

    // The result.

    /// <summary>Whether the usual result is shown at the end. Some modes have their own.</summary>
    public virtual bool HasResult => true;

    /// <summary>Whether the battle pays gold. Only then, the result may double it.</summary>
    public virtual bool HasGoldReward => true;

    /// <summary>
    /// Fills in the result of a battle. The panel shows time and gold itself. Most modes have no stars.
    /// </summary>
    /// <param name="passedWaves">The number of waves that the player has beaten.</param>
    public virtual void ShowResult(BattleResult result, int passedWaves) => result.HideStars();

    /// <summary>Returns a remark on a won battle, or null for none.</summary>
    public virtual string? GetVictoryRemark() => null;

    /// <summary>Returns a remark on a lost battle after a number of beaten waves, or null for none.</summary>
    public virtual string? GetDefeatRemark(int passedWaves) => null;

    /// <summary>Returns a remark on how little was missing to win, or null if it was a lot.</summary>
    protected static string? GetNarrowMissRemark(int passedWaves)
    {
        const int NarrowBossPercent = 50;
        const float NarrowWaveShare = 0.3f;
        if (GetBossHealthPercent() is { } bossPercent)
            return bossPercent < NarrowBossPercent ? Localize("battle_boss_left", bossPercent) : null;
        // A battle with only a boss has no waves, and the boss may have been destroyed after the last ship was lost.
        int waves = LevelManager.HasInstance ? LevelManager.Instance.WaveCount : 0;
        int missingWaves = waves - passedWaves;
        bool isNarrow = missingWaves > 0 && missingWaves <= NarrowWaveShare * waves;
        return isNarrow ? Localize("battle_waves_left", missingWaves) : null;
    }

    /// <summary>Returns the remaining health of all bosses in percent, or null if there is no boss.</summary>
    public static int? GetBossHealthPercent()
    {
        BossController[] bosses = [.. GameObject.FindAll<BossController>()];
        float maxHealth = bosses.Sum(static boss => boss.MaxHealth);
        if (maxHealth <= 0)
            return null;
        float health = bosses.Sum(static boss => Math.Max(0, boss.Health));
        return Math.Max(1, (int)(100 * health / maxHealth));
    }

    // Pausing, and leaving a battle that is not over.

    /// <summary>Whether the game can be paused. False while something in the battle already stops the time.</summary>
    public virtual bool CanPause => true;

    /// <summary>Whether a battle that the player leaves can be continued later.</summary>
    public virtual bool CanResumeLater => false;

    /// <summary>
    /// Called when the player leaves through the pause menu. Ends the battle, and loads the next scene.
    /// </summary>
    public virtual void LeaveBattle()
    {
        BattleManager.Instance.EndUnfinishedBattle();
        Scenes.Load(ExitScene);
    }

    /// <summary>
    /// Grants and records what is due for a battle that was not over when the player left it or closed the game.
    /// </summary>
    public virtual void SettleUnfinishedBattle(BattleManager battle) { }

    // What follows the result.

    /// <summary>The scene to which the result and the pause menu lead.</summary>
    public virtual string ExitScene => "Home";

    /// <summary>Continues after a win.</summary>
    public virtual void ContinueAfterWin() => LoadingOverlay.LoadScene(ExitScene);

    /// <summary>Starts the same battle again. Modes with a loadout open that instead.</summary>
    public virtual void Replay() => LoadingOverlay.LoadScene(Scenes.ActiveName);

    /// <summary>
    /// The energy that <see cref="Replay"/> takes at once. It is 0 if a loadout opens, which shows the price itself.
    /// </summary>
    public virtual int ReplayEnergy => 0;
}
