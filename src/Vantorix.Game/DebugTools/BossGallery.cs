namespace Vantorix.Game;

/// <summary>
/// Any boss of the campaign, at once: the scene starts a battle at the boss's wave, with a ship that cannot die.
/// Options --level and --difficulty choose; in the battle N takes the next boss, D the next difficulty, K the boss's phase.
/// </summary>
public sealed class BossGallery : Component
{
    static bool isOn;

    /// <summary>Where a battle begins: at its end, when a boss is wanted.</summary>
    internal static int FirstWave => isOn ? int.MaxValue : 1;

    public static void Register() => Scenes.Register(nameof(BossGallery), static () =>
    {
        isOn = true;
        World.OnReset(static () => isOn = false);
        GameObject gallery = new(nameof(BossGallery));
        gallery.Add<BossGallery>();
        gallery.Persist();
        if (BattleOptions.Take(GameStart.Options) == null)
            GameManager.levelScene = 4;
        gallery.Get<BossGallery>()!.Show(GameManager.levelScene / 4);
    });

    public void Show(int boss)
    {
        MGBufferLite.Set_CanDie(false);
        GameManager.levelScene = 4 * Math.Clamp(boss, 1, SyncDataUtil.TOTAL_BOSS);
        Scenes.Load("Level");
    }

    protected override void Update()
    {
        if (Input.KeyDown(Key.N))
            Show(GameManager.levelScene / 4 + 1);
        if (Input.KeyDown(Key.K))
            EndPhase();
        if (!Input.KeyDown(Key.D))
            return;
        GameManager.difficultLevelCampaign = (GameManager.difficultLevelCampaign + 1) % BossBook.Tiers;
        Show(GameManager.levelScene / 4);
    }

    public void EndPhase() => MGBossController.instances.ToArray().ToList().ForEach(static boss => boss.KillCurrentPhase(false));
}
